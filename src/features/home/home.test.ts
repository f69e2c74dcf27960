/*
 * Runs the app's home screen against a simulated club and checks what is shown, stored and sent.
 * Most tests hold back, fail or replace answers under a path, tap through the screen, then let the
 * answers go and compare. The functions that delay, fail or answer hand back another that ends the
 * trouble, so the order of those calls is what sets up each race. The requests sent matter as much
 * as the screen, since a refused or waiting choice shows in what was not sent.
 */
import { expect, test, vi } from 'vitest'
import { store, stored } from '@/platform/storage'
import { club, gone, openApp, place, see, sees, tap, until } from '@tools/screen'

async function openHome(as = 'manager') {
  await openApp({ as, at: '/pages/index/index' })
  await see('快速开单')
}

/**
 * The target is the last part of the path, so one that ends in /auth/change/102 gives '102', a
 * string, while the stored storeId is a number.
 */
const switches = () => club.sentTo('/auth/change').map(({ path }) => path.split('/').at(-1))
const jobsSent = () => club.sentTo('/changePosition').map(({ path }) => path.split('/').at(-1))
const last = <T>(list: T[]) => list[list.length - 1]

test('figures follow the job that a person works in', async () => {
  await openHome('allround')
  await see('场开机会')
  await until(() => jobsSent().length)
  expect(jobsSent()).toEqual(['3'])

  // With the answer to job 2 held back, the tap on 团操教练 is refused with a message. Its id 4
  // therefore appears neither in the requests nor in storage.
  const release = club.delay('/changePosition')
  await tap('私人教练')
  await tap('会籍')
  await tap('私人教练')
  await tap('团操教练')
  await see('上次提交仍在处理中，请稍后再试')
  release()
  await gone('场开机会')
  expect(jobsSent()).toEqual(['3', '2'])
  expect(stored('job-1006')).toEqual({ id: 2, name: '会籍' })

  await tap('本周生日会员指标说明')
  await see('会员至少持有1种会籍卡/私教课且生日在近7天')
  await tap('关闭')
  await tap('本周生日会员')
  await until(() => place().route === '/pages/member/newMemberList/list')
  expect(place().query).toEqual({ sourcePage: 'home', type: '3', title: '本周生日会员', hideScreen: 'true' })
})

test('a group of tiles is there with the first of them that a person may open', async () => {
  await openHome()
  await see('数据中心')
  // Replaced after the first opening, so the same person is seen with rights and then with none;
  // the group of which nothing may be opened goes, the other stays.
  club.answer('/auth/info', { code: 0, permissions: [] })
  await openHome('')
  await gone('数据中心')
  expect(sees('服务中心')).toBe(true)
})

test('a job that is no longer held gives way to the first one that is', async () => {
  // Job 4 is not among those this manager holds, so the start tells the server 5 and overwrites
  // the stored choice with it.
  store('job-1001', { id: 4, name: '团操教练' })
  await openHome()
  await see('店长')
  await until(() => jobsSent().length)
  expect([jobsSent(), stored('job-1001')]).toEqual([['5'], { id: 5, name: '店长' }])
})

test('another store brings its own rights at once, whatever is still under way', async () => {
  // this answer to the app's start comes after the switch
  const releaseStart = club.delay('/auth/info')
  await openHome()
  await see('交易开单')
  await see('审批中心')
  expect(stored('dataAuthority')).toBe(3)

  // this refresh begins in the old store, and is answered after the switch
  const releaseOld = club.delay('/auth/info')
  await tap('首页')
  // The refresh must have got going in the old store before the switch is tapped, or its answer
  // would not be a late one.
  await until(() => last(club.requests).path.endsWith('/getIsTrainingLog'))
  const releaseSwitch = club.delay('/auth/change')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  // A second choice on the same screen while the first is held: 103 must not be sent, neither now
  // nor after the release.
  await tap('Tessaro 滨江店')
  await tap('Tessaro 城西店')
  expect(switches()).toEqual(['102'])
  releaseSwitch()
  await gone('审批中心')
  // Both answers asked for under store 101 arrive now, when 102 is already in force, and must not
  // bring back the old rights.
  releaseStart()
  releaseOld()
  await see('Tessaro 湖畔店')
  // Gives the late answers time to do damage; checked at once, the expectations could pass too
  // early.
  await vi.advanceTimersByTimeAsync(1000)

  // Store 102 shows the profit report but neither approvals nor the trade tile, and its
  // dataAuthority is 2 where 101 had 3.
  expect([sees('审批中心'), sees('交易开单'), sees('利润报表')]).toEqual([false, false, true])
  expect([stored('storeId'), stored('storeName'), stored('dataAuthority')]).toEqual([102, 'Tessaro 湖畔店', 2])
  expect(last(club.sentTo('/getEntrance')).body).toMatchObject({ entranceName: 'contract', storeId: 102 })
  expect(switches()).toEqual(['102'])
})

