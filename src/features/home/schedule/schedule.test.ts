/*
 * Plays the schedule tab through days, kinds of class, stores and the calendar. Two requests
 * matter: the list of a day's lessons, which comes in pages, and the marks for a range of days.
 * `asked` and `marks` shorten them to strings in the order sent, so a test can tell both what was
 * asked and that nothing was asked needlessly. Some tests move the clock, and the dates worked out
 * afterwards move with it.
 */
import { expect, test, vi } from 'vitest'
import { plan } from '@demo/classes/classes'
import { stored } from '@/platform/storage'
import { getDate, getFutureDate, getMonthStartEnd } from '@/shared/lib/dates'
import { club, gone, leaveAndReturn, openApp, place, see, sees, tap, until } from '@tools/screen'

async function openSchedule(as = 'coach') {
  await openApp({ as, at: '/pages/index/index?index=2' })
  await see('07:00 - 08:00')
}

const INDEX = '/staff/appointmentInfoController'
/**
 * The path ends in page and size, so `indexList/1/10` gives page 1, followed by the day and the
 * kind, as in `1 2026-03-01 2`.
 */
const asked = () =>
  club.requests
    .filter(({ path }) => path.includes(`${INDEX}/indexList`))
    .map(({ path, query }) => [path.split('/').at(-2), query.startTime.slice(0, 10), query.courseTypes].join(' '))
const marks = () =>
  club.sentTo(`${INDEX}/scheduleList`).map(({ query }) => [query.startTime, query.endTime, query.courseType].join(' '))
const last = <T>(list: T[]) => list[list.length - 1]
/**
 * Reads the clock at every call: once the time has moved to the next morning, `day(0)` is that
 * morning. A date that must outlive such a move has to be kept in a variable.
 */
const day = (from: number) => getFutureDate(getDate(), from)

test('a day of private classes comes in pages and leads to its logs', async () => {
  vi.setSystemTime(new Date().setHours(14, 0))
  await openSchedule()
  expect([sees('19:30 - 20:30'), marks()]).toEqual([false, [`${day(0)} ${day(7)} 1`]])
  for (const words of ['查看课后总结', '课后总结未填写', '训练日志未填写', '补签到', '已取消', '已约2人 / 剩余1人'])
    await see(words)

  const page = document.querySelector('.page')!
  page.scrollTop = 1
  page.dispatchEvent(new Event('scroll'))
  await see('20:30 - 21:30')
  expect(last(asked())).toBe(`2 ${day(0)} 1`)

  await tap('查看课后总结')
  await until(() => location.hash.startsWith('#/pages/home/trainingPlan/logEditSummary'))
})

test('a lesson for one names its member, also where the club counts in texts', async () => {
  // The counts are texts here, so a strict comparison with the number 1 would miss that the lesson
  // is for one.
  const lesson = { courseType: 1, reserved: '1', surplus: '0', studentInfoVos: [{ studentName: '李思远' }] }
  const hours = { startTime: `${day(0)} 07:00:00`, endTime: `${day(0)} 08:00:00` }
  const info = { indexAppointmentListVos: [{ ...lesson, ...hours }] }
  club.answer(`${INDEX}/indexList/1/10`, { code: 0, info })
  await openSchedule()
  await see('李思远')
})

test('only the newest day, kind and store are shown, and nothing of the ones before', async () => {
  await openSchedule()
  // Holds the first page of kind 1 for the new day. It is released after kind 3 is on screen,
  // where its lessons must not turn up.
  const release = club.delay(`${INDEX}/indexList/1/10`)
  await tap(day(2).slice(8))
  await gone('07:00 - 08:00')
  await tap('私教小团体')
  await see('少儿体能小班')
  release()
  await tap('团课')
  await see('12:15 - 13:15')
  expect([sees('少儿体能小班'), sees('训练日志未填写')]).toEqual([false, false])
  expect(asked().slice(-3)).toEqual([`1 ${day(2)} 1`, `1 ${day(2)} 3`, `1 ${day(2)} 2`])
  // Changing the kind asks for marks from the chosen day on: day 2 to day 9, seven days further.
  expect(last(marks())).toBe(`${day(2)} ${day(9)} 2`)
})

