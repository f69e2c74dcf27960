/*
 * Opens the messages tab and the three list pages and checks what they ask for, what they show and
 * where a tap leads. All kinds share one address on the server and differ by the `type` in the
 * body, so `asked` reads the bodies in the order they were sent.
 */
import { expect, test, vi } from 'vitest'
import { cancel } from '@demo/classes/classes'
import { club, openApp, see, sees, tap, until } from '@tools/screen'

const NOTICES = '/noticeMessageSysuser/list'
const asked = () => club.sentTo(NOTICES).map(({ body }) => body as { type: number; page?: number; limit?: number })
const notice = (title: string, pageParam?: string) => ({ title, sendMsg: '内容', sendTime: '2026-03-01', pageParam })

const openTab = async (as: string) => {
  await openApp({ as, at: '/pages/index/index' })
  await tap('消息')
}

test('the tab shows the latest notice of each kind and tells none from not loaded', async () => {
  const recover = club.fail(NOTICES)
  await openTab('staff')
  await see('加载失败，点击重试')
  expect(sees('暂无内容')).toBe(false)
  recover()
  await tap('加载失败，点击重试')
  await see('将在一周内到期')
  await see('暂无内容')
  // Two rounds of three: the failed one and the retry, which asks for all kinds again. The tab
  // sends no page number, not even for kind 1.
  expect(asked().map(({ type, page }) => [type, page])).toEqual([1, 2, 3, 1, 2, 3].map((type) => [type, undefined]))

  await tap('订单通知')
  await until(() => location.hash === '#/pages/notice/coupon?type=2')
  await see('暂无内容')
})

// The page decides the kind, not the `type` in its address: the system page opened with `type=3`
// still asks for 1. Kind 1 alone sends a page and a limit.
test.each<[string, string, object]>([
  ['/pages/notice/system?type=3', '系统通知', { type: 1, page: 1, limit: 10 }],
  ['/pages/notice/coupon', '订单通知', { type: 2 }],
  ['/pages/notice/course?type=1', '课程通知', { type: 3 }],
])('%s lists one kind of notices', async (at, title, query) => {
  await openApp({ as: 'manager', at })
  await see(title)
  await until(() => document.querySelector('article'))
  // These two go along with the request, but here they need only be present, so they are split off
  // from the exact comparison.
  const { appVerNum, clientType, ...sent } = asked()[0] as Record<string, unknown>
  expect([sent, appVerNum, clientType]).toEqual([query, expect.anything(), expect.anything()])
})

test('a notice keeps its time and its people, though half an hour later the lessons are cancelled and more is sold', async () => {
  vi.setSystemTime(new Date().setHours(14, 0))
  const read = async (at: string) => {
    await openApp({ as: 'manager', at })
    await until(() => document.querySelector('article'))
    return [...document.querySelectorAll('article')].map(({ textContent }) => textContent)
  }
  const readAll = async () => [await read('/pages/notice/course'), await read('/pages/notice/coupon')]
  const before = await readAll()
  vi.setSystemTime(new Date().setHours(14, 30))
  for (const booking of club.classes.flatMap(({ bookings }) => bookings)) cancel(club, booking)
  // Every order now belongs to one member, so a notice that looked up its people afresh would
  // change its text.
  club.orders = club.orders.map((line) => ({ ...line, memberId: 20010 }))
  expect(await readAll()).toEqual(before)
})

test('a tapped notice opens the page that it names, if it names one', async () => {
  // Three ways to name no page: no parameter, the text `null`, which parses without an error but
  // yields no object, and broken JSON. None may move the app or stop the fourth from working.
  const list = [
    notice('没有去处'),
    notice('空的去处', 'null'),
    notice('坏的去处', '{"page"'),
    notice('会员', '{"page":"memberid","memberId":20001}'),
  ]
  club.answer(NOTICES, { code: 0, page: { list } })
  await openApp({ as: 'manager', at: '/pages/notice/course' })
  for (const { title } of list.slice(0, 3)) await tap(title)
  // Leaves time for a wrong move to happen before the address is checked.
  await vi.advanceTimersByTimeAsync(500)
  expect(location.hash).toBe('#/pages/notice/course')
  await tap('会员')
  await until(() => location.hash === '#/pages/member/memberList/memberDetail?id=20001')
})