// Each row gives the ending of the title, the words expected on the screen, and a function that
// starts the trouble and returns the one that ends it.
test.each<[string, string, () => () => void]>([
  ['refused', '门店已停用', () => club.answer('/auth/change', { code: 500, msg: '门店已停用' })],
  ['unanswered', '网络异常，请重试', () => club.fail('/auth/change')],
])('a store switch that is %s says so, leaves everything and can be tried again', async (_, words, trouble) => {
  await openHome()
  const recover = trouble()
  await tap('Tessaro 滨江店')
  await tap('Tessaro 城西店')
  await see(words)
  // Name and id are checked together, as a half-made switch would leave them in different stores.
  expect([sees('Tessaro 滨江店'), stored('storeId')]).toEqual([true, 101])
  recover()
  await tap('Tessaro 滨江店')
  await tap('Tessaro 城西店')
  await see('Tessaro 城西店')
  await until(() => stored('dataAuthority') === 1)
})

test('a switch that was made without an answer is followed, at the latest when the server can be asked', async () => {
  await openHome()
  // With 'after' the server carries out the switch and only the answer is lost, so the app has to
  // learn of it in another way.
  const lose = club.fail('/auth/change', 'after')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 城西店')
  await see('Tessaro 城西店')
  // Now the rights cannot be fetched either, so the move to 102 stays unknown and the stored store
  // remains 103 until the next refresh gets through.
  const cut = club.fail('/auth/info')
  await tap('Tessaro 城西店')
  await tap('Tessaro 湖畔店')
  await see('网络异常，请重试')
  expect(stored('storeId')).toBe(103)
  lose()
  cut()
  await tap('日程')
  await see('Tessaro 湖畔店')
  expect(stored('storeId')).toBe(102)
})

test('after a job switch without an answer the server counts for the job that is shown', async () => {
  await openHome('allround')
  await until(() => jobsSent().length)
  // The server has moved to job 2 while the screen still shows 3. Coming back from the settings
  // sends 3 again, which brings the server back to what is shown.
  const lose = club.fail('/changePosition', 'after')
  await tap('私人教练')
  await tap('会籍')
  await see('网络异常，请重试')
  lose()
  await tap('设置')
  await tap('返回')
  await until(() => last(jobsSent()) === '3')
  expect(sees('场开机会')).toBe(true)
})

test('a store that was chosen anew waits for the first choice, and what is on the screen is where the server works', async () => {
  await openHome()
  const release = club.delay('/auth/change')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  await until(() => switches().length)
  // A fresh home screen takes the second choice and lets it wait, where the same screen would have
  // refused it.
  await (await import('@/platform/pages')).relaunch('/pages/index/index')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 城西店')
  await vi.advanceTimersByTimeAsync(1000)
  // A second has passed and 103 is still unsent; it follows once 102 is answered, so the server
  // ends at the later choice.
  expect(switches()).toEqual(['102'])
  release()
  await see('Tessaro 城西店')
  expect([switches(), stored('storeId')]).toEqual([['102', '103'], 103])
})

test('a store switch that ends on another home screen shows there, and until then no other one is begun', async () => {
  await openHome()
  const release = club.delay('/auth/change')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  await until(() => switches().length)
  await tap('Tessaro 滨江店')
  await tap('Tessaro 城西店')
  await see('上次提交仍在处理中，请稍后再试')
  await (await import('@/platform/pages')).relaunch('/pages/index/index')
  // The new screen starts with the old store, as the switch is still unanswered; the release must
  // then reach this screen and not just the one that began it.
  await see('Tessaro 滨江店')
  release()
  await gone('Tessaro 滨江店')
  await see('Tessaro 湖畔店')
})

test('a job that was chosen anew waits for the first choice', async () => {
  await openHome('allround')
  await until(() => jobsSent().length)
  const release = club.delay('/changePosition')
  await tap('私人教练')
  await tap('会籍')
  // Two requests are the 3 told at the start and the 2 just chosen; the relaunch must come after
  // the second.
  await until(() => jobsSent().length === 2)
  await (await import('@/platform/pages')).relaunch('/pages/index/index')
  await tap('私人教练')
  await tap('团操教练')
  await vi.advanceTimersByTimeAsync(1000)
  expect(jobsSent()).toEqual(['3', '2'])
  release()
  await until(() => last(jobsSent()) === '4')
  await see('团操教练')
})