test('a lesson that was booked from another tab is there, with its mark', async () => {
  await openSchedule()
  await tap(day(2).slice(8))
  await tap('首页')
  await tap('设置')
  await until(() => place().route === '/pages/setting/setting')
  // Written straight into the club's data, so the page can learn of the lesson only by asking
  // again on return.
  plan(club, { kind: 1, storeId: 101, sysUserId: 1003, name: '', peopleNum: 1, startTime: `${day(2)} 05:10:00` })
  await tap('返回')
  await tap('日程')
  await see('05:10 - 06:10')
  // One request from opening and one from coming back. Tapping day 2 asked for none, and the range
  // still starts today.
  expect(marks()).toEqual([`${day(0)} ${day(7)} 1`, `${day(0)} ${day(7)} 1`])
})

test('on the next morning today is shown, but a chosen day stays', async () => {
  vi.setSystemTime(new Date().setHours(20, 0))
  await openSchedule()
  leaveAndReturn()
  // Coming back on the same day already reloads the list, which makes the second request; the new
  // morning adds the third.
  await until(() => asked().length === 2)
  vi.setSystemTime(new Date(`${day(1)} 07:00`))
  leaveAndReturn()
  await until(() => last(asked()) === `1 ${day(0)} 1`)
  await until(() => last(marks()) === `${day(0)} ${day(7)} 1`)
  await see(`${day(0).slice(0, 4)}年${day(0).slice(5, 7)}月${day(0).slice(8)}日`)
  expect([asked().length, marks().length, sees('回今日')]).toEqual([3, 3, false])

  const chosen = day(2)
  await tap(chosen.slice(8))
  vi.setSystemTime(new Date(`${day(1)} 07:00`))
  leaveAndReturn()
  // Three requests so far, one for the tapped day and one for the return. The chosen day is now
  // tomorrow, so the way back to today is offered.
  await until(() => asked().length === 5)
  expect([last(asked()), sees('回今日')]).toEqual([`1 ${chosen} 1`, true])
})

test('the calendar keeps the chosen day until another one is tapped', async () => {
  await openSchedule()
  const { startDay, endDay } = getMonthStartEnd()
  const calendar = `${day(0).slice(0, 4)}年${day(0).slice(5, 7)}月${day(0).slice(8)}日`
  const before = asked()
  await tap(calendar)
  await until(() => last(marks()) === `${startDay} ${endDay} 1`)
  await tap('完成')
  await until(() => last(marks()) === `${day(0)} ${day(7)} 1`)
  // Opening the calendar and closing it unchanged moves the marks to the month and back, but the
  // list is not asked for again.
  expect([sees(calendar), asked()]).toEqual([true, before])

  await tap(calendar)
  await tap('下个月')
  const next = getMonthStartEnd(getFutureDate(endDay, 1))
  // This choice is cancelled, so it must leave no trace; the first day of that month, confirmed
  // below, is the one that counts.
  await tap(next.endDay)
  await tap('取消')
  await tap(calendar)
  await tap('下个月')
  await tap(next.startDay)
  await tap('完成')
  await until(() => last(asked()) === `1 ${next.startDay} 1`)
  expect(last(marks())).toBe(`${next.startDay} ${getFutureDate(next.startDay, 7)} 1`)
  await tap('回今日')
  await see('07:00 - 08:00')
  await gone('回今日')
})

test('a store switched on another tab brings its own classes and marks, also when it answers late', async () => {
  await openSchedule('manager')
  const before = asked().length
  await tap('首页')
  const release = club.delay('/auth/change')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  await tap('日程')
  // While the server has not answered the switch, neither list nor marks may be asked for, as they
  // would come for the old store.
  expect([asked().length, marks().length]).toEqual([before, 1])
  release()
  await see('Tessaro 湖畔店')
  await see('上课教练：孙鹏')
  expect([stored('storeId'), marks().length, club.sentTo('/auth/change').length]).toEqual([102, 2, 1])

  // opening the home tab tells the server of the new store once more
  await tap('首页')
  await tap('日程')
  await tap('Tessaro 湖畔店')
  await tap('Tessaro 城西店')
  await see('上课教练：马莉')
  // Just one more request for marks, although the tab was left, opened again and switched to a
  // third store.
  expect(marks().length).toBe(3)
})
