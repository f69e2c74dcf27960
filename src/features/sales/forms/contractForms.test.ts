/*
 * Sells, corrects and pays for contracts by tapping through the pages, then looks at what reached
 * the demo club. A new sale starts with `sell`, a rejected application is opened by its id, and
 * `openInApp` serves where the query has to be believed. `fill` and `sign` prepare the filing, and
 * `filed` reads the bodies that were sent, in which the goods are a JSON string. `club` is shared
 * by test and pages, so a contract has to be patched before its form opens.
 */
import { expect, test } from 'vitest'
import { reject, sign as signContract } from '@demo/contracts/contracts'
import { actAsMember } from '@demo/shared/memberPhone'
import { dateSetDay } from '@/shared/lib/dates'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

interface Application {
  memberContractId?: number
  memberContract: Record<string, unknown>
  memberBuyCardQo: string
  memberBuyCourseQo: string
  memberBuyGroupingQo: string
}
/**
 * Gives the bodies of all requests to one path, so `[body, ...more]` with an empty `more` shows
 * that a sale was filed once.
 */
const filed = (path: string) => club.sentTo(path).map(({ body }) => body as Application)

/** Opens a page from within the app. Opened by a link, it would not trust its query. */
async function openInApp(route: string, query: object) {
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  const { open } = await import('@/platform/pages')
  await open(route as never, query as never)
}

const sell = async (tab: string, name: string) => {
  await openApp({ as: 'sales', at: '/pages/openOrder/index' })
  await tap(tab)
  // The unfiltered list may already show the name. Waiting for a later request with exactly this
  // `keyword` keeps the tap from starting the order of another row.
  const before = club.requests.length
  await type(`请输入${tab}名称`, name)
  await until(() => club.requests.slice(before).some(({ body }) => (body as { keyword?: string })?.keyword === name))
  await see(name)
  await tap('立即开单')
  await see('购买会员')
}
/**
 * Kept apart from the money, so that tests which pay by receipts or in two ways can call it alone.
 */
async function agree(paper = '会员服务合同') {
  await choose('成交方式', '新购')
  await choose('选择合同', paper)
  await choose('合同审批人员', '周敏')
}
/** Fills in what every form needs, with a payment made offline. */
async function fill(deal = '2980', paid = deal, buyer = '李思远') {
  await choose('购买会员', buyer)
  await type('成交金额', deal)
  await choose('线下支付类型', '现金')
  await type('支付金额', paid)
  await agree()
  await see('生成签订码')
}
/**
 * Takes the signature used last time instead of drawing one. The button belongs to the form, so
 * seeing it tells that signing has led back there.
 */
async function sign() {
  await tap('销售签名')
  await tap('上次签名')
  await tap('确认签名')
  await see('生成签订码')
}

test('a card is sold: filled, signed and filed once, however often the button is tapped', async () => {
  await sell('会籍卡', '年卡')
  // The refusals build on each other: filing asks for a signature, and signing asks for a buyer.
  await tap('生成签订码')
  await see('请先签名')
  await tap('销售签名')
  await see('请选择会员')
  // The leading zero and the trailing point are typed on purpose. `paid` defaults to the same
  // text, and both prices have to be filed as `2980`.
  await fill('02980.')
  await sign()
  await tap('生成签订码', { times: 2 })
  await tap('确定', { times: 2 })
  await see('合同签订码')
  const [body, ...more] = filed('/staffAddCardContract')
  expect(more).toEqual([])
  // A new sale has no id yet, and an empty list of gift days is left out of the body instead of
  // being sent as `[]`.
  expect(body).not.toHaveProperty('memberContractId')
  expect(body).not.toHaveProperty('giftDayRuleList')
  expect(body).toMatchObject({
    sex: 1,
    sysUserInvoicingLogId: null,
    salesManUrl: expect.stringContaining('/signatures/') as string,
    memberContract: {
      templateId: 501,
      category: 1,
      ctype: 1,
      memberId: 20002,
      storeId: 101,
      managerId: 1001,
      salesId: 1002,
      updateBy: '陈晓雨',
      contractPrice: '2980',
      totalPrice: '2980',
      goodsName: '年卡',
      sourceName: '年卡',
      sourseId: 12,
      openWay: 1,
      remark: '',
    },
  })
  expect(JSON.parse(body.memberBuyCardQo)).toMatchObject({
    goodsType: 1,
    category: 1,
    payedMoney: '2980',
    dealMoney: '2980',
    dealTypeId: 1,
    isShareSalary: 0,
    cardInfo: { cardId: 12, stores: 'Tessaro 滨江店、Tessaro 湖畔店、Tessaro 城西店' },
    giveDay: '',
  })
})