test('a chosen job that is answered on another home screen shows there', async () => {
  await openHome('allround')
  await until(() => jobsSent().length)
  const release = club.delay('/changePosition')
  await tap('私人教练')
  await tap('会籍')
  await until(() => jobsSent().length === 2)
  await (await import('@/platform/pages')).relaunch('/pages/index/index')
  // The old job is still shown here, which proves that the later change comes from the held
  // answer.
  await see('私人教练')
  release()
  await gone('私人教练')
  await until(() => stored('job-1006')?.id === 2)
  expect(last(jobsSent())).toBe('2')
})

test('whoever comes home again while the server is still told his job is not asked to wait', async () => {
  // Set before opening, so that it holds the job told at the start and not one chosen by hand.
  const release = club.delay('/changePosition')
  await openHome()
  await until(() => jobsSent().length)
  await (await import('@/platform/pages')).relaunch('/pages/index/index')
  // The second training log request shows that the new screen has begun its own start, so the
  // missing message and the single job request mean something.
  await until(() => club.sentTo('/getIsTrainingLog').length === 2)
  await vi.advanceTimersByTimeAsync(500)
  expect([sees('上次提交仍在处理中，请稍后再试'), jobsSent().length]).toEqual([false, 1])
  release()
})

test('figures of another store are counted anew, also when the second telling of its switch is lost', async () => {
  await openHome()
  // Leaves the home tab before the switch, so that its figures are counted on the return to it.
  await tap('会员')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  await see('Tessaro 湖畔店')
  const counted = () => club.sentTo('/memberCountMain').length
  const before = counted()
  // Returning to 首页 sends the switch to 102 once more. That request fails, and the count must go
  // up all the same.
  club.fail('/auth/change')
  await tap('首页')
  await until(() => counted() > before)
  expect(switches()).toEqual(['102', '102'])
})

test('tiles stand where they did from the first moment, and what nobody has counted is no 0', async () => {
  await openHome()
  await see('交易开单')
  const tiles = () => [...document.querySelectorAll('.tiles button')].map((tile) => tile.textContent)
  const before = tiles()
  const recover = club.fail('/saas-staff-api')
  await openHome()
  // Compared before waiting for anything from the server, so a tile that moved or came late would
  // show as a difference.
  expect(tiles()).toEqual(before)
  await see('--')
  expect(sees('0')).toBe(false)
  recover()
  // The placeholder can be tapped to ask again, and that tap must not lead away to a list.
  await tap('--')
  await gone('--')
  expect(place().route).toBe('/pages/index/index')
})

test('on a new phone each tile has its place before the club has said whether it is there', async () => {
  await openApp({ as: 'manager' })
  store('jobList', undefined)
  const releases = ['/querySysUserInfo', '/getEntrance'].map((path) => club.delay(path))
  await openHome('')
  const tiles = () => [...document.querySelectorAll<HTMLButtonElement>('.tiles button')]
  const names = tiles().map((tile) => tile.textContent)
  // A disabled tile is one whose right to be there is still open; for the others the empty array
  // drops out of the result.
  const unsaid = () => tiles().flatMap((tile) => (tile.disabled ? tile.textContent : []))
  expect(unsaid()).toEqual(['交易开单', '添加潜客', '审批中心'])
  for (const release of releases) release()
  await see('交易开单')
  // Once the answers are in, no tile is left open and the names stand in the same order as before.
  expect([unsaid(), tiles().map((tile) => tile.textContent)]).toEqual([[], names])

  // A refusal is an answer too: the tile goes away instead of staying disabled.
  club.answer('/getEntrance', { code: 500, msg: '未开通' })
  await tap('设置')
  await tap('返回')
  await gone('交易开单')
  expect(unsaid()).toEqual([])

  club.fail('/getEntrance')
  // Without the remembered entrance and without an answer nothing speaks for the tile, so it must
  // end up hidden and not wait for good.
  store(`contractEntrance-${stored('storeId')!}`, undefined)
  await openHome('')
  await until(() => !unsaid().length)
  expect(sees('交易开单')).toBe(false)
})

test('whoever has just signed in elsewhere is in no store until his rights come', async () => {
  await openApp({ as: 'manager' })
  store('storeId', '')
  store('storeName', '')
  const releases = [club.delay('/auth/info'), club.delay('/auth/info')]
  await openApp({ at: '/pages/index/index' })
  // The job is told while both answers about the rights are still held, so the start does not
  // stand still for them.
  await until(() => jobsSent().length)
  await vi.advanceTimersByTimeAsync(1000)
  for (const release of releases) release()
  await see('Tessaro 滨江店')
})

