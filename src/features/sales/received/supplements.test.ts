/*
 * Collects what is still owed for a part-paid order, either offline with a typed amount or with
 * money received earlier. Every test starts from the same debt of 699.70 and goes from the list to
 * the form through the shared helpers. The later tests lose or delay the answer to a payment and
 * then pay again from the same form or a new one. They check that the debt falls by the right
 * amount and that no payment is collected twice or dropped silently.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getDate } from '@/shared/lib/dates'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const LIST = '/staff/order/partPayedOrderList'
const today = getDate()

// Leaves the club with a single order. Amounts are in cents: 100,000 less 30,030 paid leaves
// 69,970, shown as 699.7.
beforeEach(() => {
  const line = club.orders.find(({ memberContractId }) => memberContractId)!
  const payments = [{ time: `${today} 00:00:01`, price: 30_030, payWayName: '微信支付' }]
  const deal = { storeId: 101, memberId: 20001, price: 100_000, refund: undefined, createTime: `${today} 00:00:01` }
  club.orders = [{ ...line, ...deal, payments, shares: [{ sysUserId: 1002, proportion: 100 }] }]
})

async function openForm() {
  await openApp({ as: 'sales', at: '/pages/openOrder/supplement/supplement' })
  await see('699.7')
  await tap('去补款')
  await see('补款开单')
}

async function chooseTemplate() {
  await tap('选择合同')
  await tap('会员服务合同')
}

/** The contract, and money that was received before. */
async function fillInReceived() {
  await chooseTemplate()
  await tap('支付类型')
  await tap('请选择订单')
  await tap('选择')
}

/**
 * Confirms the wheels as they stand, which gives the present day and minute. The first 确定 must
 * have done its work before the second tap, or the day would be confirmed twice.
 */
async function choosePresent() {
  await tap('支付时间*')
  await tap('确定')
  // after the day the wheels show the hours
  await gone('2001年')
  await tap('确定')
}

test('the rest is paid offline, and nothing is owed any more', async () => {
  await openForm()
  await see("张·O'Neil%&+#")
  // Each round submits, reads the first complaint and then supplies what was missing. The pairs
  // therefore have to stand in the order in which the form checks its fields.
  for (const [words, act] of [
    ['请选择合同！', chooseTemplate],
    ['请填写支付金额！', () => type('支付金额', '699.705')],
    ['请选择支付时间！', choosePresent],
    ['请选择成交方式！', () => tap('成交方式').then(() => tap('续费'))],
    ['请选择支付类型！', () => tap('支付类型').then(() => tap('银行转账'))],
  ] as const) {
    await tap('立即补款')
    await see(words)
    await act()
  }
  await type('支付金额', '700')
  await tap('立即补款')
  await see('支付金额不能大于待补金额¥699.70')
  // The third decimal is cut off, so 699.705 becomes 699.70, exactly the debt, and passes where
  // 700 was refused.
  await type('支付金额', '699.705')
  await tap('立即补款', { times: 2 })
  await see('补款成功！')
  await tap('确定')
  await see('暂无内容')
  // `more` has to be empty: the double tap led to one payment.
  const [{ body }, ...more] = club.sentTo('/staff/order/collectMoney')
  expect([body, more]).toMatchObject([{ payPrice: '699.70', payWayName: '银行转账', storeId: 101, remark: '' }, []])
  expect(body).toMatchObject({ dealTime: expect.stringMatching(`^${today} \\d\\d:\\d\\d:00$`) as string })
  // each of the two tries looks the debt up before it pays
  expect(club.sentTo(LIST)).toHaveLength(4)
})

test('money received before pays the rest without another word about amount and time', async () => {
  club.received = [{ ...club.received[0], id: 1, price: 69_970, memberContractId: undefined, goodsName: '年卡尾款' }]
  await openForm()
  await chooseTemplate()
  await tap('支付类型')
  await tap('请选择订单')
  await see('选择开单记录')
  // Leaving the chooser without a choice must not keep it from being opened again.
  await pressBack()
  await tap('请选择订单')
  await tap('选择')
  await see('¥699.7')
  await tap('立即补款')
  await see('补款成功！')
  const [{ body }] = club.sentTo('/staff/order/collectMoneyBySysUserInvoicingLog')
  expect(body).toMatchObject({ sysUserInvoicingLogId: 1, orderId: String(club.orders[0].id) })
})