test('money taken at the counter becomes a card whose contract the member has signed', async () => {
  // The two receipts are found by their remarks. They hold 2000 and 980, which together make the
  // price of 2980.
  const [first, second] = ['李思远 年卡首付', '李思远 年卡尾款'].map((note) =>
    club.received.find(({ remark }) => remark === note)!,
  )
  const bindData = { id: first.id, payWay: 1, payWayName: '微信支付', historicalPaidAmount: 2000 }
  // While the online ways of paying cannot be loaded, signing has to be refused. After `restore`
  // the same form goes on, with everything that was filled in.
  const restore = club.fail('/openManagementOnlinePaymentGet')
  await openInApp('/pages/openOrder/index', { bindData: JSON.stringify(bindData) })
  await tap('立即开单')
  await see('¥2000.00')
  await choose('购买会员', '李思远')
  await type('成交金额', '2980')
  await see('还差 ¥980.00')
  await tap('选择已收款订单')
  await tap('李思远 年卡尾款')
  await tap('确定')
  await see('已收齐')
  await agree()
  await tap('销售签名')
  await see('网络异常，请重试')
  restore()
  await sign()
  await tap('生成签订码')
  await tap('确定')
  await see('合同签订码')
  const [body] = filed('/staffAddCardContract')
  // The receipt that opened the sale stands alone in `sysUserInvoicingLogId`; the list holds both,
  // in the order in which they were added.
  expect(body).toMatchObject({ sysUserInvoicingLogId: first.id, sysUserInvoicingLogIds: [first.id, second.id] })
  expect(JSON.parse(body.memberBuyCardQo)).toMatchObject({ payWayId: 1, payWayName: '微信支付', payPrice: '2980.00' })

  // Both receipts must carry the contract's id once the member has signed. The holding and the
  // order are looked for only after the manager's signature.
  actAsMember(club, '签署')
  const contract = club.contracts.at(-1)!
  expect([first, second].map(({ memberContractId }) => memberContractId)).toEqual([contract.id, contract.id])
  signContract(club, contract, 'manager', '/demo/signatures/周敏')
  expect(club.holdings.at(-1)).toMatchObject({ memberId: 20002, name: '年卡' })
  // The club counts in hundredths: 2980 becomes 298_000, paid in parts of 200_000 and 98_000, one
  // for each receipt.
  expect(club.orders.at(-1)).toMatchObject({ price: 298_000, payments: [{ price: 200_000 }, { price: 98_000 }] })
})

test('a cash voucher pays in a brand that refuses to name online ways, but not while the server is in trouble', async () => {
  const voucher = club.received.find(({ payWay, memberContractId }) => payWay === 100 && !memberContractId)!
  // Status 502 is a failure of the server and has to hold the signature back. The later answer
  // with code 500 in its body is a refusal by the brand, and the sale goes on with the receipt's
  // own `payWayName` and a `payWayId` of -1.
  const restore = club.answer('/openManagementOnlinePaymentGet', {}, 502)
  const bindData = { id: voucher.id, payWay: 100, payWayName: '美团代金券', historicalPaidAmount: 100 }
  await openInApp('/pages/openOrder/index', { bindData: JSON.stringify(bindData) })
  await tap('立即开单')
  await choose('购买会员', '李思远')
  await type('成交金额', '2980')
  await agree()
  await tap('销售签名')
  await see('网络异常，请重试')
  restore()
  club.answer('/openManagementOnlinePaymentGet', { code: 500, msg: '未开通线上收款', info: null })
  await sign()
  await tap('生成签订码')
  expect(sees('未开通线上收款')).toBe(false)
  await tap('确定')
  await see('合同签订码')
  const [{ memberBuyCardQo }] = filed('/staffAddCardContract')
  expect(JSON.parse(memberBuyCardQo)).toMatchObject({ payWayId: -1, payWayName: '美团代金券' })
})

const rejected = (name: string) => {
  const contract = club.contracts.find(({ approvalStatus, sale }) => !approvalStatus && sale.goodsName === name)!
  // Each call reads the stored text anew, so changes add up. A key given as `undefined`
  // disappears, because `JSON.stringify` leaves it out; the next test removes `shareList` in this
  // way.
  const change = (more: object) => (contract.json = JSON.stringify({ ...JSON.parse(contract.json), ...more }))
  return { contract, change }
}

test('a rejected card is filed again as it was, but for what was corrected and for how it is paid', async () => {
  const { contract, change } = rejected('年卡')
  // `kept` stands for a key that the form has no field for and must send back untouched. The start
  // in the past has to survive too, as nobody chooses the days again here.
  change({ kept: 'by the back end', salesId: 1011, salesName: '罗杰', shareList: undefined, startTime: '2026-01-05' })
  // The request succeeds, but the JSON in `info` breaks off, so loading fails on its content.
  // Filing has to be refused in this state, or an unread application could be overwritten by a
  // blank form.
  const restore = club.answer('/staffSelectContract', { code: 0, info: '{"memberId":' })
  await openApp({ as: 'sales', at: `/pages/openOrder/Membership/open?memberContractId=${contract.id}` })
  await see('加载失败，点击重试')
  await tap('生成签订码')
  await see('加载失败，请重试')
  restore()
  // With the answer restored, this tap has to get the application loaded, which the stored
  // salesperson on screen proves. Only the second tap meets the ordinary checks.
  await tap('销售签名')
  await see('罗杰')
  await tap('销售签名')
  await see('请选择支付类型')
  await choose('线下支付类型', '刷卡')
  await sign()
  await tap('生成签订码')
  await tap('确定')
  await see('合同签订码')
  const [body, ...more] = filed('/updateContractJson')
  // A correction updates the application in place, so nothing may go to the path for new cards.
  expect([more, filed('/staffAddCardContract')]).toEqual([[], []])
  expect(body).toMatchObject({ memberContractId: String(contract.id), memberContract: { salesId: 1011 } })
  const text = JSON.parse(body.memberBuyCardQo) as object
  expect(text).toMatchObject({ kept: 'by the back end', startTime: '2026-01-05', payWayName: '刷卡', isShareSalary: 0 })
  expect(text).not.toHaveProperty('shareList')
  expect(contract.approvalStatus).toBe(2)
})

