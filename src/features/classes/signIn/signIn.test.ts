/*
 * Plays the sign-in and booking of classes through the screen: a test opens the app in a role,
 * taps and types the visible words, then compares the page with what the demo `club` received and
 * stored. `club` can also fail, delay or lose a request, which is how the tests reach unanswered
 * and late cases. Codes can't be read from the screen, so a mocked component collects their texts
 * in `codes`, and `scan` types them in again as another role. The clock is set before each test,
 * since classes are looked up by their time of day.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { plan, signClass } from '@demo/classes/classes'
import { moment } from '@demo/shared/days'
import { club, gone, givePictures, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

// At noon today's 08:30 class has already begun and the one at 19:45 is still to come; the tests
// rely on both.
beforeEach(() => void vi.setSystemTime('2027-05-12T12:00:00'))

/**
 * Three bytes are enough for a valid upload; a test of the size limit passes its own number.
 */
const photo = (bytes = 3) => new File([new Uint8Array(bytes)], '上课.jpg')
/**
 * Gives undefined if nothing was sent to that path yet.
 */
const lastSent = (path: string) => club.sentTo(path).at(-1)?.body

/** The texts of all codes that were shown, since the test's browser cannot draw them. */
const codes: string[] = []
// Vitest lifts this call above the imports, but `codes` is touched only once a code is set up,
// when the array exists. `setup` runs once per component, so a text that changed within a shown
// code would not be recorded again.
vi.mock('@/shared/codes/QrCode.vue', () => ({
  default: { props: ['val'], setup: ({ val }: { val: string }) => (codes.push(val), () => null) },
}))

/** The demo coach's small group class, `day` days from today. */
const smallClass = (day = 0) =>
  club.classes.find(
    ({ kind, sysUserId, startTime }) => kind === 3 && sysUserId === 1003 && startTime === moment(day, '08:30'),
  )!
/** Opens one of today's classes from the home screen. */
async function openClass(as: string, kind: string, what: string) {
  // Starting from the home screen matters to tests that press back or expect to end there.
  await openApp({ as, at: '/pages/index/index' })
  for (const words of ['日程', kind, what]) await tap(words)
  await see('预约人数：')
}

/**
 * Takes the way of typing a code instead of using a camera. The first 确定 comes before the text
 * field, the second one submits the text. It needs a page that offers 扫一扫, so the tests call it on
 * the home screen.
 */
async function scan(text: string) {
  await tap('扫一扫')
  await tap('确定')
  await type('输入或粘贴码的内容', text)
  await tap('确定')
}

// Runs through one class in three parts: the coach's upload with its refusals, the manager's
// confirmation, and the coach's view afterwards. The code collected in the first part is what the
// manager scans in the second.
test('the coach photographs the class and shows its code, the manager confirms it, and the coach can do no more', async () => {
  const lesson = smallClass()
  await openClass('coach', '私教小团体', lesson.name)
  await tap('拍照签到')
  await tap('立即上传')
  await see('请输入上课人数')
  // The code expected below carries `signNumber=0`: the 人 is dropped, and zero counts as a number
  // that was entered, so the next complaint is about the photo.
  await type('请输入上课人数', '0人')
  await tap('立即上传')
  await see('请先上传会员上课照片')
  // 2 × 1024 × 1024 is 2,097,152, so this photo is one byte over the limit of 2M.
  givePictures(photo(2_097_153))
  await tap('添加图片')
  await see('上传图片不得大于2M')
  givePictures(photo())
  await tap('添加图片')
  await see('查看图片')

  // nothing has to be entered twice after the box was closed, nor after a lost answer
  await tap('关闭')
  await gone('上课图片')
  await tap('拍照签到')
  // The upload fails until `mend` is called. The second tap then succeeds with the number and
  // photo that are still in the box.
  const mend = club.fail('uploadHead')
  await tap('立即上传')
  await see('网络异常，请重试')
  mend()
  await tap('立即上传')
  await see('请联系门店管理人员完成签到')
  expect(codes.at(-1)).toBe(
    `https://web.tessaro.example/#/pages/Admin/teamPrivateSign/scanToPage?teamPrivate:verify&signNumber=0&id=${lesson.id}`,
  )

  await openApp({ as: 'manager', at: '/pages/index/index' })
  await scan(codes.at(-1)!)
  await see('确认签到')
  await see('查看照片')
  // With `'after'` the club carries out the request and only the answer is lost. The page must
  // still end in success, as the class is signed by then.
  club.fail('signGrouping', 'after')
  await tap('立即确认')
  await see('签到成功')
  expect(lastSent('signGrouping')).toMatchObject({ url: lesson.signedUrl, groupingPlanId: String(lesson.id) })
  // Back does not leave the result page; only 完成 leads home.
  await pressBack()
  await see('签到成功')
  await tap('完成')
  await until(() => place().route === '/pages/index/index')
  // The same code works a second time as far as telling that the class is done, and offers no new
  // confirmation.
  await scan(codes.at(-1)!)
  await see('课程已完成签到')

  await openClass('coach', '私教小团体', lesson.name)
  // Waiting for a button that remains shows that the page has loaded; otherwise the three missing
  // ones might just not be there yet.
  await see('联系会员')
  expect([sees('拍照签到'), sees('添加上课人员'), sees('旷课')]).toEqual([false, false, false])
})

