/*
 * Walks a salesperson through the history of received payments: codes still to be paid, the ways
 * on to an order or contract, the filters, and splitting. Each test plays on the screen against a
 * simulated club, whose `received` records it fills before opening the page and may change behind
 * the page's back. Requests can be held or made to fail, so that answers come late or not at all.
 * The checks look at the words shown, the route reached and the requests sent.
 */
import { expect, test, vi } from 'vitest'
import { getDate } from '@/shared/lib/dates'
import type { Received } from '@demo/sales/received'
import { club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const LIST = '/staff/sysUserInvoicing/list'
const today = getDate()

/**
 * Replaces the club's whole list. Ids and remarks count from 1, so the third record is found as
 * 第3笔. Times fall from 09:00, the first record being the newest; beyond ten records the hour would
 * no longer be valid. Fields given by a test win over the defaults.
 */
function receive(...records: Partial<Received>[]) {
  club.received = records.map((record, n) => ({
    id: n + 1,
    storeId: 101,
    sysUserId: 1002,
    memberId: 20002,
    goodsName: '快速开单收款',
    price: 50_000,
    payWay: 1,
    payWayName: '微信支付',
    payTime: `${today} 0${9 - n}:00:00`,
    remark: `第${n + 1}笔`,
    ...record,
  }))
}

const openHistory = () => openApp({ as: 'sales', at: '/pages/openOrder/openOrderHistory' })

test('a code that nobody has paid yet counts down, is shown again and leads on once it is paid', async () => {
  // The stub offers no method but fillRect, so code that draws with another one would throw here.
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  // 6,000,000 ms are 100 minutes, hence 100:00, and 99:57 three seconds later. The second record's
  // time is already up when it is made.
  receive(
    { missing: 'awaited', payableUntil: Date.now() + 6_000_000 },
    { missing: 'awaited', payableUntil: Date.now() },
  )
  await openHistory()
  await see('100:00')
  await see('99:57')
  await tap('生成收款码')
  await see('微信收款码')
  await tap('刷新收款状态')
  await see('订单尚未支付，请扫码支付')
  // Without `missing` the record counts as paid, but the page learns of it only when it asks
  // again.
  delete club.received[0].missing
  await tap('刷新收款状态')
  await see('立即开单')
  await pressBack()
  await see('去开单')
  expect(sees('剩余支付时间：')).toBe(false)
})

test('while the next customer’s code is shown, the one before has paid: that is said, and nothing opens', async () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  const waiting = { missing: 'awaited', payableUntil: Date.now() + 600_000 } as const
  receive({ ...waiting, price: 30_000 }, { ...waiting, memberId: 20004, price: 80_000 })
  await openHistory()
  await tap('生成收款码')
  await see('微信收款码')
  delete club.received[0].missing
  // The answer about the first customer is held until the second customer's code is on the screen.
  const release = club.delay('/common/checkOrder')
  await tap('刷新收款状态')
  await pressBack()
  await gone('微信收款码')
  await see('去开单')
  await tap('生成收款码')
  await see('微信收款码')
  release()
  await see('李思远：收款成功')
  // The second code must still be open and unpaid: the late answer belonged to the other record.
  await tap('刷新收款状态')
  await see('订单尚未支付，请扫码支付')
})

test('whoever closes the code sees whether it was paid', async () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  receive({ missing: 'awaited', payableUntil: Date.now() + 600_000 })
  await openHistory()
  await tap('生成收款码')
  await see('微信收款码')
  delete club.received[0].missing
  await pressBack()
  await see('去开单')
})

test('what may be done with a payment depends on what became of it', async () => {
  const contractId = club.contracts[0].id
  receive(
    { price: 1 },
    { payWay: 100, payWayName: '' },
    { memberContractId: contractId },
    { total: 90_000 },
    { missing: 'awaited' },
    { missing: 'cancelled' },
    { missing: 'refunded' },
  )
  await openHistory()
  await see('美团核销')
  // One truth value for each card, in the order of the records above.
  const buttons = (words: string) =>
    [...document.querySelectorAll('article')].map((card) => card.textContent.includes(words))
  expect(buttons('去开单')).toEqual([true, true, false, false, false, false, false])
  expect(buttons('拆分订单')).toEqual([true, false, false, false, false, false, false])
  await tap('拆分订单')
  await see('订单金额不得小于0.01')
  await tap('去开单')
  await until(() => place().route === '/pages/openOrder/index')
  expect(JSON.parse((place().query as { bindData: string }).bindData)).toMatchObject({ id: 1, bindStatus: 0 })
  await pressBack()
  await tap('第3笔')
  await until(() => place().route === '/pages/Contract/index')
  expect(place().query).toMatchObject({ pageType: 'preview', memberContractId: String(contractId) })
})