/** Whose signatures stand on the paper in sight. */
const signedBy = () =>
  [...document.querySelectorAll('.written')].map((one) => one.closest('section')!.querySelector('h3')!.textContent)

test.each([
  ['Membership', '年卡', 'memberBuyCardQo', '刷卡'],
  ['Private', '一对三私教', 'memberBuyCourseQo', '刷卡'],
  ['TeamPrivate', '普拉提小班', 'memberBuyGroupingQo', '刷卡'],
  // a voucher has paid
  ['Membership', '十次卡', 'memberBuyCardQo', ''],
] as const)(
  'what is corrected in the form %s (%s) has to be signed anew, and stays in its store',
  async (form, name, field, payWay) => {
    const { contract, change } = rejected(name)
    const signature = { time: '2026-01-02 10:00:00', url: '/demo/signatures/old' }
    // Signatures of all three parties are planted. Once another paper is chosen, only the
    // salesperson's may be shown and filed.
    contract.signatures = { member: signature, sales: signature, manager: signature }
    // New sales in these tests are filed for store 101. A contract of store 102 therefore reveals
    // a form that puts in the current store instead of keeping the contract's own.
    change({ storeId: 102, storeName: 'Tessaro 湖畔店' })
    await openApp({ as: 'sales', at: `/pages/openOrder/${form}/open?memberContractId=${contract.id}` })
    await choose('选择合同', '会员定金合同')
    if (payWay) await choose('线下支付类型', payWay)
    await tap('销售签名')
    await see('会员签名：')
    expect(signedBy()).toEqual([expect.stringContaining('销售签名：')])
    await choose('上次签名', '确认签名', '生成签订码', '确定')
    await see('合同签订码')
    const [body] = filed('/updateContractJson')
    expect(body.memberContract).toMatchObject({ storeId: 102, templateId: 512 })
    // Collects every key by its ending, so a signature left over from any other party would show
    // up in the comparison as well.
    const signed = Object.keys(JSON.parse(body[field]) as object).filter((name) => /Sign(Url|Date)$/.test(name))
    expect(signed.sort()).toEqual(['salesSignDate', 'salesSignUrl'])
    expect(contract.sale.storeId).toBe(102)
  },
)

test('days given on top add up, periodic ones aside, and a split sale names everybody with a part of what is paid', async () => {
  const { contract, change } = rejected('年卡')
  // The second and third rule count: 7 and `'5'` have to give 12, added as numbers and not joined
  // as text. The 30 days of the first rule are left aside.
  const giftDayRuleList = [
    { giftDayRuleId: 1, giftDayRuleType: 1, giftDayRuleDays: 30 },
    { giftDayRuleId: 2, giftDayRuleType: 2, giftDayRuleDays: 7 },
    { giftDayRuleId: 3, giftDayRuleType: 3, giftDayRuleDays: '5' },
  ]
  const shareList = [
    { sysUserId: 1002, fullName: '陈晓雨', proportion: '70', price: 0, isSale: true },
    { sysUserId: 1011, fullName: '罗杰', proportion: '30', price: 0 },
  ]
  change({ giftDayRuleList, shareList })
  await openApp({ as: 'sales', at: `/pages/openOrder/Membership/open?memberContractId=${contract.id}` })
  await see('陈晓雨：70%，罗杰：30%')
  await choose('线下支付类型', '刷卡')
  await type('支付金额', '1000')
  // Taking the salesperson away must leave the division as it was. Whoever is chosen next takes
  // over the part marked `isSale`, here 70%, and the other part stays at 30%.
  await choose('销售人员', '取消选择销售')
  await see('陈晓雨：70%，罗杰：30%')
  await choose('销售人员', '林可心')
  await see('林可心：70%，罗杰：30%')
  await sign()
  await tap('生成签订码')
  await tap('确定')
  await see('合同签订码')
  const [body] = filed('/updateContractJson')
  expect(body).toMatchObject({ giftDayRuleList })
  // The parts are taken from the 1000 paid now, not from the price: 70% gives 700 and 30% gives
  // 300. The part that changed hands has a number as its `proportion`, the other still has the
  // string that was stored.
  const parts = [
    { sysUserId: 1003, proportion: 70, price: 700, isSale: true },
    { sysUserId: 1011, proportion: '30', price: 300 },
  ]
  const text = { giveDay: 12, giftDayRuleList, isShareSalary: 1, shareList: parts, salaryStaffList: parts }
  expect(JSON.parse(body.memberBuyCardQo)).toMatchObject(text)

  actAsMember(club, '签署')
  signContract(club, contract, 'manager', '/demo/signatures/周敏')
  const { endTime } = JSON.parse(body.memberBuyCardQo) as { endTime: string }
  // The filed `endTime` does not include the 12 days; the holding's end does. `toContain` leaves
  // room for a time of day after the date.
  expect(club.holdings.at(-1)!.endTime).toContain(dateSetDay(endTime, 12))
  await openApp({ as: 'sales', at: `/pages/Contract/index?memberContractId=${contract.id}&approvalStatus=1` })
  await see('365天(不限次)')
  await see('12天')
})