test.each([
  ['coach', '/pages/home/appoint/teamAppointDetail?id=1', 'groupingPlan'],
  ['manager', '/pages/teamPrivateSign/comfirmSign?id=1&signNumber=3', 'groupingPlan'],
  ['manager', '/pages/global/groupSign/groupSign?groupClassId=1&temSignImgUrl=a.jpg', 'groupClassPlanInfoStatus'],
])('as %s nobody signs a class that did not come: %s', async (as, at, path) => {
  // An answer with code 0 but without `info` has no class in it, and the page has to treat that as
  // a failed load.
  club.answer(path, { code: 0 })
  await openApp({ as, at })
  await see('加载失败，点击重试')
})

test('who may not sign classes in is told so', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  // The query alone is enough for a scan, without the address in front of it.
  await scan(`?teamPrivate:verify&signNumber=3&id=${smallClass().id}`)
  await see('请联系门店开通签到权限')
})

test('a group class is photographed by its coach and confirmed by the manager, whose way back leads past it', async () => {
  // The class is picked by store and time, so its id can be compared with the code; `openClass`
  // finds the same one by the words 19:45 - 20:45.
  const { id } = club.classes.find(
    ({ kind, storeId, startTime }) => kind === 2 && storeId === 101 && startTime === moment(0, '19:45'),
  )!
  await openClass('group', '团课', '19:45 - 20:45')
  await tap('立即签到')
  await tap('立即上传')
  await see('请先上传会员上课照片')
  givePictures(photo())
  await tap('添加图片')
  await see('查看图片')

  // whoever closes the box during the upload sees no code, and starts without a photo the next time
  const answer = club.delay('uploadHead')
  await tap('立即上传')
  // The request has to be under way before back is pressed, or the box would close without any
  // upload to outlive it.
  await until(() => club.sentTo('uploadHead').length === 1)
  await pressBack()
  answer()
  for (const words of ['上传中...', '上传图片']) await gone(words)
  // Checked only after both texts are gone, when the late answer has been dealt with and could
  // have brought up the code.
  expect(sees('团课签到二维码')).toBe(false)
  await tap('立即签到')
  givePictures(photo())
  await tap('添加图片')
  await see('查看图片')
  await tap('立即上传')
  await see('请联系门店前台/经理完成签到')
  // Two photos were uploaded by now, and the code has to carry the newer one, which is the last
  // key of `club.files`.
  const url = `/demo/files/${[...club.files.keys()].at(-1)}`
  expect(codes.at(-1)).toBe(
    `https://web.tessaro.example/#/pages/Admin/courseSign/courseSign?groupClassId=${id}&temSignImgUrl=${encodeURIComponent(url)}`,
  )

  await openApp({ as: 'manager', at: '/pages/index/index' })
  // Set before the scan, so that the confirmation page opens with a failed load. Its button must
  // stay disabled until the class is known.
  const mend = club.fail('groupClassPlanInfoStatus')
  await scan(codes.at(-1)!)
  await see('加载失败，点击重试')
  expect((await see('立即确认')).closest('button')!.disabled).toBe(true)
  mend()
  await tap('加载失败，点击重试')
  await see('杠铃操')
  const lose = club.fail('doSigningVerification')
  await tap('立即确认')
  await see('网络异常，请重试')
  lose()
  // The double tap meets a request that is carried out but not answered, so both a repeated tap
  // and a blind retry would show up as an extra request.
  club.fail('doSigningVerification', 'after')
  await tap('立即确认', { times: 2 })
  await see('签课成功')
  expect(lastSent('doSigningVerification')).toMatchObject({ url, groupClassId: String(id) })
  // One request is the failed attempt from before, the other stands for both taps together.
  expect(club.sentTo('doSigningVerification').length).toBe(2)
  await tap('确认')
  await until(() => place().route === '/pages/index/index')

  await openClass('group', '团课', '19:45 - 20:45')
  // The button now only states the result: tapping it must not open the upload box again.
  await tap('教练已签到')
  expect(sees('上传图片')).toBe(false)
})

