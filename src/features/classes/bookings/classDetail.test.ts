/*
 * Checks the page of a booked class, for groups and for private lessons: its list of members,
 * cancelling, and what happens when the page is left or covered meanwhile. Classes and bookings
 * are put straight into the demo club before the app opens. Requests are then failed, delayed or
 * answered emptily to show when a cancellation counts as done. The club's own bookings and the
 * recorded requests serve as proof beside the words on the page.
 */
import { expect, test, vi } from 'vitest'
import { book, cancel, plan } from '@demo/classes/classes'
import { dayText } from '@demo/shared/days'
import { club, gone, leaveAndReturn, openApp, place, pressBack, see, sees, tap, until } from '@tools/screen'

const INDEX = '/staff/appointmentInfoController'
/**
 * Tomorrow at five, worked out at each call.
 */
const startTime = () => `${dayText(1)} 05:00:00`

/** A group class of the demo club's group coach, with `count` members booked. */
function groupClass(count: number) {
  const lesson = plan(club, {
    kind: 2,
    storeId: 101,
    sysUserId: 1004,
    name: '杠铃操',
    peopleNum: 20,
    startTime: startTime(),
  })
  // Members are booked in the order of the club's list, so the first names are the ones to look
  // for.
  for (const { id } of club.members.slice(0, count)) book(club, lesson, id)
  return lesson
}
/**
 * Moves the page far from its end and then to it, so that each call is a new arrival. The height
 * is defined by hand and stays configurable, because the next call defines it again.
 */
function reachEnd() {
  const page = document.querySelector('.page')!
  for (const top of [0, 1]) {
    Object.defineProperty(page, 'scrollHeight', { configurable: true, value: top ? 0 : 10_000 })
    page.scrollTop = top
    page.dispatchEvent(new Event('scroll'))
  }
}

// Twelve are booked and the page starts with ten. Asking for 13 brings only 12, which shows that
// everybody is there, so a further arrival at the end asks nothing.
test('a long group class grows by one at each end until everybody is there, and keeps that length', async () => {
  const { id } = groupClass(12)
  // The size asked for is the last part of the path.
  const sizes = () =>
    club.requests.filter(({ path }) => path.includes('coachQueryGroup')).map(({ path }) => path.split('/').at(-1))
  await openApp({ as: 'group', at: `/pages/home/appoint/appointDetail?typeId=2&id=${id}` })
  const names = club.members.map(({ fullName }) => fullName)
  await see(names[9])
  for (const next of ['11', '12', '13']) {
    reachEnd()
    await until(() => sizes().at(-1) === next)
    await see(names[Math.min(Number(next), 12) - 1])
  }
  await vi.advanceTimersByTimeAsync(100)
  reachEnd()
  await vi.advanceTimersByTimeAsync(100)
  expect(sizes()).toEqual(['10', '11', '12', '13'])
})

test('a booking of a group class is cancelled for its member after a question, and the class stays', async () => {
  const lesson = groupClass(1)
  await openApp({ as: 'coach', at: `/pages/home/appoint/appointDetail?typeId=2&id=${lesson.id}` })
  expect(await see('会员端APP')).toBeTruthy()
  expect(sees('立即签到')).toBe(false)
  await tap('取消预约')
  await see('代替会员取消预约将会通知会员 是否继续')
  await tap('否')
  // With "before" the cancellation does not reach the booking, so the page has to report a failure
  // and leave the button in place.
  const restore = club.fail(`${INDEX}/cancelAppointmentGroup`, 'before')
  await tap('取消预约')
  await tap('是')
  await see('网络异常，请重试')
  // an answer without the class does not prove that the booking is gone
  const hide = club.answer('coachQueryGroup', { code: 0, info: null })
  await tap('取消预约')
  await tap('是')
  await see('网络异常，请重试')
  hide()
  restore()
  leaveAndReturn()
  // Now the booking is cancelled and only the answer is lost; the class, loaded again, shows it as
  // gone and the page reports success.
  club.fail(`${INDEX}/cancelAppointmentGroup`, 'after')
  await tap('取消预约')
  await tap('是')
  await see('取消成功')
  await see('已取消')
  await gone('取消预约')
  expect(club.sentTo(`${INDEX}/cancelAppointmentGroup`)[1].body).toMatchObject({
    storeId: 101,
    id: lesson.bookings[0].id,
  })
})

// Holding back the first answer must not block the second member. Tapping the first one again
// opens no question, and the requests at the end contain each booking once.
test('whoever is cancelled while another one is under way has her own words, and nobody is cancelled twice', async () => {
  const lesson = groupClass(2)
  const [first, second] = club.members.map(({ fullName }) => fullName)
  await openApp({ as: 'coach', at: `/pages/home/appoint/appointDetail?typeId=2&id=${lesson.id}` })
  const sent = () => club.sentTo(`${INDEX}/cancelAppointmentGroup`).map(({ body }) => body)
  const arrive = club.delay(`${INDEX}/cancelAppointmentGroup`)
  await tap('取消预约', { within: first })
  await tap('是')
  await tap('取消预约', { within: first })
  expect(sees('代替会员取消预约将会通知会员 是否继续')).toBe(false)
  await tap('取消预约', { within: second })
  await tap('是')
  await see(`${second}：取消成功`)
  arrive()
  await see(`${first}：取消成功`)
  expect(sent()).toMatchObject(lesson.bookings.map(({ id }) => ({ id })))
})

