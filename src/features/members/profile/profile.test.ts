/*
 * Runs the member pages of the whole app against a simulated club, tapping and reading the screen
 * by its visible words. Answers are held back, failed or replaced through `club`, and the function
 * that such a call returns ends it again. This has to be set up before the tap or the opening that
 * sends the request. What the app has sent is read back with `club.sentTo`.
 */
import { expect, it, test, vi } from 'vitest'
import { stored } from '@/platform/storage'
import { testsOf } from '@demo/bodytests/bodyTests'
import { club, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'
import { lessonNumber } from './lessonNumber'

// a member who comes every day, and has a card and three courses
const REGULAR = 20012

/**
 * Returns only when the page shows its words, so failures and answers meant for the first load
 * have to be set before this call.
 */
async function openProfile(id = REGULAR) {
  await openApp({ as: 'manager', at: `/pages/member/memberList/memberDetail?id=${id}` })
  await see('门店消费：')
}

test('a tag is given once for a double tap, stands in the header and can be taken away', async () => {
  await openProfile()
  await tap('加标签')
  await see('该会员暂无标签')
  // Set only after the panel has shown its empty list, so it holds back the loading that follows
  // the tap and not the first one.
  const release = club.delay('/queryMemberTab')
  await tap('增肌', { times: 2 })
  await see('添加成功')
  // the tag is there before the lists have been loaded again
  await see('删除增肌')
  release()
  await vi.advanceTimersByTimeAsync(100)
  // Two taps must end in one request: `toMatchObject` compares the length of an array too. The id
  // goes out as text although `REGULAR` is a number.
  expect(club.sentTo('/addMemberTab').map(({ body }) => body)).toMatchObject([{ memberId: '20012', tabIds: [2] }])

  await tap('添加')
  await tap('完成')
  await see('请输入标签内容')
  await type('输入标签内容', '减脂50%&+')
  // With 'after' the app gets a failure for something the club has done, so the tag must still
  // turn up as made and given.
  club.fail('/addStoreTab', 'after')
  await tap('完成')
  await gone('输入标签内容')
  club.fail('/addMemberTab', 'after')
  await tap('减脂50%&+')
  await see('删除减脂50%&+')
  // no tags in the answer: this does not prove that one is gone unless it was there right before
  const ends = [club.fail('/delMemberTab'), club.answer('/queryMemberTab', { code: 0, info: { result: [] } })]
  await tap('删除增肌')
  await see('网络异常，请重试')
  // Both have to end before the panel is opened again, or it would load the empty list and 增肌
  // could not be tapped a second time.
  for (const end of ends) end()
  await tap('关闭')
  await tap('加标签')
  const mend = club.fail('/delMemberTab', 'after')
  await tap('删除增肌')
  await see('删除成功')
  mend()
  await tap('关闭')
  await until(() => sees('减脂50%&+') && !sees('增肌'))

  await tap('加标签')
  await see('删除减脂50%&+')
  // The tag goes behind the app's back while the panel still shows it. The club then refuses the
  // removal, and the panel must show both its message and the empty list.
  club.members.find(({ id }) => id === REGULAR)!.tabs = []
  club.answer('/delMemberTab', { code: 500, msg: '标签已被移除' })
  await tap('删除减脂50%&+')
  await see('标签已被移除')
  await see('该会员暂无标签')
})

test('tags that are tapped quickly are those that were seen, and move together when no other follows', async () => {
  await openProfile()
  await tap('加标签')
  await see('该会员暂无标签')
  const tags = () => [...document.querySelectorAll<HTMLElement>('.owned, .other')]
  const names = () => tags().map((tag) => tag.textContent.trim())
  const seen = names()
  await until(() => !document.querySelector('.is-refusing-taps'))
  // Place 2 is tapped first and brings the requests to 1, then place 1 brings them to 2. The order
  // must hold for 500 ms after each tap, or the second tap would hit another tag than the one seen
  // there.
  for (const place of [2, 1]) {
    tags()[place].click()
    await until(() => club.sentTo('/addMemberTab').length === 3 - place)
    await vi.advanceTimersByTimeAsync(500)
    expect(names()).toEqual(seen)
  }
  await see(`删除${seen[1]}`)
  expect(names().slice(0, 2)).toEqual([seen[1], seen[2]])
})

test('what comes late for one kind of assets is not shown as another, and every choice begins anew', async () => {
  await openProfile()
  const release = club.delay('/queryMembershipCard')
  await tap('资产信息')
  await tap('私教课')
  await see('一对一私教')
  release()
  await vi.advanceTimersByTimeAsync(100)
  expect(sees('剩余次数：')).toBe(false)
  await tap('订单信息')
  await see('销售人员：')
  await tap('资产信息')
  await see('剩余次数：')
  expect(club.sentTo('/queryMembershipCard').map(({ path }) => path.split('/').slice(-2))).toEqual([
    ['1', '10'],
    ['1', '10'],
  ])
})

// Each row holds the taps that lead to a list, the path it is loaded from, the one entry in the
// answer and the words to find.
test.each([
  [['资产信息', '私教课'], '/memberPrivateEducationCardList', { courseName: '体态课', coachs: [{}] }, '体态课'],
  [['资产信息', '私教小团体', '查看课表'], '/groupingPlanList', { weekDay: '星期四' }, '星期四'],
  [['资产信息', '优惠券'], '/memberCouponList', { couponName: '周年券', couponInfo: null }, '周年券'],
  [['上课记录', '私教课'], '/queryClassRecord', { courseName: '体态课' }, '体态课'],
  [['上课记录', '私教小团体'], '/memberGroupingAppointmentByMemberList', { memberGroupingName: '普拉提' }, '普拉提'],
  [['入场记录'], '/admissionRecord', { cardName: '年卡' }, '凭证：年卡'],
  [['体测记录'], '/memberBodyTestPage', { type: 2 }, '手动录入'],
])('below %s a row without times stands among the others', async (taps, path, row, words) => {
  club.answer(path, { code: 0, info: { list: [row] } })
  await openProfile()
  for (const each of taps) await tap(each)
  await see(words)
  expect(['undefined', 'null', 'NaN'].filter(sees)).toEqual([])
})

test.each([
  '/pages/member/memberList/memberList',
  '/pages/member/newMemberList/list?type=3&jobId=2',
  '/pages/home/AiRecord/record',
])('from %s a member’s page has the row’s name and face before the club has answered', async (at) => {
  await openApp({ as: 'sales', at })
  const row = await until(() => document.querySelector('article:has(img)'))
  const { textContent: name } = row.querySelector('h3, b')!
  const { src } = row.querySelector('img')!
  // This is never released, so from here name and face can only come from the row that was tapped.
  club.delay('/queryMemberInfo')
  await tap(name)
  const face = await see('查看头像')
  await see(name)
  expect(face.querySelector('img')!.src).toBe(src)
})

test('one tap asks again for all of a profile that did not come, and a failure is no empty list', async () => {
  const recover = ['/queryMemberInfo', '/basic/portrait'].map((path) => club.fail(path))
  // The way to end this failure is not kept, so 入场记录 still fails after the other two have
  // recovered, while 上课记录 loads.
  club.fail('/admissionRecord')
  await openProfile()
  await see('¥--')
  expect(sees('天前')).toBe(false)
  for (const each of recover) each()
  await tap('加载失败，点击重试')
  await see(club.members.find(({ id }) => id === REGULAR)!.fullName)
  await see('天前')
  await tap('入场记录')
  await see('加载失败，点击重试')
  await tap('上课记录')
  await see('上课教练：')
})

test('two body tests are handed to the poster, the earlier one first', async () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('')
  const [newest, newer, old] = testsOf(club, REGULAR)
  await openProfile()
  await tap('体测记录')
  await tap('制作对比图')
  await tap(newest.recordTime)
  await tap(newer.recordTime)
  // A third choice is refused, so the newer test is let go first. That leaves one, and the old
  // test then completes the pair.
  await tap(old.recordTime)
  await see('最多只能选两组数据！')
  await tap(newer.recordTime)
  await see('请再选择一组数据')
  await tap(old.recordTime)
  await tap('生成对比数据')
  await see('制作对比数据')
  // The newest test was tapped first but goes last: the pair is ordered by time, not by taps.
  expect(place().query).toEqual({
    pageType: '1',
    memberId: '20012',
    beforeId: String(old.id),
    afterId: String(newest.id),
  })
  expect(stored('PhysicalShare_Data')).toMatchObject({
    before: { id: old.id, weight: old.weight.toFixed(1), time: old.recordTime, isSelect: true },
    after: { id: newest.id },
  })
})

