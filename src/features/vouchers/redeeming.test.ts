/*
 * Checks the redemption of vouchers from scanning or typing a code to the page of success, above
 * all that no voucher is redeemed twice or wrongly reported as redeemed. Answers are lost,
 * requests delayed and colleagues let in between, and then the messages on the screen are compared
 * with the number of requests and with what the code has left. The helpers bring the app to the
 * page in question; each test steers the demo club from there.
 */
import { expect, test, vi } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { type CheckType, redeem, takeBack } from '@demo/vouchers/vouchers'
import { store } from '@/platform/storage'
import { club, gone, openApp, pressBack, see, sees, tap, type, until } from '@tools/screen'

/**
 * The colon before the words makes the match exact: a code described as "：私教月卡" would not be found
 * by "月卡".
 */
const codeFor = (checkType: CheckType, what: string) =>
  club.vouchers.codes.find((code) => code.checkType === checkType && code.what.endsWith(`：${what}`))!
const bodiesTo = (path: string) => club.sentTo(path).map(({ body }) => body)
/**
 * The start of each platform's request paths: 1 gives `/mtConsumeCode`, 2 gives `/dyConsumeCode`.
 */
const family = { 1: 'mt', 2: 'dy' }

/**
 * Stops where the scanned code is filled in but not yet looked up.
 */
async function scan(checkType: CheckType, what: string) {
  await openApp({ as: 'staff', at: `/pages/home/meiTuan/list?checkType=${checkType}` })
  await tap('扫码核销')
  await type('输入或粘贴码的内容', codeFor(checkType, what).scanned)
  await tap('确定')
  await see('请选择验券平台')
}

/**
 * Stops on the page of confirmation, with nothing redeemed. A space is put after four digits only
 * if another digit follows, so none stands at the end, and the page has to cope with those in
 * between.
 */
async function enter(checkType: CheckType, what: string) {
  await openApp({ as: 'staff', at: `/pages/home/meiTuan/inputCode?checkType=${checkType}` })
  // as it stands on a customer's phone: "0238 1174 5947"
  await type('请输入核销码', codeFor(checkType, what).digits!.replace(/\d{4}(?=\d)/g, '$& '))
  await tap('立刻核销')
  await see('确认核销')
  await see('核销数量')
}
/** Requests to this path reach the club only when the given function is called. */
function arriveLate(path: string) {
  // Taken before the spy is set; calling `club.app.fetch` inside the replacement would call the
  // replacement again.
  const { fetch } = club.app
  let arrive = () => {}
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  // All requests to the path wait for the same promise. One call releases them together, and later
  // ones pass without waiting.
  vi.spyOn(club.app, 'fetch').mockImplementation(async (request) => {
    if (request.url.endsWith(path)) await arrived
    return fetch(request)
  })
  // The promise has run its function at once, so `arrive` is already the real release here.
  return arrive
}
/**
 * Null while the page is not there, so waiting tests ask with `?.`; `quantity` needs the field to
 * be present.
 */
const quantityField = () => document.querySelector<HTMLInputElement>('[maxlength="3"]')
const quantity = () => quantityField()!.value