test.each([
  ['coach', '私教小团体', '产后恢复小班', '拍照签到', '添加上课人员'],
  ['group', '团课', '19:45 - 20:45', '立即签到', '立即签到'],
])(
  'as %s whoever closes the code of a class sees that it was confirmed meanwhile',
  async (as, kind, what, sign, open) => {
    await openClass(as, kind, what)
    await tap(sign)
    // Only the small group asks for the number of people; the group class goes straight to the
    // photo.
    if (kind === '私教小团体') await type('请输入上课人数', '3')
    givePictures(photo())
    await tap('添加图片')
    await see('查看图片')
    await tap('立即上传')
    await see(kind === '团课' ? '团课签到二维码' : '请联系门店管理人员完成签到')
    const { id } = place().query as { id: string }
    // Signs the class directly in the club, as if the manager had confirmed it while the code was
    // still on the coach's screen.
    signClass(
      club,
      club.classes.find((one) => String(one.id) === id)!,
    )
    // Closing the code must make the page look at the class again. Both the box and the button
    // that leads to a change disappear, which a page with old data would still show.
    await pressBack()
    for (const words of [open, '立即上传']) await gone(words)
  },
)

test('a photo of a group class that arrives after its coach has left is no success, since its code is lost', async () => {
  await openClass('group', '团课', '19:45 - 20:45')
  await tap('立即签到')
  givePictures(photo())
  await tap('添加图片')
  await see('查看图片')
  const answer = club.delay('uploadHead')
  await tap('立即上传')
  await until(() => club.sentTo('uploadHead').length)
  // The first back closes the box, the second leaves the page while the upload is still held.
  await pressBack()
  await pressBack()
  await until(() => place().route === '/pages/index/index')
  answer()
  await vi.advanceTimersByTimeAsync(1000)
  // The photo did reach the club, so the count is 1, yet no success is announced.
  expect([club.files.size, sees('上传成功')]).toEqual([1, false])
})

test('absence and leave are marked after a question, and leave only where some is left', async () => {
  const lesson = smallClass()
  const [first, second] = lesson.bookings
  const rowOf = (booking: typeof first) => ({
    id: booking.id,
    memberFullName: `会员${booking.id}`,
    signStatus: booking.signStatus,
    leaveRestrictions: 1,
    residueAskLeaveNum: booking === first ? 2 : 0,
  })
  // The answer is made up so that the first member has two leaves left and the second none. The
  // ids are those of real bookings, so that the marks below take effect in the club.
  club.answer('groupingPlan', {
    code: 0,
    info: { id: lesson.id, mapMemberGroupingAppointmentList: [rowOf(first), rowOf(second)] },
  })
  await openApp({ as: 'coach', at: `/pages/home/appoint/teamAppointDetail?id=${lesson.id}` })
  await see(`会员${second.id}`)
  const actions = () => [...document.querySelectorAll('.actions')].map((card) => card.textContent)
  // Each text is a card's buttons run together; 请假 is missing from the second card because
  // `residueAskLeaveNum` is 0 there.
  expect(actions()).toEqual(['旷课请假联系会员', '旷课联系会员'])
  await tap('请假')
  await see('请假后的缺席课程，可联系门店进行补课\n当前课程可请假次数还剩2次，是否确认？')
  await tap('确定')
  await see('请假成功')
  // `first` is the club's own booking, so it shows the change to 5, the status after a leave. An
  // absence gives 4 in the tests below.
  expect([lastSent('askLeave'), first.signStatus]).toMatchObject([{ id: first.id }, 5])
  await tap('旷课')
  await see('是否确认旷课')
  await tap('取消')
  expect(club.sentTo('missGrouping').length).toBe(0)
})

test('whoever is marked while another one is under way has his turn and his own words', async () => {
  const lesson = smallClass()
  const names = lesson.bookings
    .slice(0, 2)
    .map(({ memberId }) => club.members.find(({ id }) => id === memberId)!.fullName)
  await openApp({ as: 'coach', at: `/pages/home/appoint/teamAppointDetail?id=${lesson.id}` })
  // Holds the first mark, so the second member is marked before the first has an answer. Both
  // messages name their member, as it would otherwise be unclear whose result came.
  const arrive = club.delay('missGrouping')
  for (const name of names) {
    await tap('旷课', { within: name })
    await tap('确定')
  }
  arrive()
  for (const name of names) await see(`${name}：旷课成功`)
  expect(lesson.bookings.slice(0, 2).map(({ signStatus }) => signStatus)).toEqual([4, 4])
})