test('a card that was rejected because of its free days is filed again without them', async () => {
  const { contract, change } = rejected('年卡')
  const rule = { id: 1, ruleName: '续费赠送', ruleType: 2, giftDayRuleId: 1, giftDayRuleType: 2, giftDayRuleDays: 30 }
  change({ giftDayRuleList: [rule], giveDay: 30 })
  await openApp({ as: 'sales', at: `/pages/openOrder/Membership/open?memberContractId=${contract.id}` })
  await choose('线下支付类型', '刷卡')
  // The rule is already ticked, so choosing it once more takes it off.
  await choose('已选1个', '续费赠送', '保存')
  await see('填写开单合同')
  await gone('已选1个')
  await sign()
  await choose('生成签订码', '确定')
  await see('合同签订码')
  const [body] = filed('/updateContractJson')
  const text = JSON.parse(body.memberBuyCardQo) as object
  // The key has to be missing from the body and from the text. The old application still had it,
  // so a plain merge over the stored text would bring it back.
  expect([body, text].map((one) => 'giftDayRuleList' in one)).toEqual([false, false])
  expect(text).toMatchObject({ giveDay: '' })
})

test('salesperson and approver read the same days of a course that runs for a time', async () => {
  const { contract } = rejected('私教包月')
  await openApp({ as: 'sales', at: `/pages/openOrder/Private/open?memberContractId=${contract.id}` })
  await choose('线下支付类型', '刷卡')
  await tap('销售签名')
  await see('额度说明30天')
  await choose('上次签名', '确认签名', '生成签订码', '确定')
  await see('合同签订码')
  // The filed `days` is 31, while the paper reads 30 for the salesperson and has to read 30 for
  // the approver too.
  expect(JSON.parse(filed('/updateContractJson')[0].memberBuyCourseQo)).toMatchObject({ days: 31 })
  await openApp({ as: 'manager', at: `/pages/Contract/index?pageType=approval&memberContractId=${contract.id}` })
  await see('额度说明30天')
})

test('a course whose filing got no answer is not sold twice', async () => {
  await sell('私教课', '一对三私教')
  await fill('1600', '800')
  // Nine is one below the minimum, so signing is refused with the limit in the message; ten
  // passes.
  await type('购买节数', '9')
  await tap('销售签名')
  await see('最少购买10节')
  await type('购买节数', '10')
  await tap('上课教练')
  await see('可选教练')
  await tap('林可心')
  await tap('保存')
  await see('共1位教练')
  await tap('结束时间')
  await tap('确定')
  await sign()
  // The filing fails only after the club has stored the contract, and the look-up fails with it,
  // so the form cannot learn what happened. Once both work again, the second try has to find that
  // contract instead of filing another.
  const restore = [club.fail('/staffAddCourseContract', 'after'), club.fail('/sysUserForContracts')]
  await tap('生成签订码')
  await tap('确定')
  await see('网络异常，请重试')
  for (const recover of restore) recover()
  await tap('生成签订码')
  await tap('确定')
  await see('合同签订码')
  const [body, ...more] = filed('/staffAddCourseContract')
  expect(more).toEqual([])
  expect(place().query).toMatchObject({ memberContractId: String(club.contracts.at(-1)!.id), memberName: '李思远' })
  // `contractPrice` is the 800 paid now, and `totalPrice` is the whole deal of 1600.
  expect(body.memberContract).toMatchObject({ category: 2, courseType: 1, contractPrice: '800', totalPrice: '1600' })
  expect(JSON.parse(body.memberBuyCourseQo)).toMatchObject({ classCoachList: [1003], days: 1, payMoney: '800' })
})

test('while one sale hangs the next customer is served, and after a reload the first one is still known', async () => {
  const before = club.contracts.length
  const fileFor = async (buyer: string) => {
    await fill('2980', '2980', buyer)
    await sign()
    await choose('生成签订码', '确定')
  }
  await sell('会籍卡', '年卡')
  // The contract is made at once, but its answer is held back until `answer()` runs at the very
  // end. The first sale therefore hangs through the whole test.
  const answer = club.delay('/staffAddCardContract')
  await fileFor('李思远')
  await until(() => club.contracts.length > before)
  await pressBack()
  await tap('立即开单')
  await fileFor('高明轩')
  await see('合同签订码')

  // `sell` opens the app anew, so what is known of the hanging sale must have been kept outside
  // the memory of the page.
  await sell('会籍卡', '年卡')
  await fileFor('李思远')
  await see('李思远的申请已提交成功，可在合同中心查看')
  // The first two buyers account for both contracts; the third attempt only reports the first sale
  // and adds none.
  expect(club.contracts).toHaveLength(before + 2)
  answer()
})

