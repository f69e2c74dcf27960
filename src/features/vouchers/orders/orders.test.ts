/*
 * Takes vouchers from redemption to a filed contract or, for trials, straight to an order, and
 * checks the bodies sent as well as what the club has stored. `openForm` redeems a voucher, ties
 * it to a member if one is given and hands it to the form by an event; `fill`, `fillContract`,
 * `sign` and `file` then do the steps that the tests share. The check type decides the form and
 * the paths: 1 goes with `/mt` and `mtRecordId`, 2 with `/dy` and `dyRecordId`. A contract leaves
 * the voucher at status 5 until everybody has signed, and an order puts it at 4.
 */
import { expect, test, vi } from 'vitest'
import { reject, sign as signContract } from '@demo/contracts/contracts'
import { actAsMember } from '@demo/shared/memberPhone'
import { bindVoucher, type CheckType, redeem, undoOrder, voucherStatus } from '@demo/vouchers/vouchers'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, until } from '@tools/screen'

const LI = 20002
const forms = { 1: 'openOrder', 2: 'dyOpenOrder' }
const prefixes = { 1: '美团：', 2: '抖音：' }

/** Opens the order form of a voucher that has just been redeemed, as the list of records does. */
async function openForm(checkType: CheckType, what: string, memberId?: number, more: object = {}) {
  // The club keeps its codes under the prefix and the name together, so a name has to be given
  // without its prefix. One that does not exist breaks the test here.
  const code = club.vouchers.codes.find((one) => one.what === prefixes[checkType] + what)!
  const [voucher] = redeem(club, code, 1, { storeId: 101, sysUserId: 1005 })
  if (memberId) bindVoucher(voucher, memberId)
  await openApp({ as: 'sales', at: `/pages/home/meiTuan/openOrder/${forms[checkType]}?checkType=${checkType}` })
  const { emit } = await import('@/platform/events')
  const { platformOf } = await import('@/shared/vouchers/platforms')
  const { voucherHandOver } = await import('@/shared/vouchers/redemptions')
  const { detail, recordPage } = platformOf(checkType)
  // The search is for the voucher's own code, which is why the first record of the answer can be
  // taken below.
  const query = { keyWord: voucher.code, page: 1, limit: 10, storeId: 101 }
  // Nothing waits for these two answers here; the wait for the details button below ends once the
  // form has received the event. `more` is spread last, so a test can overrule single fields such
  // as `goodsType`.
  void Promise.all([detail(voucher.id), recordPage(query)]).then(([{ info }, page]) =>
    emit('MEITUAN_GOODS_INFO', { ...voucherHandOver(info!, page.info.list[0]), ...more }),
  )
  await see('详情')
  return voucher
}

async function fill() {
  await choose('会员性别', '男')
  await choose('成交方式', '新购')
}
async function fillContract() {
  await fill()
  await choose('选择合同', '会员服务合同')
  await choose('合同审批人员', '周敏')
  await see('生成签订码')
}
async function sign() {
  await tap('销售签名')
  await tap('上次签名')
  await tap('确认签名')
  await see('生成签订码')
}
/**
 * The first tap opens a question and the second confirms it. Only then is the contract sent.
 */
const file = async () => {
  await tap('生成签订码')
  await tap('确定')
}

/**
 * The parts of the bodies that the tests read. The purchase itself travels as JSON text, in a
 * field that depends on the kind of goods, and has to be parsed before it is compared.
 */
interface Sent {
  memberContract: object
  json: string
  memberBuyCardQo: string
  memberBuyCourseQo: string
  memberBuyGroupingQo: string
}
const sentTo = (path: string) => club.sentTo(path).map(({ body }) => body as Sent)