test('a mark goes out at once whatever another one waits for, and the club refuses a second one', async () => {
  const lesson = smallClass()
  const [first, second] = lesson.bookings.map(
    ({ memberId }) => club.members.find(({ id }) => id === memberId)!.fullName,
  )
  await openApp({ as: 'coach', at: `/pages/home/appoint/teamAppointDetail?id=${lesson.id}` })
  // Two marks are held, and only the second one's release is kept: the first stays unanswered to
  // the end.
  const [, arrive] = [first, second].map(() => club.delay('missGrouping'))
  for (const [name, mark] of [
    [first, '旷课'],
    [second, '旷课'],
    [second, '请假'],
  ]) {
    await tap(mark, { within: name })
    await tap('确定')
  }
  await vi.advanceTimersByTimeAsync(1000)
  // Both absences have gone out although neither was answered, so one member's mark does not queue
  // behind another's.
  expect(club.sentTo('missGrouping')).toHaveLength(2)
  arrive()
  await see('该会员的签到状态已变更，请刷新后重试')
  // The leave was asked for after the absence of the same member and is refused, so his status
  // stays 4.
  expect(lesson.bookings[1].signStatus).toBe(4)
})

test('of two photos of a class the newer one stands, and one whose request hangs is found', async () => {
  const lesson = smallClass()
  async function upload() {
    await tap('拍照签到')
    await type('请输入上课人数', '3')
    givePictures(photo())
    await tap('添加图片')
    await see('查看图片')
    await tap('立即上传')
  }
  await openApp({ as: 'coach', at: '/pages/index/index' })
  // Moves within the running app, so that the first visit's upload is still under way when the
  // page is opened a second time.
  const { open } = await import('@/platform/pages')
  await open('/pages/home/appoint/teamAppointDetail', { id: lesson.id })
  const arrive = club.delay('uploadHead')
  await upload()
  await until(() => club.sentTo('uploadHead').length === 1)
  await pressBack()
  await pressBack()
  await until(() => place().route === '/pages/index/index')

  await open('/pages/home/appoint/teamAppointDetail', { id: lesson.id })
  // Compares the address stored with the class to the last file uploaded, which is the newer
  // photo.
  const isLatest = () => lesson.signedUrl === `/demo/files/${[...club.files.keys()].at(-1)}`
  await upload()
  arrive()
  await see('请联系门店管理人员完成签到')
  // Both photos were attached, one request each, and the older one did not end up on top even
  // though its upload was held up.
  expect([isLatest(), club.sentTo('signGroupingAddUrl').length]).toEqual([true, 2])

  await pressBack()
  await gone('请联系门店管理人员完成签到')
  // This request gets no answer, as its release is not kept. After the 15 seconds below the page
  // finds the photo on the class; the count grows from 2 to 3, so nothing was sent twice.
  club.delay('signGroupingAddUrl')
  await tap('立即上传')
  await vi.advanceTimersByTimeAsync(15_000)
  await see('请联系门店管理人员完成签到')
  expect([isLatest(), club.sentTo('signGroupingAddUrl').length]).toEqual([true, 3])
})

test('a leave that was taken without an answer ends as an answered one', async () => {
  const lesson = smallClass()
  await openClass('coach', '私教小团体', lesson.name)
  // `open` counts unmarked bookings in the club and `offered` the cards that still have 旷课. Both
  // must fall by one, so that club and page agree.
  const open = () => lesson.bookings.filter(({ signStatus }) => signStatus === 0).length
  const offered = () => [...document.querySelectorAll('.actions')].filter((card) => card.textContent?.includes('旷课'))
  const before = open()
  await tap('请假')
  club.fail('askLeave', 'after')
  await tap('确定')
  await see('请假成功')
  await until(() => offered().length === before - 1)
  expect([open(), club.sentTo('askLeave').length]).toEqual([before - 1, 1])
})

test('coming classes leave out what has begun, and ask on when a page has nothing else', async () => {
  const { storeId, sysUserId } = smallClass()
  // Ten classes that began at midnight leave the first answer with nothing to show, so the page
  // has to ask a second time to reach 普拉提小班.
  for (let n = 0; n < 10; n++)
    plan(club, { kind: 3, storeId, sysUserId, name: '午夜小班', peopleNum: 8, startTime: moment(0, '00:00') })
  await openApp({ as: 'coach', at: '/pages/home/appoint/selectTeamPrivate' })
  await see('普拉提小班')
  expect([club.sentTo('groupingPlanList').length, sees('午夜小班')]).toEqual([2, false])
})