test('the newest choice of days, tab and words counts', async () => {
  await openHistory()
  await see('李思远 拳击私教定金')
  const release = club.delay(LIST)
  await tap('本年')
  await tap('待绑定')
  // The second tap on the same tab sends nothing, which is why four requests are expected below
  // and not five.
  await tap('待绑定')
  await type('收款备注 / 商品名称', '次卡定金')
  await gone('李思远 拳击私教定金')
  release()
  await see('暂无内容')
  const year = today.slice(0, 4)
  expect(club.sentTo(LIST).map(({ body }) => body)).toMatchObject([
    { brandId: 7, page: 1, limit: 10, isBind: null, startTime: today, endTime: today, keyword: '' },
    { isBind: null, startTime: `${year}-01-01`, endTime: `${year}-12-31` },
    { isBind: true, keyword: '' },
    { isBind: true, keyword: '次卡定金' },
  ])
})

test.each(['openOrderHistory', 'supplement/supplement'])(
  'in %s a month confirmed in the calendar stays lit',
  async (at) => {
    await openApp({ as: 'sales', at: `/pages/openOrder/${at}` })
    await tap('本月')
    await tap('~')
    await tap('确定')
    await gone('确定')
    expect(document.querySelector('[aria-pressed="true"]')?.textContent).toBe('本月')
  },
)

test('a payment is split once, into parts that add up to it', async () => {
  receive({ price: 58 })
  await openHistory()
  await tap('拆分订单')
  // A full-width stop and digit are accepted and sent as ".29". In floating point 0.29 * 100 is
  // 28.999999999999996, so cutting off instead of rounding would lose a cent and miss the 0.58.
  await type('请输入金额', '。２9')
  for (let n = 2; n <= 5; n++) await tap('+ 添加拆分')
  await tap('+ 添加拆分')
  await see('拆分数量不能大于5单')
  await tap('提交')
  await see('拆单金额需要等于订单金额')
  await tap('删除订单2')
  await type('订单3', '0.29')
  await see('0.58')
  await tap('提交', { times: 2 })
  await tap('确定')
  await see('拆分成功')
  await see('开单历史')
  // One request despite the double tap, and the parts left blank are not in it.
  expect(club.sentTo('/staff/sysUserInvoicing/splitHistoryOrder').map(({ body }) => body)).toMatchObject([
    { invoicingLogId: '1', splitAmounts: ['.29', '0.29'] },
  ])
  await until(() => document.querySelectorAll('article').length === 2)
})

test('a split that was carried out without an answer is not refused at the next try', async () => {
  receive({ price: 58 }, {})
  await openHistory()
  await tap('拆分订单')
  await type('请输入金额', '0.58')
  // The split is carried out but its answer is lost, and the list fails too, so the page cannot
  // find out at once.
  const recover = [club.fail('splitHistoryOrder', 'after'), club.fail(LIST)]
  await tap('提交')
  await tap('确定')
  await see('网络异常，请重试')
  for (const end of recover) end()
  await tap('提交')
  await tap('确定')
  await see('拆分成功')
  // The second try found the split done and reported success without sending it again.
  expect(club.sentTo('splitHistoryOrder')).toHaveLength(1)
})

test('a payment that a colleague has used does not count as split', async () => {
  receive({ price: 58 })
  await openHistory()
  await tap('拆分订单')
  await type('请输入金额', '0.58')
  // The record has changed, but through a contract and not a split, so a change alone proves
  // nothing.
  club.received[0].memberContractId = club.contracts[0].id
  club.fail('splitHistoryOrder')
  await tap('提交')
  await tap('确定')
  await see('网络异常，请重试')
  expect(sees('拆分成功')).toBe(false)
})

test('a link tells no amount to split', async () => {
  receive({ price: 58 })
  // The amount comes from the record, 58 cents, and not from the price in the address.
  await openApp({ as: 'sales', at: '/pages/openOrder/orderSplitting?id=1&price=900' })
  await see('0.58')
  expect(sees('900')).toBe(false)
})