/**
 * Losing this request together with a filing leaves the form unable to find out whether the sale
 * was stored.
 */
const LOOK_UP = '/staff/order/sysUserForContracts'
/**
 * Keeps the order of the contracts, so one comparison shows how many there are, whose they are and
 * which came first.
 */
const buyersOf = (contracts: typeof club.contracts) => contracts.map(({ sale }) => sale.memberId)
const idOf = (name: string) => club.members.find(({ fullName }) => fullName === name)!.id

test('the next customer in the form of a lost sale gets an application of his own', async () => {
  const before = club.contracts.length
  await sell('会籍卡', '月卡')
  await fill('398', '398', '董洁')
  await sign()
  // The club stores the first sale, but the form sees a network error for the filing and for the
  // look-up.
  const recover = club.lose('/staffAddCardContract', LOOK_UP)
  await choose('生成签订码', '确定')
  await see('网络异常，请重试')
  recover()
  await choose('购买会员', '萧然')
  await choose('生成签订码', '确定')
  // The lost sale is settled before anything new is filed. The form now names another buyer, so it
  // asks before it files for him.
  await see('董洁的申请已提交成功，可在合同中心查看。现在为萧然提交申请吗？')
  await tap('提交')
  await see('合同签订码')
  expect(buyersOf(club.contracts.slice(before))).toEqual([idOf('董洁'), idOf('萧然')])
  expect(place().query).toMatchObject({ memberContractId: `${club.contracts.at(-1)!.id}`, memberName: '萧然' })
})

const AGAIN = '董洁的申请已提交成功，可在合同中心查看。本次未提交，现在再提交一份吗？'

test.each([
  ['提交', 2],
  ['暂不提交', 1],
])(
  'whoever sells the same again in a new form reads that the lost one stands, and decides: %s',
  async (answer, sales) => {
    const before = club.contracts.length
    const fileSale = async () => {
      await fill('398', '398', '董洁')
      await sign()
      await choose('生成签订码', '确定')
    }
    await sell('会籍卡', '月卡')
    const recover = club.lose('/staffAddCardContract', LOOK_UP)
    await fileSale()
    await see('网络异常，请重试')
    recover()
    // Going back and starting over gives a fresh form, so the lost sale has to be known from
    // outside the form that filed it.
    await pressBack()
    await tap('立即开单')
    await fileSale()
    await see(AGAIN)
    await tap(answer)
    if (answer === '提交') await see('合同签订码')
    else await gone(AGAIN)
    // `sales` includes the lost one: a yes makes two contracts for the same buyer, a no leaves
    // one.
    expect(buyersOf(club.contracts.slice(before))).toEqual(Array(sales).fill(idOf('董洁')))
    // After a no the expected object is empty, so nothing is demanded of the query.
    expect(place().query).toMatchObject(sales > 1 ? { memberContractId: `${club.contracts.at(-1)!.id}` } : {})
  },
)

test('a rejected application that was filed again for one buyer is not made into that of the next', async () => {
  const { contract } = rejected('年卡')
  const before = club.contracts.length
  await openApp({ as: 'sales', at: `/pages/openOrder/Membership/open?memberContractId=${contract.id}` })
  await choose('购买会员', '董洁')
  await choose('线下支付类型', '刷卡')
  await sign()
  // The correction is stored for the first buyer although its answer is lost. Filing for the next
  // buyer must not update that application again, so it has to go to the path for new cards.
  const recover = club.lose('/updateContractJson', LOOK_UP)
  await choose('生成签订码', '确定')
  await see('网络异常，请重试')
  recover()
  await choose('购买会员', '萧然')
  // The new application is lost in its turn. The third try has to find it, which is why just one
  // contract is added after `before`.
  const recoverNext = club.lose('/staffAddCardContract', LOOK_UP)
  await choose('生成签订码', '确定')
  await see('董洁的申请已提交成功')
  await tap('提交')
  await see('网络异常，请重试')
  recoverNext()
  await choose('生成签订码', '确定')
  await see('合同签订码')
  expect(buyersOf([contract, ...club.contracts.slice(before)])).toEqual([idOf('董洁'), idOf('萧然')])
})

