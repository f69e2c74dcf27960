/*
 * Checks what may be booked against a course or a small group place, and that the attendance
 * figures agree with each other. Most steps go through the endpoints, as the app's calls do, while
 * plan, give and signClass prepare the club directly. Every test starts with a new club and a
 * signed-in manager at noon on a fixed day.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AttendedTotals } from '@/api/classData'
import { openClub } from '../club'
import { goods, groupsOf, kinds } from '../goods/goods'
import { give } from '../members/holdings'
import { dayText, moment } from '../shared/days'
import { type ReachableClub, useClub } from '../../tools/transport'
import { type Class, isTaken, plan, signClass } from './classes'

let club: ReachableClub
let headers: HeadersInit

beforeEach(() => {
  // The clock is set before the club is made, because its dates are counted from the current day.
  vi.setSystemTime('2027-05-12T12:00:00')
  club = useClub()
  headers = { authorization: club.signIn('manager').token, Loginname: '' }
})
afterEach(() => club.leave())

async function post<Info>(path: string, body: object) {
  const sent = { method: 'POST', headers, body: JSON.stringify(body) }
  return (await fetch(`/saas-staff-api${path}`, sent)).json() as Promise<{ code: number; msg: string; info: Info }>
}

const [memberId, coach] = [20002, 1003]
/** Two lessons, to be taken until the day after tomorrow. */
const twoLessons = () => ({ memberId, storeId: 101, endTime: moment(2, '23:59'), total: 2, left: 2 })

test('a course gives no more lessons than it has, and none after its last day', async () => {
  const held = give(club, {
    ...twoLessons(),
    goodsType: kinds.course,
    goodsId: goods.course.id,
    name: '一对一私教',
    coachIds: [coach],
  })
  // The course ends on day 2 at 23:59, so 23:00 that day is the last hour that fits and day 3 is
  // too late.
  const hours = [moment(1, '05:00'), moment(2, '23:00'), moment(3, '05:00'), moment(1, '06:00')]
  club.workHours = hours.map((startTime, n) => ({ id: n + 1, storeId: 101, sysUserId: coach, startTime }))
  const [first, last, late, third] = hours
  const INFO = '/staff/appointmentInfoController'
  const ask = (bizTime: string) => post(`${INFO}/doAppointment`, { memberCourseId: held.id, bizTime })
  // This is asked while both lessons are still free, so the refusal can only come from the end
  // date.
  expect(await ask(late)).toMatchObject({ code: 500, msg: '该课程将在上课前到期' })
  // Now both lessons are booked though neither has been taken, which is enough to refuse a third.
  for (const hour of [first, last]) expect(await ask(hour)).toMatchObject({ code: 0 })
  expect(await ask(third)).toMatchObject({ code: 500, msg: '该课程剩余课时均已预约' })
  const { bookings } = club.classes.find(({ startTime, kind }) => kind === 1 && startTime === first)!
  // Cancelling frees one of the two lessons, so the hour that was just refused can be booked.
  await post(`${INFO}/cancelAppointment`, { storeId: 101, id: bookings[0].id })
  expect(await ask(third)).toMatchObject({ code: 0 })
})

test('a small group takes nobody without a lesson left for it, and nobody once its coach has signed', async () => {
  const [{ id: goodsId, name }] = groupsOf(101)
  const [child] = club.members.find(({ id }) => id === 20001)!.children
  const place = { ...twoLessons(), goodsType: kinds.smallGroup, goodsId, name }
  const own = give(club, { ...place, total: 1, left: 1 })
  const childs = give(club, { ...place, memberId: 20001, childId: child.id })
  const meet = (day: number) =>
    plan(club, {
      kind: 3,
      storeId: 101,
      sysUserId: coach,
      goodsId,
      name,
      peopleNum: 8,
      startTime: moment(day, '05:00'),
    })
  const add = (lesson: Class, ...places: (typeof own)[]) =>
    post('/grouping/groupingInfo/addGroupingMemberList', {
      id: lesson.id,
      memberGroupingAppointmentList: places.map(({ id, memberId }) => ({
        memberId,
        groupingPlanId: lesson.id,
        memberGroupingId: id,
      })),
    })
  // The classes are on days 0 to 3 at 05:00. The first is already over at noon, and the last lies
  // after the places have ended.
  const [signed, first, second, late] = [0, 1, 2, 3].map(meet)
  signClass(club, signed)
  expect(await add(signed, childs)).toMatchObject({ msg: '课程已完成签到' })
  expect(await add(first, own)).toMatchObject({ code: 0 })
  // The child's place would do, but the other one's single lesson went to the first class. One bad
  // place refuses the whole request, and the last check shows that the child was not booked
  // either.
  expect(await add(second, childs, own)).toMatchObject({ msg: '李思远的课程剩余课时均已预约' })
  expect(await add(late, childs)).toMatchObject({ msg: `${child.name}的课程将在上课前到期` })
  expect([signed, second, late].flatMap(({ bookings }) => bookings)).toEqual([])
})

test.each(['2027-01-01T00:00:05', '2027-02-28T21:30:00', '2027-05-12T14:00:00'])(
  'what members have booked when the club opens is theirs to take: %s',
  (at) => {
    vi.setSystemTime(at)
    // The club from beforeEach was made for another day, so a new one is opened at the time under
    // test.
    const { classes, holdings } = openClub()
    // What remains are open bookings with a holding, in classes whose coach has not signed.
    const booked = classes
      .filter(({ signStatus }) => !isTaken(signStatus))
      .flatMap(({ startTime, bookings }) => bookings.map((one) => ({ ...one, startTime })))
      .filter(({ holdingId, signStatus }) => holdingId && !signStatus)
    // Without enough bookings the loop below would pass without checking anything.
    expect(booked.length).toBeGreaterThan(20)
    // A holding without a count of lessons is checked for its end date alone, as no number of
    // bookings exceeds Infinity.
    for (const { id, left = Infinity, endTime } of holdings) {
      const own = booked.filter(({ holdingId }) => holdingId === id)
      // The id is on both sides so that a failure names the holding.
      expect([id, own.length <= left, own.filter(({ startTime }) => startTime > endTime)]).toEqual([id, true, []])
    }
  },
)

test('as many lessons are unsigned as the filter for them finds', async () => {
  // The limit is high enough to bring all coaches on one page.
  const asked = { storeId: 101, startTime: dayText(-90), endTime: `${dayText(0)} 23:59:59`, page: 1, limit: 9999 }
  const path = '/staff/StaffController'
  const { info } = await post<{ list: AttendedTotals[] }>(`${path}/queryAttendClassList`, asked)
  expect(info.list.length).toBeGreaterThan(2)
  for (const { id, noSign } of info.list) {
    // The state 0 has to work as a filter here. If it were taken for a missing one, the list would
    // hold every booking and the counts would differ.
    const unsigned = { ...asked, sysUserIds: [id], signStatus: 0 }
    const found = await post<{ totalCount: number }>(`${path}/queryAttendClassDetailList`, unsigned)
    expect([id, noSign]).toEqual([id, found.info.totalCount])
  }
})
