/*
 * Plays the batch payment through the screen against the demo service `club`, whose orders and
 * answers the tests change and whose log of requests they read. `gather` leads from the list to
 * the confirmation page; after it a test delays, fails or refuses the confirm request, then
 * compares what the screen says with what was sent and booked. Waiting for a text before the next
 * tap keeps the steps in order.
 */
import { expect, test, vi } from 'vitest'
import type { BatchPayload } from '@/api/payments'
import { isOpen, payElsewhere } from '@demo/payments/payments'
import { club, gone, openApp, pressBack, see, sees, tap, type, until } from '@tools/screen'

const LIST = '/pages/home/payment/index'
const orderCalled = (summary: string) => club.payables.orders.find((order) => order.summary.startsWith(summary))!
/**
 * Bodies in the order they were sent, so `[0]` is the first attempt and `[1]` the next, be it a
 * retry or a new batch.
 */
const confirmed = () => club.sentTo('/staff/payment/batchConfirm').map(({ body }) => body as BatchPayload)
const asked = () => club.sentTo('/staff/payment/orders').at(-1)!.body
const canPay = () => until(() => !document.querySelector('.whole .van-button:disabled'))

/** Ticks these orders in the list and opens the page that pays them. */
async function gather(...summaries: string[]) {
  await openApp({ as: 'manager', at: LIST })
  await tap('批量付款')
  await see('每张单按剩余应付全额登记')
  for (const summary of summaries) await tap(orderCalled(summary).summary)
  await see(`已选 ${summaries.length} 单`)
  await tap('下一步')
  await see('确认付款明细')
  await canPay()
}

test('one of three is paid by somebody else: none is paid, and then the other two', async () => {
  await gather('空调清洗', '滨江店本季', '跑步机皮带')
  await see('101,680.50')
  await type('支付渠道', '银行转账')
  payElsewhere(club, orderCalled('空调清洗').id)
  // The double tap must send one request: with the later batch of two orders, `confirmed()` ends
  // at 2.
  await tap('确认登记 3 单', { times: 2 })
  await see('单据已发生变化，已刷新金额，请核对后重新确认。')
  // One outdated order refuses the whole batch, so the others must still be unpaid.
  expect(isOpen(orderCalled('滨江店本季'))).toBe(true)
  await tap('确定')
  await see('已排除 1 张已结清或关闭的单据')
  await canPay()
  await tap('确认登记 2 单')
  // The excluded order made up the difference: 101,680.50 − 98,480.50 = 3,200.00.
  await see('98,480.50')
  expect(confirmed()).toHaveLength(2)
  // A refused batch is over, so the smaller one is a new write and needs its own id.
  expect(confirmed()[1].requestId).not.toBe(confirmed()[0].requestId)
  await tap('返回付款单')
  await see('付款单汇总')
  expect(sees('有一笔批量付款结果待确认')).toBe(false)
})

test('a batch whose answer was lost is found again from the list, and was booked once', async () => {
  await gather('空调清洗', '跑步机皮带')
  await type('支付渠道', '现金')
  // With 'after' the batch is booked and just its answer is lost, which is why one payment is
  // found on the order at the end.
  const find = club.fail('/staff/payment/batchConfirm', 'after')
  await tap('确认登记 2 单')
  await see('原批次结果待确认，内容已锁定。查询结果或重试原登记都会保留原批次编号。')
  find()
  await openApp({ at: LIST })
  await tap('有一笔批量付款结果待确认')
  await see(`共 2 单 · 批次 ${confirmed()[0].requestId}`)
  expect(orderCalled('跑步机皮带').payments).toHaveLength(1)
})

test('a batch that was left while it was sent is looked up on return', async () => {
  await gather('空调清洗')
  await type('支付渠道', '现金')
  // The test never releases this answer. Since one confirm request is all that was sent, the page
  // must have learned the result by asking, not by sending again.
  club.delay('/staff/payment/batchConfirm')
  await tap('确认登记 1 单')
  // Leaving earlier could come before the request has gone out.
  await until(() => confirmed().length)
  await pressBack()
  await tap('有一笔批量付款结果待确认')
  await see('付款已登记')
  expect(confirmed()).toHaveLength(1)
})

test('whoever has left a batch reads that it is booked, and the list stops pointing to it', async () => {
  await gather('空调清洗')
  await type('支付渠道', '现金')
  const answer = club.delay('/staff/payment/batchConfirm')
  await tap('确认登记 1 单')
  await until(() => confirmed().length)
  await pressBack()
  await see('有一笔批量付款结果待确认')
  answer()
  await see('1 单付款已登记')
  await tap('知道了')
  await gone('有一笔批量付款结果待确认')
})