test('a card voucher that the customer has tied to himself becomes his card once all have signed', async () => {
  const voucher = await openForm(1, '月卡', LI)
  await see('李思远')
  await see('美团核销')
  await tap('详情')
  await see(voucher.orderNumber)
  await tap('关闭')
  // Neither signature nor sex is given yet, and the form asks for the signature first. Once that
  // is there, the next tap asks for the sex.
  await tap('生成签订码')
  await see('请先签名')
  await sign()
  await tap('生成签订码')
  await see('请选择性别')
  await fillContract()
  // Both buttons are tapped twice, yet `more` below must be empty: one contract is filed.
  await tap('生成签订码', { times: 2 })
  await tap('确定', { times: 2 })
  await see('合同签订码')

  const [body, ...more] = sentTo('/staffAddCardContract')
  // The voucher was tied to this member before the form opened, so filing must not tie it again.
  expect([more, sentTo('/mt/bindMember')]).toEqual([[], []])
  expect(body).not.toHaveProperty('sysUserInvoicingLogId')
  expect(body).toMatchObject({
    isMtConsume: 1,
    mtRecordId: voucher.id,
    sex: 1,
    memberContract: {
      category: 1,
      ctype: 1,
      memberId: LI,
      storeId: 101,
      managerId: 1001,
      salesId: 1002,
      sourseId: 105,
      contractPrice: 268,
      totalPrice: 268,
      goodsName: '月卡',
      sourceName: '月卡',
      openWay: 1,
      remark: '',
    },
  })
  const text = JSON.parse(body.memberBuyCardQo) as object
  expect(text).toMatchObject({
    isMtConsume: 1,
    mtRecordId: voucher.id,
    payWayId: 100,
    payWayName: '美团核销',
    payedMoney: 268,
    cardId: 105,
    dealMoney: 268,
    dealTypeId: 1,
    isShareSalary: 0,
    couponMemberId: '',
    giveDay: '',
    cardNum: '',
    cardInfo: { ctype: 1, cardId: 105, storePrice: 268, name: '月卡', days: 30 },
  })
  expect(text).not.toHaveProperty('dyRecordId')

  // The contract is filed but not signed, which is status 5. It takes the member's and the
  // manager's signatures to reach 4.
  expect(voucherStatus(club, voucher)).toBe(5)
  actAsMember(club, '签署')
  signContract(club, club.contracts.at(-1)!, 'manager', '/demo/signatures/周敏')
  expect(voucherStatus(club, voucher)).toBe(4)
  // The club counts in cents: the 268 of the form is 26,800 here.
  expect(club.orders.at(-1)).toMatchObject({ price: 26_800, payments: [{ price: 26_800, payWayName: '美团核销' }] })
})

test('a voucher whose order was undone is sold once more, and filed again, though its first contract stays approved', async () => {
  const voucher = await openForm(1, '月卡', LI)
  await fillContract().then(sign).then(file)
  await see('合同签订码')
  const first = club.contracts.at(-1)!
  actAsMember(club, '签署')
  signContract(club, first, 'manager', '/demo/signatures/周敏')
  undoOrder(club, voucher)
  // This is the condition that makes the case: the voucher still has an approved contract, and
  // that must not be mistaken for a sale that stands.
  expect(first.approvalStatus).toBe(1)
  bindVoucher(voucher, 20004)

  await openApp({ as: 'sales', at: '/pages/home/meiTuan/list' })
  await tap('交易开单')
  await see('交易签单')
  await fillContract().then(sign).then(file)
  await see('合同签订码')
  const second = club.contracts.at(-1)!
  expect(second).toMatchObject({ approvalStatus: 2, sale: { memberId: 20004 } })

  reject(club, second)
  await openApp({ as: 'sales', at: `/pages/openOrder/Membership/open?memberContractId=${second.id}` })
  await see('美团核销')
  await file()
  await see('合同签订码')
  // The rejected contract itself goes back to waiting, from 2 through the rejection to 2 again.
  expect(second.approvalStatus).toBe(2)
})