test('the first member is added to a class that nobody has booked yet', async () => {
  const { storeId, sysUserId } = smallClass()
  // Tomorrow at 07:00 is still to come, so the class is listed. Without bookings the list of
  // places in the query is empty, and the page must open all the same.
  plan(club, { kind: 3, storeId, sysUserId, name: '清晨小班', peopleNum: 8, startTime: moment(1, '07:00') })
  await openApp({ as: 'coach', at: '/pages/home/appoint/selectTeamPrivate' })
  await type('请输入课程名称', '清晨')
  await gone('普拉提小班')
  await tap('添加上课人员')
  await see('确认(0)')
})

test('members are chosen and booked once, also when nobody could tell at first whether they were', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  for (const words of ['课程预约', '私教小团体预约']) await tap(words)
  await type('请输入课程名称', '普拉提')
  await gone('产后恢复小班')
  await tap('添加上课人员')
  await see('确认(0)')
  const { query } = place() as { query: { id: string; ids: string } }
  const target = club.classes.find(({ id }) => String(id) === query.id)!
  // The query carries the holdings already booked, under the name `memberGroupingId`, which the
  // club's data calls `holdingId`.
  expect(JSON.parse(query.ids)).toEqual(target.bookings.map(({ holdingId }) => ({ memberGroupingId: holdingId })))
  await tap('沈括')
  await see('确认(1)')
  await type('搜索会员姓名或手机号', '139')
  // A new search drops the tick, so the count returns to 0 and 沈括 is not booked along with the
  // others.
  await see('确认(0)')
  await tap('刘子涵')

  const size = target.bookings.length
  // The booking is made but its answer is lost, and the class can't be read either, so the page
  // can't tell whether it worked.
  const mend = [club.fail('addGroupingMemberList', 'after'), club.fail('groupingPlan')]
  await tap('确认(1)')
  await see('网络异常，请重试')
  for (const restore of mend) restore()
  await tap('张小宝')
  await tap('确认(2)')
  await see('添加成功')
  await until(() => place().route === '/pages/home/appoint/selectTeamPrivate')
  const sent = club.sentTo('addGroupingMemberList').map(({ body }) => body) as Record<string, unknown[]>[]
  // Two people are ticked the second time, yet only 张小宝 is sent, since 刘子涵 is found in the class.
  // Sending both would give [1, 2].
  expect(sent.map(({ memberGroupingAppointmentList }) => memberGroupingAppointmentList.length)).toEqual([1, 1])
  expect(target.bookings.length).toBe(size + 2)
})

test('whoever was added without an answer and unticked since is told by name, and nobody is added who was not wanted', async () => {
  await openApp({ as: 'coach', at: '/pages/home/appoint/selectTeamPrivate' })
  await type('请输入课程名称', '普拉提')
  await gone('产后恢复小班')
  await tap('添加上课人员')
  await see('确认(0)')
  const { id } = place().query as { id: string }
  const target = club.classes.find((one) => String(one.id) === id)!
  const before = target.bookings.length
  // Bookings are appended, so whatever lies beyond the first count was added during this test, in
  // order.
  const added = () => target.bookings.slice(before).map(({ memberId }) => memberId)
  async function lose(button: string) {
    // Loses the booking's answer together with the class, which keeps the page in doubt until
    // `mend` is called.
    const mend = club.lose('addGroupingMemberList', 'groupingPlan')
    await tap(button)
    await see('网络异常，请重试')
    mend()
  }
  await tap('刘子涵')
  await lose('确认(1)')
  // The second tap unticks 刘子涵, who is already in the class by then; the choice is now 沈括 alone.
  await tap('刘子涵')
  await tap('沈括')
  await tap('确认(1)')
  await see('刘子涵已在上次提交时加入本节课。仍要添加沈括吗？')
  await tap('不添加')
  expect(added()).toEqual([20004])

  await tap('确认(1)')
  // 沈括 is booked here, again without an answer. The next attempt finds both in the class, so there
  // is nothing left to ask and only 刘子涵 is reported.
  await lose('继续添加')
  await tap('确认(1)')
  await see('刘子涵已在上次提交时加入本节课。')
  await tap('知道了')
  await see('添加成功')
  expect(added()).toEqual([20004, 20036])
})