// Going back closes the form, whereas opening another page leaves it waiting underneath.
test.each([
  ['left', () => pressBack()],
  ['covered', () => import('@/platform/pages').then(({ open }) => open('/pages/setting/setting'))],
])('whoever had %s the form when its answer came reads that the sale stands', async (_, goOn) => {
  const before = club.contracts.length
  await sell('会籍卡', '月卡')
  await fill('398', '398', '董洁')
  await sign()
  const answer = club.delay('/staffAddCardContract')
  await choose('生成签订码', '确定')
  await until(() => club.contracts.length > before)
  await goOn()
  answer()
  await see('上次的开单申请已提交，请在合同中心打开签订码')
  await see('董洁')
  // The late answer may bring a notice, but it must not push the signing code in front of the page
  // that is now in sight.
  expect(sees('合同签订码')).toBe(false)
  await tap('知道了')
  // A covered form still exists, so returning to it leads on to the signing code. A form that was
  // left has nothing to return to.
  if (_ === 'covered') {
    await pressBack()
    await see('合同签订码')
  }
  expect(club.contracts).toHaveLength(before + 1)
})

test('who was told in a second tab to wait does not file the sale twice, though the first one has its answer', async () => {
  const before = club.contracts.length
  const fillSale = async () => {
    await sell('会籍卡', '月卡')
    await fill('398', '398', '董洁')
    await sign()
  }
  await fillSale()
  // The function that would release the answer is not kept, so the first attempt gets no answer
  // during this test.
  club.delay('/staffAddCardContract')
  await choose('生成签订码', '确定')
  await until(() => club.contracts.length > before)
  // The look-up finds no sale, although one was stored. With the first tab still marked as
  // running, this must not be taken as leave to file again.
  const restore = club.answer(LOOK_UP, { code: 0, info: null, page: { records: [] } })
  await fillSale()
  // the first tab still waits
  const noteFirst = (news: object) => {
    // Plays the part of the first tab by patching the first stored entry and writing it back
    // alone.
    const [write] = JSON.parse(localStorage.getItem('unreadWrites')!) as object[]
    localStorage.setItem('unreadWrites', JSON.stringify([{ ...write, ...news }]))
  }
  // A fresh `time` makes the first attempt look as if it were still under way.
  noteFirst({ time: Date.now() })
  await choose('生成签订码', '确定')
  await see('上次提交仍在处理中，请稍后再试')
  restore()
  // now it has its answer, which was read there
  noteFirst({ isRunning: false })
  await choose('生成签订码', '确定')
  await see('董洁的申请已提交成功，可在合同中心查看')
  expect(club.contracts).toHaveLength(before + 1)
})

test('another buyer of a place in a small group takes over neither coupon nor child, and the newest coupons count', async () => {
  await sell('私教小团体', '少儿体能小班')
  await tap('关联亲子')
  await see('请选择购买会员')
  await choose('购买会员', '胡俊杰')
  await choose('关联亲子', '胡小宝')
  await choose('可用2张优惠券', '立即使用')
  await see('私教课折扣券')

  // The coupons of the buyer chosen next are held back until yet another buyer has been chosen.
  // Arriving late, they must not replace the list of the one who now stands in the form.
  const release = club.delay('/memberCanUseCouponList')
  await tap('购买会员')
  await see('梁伟')
  // The list of members is opened with the id of the buyer chosen so far.
  expect(place().query).toEqual({ id: '20012' })
  await tap('梁伟')
  await see('梁伟')
  await choose('购买会员', '周子墨')
  await see('可用1张优惠券')
  release()
  // `fill` chooses a further buyer, who has no coupons. The coupon and the child picked at the
  // beginning must therefore be filed as empty strings.
  await fill('3360')
  await see('暂无可用')
  await sign()
  await tap('生成签订码')
  await tap('确定')
  await see('合同签订码')
  const [body] = filed('/staffAddGroupingContract')
  expect(body.memberContract).toMatchObject({ category: 24, sourseId: 1011, memberId: 20002 })
  expect(body.memberContract).not.toHaveProperty('remark')
  const text = JSON.parse(body.memberBuyGroupingQo) as object
  expect(text).toMatchObject({ id: 1011, totalNumber: 24, couponMemberId: '', groupingMemberTrumpetId: '', days: 49 })
  expect(text).not.toHaveProperty('category')
})

test('the lessons typed for a small group are those that everybody signs, and that the buyer gets', async () => {
  await sell('私教小团体', '少儿体能小班')
  // These goods come with 24 lessons, as the test before shows. The typed 8 has to replace that
  // number on both papers and in the holding's `total`.
  await type('购买节数', '8')
  await fill('1120', '1120', '胡俊杰')
  await tap('销售签名')
  await see('8节')
  await choose('上次签名', '确认签名', '生成签订码', '确定')
  await see('合同签订码')
  actAsMember(club, '签署')
  const contract = club.contracts.at(-1)!
  await openApp({ as: 'manager', at: `/pages/Contract/index?pageType=approval&memberContractId=${contract.id}` })
  await see('8节(49天)')
  await choose('上次签名', '确认签名')
  await see('审批成功！')
  expect(club.holdings.at(-1)).toMatchObject({ name: '少儿体能小班', total: 8 })
})

test('a small group offers no days but those between its beginning and its last class', async () => {
  await sell('私教小团体', '少儿体能小班')
  await tap('开始时间')
  await see('确定')
  // Both years lie outside the span of this group, so neither may be on offer in the picker.
  expect([sees('2001年'), sees('2030年')]).toEqual([false, false])
})

