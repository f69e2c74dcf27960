/*
 * Checks how a coach books a private lesson for a member, from the search to the schedule. The
 * demo club gets known working hours and a fixed clock, and its back end can refuse, delay or lose
 * an answer on demand. The tests follow the hours shown, the requests sent and the words that
 * appear, above all when answers come late or not at all. Bookings that have left their page are
 * followed as well.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getDate, getFutureDate } from '@/shared/lib/dates'
import { club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const INDEX = '/staff/appointmentInfoController'
/**
 * Days are counted from the clock set below, so this may only be called inside a test.
 */
const day = (from: number) => getFutureDate(getDate(), from)
const last = <T>(list: T[]) => list[list.length - 1]

// days are tapped by their numbers, and here no course has as many lessons or days left
beforeEach(() => void vi.setSystemTime('2027-05-12T08:30:00'))

/** Opens the booking page. The coach works at nine and ten tomorrow, and at nine the day after. */
async function bookFor(memberId: number, coachId: number) {
  club.workHours = [`${day(1)} 09`, `${day(1)} 10`, `${day(2)} 09`].map((hour, n) => ({
    id: n + 1,
    storeId: 101,
    sysUserId: coachId,
    startTime: `${hour}:00:00`,
  }))
  // Classes from tomorrow on are removed, so that none of them occupies an hour under test.
  club.classes = club.classes.filter(({ startTime }) => startTime < day(1))
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await search(memberId)
}
async function search(memberId: number) {
  await tap('课程预约')
  await tap('私教预约')
  await type('请输入会员姓名/手机号', club.members.find(({ id }) => id === memberId)!.mobile)
}
/**
 * The days whose hours were requested, in the order of the requests.
 */
const asked = () => club.sentTo(`${INDEX}/queryAppointment`).map(({ query }) => query.bizTime)

// The three early taps check what is asked for first: the member, the course, then the hour. Today
// has no working hours, so tomorrow is chosen.
test('a member is booked into an hour, stands in the schedule and is taken out again', async () => {
  await bookFor(20012, 1006)
  await tap('确认')
  await see('请选择预约会员')
  await tap('胡俊杰')
  await tap('确认')
  await see('请先选择预约方式')
  await tap('确认预约')
  await see('请选择预约时间!')
  await tap('剩余：21')
  await see('暂无排班')
  await tap(day(1).slice(8))
  await tap('10:00')
  // From 08:30 to 10:00 tomorrow is 1 day and 1:30, less the moments the test has already used.
  await see('1 天 1 时 29分')
  await see(`${day(1)} - 10:00`)

  // Two taps must send one booking, as the list of requests below shows.
  await tap('确认预约', { times: 2 })
  await see('请准时上课喔')
  const sent = club.sentTo(`${INDEX}/doAppointment`)
  expect(sent.map(({ body }) => body)).toMatchObject([{ memberCourseId: 200125, bizTime: `${day(1)} 10:00:00` }])
  expect(last(club.classes.filter(({ startTime }) => startTime === `${day(1)} 10:00:00`)).bookings).toMatchObject([
    { memberId: 20012, holdingId: 200125, signStatus: 0 },
  ])
  await tap('知道了')
  await until(() => place().route === '/pages/index/index')

  await tap('日程')
  await tap(day(1).slice(8))
  await tap('10:00 - 11:00')
  await see('管理端APP')
  await tap('取消预约')
  await tap('是')
  await see('已取消')
  expect(place().route).toBe('/pages/index/index')
})

test('hours go with their day, and none can be booked until the newest have come', async () => {
  await bookFor(20012, 1006)
  await tap('胡俊杰')
  await tap('确认')
  await tap('剩余：21')
  await tap(day(1).slice(8))
  await tap('10:00')
  const release = club.delay(`${INDEX}/queryAppointment`)
  await tap(day(2).slice(8))
  await gone('10:00')
  await tap('确认预约')
  await see('请选择预约时间!')
  const restore = club.fail(`${INDEX}/queryAppointment`)
  await tap(day(1).slice(8))
  await see('加载失败，点击重试')
  // The held answer for the day after arrives now, when another day is chosen, and must not bring
  // its hours back.
  release()
  restore()
  await tap('加载失败，点击重试')
  await see('10:00')
  // The last two are the failed request for tomorrow and its retry.
  expect(asked()).toEqual([day(0), day(1), day(2), day(1), day(1)])
})

test('a booking ends as booked although its answer was lost, and a refused one leaves the choice', async () => {
  await bookFor(20012, 1006)
  await tap('胡俊杰')
  await tap('确认')
  await tap('剩余：21')
  await tap(day(1).slice(8))
  await tap('09:00')
  const refuse = club.answer(`${INDEX}/doAppointment`, { code: 500, msg: '教练请假' })
  await tap('确认预约')
  await see('教练请假')
  await see(`${day(1)} - 09:00`)
  refuse()
  // With "after" the back end books the hour and only its answer is lost. The hours are then
  // loaded again to find out, and here that fails too.
  const lose = club.fail(`${INDEX}/doAppointment`, 'after')
  const cut = club.fail(`${INDEX}/queryAppointment`)
  await tap('确认预约')
  // nobody knows whether the hour is booked, so no other one can be chosen
  await see('加载失败，点击重试')
  expect(sees('10:00')).toBe(false)
  cut()
  await tap('加载失败，点击重试')
  await see('已预约')
  expect(sees(`${day(1)} - 09:00`)).toBe(false)
  await tap('10:00')
  await tap('确认预约')
  await see('请准时上课喔')
  // The loss lasts until this call, so the booking of ten o'clock was also confirmed without its
  // own answer.
  lose()
  expect(club.sentTo(`${INDEX}/doAppointment`)).toHaveLength(3)
})

test('while one booking is on its way another hour is booked at once, and only the same one waits', async () => {
  await bookFor(20012, 1006)
  const request = `${INDEX}/doAppointment`
  async function book(hour: string) {
    await tap('胡俊杰')
    await tap('确认')
    await tap('剩余：21')
    await tap(day(1).slice(8))
    await tap(hour)
    await tap('确认预约')
  }
  // The first booking gets a plain success that is held back. The answer is lifted once that
  // request is out, so the next booking is handled as usual.
  const stop = club.answer(request, { code: 0 })
  const arrive = club.delay(request)
  await book('09:00')
  await until(() => club.sentTo(request).length === 1)
  stop()
  await pressBack()

  await book('10:00')
  await tap('知道了')
  await until(() => place().route === '/pages/index/index')

  await search(20012)
  await book('09:00')
  await see('上次提交仍在处理中，请稍后再试')
  // The repeated hour sent nothing: the two requests are the first nine o'clock and ten o'clock.
  expect(club.sentTo(request)).toHaveLength(2)
  arrive()
  // The page of this booking is gone, so the message names the member.
  await see('胡俊杰：预约成功')
})

test('a booking page without its member asks nothing', async () => {
  await openApp({ as: 'coach', at: '/pages/home/appoint/addAppoint' })
  await see('暂无内容')
  expect(club.sentTo(`${INDEX}/memberQueryMyCourse`)).toEqual([])
})