test.each([1, 2] as const)(
  'a scanned voucher of platform %i is redeemed, tied by the customer himself, and leads to its order',
  async (checkType) => {
    const { scanned } = codeFor(checkType, '只能扫码')
    await scan(checkType, '只能扫码')
    await tap('立刻核销')
    await see('月卡')
    // The double tap must end in a single redemption, which is checked below.
    await tap('立刻核销', { times: 2 })
    await see(`如需撤销请在 ${checkType === 1 ? 10 : 60} 分钟内前往${checkType === 1 ? '美团' : '抖音'}核销撤销`)

    const preScans = bodiesTo(`/${family[checkType]}PreScanCode`)
    expect(preScans).toMatchObject([{ scanCode: scanned }, { scanCode: scanned, type: 1 }])
    // The code is looked up twice, on entry and on confirmation. On the first look platform 1
    // sends no `type` at all, while platform 2 does; on the second both do.
    expect(preScans.map((body) => Object.keys(body as object).includes('type'))).toEqual([checkType === 2, true])
    const redeemings = bodiesTo(`/${family[checkType]}ConsumeCode`)
    expect(redeemings).toHaveLength(1)
    // For platform 1 the spread of `false` adds nothing, so these three fields are expected of
    // platform 2 alone.
    expect(redeemings[0]).toMatchObject({
      count: 1,
      scanCode: scanned,
      storeId: 101,
      ...(checkType === 2 && { type: 1, sysUserId: 1005, userName: '王静' }),
    })

    const { id } = club.vouchers.redeemed.at(-1)!
    expect(club.memberCodes.at(-1)).toEqual({
      page: 'pages/global/meiTuanBindMember',
      scene: `{"id":${id},"checkType":${checkType}}`,
    })
    await see('29:57')
    await tap('刷新绑定状态')
    await see('会员暂未绑定')
    actAsMember(club, '李思远：绑定')
    await tap('刷新绑定状态')
    await see('关联商品信息')
    await see('李思远')
  },
)

test('vouchers are found by the code that was typed for them, and each is taken back by its own', async () => {
  const code = codeFor(1, '私教课，三张')
  // Both come from one code, so the typed digits find two cards. The tap meets the upper one,
  // which is the voucher redeemed last; hence `second` is taken back and `first` is untouched.
  const [first, second] = redeem(club, code, 2, { storeId: 101, sysUserId: 1005 })
  await openApp({ as: 'staff', at: '/pages/home/meiTuan/list' })
  await type('搜索订单或券码', code.digits!)
  await until(() => document.querySelectorAll('article').length === 2)
  await tap('撤销核销')
  await tap('确定')
  await see('已撤销')
  expect([first.isTakenBack, second.isTakenBack]).toEqual([undefined, true])
})

test('a voucher that was taken back elsewhere is found by its id, a number or a text', async () => {
  const [voucher] = redeem(club, codeFor(1, '月卡'), 1, { storeId: 101, sysUserId: 1005 })
  takeBack(club, voucher)
  // The id is stored as text although the club has a number, so comparing the two strictly would
  // miss the voucher.
  store('MEITUAN_GOODS_DATA', [{ ...voucher, id: String(voucher.id) }] as never)
  await openApp({ as: 'staff', at: '/pages/home/meiTuan/verificationSuccess?checkType=1' })
  await see('核销已撤销')
})

test('a scanned Douyin code is not typed over; a refusal can be read', async () => {
  await scan(2, '被平台拒绝')
  const field = () => document.querySelector<HTMLInputElement>('[placeholder="请输入核销码"]')!
  // A scanned code is locked on platform 2 and can be edited again after the change to platform 1.
  expect(field().readOnly).toBe(true)
  await tap('立刻核销')
  const reason = await see('每位顾客限用一张')
  // The reason for a refusal has to stay readable for more than 4.5 seconds.
  await vi.advanceTimersByTimeAsync(4500)
  expect(reason.isConnected).toBe(true)
  await gone('每位顾客限用一张')
  await tap('美团核销')
  await until(() => !field().readOnly)
  await tap('立刻核销')
  await see('未查询到该券码')
  expect(bodiesTo('/mtPreScanCode')).toHaveLength(1)
})

test('impatient taps on the page before redeem nothing on the one that has come', async () => {
  await openApp({ as: 'staff', at: '/pages/home/meiTuan/inputCode?checkType=2' })
  await type('请输入核销码', codeFor(2, '私教课，三张').digits!)
  await tap('立刻核销')
  await until(() => quantityField()?.value === '3')
  // Plain clicks, 300 ms apart, act like a finger that keeps tapping while the page changes under
  // it. They must redeem nothing, and a later deliberate tap must still work.
  for (let taps = 0; taps < 3; taps++) {
    await vi.advanceTimersByTimeAsync(300)
    ;(await see('立刻核销')).click()
  }
  expect(club.sentTo('/dyConsumeCode')).toHaveLength(0)
  await tap('立刻核销')
  await see('核销成功')
})