test.each([
  ['Membership', '年卡', 'memberBuyCardQo'],
  ['Private', '一对三私教', 'memberBuyCourseQo'],
  ['TeamPrivate', '普拉提小班', 'memberBuyGroupingQo'],
] as const)('the rest of a contract is paid in the form %s, where what was agreed stays', async (form, name, field) => {
  const { contract, change } = rejected(name)
  // The member has already signed. Paying the rest must not cost this signature, so it is looked
  // for again in what is filed.
  contract.signatures.member = { time: '2026-01-02 10:00:00', url: '/demo/signatures/member' }
  // The old remark and the salesperson's old signature are not carried over: the remark is filed
  // empty, and filing asks for a new signature.
  change({ remark: '首付', salesSignUrl: '/demo/signatures/old' })
  const at = `/pages/openOrder/${form}/open?memberContractId=${contract.id}`
  await openApp({ as: 'sales', at: `${at}&pageType=preview` })
  await tap('合同预览')
  await until(() => place().route === '/pages/Contract/index')
  expect(place().query).toMatchObject({ pageType: 'preview', memberContractId: String(contract.id) })

  // This link names 500 as the debt, and the number must not appear. The same query passed from
  // within the app counts, and 500 is then to be collected.
  await openApp({ as: 'sales', at: `${at}&isSupplement=true&owerPrice=500` })
  await see('需补金额')
  expect(sees('500')).toBe(false)

  const query = { memberContractId: contract.id, isSupplement: true, owerPrice: 500 }
  await openInApp(`/pages/openOrder/${form}/open`, query)
  await choose('线上支付', '发起收款')
  await see('还需收款 ¥500.00')
  await pressBack()
  await choose('线下支付', '线下支付类型', '刷卡')
  await type('支付金额', '500')
  await tap('生成签订码')
  await see('请先签名')
  await choose('选择合同', '会员服务合同')
  await tap('销售签名')
  await see('上次签名')
  expect(place().query).toEqual({ signUrl: '' })
  // The page for signing gets the form through `localStorage`; its query holds nothing but an
  // empty `signUrl`.
  expect(JSON.parse(localStorage.getItem('previeWContractData')!)).toMatchObject({
    isSupplement: true,
    payPrice: '500',
  })
  await tap('上次签名')
  await tap('确认签名')
  await tap('生成签订码')
  await tap('确定')
  await see('合同签订码')
  const [body] = filed('/updateContractJson')
  // `contractPrice` is the payment made now, while `totalPrice` keeps the agreed price. The club
  // stores hundredths, so the expected text is the price divided by 100 with `.00` added, which
  // suits whole amounts only.
  expect(body.memberContract).toMatchObject({ contractPrice: '500', totalPrice: contract.sale.price / 100 + '.00' })
  expect(JSON.parse(body[field])).toMatchObject({
    supplementaryPrice: '500',
    remark: '',
    payWayName: '刷卡',
    memberSignUrl: '/demo/signatures/member',
  })
})

test('coupon and debt stand on every paper, in what is filed, and again once a rejected contract is corrected', async () => {
  await sell('私教课', '一对一私教')
  await choose('购买会员', '周子墨')
  await choose('可用1张优惠券', '立即使用')
  await type('成交金额', '5600')
  await choose('线上支付', '选择已收款订单', '李思远 年卡首付', '确定')
  // The price of 5600 less the coupon's 50 leaves 5550, and the receipt of 2000 leaves 3550 still
  // to pay.
  await see('还差 ¥3550.00')
  await choose('线下支付', '线下支付类型', '现金')
  await type('支付金额', '5550')
  await type('购买节数', '20')
  await see('20节')
  // Replaces the 5550 typed before. Of the 5550 due, 4550 now stay open, the debt that the papers
  // show and that is filed as `owePrice`.
  await type('支付金额', '1000')
  await agree('会员定金合同')
  await tap('上课教练')
  await see('可选教练')
  await choose('林可心', '保存')
  await choose('结束时间', '确定')
  await tap('销售签名')
  await see('￥4550')
  await tap('上次签名')
  await tap('确认签名')
  await choose('生成签订码', '确定')
  await see('合同签订码')
  const [body] = filed('/staffAddCourseContract')
  expect(JSON.parse(body.memberBuyCourseQo)).toMatchObject({ couponPrice: 50, owePrice: 4550 })
  const contract = club.contracts.at(-1)!
  await openApp({ as: 'manager', at: `/pages/Contract/index?pageType=approval&memberContractId=${contract.id}` })
  await see('￥4550')

  reject(club, contract)
  await openApp({ as: 'sales', at: `/pages/openOrder/Private/open?memberContractId=${contract.id}` })
  await choose('线下支付类型', '现金')
  await type('支付金额', '5550')
  await see('20节')
  await tap('生日礼券')
  await see('立即使用')
  await pressBack()
  // Paying 2000 this time leaves 5550 - 2000 = 3550 on the deposit paper, while the service paper
  // is read for the coupon's 50.
  await type('支付金额', '2000')
  await choose('选择合同', '会员服务合同')
  await tap('销售签名')
  await see('￥50')
  await pressBack()
  await choose('选择合同', '会员定金合同')
  await tap('销售签名')
  await see('￥3550')

  // The correction above was never filed, so the stored debt is still 4550 and not 3550.
  await openInApp('/pages/openOrder/Private/open', { memberContractId: contract.id, isSupplement: true })
  await see('4550')
  await see('20节')
}, 60_000)