test('another buyer gets the voucher with his contract, also when nobody answers that', async () => {
  const voucher = await openForm(2, '私教课，三张', LI)
  await choose('购买会员', '胡俊杰')
  await see('胡俊杰')
  await tap('生成签订码')
  await see('请选择上课教练')
  await tap('上课教练')
  await tap('林可心')
  await tap('保存')
  await see('共1位教练')
  await fillContract()
  await sign()
  // This answer is never released. After 15 seconds the contract must be filed all the same, and
  // the request that ties the voucher must have gone out.
  club.delay('/dy/bindMember')
  await file()
  await vi.advanceTimersByTimeAsync(15_000)
  await see('合同签订码')
  const [body] = sentTo('/staffAddCourseContract')
  expect(body).toMatchObject({ dyRecordId: voucher.id, memberContract: { category: 2, courseType: 1 } })
  expect(body).not.toHaveProperty('mtRecordId')
  expect(JSON.parse(body.memberBuyCourseQo)).toMatchObject({
    dyRecordId: voucher.id,
    payWayId: 200,
    buyNum: 4,
    classCoachList: [1003],
    payedMoney: 980,
    courseInfo: { courseName: '一对一私教', courseType: 1, price: 980, buyNum: 4, days: 60 },
  })
  expect(sentTo('/dy/bindMember')).toMatchObject([{ dyRecordId: voucher.id }])
})

test('a small group is never tied to another buyer, and gift days are a matter of cards', async () => {
  await openForm(1, '小团体')
  await tap('销售签名')
  await see('请先选择会员')
  expect([sees('赠送规则'), sees('上课教练')]).toEqual([false, false])
  await choose('购买会员', '胡俊杰')
  await choose('关联亲子', '胡小宝')
  await see('胡小宝')
  await tap('业绩分摊')
  await tap('保存')
  await see('陈晓雨：100%')
  // Taking the salesperson away drops the shares as well. Choosing the same one again brings back
  // the name, but not the 100%.
  await choose('销售人员', '取消选择销售')
  await gone('陈晓雨：100%')
  await choose('销售人员', '陈晓雨')
  await see('关联亲子')
  await see('陈晓雨')
  expect(sees('陈晓雨：100%')).toBe(false)
  await choose('销售人员', '取消选择销售')
  await gone('陈晓雨')
  await tap('业绩分摊')
  await see('请先选择销售人员')
  await fillContract()
  await sign()
  await file()
  await see('合同签订码')
  const [body] = sentTo('/staffAddGroupingContract')
  expect(body).toMatchObject({ startDay: expect.any(String) as string, memberContract: { salesId: '' } })
  expect(JSON.parse(body.memberBuyGroupingQo)).toMatchObject({ totalNumber: 12, category: 24, isMtConsume: 1 })
  // Another buyer was chosen, yet for a small group no request to tie the voucher may be sent.
  expect(sentTo('/mt/bindMember')).toEqual([])
})

test('what begins on a chosen day cannot end before it', async () => {
  await openForm(1, '月卡', LI)
  await choose('生效方式', '指定日期生效')
  await choose('开始时间', '确定')
  // The picker of the start still offers 2001. It has to be gone before the next one opens, or its
  // years would be taken for those of the end.
  await gone('2001年')
  await tap('结束时间')
  await see('确定')
  expect(sees('2001年')).toBe(false)
})

test('a trial is sold at once, without signature and contract', async () => {
  // The goods cannot be loaded while the form opens. The form must still work, and offer a retry
  // that succeeds after `restore`.
  const restore = club.fail('/dy/goodsDetail')
  const voucher = await openForm(2, '私教课，体验', LI)
  expect([sees('销售签名'), sees('选择合同'), sees('合同审批人员')]).toEqual([false, false, false])
  await tap('确认关联')
  await see('请选择上课教练')
  restore()
  await tap('加载失败，点击重试')
  await gone('加载失败，点击重试')
  await tap('上课教练')
  await tap('林可心')
  await tap('保存')
  await see('共1位教练')
  await fill()
  await tap('业绩分摊')
  await tap('保存')
  await see('陈晓雨：100%')
  await tap('确认关联', { times: 2 })
  await until(() => place().route === '/pages/home/meiTuan/openOrder/bindSuccess')
  const [order, ...more] = sentTo('/dy/openOrderCourse')
  expect([more, place().query]).toEqual([[], { checkType: '2' }])
  expect(order).toMatchObject({
    dyRecordId: voucher.id,
    payWayId: 200,
    payWayName: '抖音核销',
    isShareSalary: 1,
    buyNum: 1,
    giveDay: 0,
    courseId: 21,
    courseName: '私教体验课',
    classCoachList: [1003],
    contractTemplateId: '',
  })
  // The `id` inside `courseInfo` is that of the voucher's record; the course itself is `courseId`,
  // 21 here.
  expect(JSON.parse(order.json)).toMatchObject({ memberId: LI, courseInfo: { id: voucher.id } })
  expect(voucherStatus(club, voucher)).toBe(4)
})