test('as many are redeemed as the customer wants and the code has', async () => {
  await enter(2, '私教课，三张')
  // The quantity starts with all that the code has.
  await until(() => quantity() === '3')
  await tap('增加')
  await see('购买数量不能大于3')
  await type('核销数量', '4')
  await tap('立刻核销')
  await see('购买数量不能大于3')
  await type('核销数量', '')
  await tap('立刻核销')
  await see('最少购买一个')
  // From 1 the minus must change nothing, so the plus leads to 2. Had the minus gone down to 0,
  // the request below would carry a count of 1.
  await type('核销数量', '1')
  await tap('减少')
  await tap('增加')
  expect(bodiesTo('/dyConsumeCode')).toEqual([])
  await tap('立刻核销')
  await see('2 张团购券核销成功')
  // A typed code goes out with type 2, a scanned one with type 1.
  expect(bodiesTo('/dyConsumeCode')).toMatchObject([{ count: 2, type: 2, scanCode: codeFor(2, '私教课，三张').digits }])
})

test('of two cash vouchers one is taken back, the other waits among the money received', async () => {
  await enter(1, '代金券，两张')
  await see('核销后将按实收金额自动生成不可拆分的历史订单')
  expect(sees('商品类型：')).toBe(false)
  await tap('立刻核销')
  await see('2 张团购券核销成功')
  await tap('撤销核销')
  await see('清理自动生成的未绑定历史订单')
  // Tapped twice, yet the two vouchers together make exactly two cancellations in the end.
  await tap('确定', { times: 2 })
  await see('1 张团购券核销成功')
  // What is taken back returns to its code: of two, both were redeemed and one is available again.
  expect(codeFor(1, '代金券，两张').left).toBe(1)
  await tap('前往开单历史')
  await see('健身代金券')
  await pressBack()
  await tap('撤销核销')
  await tap('确定')
  await see('撤销成功！')
  await see('确认核销')
  expect(bodiesTo('/mtConsumeCodeCancel')).toHaveLength(2)
  expect(club.vouchers.redeemed.slice(-2).map(({ isTakenBack }) => isTakenBack)).toEqual([true, true])
})

// With "after" the club redeems and its answer is lost, so a second request would be one too many.
// With "before" nothing reached it, so the second request is needed.
test.each([
  ['went through', 'after', 1],
  ['never arrived', 'before', 2],
] as const)('a redemption without an answer that %s is made once', async (_, when, times) => {
  await enter(1, '私教课，三张')
  await until(() => quantity() === '3')
  // Two instead of the suggested three, to show that the chosen number survives the failure.
  await tap('减少')
  // The lookup fails as well, so the page cannot find out at once what became of the redemption.
  const mends = [club.fail('/mtConsumeCode', when), club.fail('/mtPreScanCode')]
  await tap('立刻核销')
  await see('网络异常，请重试')
  expect(quantity()).toBe('2')
  for (const mend of mends) mend()
  await tap('立刻核销')
  await see('2 张团购券核销成功')
  await see('绑定会员')
  expect(bodiesTo('/mtConsumeCode')).toHaveLength(times)
  // Three minus two leaves one in both cases.
  expect(codeFor(1, '私教课，三张').left).toBe(1)
})

test('a busy platform is no sign that a redemption went through', async () => {
  await enter(1, '月卡')
  club.fail('/mtConsumeCode')
  // This is an answer, but one that says nothing about the code; it must not be read as a used
  // code.
  club.answer('/mtPreScanCode', { code: 500, msg: '系统繁忙' })
  await tap('立刻核销')
  await see('网络异常，请重试')
  expect(sees('核销成功')).toBe(false)
})

