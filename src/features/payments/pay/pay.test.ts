/*
 * Plays a single payment from an order's page to its result, mostly on one order with 138,600.00
 * left to pay. `openPayment` and `payPart` fill in the form but leave the confirming tap to the
 * test, which can first let a colleague pay, start an import or break a request. What counts in
 * the end is the list of requests sent, the payments of the order and the text on the screen. A
 * write without a known outcome has to be found again and repeated unchanged, never replaced by a
 * second one.
 */
import { expect, test, vi } from 'vitest'
import { isOpen, payElsewhere, type Payable, remaining } from '@demo/payments/payments'
import { club, gone, openApp, pressBack, see, sees, tap, type, until } from '@tools/screen'

const orderCalled = (summary: string) => club.payables.orders.find((order) => order.summary.startsWith(summary))!
const payments = () =>
  club.sentTo('/staff/payment/pay').map(({ body }) => body as { requestId: string; amount: string })
const at = (order: Payable) => `/pages/home/payment/detail?id=${order.id}`

/** Waits until the service has said that it takes payments, which is asked each time a page is shown. */
const canPay = () => until(() => !document.querySelector(':disabled'))

/**
 * Waits for the service twice, since the order's page and the payment page each ask whether
 * payments are taken.
 */
async function openPayment() {
  await see('登记付款')
  await canPay()
  await tap('登记付款')
  await see('本次付款金额')
  await canPay()
}
async function payPart(amount: string) {
  await openPayment()
  await type('本次付款金额', amount)
  await type('支付渠道', '银行转账')
}

test('of two payments the second is never answered: with the app closed and opened it is booked once', async () => {
  const order = orderCalled('更衣室')
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('付款单')
  await tap(order.summary)
  await payPart('38600')
  await tap('确认登记付款')
  await see('付款已登记')
  // 138,600.00 − 38,600.00 = 100,000.00.
  await see('100,000.00')
  await canPay()

  const find = club.fail('/staff/payment/pay', 'after')
  await tap('登记付款')
  await see('本次付款金额')
  await canPay()
  // No amount is typed: the form offers the whole remainder, so this payment settles the order.
  await type('支付渠道', '现金')
  await tap('确认登记付款')
  await see('付款结果待确认，请查询或重试原登记')
  await see('重试会复用原请求，不会重复登记。')
  // The order is settled although the page knows no outcome: the request was booked and its answer
  // lost.
  expect(isOpen(order)).toBe(false)
  find()

  await openApp({ at: at(order) })
  await see('已结清')
  // A settled order must still lead to the open write, or its outcome could not be cleared up.
  await tap('查看待确认的付款')
  await see('重试会复用原请求，不会重复登记。')
  await until(() => !document.querySelector('.van-button:disabled'))
  await tap('重试原登记', { times: 2 })
  await see('付款已登记')
  const [, second, third, ...more] = payments()
  // The double tap sent one retry, equal to the lost request down to its id.
  expect([third, more]).toEqual([second, []])
  // One payment was there before; a retry booked anew would make four.
  expect(order.payments).toHaveLength(3)
})

/** A colleague registers fifty thousand of the order. */
function payPartElsewhere(order: Payable) {
  // Amounts are kept in hundredths: 5000000 stands for 50,000.00.
  order.payments.unshift({ id: order.payments.length + 1, amount: '5000000', remark: '' })
  // The payment on the screen was built on the older version, and this is how the service can
  // tell.
  order.version++
}

test('what somebody else has paid meanwhile is not paid again by one more tap', async () => {
  const order = orderCalled('更衣室')
  await openApp({ as: 'manager', at: at(order) })
  await payPart('38600')
  payPartElsewhere(order)
  // The refused payment makes the page load the order again. That fails too, so there is no new
  // remainder to confirm until the retry.
  const find = club.fail(`/staff/payment/orders/${order.id}`)
  await tap('确认登记付款')
  await see('加载失败，点击重试')
  find()
  await tap('加载失败，点击重试')
  await canPay()
  await tap('确认登记付款')
  // 138,600.00 − 50,000.00 = 88,600.00. The amount typed before still fits, but it was meant for
  // another remainder, so it is asked about first.
  await see('剩余应付 ¥88,600.00，本次将登记 ¥38,600.00')
  payPartElsewhere(order)
  await tap('确认登记')
  await see('单据已发生变化，请核对后重新登记')
  await canPay()
  await tap('确认登记付款')
  // The second colleague's payment leaves 88,600.00 − 50,000.00 = 38,600.00, and the question
  // comes again with the new figure.
  await see('剩余应付 ¥38,600.00，本次将登记 ¥38,600.00')
  await tap('取消')
  // a finger has come to the amount, and its keyboard lets go of it
  const amount = document.querySelector('[inputmode=decimal]')!
  // The event ends an input without changing the text, so it must not pass for a newly typed
  // amount and lift the question.
  amount.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
  await tap('确认登记付款')
  await see('本次将登记 ¥38,600.00')
  await tap('取消')
  // One request for each refusal; the cancelled questions sent nothing.
  expect(payments()).toHaveLength(2)

  await type('本次付款金额', '600')
  await pressBack()
  // The new page has forgotten the 600 and offers the remainder of 38,600.00, but not the need to
  // ask.
  await openPayment()
  await type('支付渠道', '现金')
  await tap('确认登记付款')
  await see('本次将登记 ¥38,600.00')
  await tap('取消')
  // Typing an amount after the change is a decision about the new remainder, so this one goes out
  // unasked: 38,600.00 − 600.00 = 38,000.00.
  await type('本次付款金额', '600')
  await tap('确认登记付款')
  await see('付款已登记')
  await see('38,000.00')
  expect(payments()).toHaveLength(3)
})