test.each([
  ['order', '周卡，体验', '/mt/openOrderCard', '查看核销列表', 4],
  ['contract', '月卡', '/staffAddCardContract', '请让会员打开微信扫码签订', 5],
])('an %s whose answer is lost is made once, and all goes on as after one', async (_, what, path, next, status) => {
  // A trial becomes an order at once and ends at 4, while a contract waits for its signatures at
  // 5. The status therefore also tells which form is open.
  const isTrial = status === 4
  const button = isTrial ? '确认关联' : '生成签订码'
  const voucher = await openForm(1, what, LI)
  if (isTrial) await fill()
  else await fillContract().then(sign)
  const mend = club.fail(path)
  await tap(button)
  if (!isTrial) await tap('确定')
  await see('网络异常，请重试')
  mend()
  // The first attempt failed before anything was made. This one is carried out and loses only its
  // answer, so two requests leave a single order or contract, and the form must go on without a
  // third.
  club.fail(path, 'after')
  await tap(button)
  if (!isTrial) await tap('确定')
  await see(next)
  expect(sentTo(path)).toHaveLength(2)
  expect(voucherStatus(club, voucher)).toBe(status)
})

test.each([
  ['order', '周卡，体验', '/mt/openOrderCard', '/mtConsumeRecordPage'],
  ['contract', '月卡', '/staffAddCardContract', '/sysUserForContracts'],
])(
  'an %s that was made without an answer stays its buyer’s, whoever is chosen since',
  async (kind, what, path, list) => {
    const isTrial = kind === 'order'
    const voucher = await openForm(1, what, LI)
    if (isTrial) await fill()
    else await fillContract().then(sign)
    // The list is lost too, because the form looks there for what became of its request. It cannot
    // tell yet, and reports a network error.
    const recover = club.lose(path, list)
    if (isTrial) await tap('确认关联')
    else await file()
    await see('网络异常，请重试')
    recover()
    await choose('购买会员', '胡俊杰')
    if (isTrial) await tap('确认关联')
    else await file()
    await see('已提交成功，本次未再提交')
    await tap('知道了')
    await see(isTrial ? '查看核销列表' : '李思远')
    // `[{}]` stands for exactly one request, whatever its body. The buyer chosen later gets
    // neither a second one nor the voucher.
    expect([sentTo(path), sentTo('/mt/bindMember'), voucher.memberId]).toMatchObject([[{}], [], LI])
  },
)

test('whoever has left a trial that was still being ordered reads whose it was until he says so', async () => {
  const voucher = await openForm(1, '周卡，体验', LI)
  await fill()
  const answer = club.delay('/mt/openOrderCard')
  await tap('确认关联')
  // The page may be left only once the order is on its way, or there would be no answer to come
  // late.
  await until(() => sentTo('/mt/openOrderCard').length)
  await pressBack()
  await gone('确认关联')
  answer()
  await see('关联成功')
  expect([sees('李思远'), voucherStatus(club, voucher)]).toEqual([true, 4])
  await tap('知道了')
  expect(place().route).toBe('/pages/index/index')
})