test.each([
  ['&type=member', '￥6000'],
  ['', '￥5500'],
])('an order opened with "%s" ends with %s', async (more, total) => {
  const order = { goodsName: '年卡', price: 6000, payPrice: 5500, payWay: '现金', orderStatus: 2 }
  club.answer('/memberQueryOrderInfo', { code: 0, info: order })
  await openApp({ as: 'manager', at: `/pages/order/orderDetail?id=5${more}` })
  await see('年卡')
  expect(document.querySelector('.total')?.textContent?.trim()).toBe(total)
})

test('an order tells the last deduction of a kind and leaves out what is nothing', async () => {
  // Two deductions of one kind: the 30 of the last is shown, neither the 20 nor the sum of 50.
  const orderCouponList = [20, 30].map((price) => ({ sourceType: 2, price }))
  const order = { goodsType: 22, orderCouponList, repairPrice: 0, refundPrice: '12.50', refundTime: '' }
  club.answer('/memberQueryOrderInfo', { code: 0, info: order })
  await openApp({ as: 'manager', at: '/pages/order/orderDetail?id=5' })
  for (const words of ['满减金额-￥0', '优惠金额-￥30', '退款金额-￥12.50', '商品类型--', '销售人员--'])
    await see(words)
  expect(['待补差价', '退款时间'].filter(sees)).toEqual([])
})

it('numbers lessons in Chinese', () => {
  // Ten is 十 without a leading 一, twenty ends in 十, and 100 stays in digits.
  expect([1, 2, 10, 12, 20, 21, 99, 100].map(lessonNumber)).toEqual(
    ['一', '二', '十', '十二', '二十', '二十一', '九十九', '100'].map((number) => `第${number}节`),
  )
})

test('a questionnaire that was closed stays so when the list is loaded again', async () => {
  await openProfile()
  await tap('问卷记录')
  await tap('查看答卷')
  await tap('收起')
  const { refreshPages } = await import('@/shared/composables/pageLoaders')
  await refreshPages()
  await vi.advanceTimersByTimeAsync(100)
  expect(sees('收起')).toBe(false)
})