test('a payment that was only refused goes out again without a question, and a settled order takes none', async () => {
  const order = orderCalled('更衣室')
  await openApp({ as: 'manager', at: at(order) })
  await payPart('38600')
  // Code 400 is handled like a changed order, yet this order has not changed, so the next tap must
  // bring no question.
  const forgive = club.answer('/staff/payment/pay', { code: 400, msg: '支付渠道不可用' })
  await tap('确认登记付款')
  await see('支付渠道不可用')
  forgive()
  await canPay()
  // Happens after the page has refreshed, so the tap below still sends its request and it is the
  // service that refuses.
  payElsewhere(club, order.id)
  await tap('确认登记付款')
  await see('0.00')
  expect(remaining(order)).toBe(0n)
  expect(payments()).toHaveLength(2)
})

// The channel is empty in all four cases, so the first three also show that the amount is checked
// before it. 138600.01 is one hundredth above the remainder; 12 is a good amount and gets as far
// as the missing channel.
test.each([
  ['0', '付款金额必须大于0，且不能超过剩余应付'],
  ['138600.01', '付款金额必须大于0，且不能超过剩余应付'],
  ['12.', '金额最多16位整数、两位小数'],
  ['12', '请填写支付时间和支付渠道'],
])('%s yuan are not sent: %s', async (amount, problem) => {
  await openApp({ as: 'manager', at: `/pages/home/payment/pay?id=${orderCalled('更衣室').id}` })
  await see('本次付款金额')
  await canPay()
  await type('本次付款金额', amount)
  await tap('确认登记付款')
  await see(problem)
  expect(payments()).toEqual([])
})

test('while the brand’s data come in an order can be read, and paid afterwards', async () => {
  club.payables.running = { message: '当前品牌正在导入付款单', processedRows: 0, totalRows: 1200 }
  await openApp({ as: 'manager', at: at(orderCalled('更衣室')) })
  await see(' / 1200 行，提交成功后数据生效。')
  club.payables.running = undefined
  await tap('刷新状态')
  await canPay()
  await payPart('1')
  // This import begins after the form was opened for payment. The refused request is kept as an
  // open write, which the order's page then points to.
  club.payables.running = { message: '当前品牌正在导入付款单', processedRows: 0, totalRows: 0 }
  await tap('确认登记付款')
  await see('当前品牌正在导入付款单')
  await see('重试原登记')
  await pressBack()
  await see('查看待确认的付款')
})

test('nothing is paid before the service has said that it takes payments, which shows after a second only', async () => {
  const answer = club.delay('/staff/payment/moduleState')
  await openApp({ as: 'manager', at: `/pages/home/payment/pay?id=${orderCalled('更衣室').id}` })
  await see('支付对象：')
  // The text about the query must not be there yet, and neither must the button. It comes with the
  // next wait, so a quick answer would never show it.
  expect([sees('正在查询导入状态'), sees('确认登记付款')]).toEqual([false, false])
  await see('正在查询导入状态')
  answer()
  await gone('正在查询导入状态')
  await see('确认登记付款')
})

test('the list stays where it is, however long the service takes to say whether it takes payments', async () => {
  const answer = club.delay('/staff/payment/moduleState')
  await openApp({ as: 'manager', at: '/pages/home/payment/index' })
  await see('更衣室')
  await vi.advanceTimersByTimeAsync(5000)
  // Even after five seconds the list neither shows the query nor withdraws its button.
  expect([sees('正在查询导入状态'), sees('批量付款')]).toEqual([false, true])
  answer()
})