test('a batch that never arrived is not taken for the one before it, whose answer comes late', async () => {
  await gather('空调清洗')
  await type('支付渠道', '现金')
  const answerFirst = club.delay('/staff/payment/batchConfirm')
  await tap('确认登记 1 单')
  await until(() => confirmed().length)
  await pressBack()
  await tap('有一笔批量付款结果待确认')
  await tap('返回付款单')
  // The list is still in its choosing mode, so 批量付款 is not tapped again.
  await tap(orderCalled('跑步机皮带').summary)
  await tap('下一步')
  await see('确认付款明细')
  await canPay()
  await type('支付渠道', '现金')
  club.fail('/staff/payment/batchConfirm')
  await tap('确认登记 1 单')
  await see('原批次结果待确认')
  answerFirst()
  // Something that must not appear cannot be waited for, so the late answer gets a second to do
  // its harm before the check.
  await vi.advanceTimersByTimeAsync(1000)
  expect([sees('原批次结果待确认'), sees('付款已登记')]).toEqual([true, false])
})

test('an import that begins meanwhile locks the batch, and it goes out unchanged afterwards', async () => {
  await gather('空调清洗')
  await type('支付渠道', '现金')
  // Set after the page was told that it can pay, so the import is met by the confirm request
  // itself, which leaves the batch open.
  club.payables.running = { message: '当前品牌正在导入付款单', processedRows: 0, totalRows: 0 }
  await tap('确认登记 1 单')
  await see('重试原登记')
  await see('当前品牌正在导入付款单')
  club.payables.running = undefined
  await tap('刷新状态')
  await canPay()
  const page = [...document.querySelectorAll('.page')].at(-1)!
  // Scrolled down first, or the check for 0 below would prove nothing.
  page.scrollTop = 300
  await tap('重试原登记')
  await see('付款已登记')
  expect(page.scrollTop).toBe(0)
  // Equal bodies include the request id, by which the service recognises the retry.
  expect(confirmed()[1]).toEqual(confirmed()[0])
})

test('an order whose amount nobody can read stands there, and the others are paid', async () => {
  await gather('空调清洗')
  // '-600.00' is not taken as an amount: its order shows a dash and is left out of the counts, so
  // of two orders one is paid.
  const item = { version: 1, payeeName: '云海酒店', paymentProgress: 'PARTIAL' }
  const items = [
    { ...item, orderId: 1, summary: '会员大会场地', remainingAmount: '-600.00' },
    { ...item, orderId: 2, summary: '器械保养', remainingAmount: '80.5' },
  ]
  club.answer('/staff/payment/batchPreview', { code: 0, info: { items } })
  await openApp({ at: '/pages/home/payment/batch' })
  await see('已选 1 单 · 未支付 0 单 · 部分支付 1 单')
  await tap('会员大会场地')
  await see('¥ —')
  await see('确认登记 1 单')
})

test('the list is asked for what is chosen, and what is typed waits for its search', async () => {
  await openApp({ as: 'manager', at: LIST })
  await see('更衣室淋浴改造第二期')
  expect(asked()).toEqual({ page: 1, limit: 20, tab: 'pending', keyword: '' })
  await tap('待付')
  await see('待付状态：是')
  await see('筛选(1)')
  // The tab 待付 also sets a filter, which is why the filter button counts 1. Going back to 未付清
  // drops it again.
  expect(asked()).toEqual({ page: 1, limit: 20, tab: 'scheduled', keyword: '', pendingPayStatus: 1 })
  await tap('未付清')
  await type('搜索单号、摘要', ' 保洁 ')
  await tap('搜索')
  await see('日常保洁第210次')
  // The keyword goes out trimmed.
  expect(asked()).toEqual({ page: 1, limit: 20, tab: 'pending', keyword: '保洁' })
  await tap('筛选')
  await tap('分摊门店')
  await tap('Tessaro 湖畔店')
  await tap('已取消')
  await tap('确定筛选')
  await see('暂无符合条件的付款单')
  // A chosen order status moves the list from 'pending' to 'all'.
  expect(asked()).toMatchObject({ tab: 'all', storeId: '102', orderStatus: 2 })
})

test('who is no longer known reads nothing, and without an answer the list can still be read', async () => {
  await openApp({ as: 'westside', at: LIST })
  await see('暂无付款单查看权限')
  expect(club.sentTo('/staff/payment/orders')).toEqual([])
  // Without the overview the orders can be read, but 批量付款 is not offered.
  const findAll = [club.fail('/staff/payment/overview')]
  await openApp({ as: 'manager', at: LIST })
  await see('更衣室淋浴改造第二期')
  expect(sees('批量付款')).toBe(false)
  findAll.push(club.fail('/staff/payment/orders'))
  await tap('全部')
  await see('加载失败')
  // Both requests work again before the one tap on retry, which has to bring back the list and the
  // button.
  for (const find of findAll) find()
  await tap('加载失败，点击重试')
  await see('更衣室淋浴改造第二期')
  await see('批量付款')
})