test.each([
  ['首页', 1, '交易开单'],
  ['日程', 2, '有课'],
  ['会员', 3, '名会员存在没有跟进人员'],
  ['消息', 4, '将在一周内到期'],
])('what did not come to %s at a start without a network is asked for with the rest', async (tab, index, last) => {
  const recover = club.fail('/saas-staff-api')
  await openApp({ as: 'manager', at: `/pages/index/index?index=${index}` })
  await see('加载失败，点击重试')
  await vi.advanceTimersByTimeAsync(2000)
  recover()
  // Goes by way of another tab, as the one under test is already in front. Its retry text is not
  // tapped: coming back has to be enough.
  await tap(tab === '首页' ? '会员' : '首页')
  await see('周敏')
  await tap(tab)
  await gone('加载失败，点击重试')
  await see(last)
})

test('a store switch that outlives its login leaves the next one alone', async () => {
  await openHome()
  const release = club.delay('/auth/change')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  await until(() => switches().length)
  // Another login's token takes over while the switch is held, so the answer belongs to a session
  // that is gone and must write neither store nor user data.
  store('token', club.signIn('coach').token)
  release()
  await vi.advanceTimersByTimeAsync(100)
  expect([stored('storeId'), stored('userData')]).toEqual([101, undefined])
})

test('every return brings fresh figures, a burst of tab taps one refresh', async () => {
  await openHome()
  await see('交易开单')
  const counts = () => club.sentTo('/memberCountMain').length
  const refreshes = () => club.sentTo('/querySysUserInfo').length
  const before = counts()
  await tap('设置')
  await tap('返回')
  await until(() => counts() === before + 1)

  const refreshed = refreshes()
  for (const tab of ['日程', '会员', '消息', '首页']) await tap(tab)
  await vi.advanceTimersByTimeAsync(200)
  // Four taps in a row add one refresh, and the return to 首页 at their end adds no further count.
  expect([refreshes(), counts()]).toEqual([refreshed + 1, before + 1])
})

test('after another page was open each tab asks once more when it is in front, and for its change alone never', async () => {
  await openHome()
  const tabs = ['日程', '消息', '首页']
  // One path for each tab, in the order of tabs, so the numbers can be compared by position.
  const asked = () =>
    ['/indexList/1/10', '/noticeMessageSysuser/list', '/memberCountMain'].map((path) => club.sentTo(path).length)
  const lookAtAll = async () => {
    for (const tab of tabs) {
      await tap(tab)
      await vi.advanceTimersByTimeAsync(500)
    }
  }
  await lookAtAll()
  // Puts a tab in front that is not counted, so that the return from the settings asks for none of
  // the three by itself.
  await tap('会员')
  const before = asked()
  await tap('设置')
  await tap('返回')
  await lookAtAll()
  // The schedule and home lists rise by one request, the messages by three; the second round of
  // tabs must add nothing to this.
  const after = [before[0] + 1, before[1] + 3, before[2] + 1]
  expect(asked()).toEqual(after)
  await lookAtAll()
  expect(asked()).toEqual(after)
})

// The third value, where there is one, is the status of the response.
test.each<[string, unknown, number?]>([
  ['a page of HTML', '<html>维护中</html>'],
  ['null', 'null'],
  ['no fields', {}],
  ['success without anything', { code: 0 }],
  ['success with other things', { code: 0, info: { list: 5 }, permissions: {}, storeId: null }],
  ['an error', { code: 500 }, 500],
])('the home screen stays usable when every answer is %s', async (_, body, status) => {
  const recover = club.answer('/saas-staff-api', body, status)
  await openHome()
  await see('加载失败，点击重试')
  await vi.advanceTimersByTimeAsync(1500)
  // Opening another page is the proof that the screen still reacts after such answers.
  await tap('意见反馈')
  await until(() => location.hash.includes('Feedback'))
  recover()
  await tap('返回')
  await see('周敏')
})

test('a page that breaks leaves a way back', async () => {
  // Keeps the expected error out of the test output and counts it, as it must be reported exactly
  // once.
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  // Unlike vi.mock, doMock is not hoisted and affects later imports, so it has to stand before the
  // tap that loads the page.
  vi.doMock('@/features/tools/FeedbackPage.vue', () => ({
    default: {
      setup() {
        throw new Error('broken')
      },
      render: () => null,
    },
  }))
  await openHome()
  await tap('意见反馈')
  await see('加载失败，点击重试')
  vi.doUnmock('@/features/tools/FeedbackPage.vue')
  await tap('返回')
  await see('快速开单')
  await gone('加载失败，点击重试')
  expect(told).toHaveBeenCalledOnce()
})