test('an order that is missing from the list is no sign that its payment has arrived', async () => {
  club.received = [{ ...club.received[0], id: 1, price: 69_970, memberContractId: undefined }]
  await openForm()
  await fillInReceived()
  club.fail('/staff/order/collectMoneyBySysUserInvoicingLog')
  // An order paid in full leaves the list, so an empty list could be mistaken for success although
  // the payment itself failed.
  club.answer(LIST, { code: 0, info: { list: [], totalCount: 0 } })
  await tap('立即补款')
  await see('网络异常，请重试')
  expect(sees('补款成功！')).toBe(false)
})

test('a supplement that nobody answered is looked up, not collected twice', async () => {
  club.received = [{ ...club.received[0], id: 1, price: 10_000, memberContractId: undefined }]
  await openForm()
  await fillInReceived()
  // The money arrives, but neither the payment nor the look at the list is answered, so the form
  // cannot tell what happened.
  const recover = club.lose('/staff/order/collectMoneyBySysUserInvoicingLog', LIST)
  await tap('立即补款')
  await see('网络异常，请重试')
  recover()
  // A changed remark does not make it a new payment: the debt is looked up first and has fallen by
  // the 100.00 sent before.
  await type('合同备注', '尾款')
  await tap('立即补款')
  await see('上次的补款¥100.00已成功，本次未提交')
  await tap('确定')
  await see('599.7')
  expect(club.sentTo('/staff/order/collectMoneyBySysUserInvoicingLog')).toHaveLength(1)

  // another payment of the same amount is not taken for the one before
  club.received = [{ ...club.received[0], id: 2, memberContractId: undefined }]
  await tap('去补款')
  await fillInReceived()
  await tap('立即补款')
  await see('补款成功！')
  await tap('确定')
  await see('499.7')
  await tap("张·O'Neil%&+#")
  await until(() => place().route === '/pages/Contract/index')
})

/**
 * The amounts sent offline so far, in order; a payment collected twice would show as a second
 * entry.
 */
const paidOffline = () =>
  club.sentTo('/staff/order/collectMoney').map(({ body }) => (body as { payPrice: string }).payPrice)
/**
 * Fills in an empty form and submits it without waiting for an outcome, since the callers expect
 * different ones.
 */
async function payOffline(amount: string) {
  await chooseTemplate()
  await choosePresent()
  await choose('成交方式', '续费')
  await choose('支付类型', '银行转账')
  await type('支付金额', amount)
  await tap('立即补款')
}
/** 100 arrive, though nobody answers. */
async function losePayment() {
  await openForm()
  const recover = club.lose('/staff/order/collectMoney', LIST)
  await payOffline('100')
  await see('网络异常，请重试')
  recover()
}
/**
 * Opens a new form from a list that already shows the debt without the lost payment, 699.70 -
 * 100.00 = 599.70.
 */
async function lookAgain() {
  await tap('返回')
  await see('599.7')
  await tap('去补款')
  await see('补款开单')
}

test('who looks again after a lost payment, and pays the same once more, is told that it stands', async () => {
  await losePayment()
  await lookAgain()
  // The same amount again is taken for a repeat of the lost payment, so nothing is sent.
  await payOffline('100')
  await see('上次的补款¥100.00已成功，本次未提交')
  await tap('确定')
  await see('599.7')
  expect(paidOffline()).toEqual(['100'])
})

test('who looks again after a lost payment, and pays what is left, is asked and pays it', async () => {
  await losePayment()
  await lookAgain()
  // A different amount cannot be a mere repeat, so the form asks and sends it once that is
  // confirmed.
  await payOffline('599.7')
  await see('上次的补款¥100.00已成功。现在提交本次补款¥599.70吗？')
  await tap('提交')
  await see('补款成功！')
  await tap('确定')
  await see('暂无内容')
  expect(paidOffline()).toEqual(['100', '599.7'])
})

test('a lost payment is not collected again where a colleague has collected meanwhile', async () => {
  await losePayment()
  // 3000 cents on top of the lost 100.00 make the debt fall by 130.00. That does not match the
  // lost amount, so the form cannot tell whose money it was and sends nothing.
  club.orders[0].payments.push({ time: `${today} 00:00:02`, price: 3000, payWayName: '现金' })
  await tap('立即补款')
  await see('待补金额已减少¥130.00，无法确认其中是否有上次的补款¥100.00')
  await tap('确定')
  await see('569.7')
  expect(paidOffline()).toEqual(['100'])
})