test('whoever redeems a part of the same code elsewhere does not vouch for a redemption that never arrived', async () => {
  await enter(1, '私教课，三张')
  await until(() => quantity() === '3')
  // Redeemed by operator 1002 after the page has read three. The code drops to two, which looks
  // like a success of the request that is about to be lost.
  redeem(club, codeFor(1, '私教课，三张'), 1, { storeId: 101, sysUserId: 1002 })
  club.fail('/mtConsumeCode')
  await tap('立刻核销')
  await see('请核对核销记录')
  await tap('知道了')
  await until(() => quantity() === '2')
  // The redemption is not repeated by itself; the person is told to compare the records first.
  expect(bodiesTo('/mtConsumeCode')).toHaveLength(1)
})

test('whoever enters a code again reads how many of it his lost try has spent', async () => {
  await enter(1, '私教课，三张')
  await type('核销数量', '1')
  // The redemption is carried out, but neither its answer nor the lookup after it comes through.
  const recover = club.lose('/mtConsumeCode', '/mtPreScanCode')
  await tap('立刻核销')
  await see('网络异常，请重试')
  recover()
  // The app is opened anew, so the lost try has to be remembered beyond the page on which it was
  // made.
  await enter(1, '私教课，三张')
  await until(() => quantity() === '2')
  // This tap redeems nothing. It tells of the one from before, and the code keeps its two until
  // the next tap.
  await tap('立刻核销')
  await see('上次提交已核销1张，本次未再核销，请核对剩余数量。')
  await tap('知道了')
  expect(codeFor(1, '私教课，三张').left).toBe(2)
  await tap('立刻核销')
  await see('2 张团购券核销成功')
})

const openRecords = () => openApp({ as: 'staff', at: '/pages/home/meiTuan/list?checkType=1' })
/** From the list of records; without a count all that the code has. */
async function enterAndRedeem(what: string, count?: string) {
  // `left` is read before the code is entered, because it is the quantity that the page will
  // suggest.
  const { digits, left } = codeFor(1, what)
  await tap('输码核销')
  await type('请输入核销码', digits!)
  await tap('立刻核销')
  await until(() => quantityField()?.value === `${left}`)
  if (count) await type('核销数量', count)
  await tap('立刻核销')
}
/** The first time has not reached the club when the code is entered again, and is read about before the second one ends. */
async function redeemTwice(...order: Parameters<typeof enterAndRedeem>) {
  await openRecords()
  // Holds the request before it reaches the club, so the second entry still finds the code
  // unspent.
  const arrive = arriveLate('/mtConsumeCode')
  await enterAndRedeem(...order)
  await pressBack()
  await enterAndRedeem(...order)
  arrive()
  // The first try ends while the second page is open and reports there; the second one then finds
  // it and sends nothing.
  await see('1 张团购券核销成功')
  await tap('知道了')
  await see('上次提交已核销1张，本次未再核销，请核对剩余数量。')
  await tap('知道了')
}

test('a second voucher of the same code is not taken for the first one, and the next tap redeems it', async () => {
  await redeemTwice('私教课，三张', '1')
  await until(() => quantity() === '2')
  await type('核销数量', '1')
  await tap('立刻核销')
  await see('核销成功')
  // Three minus one leaves two, and the next tap takes one of them: two requests of one each, both
  // wanted.
  expect(bodiesTo('/mtConsumeCode')).toMatchObject([{ count: 1 }, { count: 1 }])
})

test('whoever reads that his earlier try has used up the code has nothing more to do with it', async () => {
  await redeemTwice('月卡')
  await see('输码核销')
  await gone('确认核销')
  // The code held a single voucher, so the page closes. The person should not also read that the
  // code is used, as his own try has used it.
  expect(sees('该券码已核销')).toBe(false)
  expect(bodiesTo('/mtConsumeCode')).toHaveLength(1)
})

/**
 * Opening the app without an address stands for a reload.
 */