test('a voucher that was sold meanwhile leads to its contract from the form, and from the page with its code', async () => {
  const voucher = await openForm(1, '月卡', LI)
  await fillContract().then(sign)
  // somebody else files a contract for this voucher; the back end would accept a second one
  club.contracts.push({
    ...club.contracts.find(({ approvalStatus }) => approvalStatus === 2)!,
    id: 9_000_001,
    operatorId: 1002,
    submitTime: voucher.consumeTime,
    signatures: {},
    json: JSON.stringify({ mtRecordId: voucher.id }),
  })
  // The form must find the other contract before it files its own, and lead there instead.
  await file()
  await see('请让会员打开微信扫码签订')
  expect(place().query).toMatchObject({ memberContractId: '9000001' })

  await openApp({ as: 'sales', at: '/pages/home/meiTuan/bindMember?checkType=1' })
  const { emit } = await import('@/platform/events')
  // The binding page gets its voucher by this event, as it would from the list. It must lead to
  // the same contract, so that no filing request is sent from either page.
  emit('SET_BIND_GOODS_INFO', { id: voucher.id, status: 2, scanCode: voucher.code, consumeTime: voucher.consumeTime })
  await tap('点击此处帮他完成绑定')
  await see('请让会员打开微信扫码签订')
  expect(sentTo('/staffAddCardContract')).toEqual([])
})

test.each([
  ['小团体，体验', {}, '确认关联'],
  ['月卡', { goodsType: 22 }, '生成签订码'],
  ['月卡', { goodsType: 22 }, '销售签名'],
])('goods that cannot be sold by voucher are refused before any question: %s %o %s', async (what, more, button) => {
  // No member is tied and nothing is filled in, so any other check would speak up first if the
  // kind of goods were looked at later.
  await openForm(1, what, undefined, more)
  await tap(button)
  await see('暂不支持该类商品开单')
})

// Each row has the form, the goods, the field that carries the purchase, and what that field must
// still say after the second filing, such as 10 visits for the card.
test.each([
  ['Membership', '十次卡', 'memberBuyCardQo', { nums: 10, payedMoney: 399, cardInfo: { times: 10, days: 180 } }],
  ['Private', '私教课，三张', 'memberBuyCourseQo', { buyNum: 4, payedMoney: 980, courseInfo: { buyNum: 4, days: 60 } }],
  ['TeamPrivate', '小团体', 'memberBuyGroupingQo', { totalNumber: 12, payedMoney: 1280, days: 24 }],
] as const)('a rejected contract of the form %s stays the voucher’s when it is filed again', async (...row) => {
  const [form, what, field, told] = row
  const isCourse = form === 'Private'
  const voucher = await openForm(1, what, LI)
  const chooseCoach = async () => {
    await tap('上课教练')
    await tap('林可心')
    await tap('保存')
    await see('共1位教练')
  }
  if (isCourse) await chooseCoach()
  await fillContract()
  await sign()
  await file()
  await see('合同签订码')
  const contract = club.contracts.at(-1)!
  reject(club, contract)

  await openApp({ as: 'sales', at: `/pages/openOrder/${form}/open?memberContractId=${contract.id}` })
  await see('美团核销')
  await gone('优惠券')
  await choose('购买会员', '胡俊杰')
  await see('胡俊杰')
  // The coaches must still be on offer for a contract that is filed again. Going back leaves the
  // earlier choice as it was.
  if (isCourse) {
    await tap('上课教练')
    await see('可选教练')
    await tap('返回')
    await see('生成签订码')
  }
  await file()
  await see('合同签订码')
  // A rejected contract is changed in place, by a path other than the one for new contracts.
  const [body] = sentTo('/updateContractJson')
  expect(body).toMatchObject({
    isMtConsume: 1,
    mtRecordId: voucher.id,
    memberContract: { goodsName: voucher.deal.goodsName },
  })
  expect(JSON.parse(body[field])).toMatchObject({ ...told, isMtConsume: 1, mtRecordId: voucher.id })
  // The new buyer gets the voucher tied to him, except with a small group, where none is tied.
  expect(sentTo('/mt/bindMember')).toHaveLength(form === 'TeamPrivate' ? 0 : 1)
})

test('of a voucher for a time, only the days stand on the form that files it again', async () => {
  const { id } = club.contracts.find(({ approvalStatus, json }) => !approvalStatus && json.includes('"mtRecordId"'))!
  await openApp({ as: 'sales', at: `/pages/openOrder/Membership/open?memberContractId=${id}` })
  // Comparing the whole text rules out anything written beside the days in the same element.
  expect((await see('30天')).textContent).toBe('30天')
})