test('a coupon that was used elsewhere since its sale was rejected can be taken off', async () => {
  const { contract, change } = rejected('年卡')
  // The stored text names a coupon that the list of usable ones no longer contains. The form has
  // to show it from the text, or nobody could take it off; without it the full 2980 are due
  // instead of 2780.
  change({ couponMemberId: 7, couponName: '新客立减券', couponPrice: 200, payPrice: '2780' })
  club.answer('/memberCanUseCouponList', { code: 0, info: [] })
  await openApp({ as: 'sales', at: `/pages/openOrder/Membership/open?memberContractId=${contract.id}` })
  await choose('线下支付类型', '刷卡')
  await choose('新客立减券', '不使用')
  await see('暂无可用')
  await type('支付金额', '2980')
  await sign()
  await choose('生成签订码', '确定')
  await see('合同签订码')
  const [body] = filed('/updateContractJson')
  expect(JSON.parse(body.memberBuyCardQo)).toMatchObject({ couponMemberId: '', couponName: '', couponPrice: 0 })
})

test('what is paid is at most the price less the coupon, offline and by money received before', async () => {
  await sell('会籍卡', '月卡')
  await fill('398', '398', '周子墨')
  await choose('可用1张优惠券', '立即使用')
  await tap('销售签名')
  // The coupon takes 50 off 398, so the 398 typed before are now too much and 348 is the limit.
  await see('支付金额不能大于应付金额¥348.00')
  await type('支付金额', '348')
  await sign()

  await sell('会籍卡', '年卡')
  await fill('2980', '2980', '周子墨')
  await choose('可用2张优惠券', '立即使用')
  await tap('线上支付')
  await choose('选择已收款订单', '李思远 年卡首付', '李思远 年卡尾款', '确定')
  // The receipts make 2000 + 980 = 2980, but only 2980 - 200 = 2780 are due.
  await see('超出 ¥200.00')
  await tap('销售签名')
  await see('支付金额不能大于应付金额¥2780.00')
  // At a price of 3180 the coupon leaves 2980, which the two receipts meet exactly.
  await type('成交金额', '3180')
  await see('已收齐')
  await sign()

  // only the back end knows how much a coupon takes off
  await sell('私教小团体', '少儿体能小班')
  await fill('3360', '3360', '胡俊杰')
  await choose('可用2张优惠券', '立即使用')
  await see('私教课折扣券')
  // The full 3360 may be signed despite the coupon, as the form has no amount to subtract.
  await sign()
})

test.each([
  ['Private', '一对三私教', { openWay: 2, startTime: '2026-05-10', endTime: '2026-05-09' }],
  ['TeamPrivate', '普拉提小班', { startDay: '2026-05-10', endDay: '2026-05-09' }],
])('what ends before it begins is not sold in the form %s', async (form, name, days) => {
  const { contract, change } = rejected(name)
  // Each end lies one day before its start. The small group calls its days `startDay` and
  // `endDay`, yet has to meet the same check.
  change(days)
  await openApp({ as: 'sales', at: `/pages/openOrder/${form}/open?memberContractId=${contract.id}` })
  await choose('线下支付类型', '刷卡')
  await tap('销售签名')
  await see('结束时间不得小于开始时间')
})

test('a salesperson who has only a nickname stands in a new form by it, and chooses among contracts of sale', async () => {
  // Patched before the app opens, so the form has to fall back on `nickName` because `fullName` is
  // empty.
  Object.assign(
    club.staff.find(({ id }) => id === 1002)!,
    { fullName: '', nickName: '小雨' },
  )
  await sell('会籍卡', '年卡')
  await see('小雨')
  await tap('选择合同')
  await see('会员定金合同')
  expect(sees('会员权益转让合同')).toBe(false)
})

test('a new form that was reloaded leads back to the goods', async () => {
  await sell('私教课', '一对一私教')
  // Opening the app again without a page acts as a reload. The goods came by an event, which is
  // not sent a second time, so the form has nothing left to sell.
  await openApp()
  await see('商品信息已失效，请返回重新选择')
  await tap('返回选择商品')
  await see('交易开单')
})

test('where two rows have one name, the person is led to the one that lacks something', async () => {
  await sell('私教小团体', '少儿体能小班')
  // Holds on to this very input, so the end can tell it apart from the other row of the same name.
  const lessons = await until(() => document.querySelector<HTMLInputElement>('[data-row=总节数] input'))
  await fill('3360', '3360', '胡俊杰')
  lessons.value = ''
  // Setting `value` from a script fires no event, so the form would not notice the emptied field
  // without this one.
  lessons.dispatchEvent(new Event('input', { bubbles: true }))
  await tap('销售签名')
  await see('请选择输入购买节数')
  expect(document.activeElement).toBe(lessons)
})