const reload = () => openApp()
async function takeOneBack() {
  await tap('撤销核销')
  await tap('确定')
  await see('撤销成功！')
  // Waits for the message to go, or a second call could take the old one for its own.
  await gone('撤销成功！')
}
// The code has two vouchers, both redeemed. One taken back makes 1 available, both make 2. In the
// last case the steps hold no way back: the page leads to the code by itself once nothing is left
// redeemed.
test.each([
  ['leads past it', '输码核销', [pressBack]],
  ['leads past it after a reload', '输码核销', [reload, pressBack]],
  ['leads to it when a part was taken back', '当前可用张数：1', [takeOneBack, pressBack]],
  ['leads to it when a part was taken back, by the arrow too', '当前可用张数：1', [takeOneBack, () => tap('返回')]],
  ['leads to it when all was taken back', '当前可用张数：2', [takeOneBack, takeOneBack]],
])('back from a code that one has used up oneself %s', async (_, next, steps) => {
  await openRecords()
  await enterAndRedeem('代金券，两张')
  await see('2 张团购券核销成功')
  for (const step of steps) await step()
  await see(next)
  // Leaves time for a late message or change of page before looking once more.
  await vi.advanceTimersByTimeAsync(3000)
  expect([sees(next), sees('该券码已核销')]).toEqual([true, false])
})

test('a code that was used up while another page lay over it has no page to come back to', async () => {
  await openRecords()
  const answer = club.delay('/mtConsumeCode')
  await enterAndRedeem('月卡')
  // The other page may open only once the request is on its way; otherwise the redemption would
  // not be the thing it covers.
  await until(() => bodiesTo('/mtConsumeCode').length)
  const { open } = await import('@/platform/pages')
  await open('/pages/setting/setting')
  answer()
  await see('1 张团购券核销成功')
  await tap('知道了')
  await pressBack()
  // Back from the settings passes over the page of the used code and ends at the entry.
  await see('输码核销')
})

test('whoever enters a used code again reads that his lost try was on it', async () => {
  await enter(1, '月卡')
  const recover = club.lose('/mtConsumeCode', '/mtPreScanCode')
  await tap('立刻核销')
  await see('网络异常，请重试')
  recover()
  await openApp({ at: '/pages/home/meiTuan/inputCode?checkType=1' })
  await type('请输入核销码', codeFor(1, '月卡').digits!)
  await tap('立刻核销')
  await see('您刚才已提交过此券码的核销，本次未再核销，请核对核销记录。')
  // The text about the used code may stand there once, not a second time beside the explanation.
  expect(document.body.textContent.match(/该券码已核销/g)).toHaveLength(1)
})

test('vouchers of other customers do not vouch for one that never arrived', async () => {
  const code = codeFor(1, '私教课，三张')
  await enter(1, '私教课，三张')
  const recover = club.fail('/mtConsumeCode')
  await tap('立刻核销')
  await see('网络异常，请重试')
  recover()
  // Two redemptions that resemble the lost one by half: the same code by another operator, then
  // another code by the same operator. Neither proves that the lost request went through.
  redeem(club, code, 1, { storeId: 101, sysUserId: 1002 })
  redeem(club, codeFor(1, '月卡'), 1, { storeId: 101, sysUserId: 1005 })
  await tap('立刻核销')
  await see('无法确认是否由本次提交核销，请核对核销记录')
  // Three minus the colleague's one; the lost try took nothing.
  expect(code.left).toBe(2)
})

test('another code that was redeemed since does not vouch for one that never arrived', async () => {
  await enter(1, '月卡')
  const recover = club.fail('/mtConsumeCode')
  await tap('立刻核销')
  await see('网络异常，请重试')
  recover()
  await enter(1, '私教课，三张')
  await tap('立刻核销')
  await see('核销成功')
  await enter(1, '月卡')
  // Set after the code was read on entry, so it is the check on confirmation that gets no usable
  // answer. The redemption still has to be made, as the voucher redeemed in between had another
  // code.
  club.answer('/mtPreScanCode', { code: 500, msg: '系统繁忙' })
  await tap('立刻核销')
  await see('核销成功')
  expect(codeFor(1, '月卡').left).toBe(0)
})