test('an import that begins while somebody types leaves the amount there, to be paid after it', async () => {
  await openApp({ as: 'manager', at: `/pages/home/payment/pay?id=${orderCalled('更衣室').id}` })
  await see('本次付款金额')
  await canPay()
  await type('本次付款金额', '0012.5')
  await type('支付渠道', '现金')
  club.payables.running = { message: '当前品牌正在导入付款单', processedRows: 0, totalRows: 1200 }
  // Nobody taps here: the page has to notice the import by asking again on its own, and likewise
  // its end.
  await vi.advanceTimersByTimeAsync(10_000)
  await see(' / 1200 行，提交成功后数据生效。')
  await tap('确认登记付款')
  club.payables.running = undefined
  await canPay()
  // The tap during the import sent nothing, so no open write was left behind.
  expect(payments()).toEqual([])
  await tap('确认登记付款')
  await see('付款已登记')
  // The amount is sent as typed, leading zeros included.
  expect(payments()).toMatchObject([{ amount: '0012.5' }])
})

test('whoever has left a payment reads that it is booked, and makes no second one', async () => {
  const order = orderCalled('更衣室')
  await openApp({ as: 'manager', at: at(order) })
  await payPart('38600')
  const goOn = club.delay('/staff/payment/pay')
  await tap('确认登记付款')
  await until(() => payments().length)
  await pressBack()
  await see('查看待确认的付款')
  // The answer arrives when the page that sent the payment is gone, and the person must still be
  // told.
  goOn()
  await see('付款已登记')
  await tap('知道了')
  await see('100,000.00')
  await see('登记付款')
  expect(payments()).toHaveLength(1)
})

test('a request that ends long after its payment was booked does not lock the next one', async () => {
  const order = orderCalled('更衣室')
  await openApp({ as: 'manager', at: at(order) })
  await payPart('14')
  // Holds the first request; the retry below is answered and books the payment.
  club.delay('/staff/payment/pay')
  await tap('确认登记付款')
  await until(() => payments().length)
  await pressBack()
  await tap('查看待确认的付款')
  await until(() => !document.querySelector('.van-button:disabled'))
  await tap('重试原登记')
  await see('付款已登记')
  // Otherwise this message would also satisfy the last wait of the test.
  await gone('付款已登记')
  await payPart('15')
  // Time for the held request to end while the form for 15 is open. It belongs to the payment of
  // 14 and must leave this one alone.
  await vi.advanceTimersByTimeAsync(30_000)
  await tap('确认登记付款')
  await see('付款已登记')
  expect(payments().map(({ amount }) => amount)).toEqual(['14', '14', '15'])
})

test('after a payment its order never tells of the ones before alone', async () => {
  await openApp({ as: 'manager', at: at(orderCalled('更衣室')) })
  await payPart('38600')
  // The payment succeeds but the records do not load. An error is right then, as the older records
  // alone would suggest that nothing was booked.
  const find = club.fail('/staff/payment/records')
  await tap('确认登记付款')
  await see('付款记录加载失败，点击重试')
  find()
  await tap('付款记录加载失败，点击重试')
  await see('¥ 38,600.00')
})

test('an order tells of 45 payments twenty at a time, and of one that was taken back', async () => {
  await openApp({ as: 'manager', at: at(orderCalled('全年快递费')) })
  // 45 records come as 20, 20 and 5, so after two taps the button is gone.
  await tap('加载更多记录')
  await tap('加载更多记录')
  await see('¥ 544.00')
  expect(sees('加载更多记录')).toBe(false)
  await openApp({ at: at(orderCalled('旧系统结转')) })
  await see('历史汇总，日期未知 · 渠道未知')
  await openApp({ at: at(orderCalled('会员大会')) })
  // With an unreadable remainder there is nothing to check an amount against, and no payment is
  // offered.
  await see('剩余应付（元）—')
  expect(sees('登记付款')).toBe(false)
})

test('an order without a summary is called by its number', async () => {
  const order = orderCalled('更衣室')
  order.summary = null as never
  await openApp({ as: 'manager', at: at(order) })
  await payPart('14')
  await see(order.orderNo)
  await tap('确认登记付款')
  await see('付款已登记')
})

test('who may not read or pay is told so, and who may only read gets no button', async () => {
  await openApp({ as: 'sales', at: at(orderCalled('更衣室')) })
  await see('暂无付款单查看权限')
  // The right is checked before anything is asked of the service.
  expect(club.sentTo('/staff/payment/overview')).toEqual([])
  await openApp({ as: 'lakeside', at: at(orderCalled('更衣室')) })
  await see('分摊门店')
  expect(sees('登记付款')).toBe(false)
})