test('a payment whose form was left is told by its customer’s name, and leaves the list as it was chosen', async () => {
  await openForm()
  club.received = [{ ...club.received[0], id: 1, price: 10_000, memberContractId: undefined }]
  await fillInReceived()
  const release = club.delay('/staff/order/collectMoneyBySysUserInvoicingLog')
  await tap('立即补款')
  // The form is gone before the answer comes, so the message has to name the customer, and the
  // reload has to keep the year chosen meanwhile.
  await tap('返回')
  await tap('本年')
  await see(`${today.slice(0, 4)}-12-31`)
  release()
  await see('补款成功！')
  await see("张·O'Neil%&+#")
  await tap('确定')
  await see('599.7')
  await see(`${today.slice(0, 4)}-12-31`)
})

test('a form that was opened again while its first payment was on the way does not pay twice', async () => {
  club.received = [{ ...club.received[0], id: 1, price: 10_000, memberContractId: undefined }]
  await openForm()
  await fillInReceived()
  const release = club.delay('/staff/order/collectMoneyBySysUserInvoicingLog')
  await tap('立即补款')
  await tap('返回')
  await tap('去补款')
  await see('补款开单')
  // Nothing was submitted in the second form; the first payment's success closes it and leads back
  // to the list.
  release()
  await see('补款成功！')
  await tap('确定')
  await see('订单补款')
  await see('599.7')
})

/** 100 are still on their way when another payment is confirmed in a new form. Gives what lets them arrive. */
async function payMeanwhile(amount: string) {
  await openForm()
  const release = club.delay('/staff/order/collectMoney')
  await payOffline('100')
  // The form must not be left before the first payment has really been sent, or there would be
  // nothing on its way.
  await until(() => paidOffline().length)
  await tap('返回')
  await tap('去补款')
  await see('补款开单')
  await payOffline(amount)
  return async () => {
    release()
    await see('上次补款成功！¥100.00')
    await tap('确定')
  }
}

test.each(['提交', '返回'])(
  'another payment that waited for the first one is not dropped without a word: %s',
  async (next) => {
    const arrive = await payMeanwhile('50')
    await see('请稍等...')
    if (next === '返回') await tap('返回')
    await arrive()
    // Whoever has left can no longer be asked, so he is told that the 50.00 were not submitted.
    if (next === '返回') return void (await see('上次的补款¥100.00已成功，本次补款¥50.00未提交'))
    await see('上次的补款¥100.00已成功。现在提交本次补款¥50.00吗？')
    await tap(next)
    await see('补款成功！')
    expect(paidOffline()).toEqual(['100', '50'])
  },
)

test('whoever pays again while the first answer hangs is asked as soon as that payment has been found', async () => {
  await payMeanwhile('50')
  // The first answer is never released here: the payment is found by looking it up while the
  // request still hangs.
  await vi.advanceTimersByTimeAsync(15_000)
  await see('上次补款成功！¥100.00')
  await tap('确定')
  await vi.advanceTimersByTimeAsync(500)
  expect(sees('上次的补款¥100.00已成功。现在提交本次补款¥50.00吗？')).toBe(true)
  await tap('提交')
  await see('补款成功！')
  expect(paidOffline()).toEqual(['100', '50'])
})

test.each([
  ['at once', '请稍等...'],
  ['after he was told to wait', '上次提交仍在处理中，请稍后再试'],
])(
  'a second payment of the same amount is not taken for a first one that arrives %s: the next tap sends it',
  async (_, words) => {
    // both are filled in within the same minute
    vi.setSystemTime(new Date().setSeconds(0))
    // Amount and minute are the same in both forms, so nothing in them tells the two payments
    // apart.
    const arrive = await payMeanwhile('100')
    await see(words)
    await arrive()
    // A submission that is still waiting goes on by itself; one that was told to wait has ended
    // and needs another tap.
    if (words !== '请稍等...') await tap('立即补款')
    await see('上次的补款¥100.00已成功，本次未提交')
    await tap('确定')
    await see('599.7')
    // The first payment is accounted for by now, so this tap counts as a new one: 599.70 - 100.00
    // = 499.70.
    await tap('立即补款')
    await see('补款成功！')
    await tap('确定')
    await see('499.7')
    expect(paidOffline()).toEqual(['100', '100'])
  },
)