// The question hides while the other booking lies on top and is still there on return. Only the
// class it was asked about ends with state 3; the two bookings of the other keep 0.
test('a message opens another booking over the question, which waits for its own page to come back', async () => {
  const question = '代替会员取消预约将会通知会员 是否继续'
  const [asked, other] = [groupClass(1), groupClass(2)]
  await openApp({ as: 'coach', at: `/pages/home/appoint/appointDetail?typeId=2&id=${asked.id}` })
  await tap('取消预约')
  await see(question)
  const { deliverPush } = await import('@/platform/push')
  deliverPush({ payload: { page: 'memberGroupAppointment', memberGroupId: other.id } })
  await see(club.members[1].fullName)
  await gone(question)
  await pressBack()
  await tap('是')
  await see('取消成功')
  expect([asked, other].map(({ bookings }) => bookings.map(({ signStatus }) => signStatus))).toEqual([[3], [0, 0]])
})

test('a private class leads to its logs, and cancelled it is left', async () => {
  const held = club.holdings.find(({ id }) => id === 200125)!
  const planned = { kind: 1 as const, storeId: 101, sysUserId: 1006, name: held.name, peopleNum: 1 }
  const lesson = plan(club, { ...planned, startTime: startTime() })
  const { id } = book(club, lesson, held.memberId, held.id)
  // Without logs for this course, the page has to offer writing one.
  club.logs = club.logs.filter(({ memberCourseId }) => memberCourseId !== held.id)
  await openApp({ as: 'coach', at: '/pages/index/index' })
  // Opened from the start page, so there is a page to fall back to once the lesson is cancelled.
  const { open } = await import('@/platform/pages')
  await open('/pages/home/appoint/appointDetail', {
    typeId: 1,
    id: held.id,
    sysUserId: 1006,
    startTime: lesson.startTime,
  })
  await see('剩余课时：21节')
  await tap('训练日志')
  await see('暂无可用日志，是否前往填写')
  await tap('否')
  club.fail(`${INDEX}/cancelAppointment`, 'after')
  await tap('取消预约')
  await tap('是')
  // The answer was lost, yet the page is left, because the lesson proves to be cancelled.
  await until(() => place().route === '/pages/index/index')
  expect(club.sentTo(`${INDEX}/cancelAppointment`).map(({ body }) => body)).toMatchObject([{ id }])
})

test('an hour that is booked again after a cancellation opens the booking that stands, else the latest', async () => {
  const held = club.holdings.find(({ id }) => id === 200125)!
  const planned = { kind: 1 as const, storeId: 101, sysUserId: 1006, name: held.name, peopleNum: 1 }
  // Plans the same hour anew at each call, so the schedule holds two lessons at one time.
  const bookBy = (way: 'member' | 'staff') =>
    book(club, plan(club, { ...planned, startTime: startTime() }), held.memberId, held.id, way)
  // The cancelled booking is the member's and the standing one the staff's, so 管理端APP tells which
  // of them was opened.
  cancel(club, bookBy('member'))
  const { id } = bookBy('staff')
  await openApp({ as: 'coach', at: '/pages/index/index?index=2' })
  await tap(startTime().slice(8, 10))
  await tap('05:00 - 06:00')
  await see('管理端APP')
  await tap('取消预约')
  await tap('是')
  await until(() => place().route === '/pages/index/index')
  expect(club.sentTo(`${INDEX}/cancelAppointment`).map(({ body }) => body)).toMatchObject([{ id }])
  // Now both are cancelled and the later one opens, without a button to cancel it again.
  await tap('05:00 - 06:00')
  await see('管理端APP')
  expect(sees('取消预约')).toBe(false)
})

// State 4 has no words of its own, so the tag shows "--" in red.
test('a state outside the table is as red as a missing sign-in, and a failed return keeps the rows', async () => {
  const lesson = groupClass(1)
  lesson.bookings[0].signStatus = 4
  await openApp({ as: 'coach', at: `/pages/home/appoint/appointDetail?typeId=2&id=${lesson.id}` })
  const name = club.members[0].fullName
  await see(name)
  expect(document.querySelector('.tag.red')?.textContent?.trim()).toBe('--')
  club.fail('coachQueryGroup')
  leaveAndReturn()
  // Waiting for the second request makes sure that the failed load has been made before the name
  // is looked for again.
  await until(() => club.requests.filter(({ path }) => path.includes('coachQueryGroup')).length === 2)
  await see(name)
})