test.each(['输码核销', '扫码核销'])(
  'after a redemption by %s whose page was left, only those that are left can be redeemed',
  async (way) => {
    const { digits, scanned } = codeFor(2, '私教课，三张')
    // The second entry is always typed, so the scanned case also shows that both forms of a code
    // are taken for the same one.
    const enterCode = async (entry: string) => {
      await tap(entry)
      if (entry === '扫码核销') {
        await type('输入或粘贴码的内容', scanned)
        await tap('确定')
      } else await type('请输入核销码', digits!)
      await tap('立刻核销')
      await see('确认核销')
      await until(() => quantityField()?.value === '3')
    }
    await openApp({ as: 'staff', at: '/pages/home/meiTuan/list?checkType=2' })
    await enterCode(way)
    await type('核销数量', '1')
    // The first redemption is held back until the second page has read three, which is then one
    // too many.
    const arrive = arriveLate('/dyConsumeCode')
    await tap('立刻核销')
    await pressBack()
    await enterCode('输码核销')
    arrive()
    await see('1 张团购券核销成功')
    await tap('知道了')
    await tap('立刻核销')
    // The outdated three is refused and not quietly lowered. With the two that remain, the
    // requests add up to the three of the code.
    await see('购买数量不能大于2')
    await type('核销数量', '2')
    await tap('立刻核销')
    await see('2 张团购券核销成功')
    expect(bodiesTo('/dyConsumeCode')).toMatchObject([{ count: 1 }, { count: 2 }])
  },
)

test('each of several vouchers tells what became of it', async () => {
  await enter(1, '私教课，三张')
  await until(() => quantity() === '3')
  await tap('立刻核销')
  await see('3 张团购券核销成功')
  await tap('绑定会员')
  await see('绑定会员小程序码')
  await until(() => club.memberCodes.length)
  actAsMember(club, '李思远：绑定')
  await pressBack()
  await see('交易开单')
  const states = [...document.querySelectorAll('article .top > .tag')].map((tag) => tag.textContent)
  // Sorted on both sides, since it does not matter which of the three the member was tied to.
  expect(states.sort()).toEqual(['待开单', '待绑定', '待绑定'].sort())
})

test('what was taken back elsewhere, or without an answer, does not count as redeemed', async () => {
  await enter(1, '私教课，三张')
  await until(() => quantity() === '3')
  await tap('立刻核销')
  await see('3 张团购券核销成功')
  // The club takes the voucher back, but the answer and the reload of the records are lost, so the
  // page cannot know it yet.
  const recover = club.lose('/mtConsumeCodeCancel', '/mtConsumeRecordPage')
  await tap('撤销核销')
  await tap('确定')
  await see('网络异常，请重试')
  recover()
  // Evaluated on every call, so it follows what was taken back in between.
  const standing = () => club.vouchers.redeemed.filter(({ from, isTakenBack }) => from && !isTakenBack)
  expect(standing()).toHaveLength(2)
  // Going to the binding page and back makes the page ask the club again.
  const lookAgain = async () => {
    await tap('绑定会员')
    await see('绑定会员小程序码')
    await pressBack()
  }
  await lookAgain()
  await see('2 张团购券核销成功')
  expect(document.querySelectorAll('article')).toHaveLength(2)

  // The loop runs over a list made once, so taking vouchers back does not shift it.
  for (const voucher of standing()) takeBack(club, voucher)
  await lookAgain()
  await see('核销已撤销')
  expect(sees('核销成功')).toBe(false)
  // With nothing left redeemed there is also nobody to bind.
  expect(sees('绑定会员')).toBe(false)
})
