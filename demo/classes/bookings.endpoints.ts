/*
 * Answers the staff side's calls for booking lessons: who can be booked, on which course and at
 * which hours, then the booking itself, its details and its cancellation. The hours that are
 * offered and the booking that follows both go through lessonAt, so they share its rules on who is
 * free. Classes and bookings live in the club, where plan, book and cancel change them for later
 * calls. Handlers read the store from c.var.login, which must be set before they run.
 */
import type * as api from '@/api/bookings'
import type { Club, Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { bookingProblem, heldBy, type Holding } from '../members/holdings'
import { yuan } from '../sales/orders'
import { needs, needsQuery, ok, paged, refuse, wrongCall } from '../shared/answers'
import { anHourAfter, now } from '../shared/days'
import { isCalled, memberOf } from '../shared/people'
import { book, type Booking, cancel, type Class, comingTo, plan } from './classes'
import { classDetail } from './classRows'
import { lessonPrice } from './lessonPrice'
import { hoursOn } from './workPlans'

/** A member's courses. Those that are used up or over are included, since the app shows them too. */
const coursesOf = (club: Club, memberId: number, storeId: number) =>
  heldBy(club, memberId, kinds.course).filter((held) => held.storeId === storeId && held.status === undefined)

/**
 * A course without a total is sent as type 2 with a totalNum of 0. Otherwise the used lessons are
 * total minus left: 12 and 5 give 7, and a missing left counts as 0.
 */
function memberCourse(club: Club, held: Holding): api.MemberCourse {
  const { id, goodsId, name, total, left = 0, peopleNum, endTime } = held
  return {
    id,
    courseId: goodsId,
    courseName: name,
    courseType: total === undefined ? 2 : 1,
    model: peopleNum ? 2 : 1,
    totalNum: total ?? 0,
    freezeNum: 0,
    deletNum: 0,
    classNum: (total ?? 0) - left,
    endDay: endTime,
    paySinglePrice: yuan(lessonPrice(club, held)),
  }
}

/**
 * Times are compared as strings, and touching ends don't overlap: a class from 10:00 to 11:00 is
 * met by 10:30, but not by 09:00 or 11:00.
 */
const isDuring = ({ startTime, endTime }: Class, time: string) => startTime < anHourAfter(time) && endTime > time

/** The lesson that the course's coach has at this time. Several members can share it if they have the same course. */
function lessonAt({ classes }: Club, { memberId, name, peopleNum = 1, coachIds = [] }: Holding, time: string) {
  // Classes that nobody is coming to don't block the hour, neither for the coach nor for the
  // member.
  const meanwhile = classes.filter((one) => isDuring(one, time) && comingTo(one).length)
  const taught = meanwhile.find(({ sysUserId }) => sysUserId === coachIds[0])
  // A lesson can be joined only at its exact start; one that merely overlaps makes the coach busy.
  const isShared = taught?.startTime === time && taught.kind === 1 && taught.name === name && peopleNum > 1
  const people = isShared ? comingTo(taught).length : 0
  const isOwn = meanwhile.some((one) => comingTo(one).some((booking) => booking.memberId === memberId))
  const isFree = isShared ? people < peopleNum : !taught
  // 2 says that the member has a booking in this hour and wins over the others, 1 that the hour
  // can be booked, 0 that it can't. A full lesson is still returned as shared, so appointment has
  // to be checked first.
  return { shared: isShared ? taught : undefined, people, appointment: isOwn ? 2 : isFree ? 1 : 0 }
}

export const behindLogin: Endpoints = (side, club) => {
  side.get('/staff/appointmentInfoController/canAppointmentMembers/:page/:limit', (c) => {
    const { keyWord } = needsQuery<typeof api.appointMemberList>(c, 'keyWord')
    const found = club.members.filter(
      (member) => isCalled(member, keyWord) && coursesOf(club, member.id, c.var.login.storeId).length,
    )
    const records = paged(found, c.req.param('page'), c.req.param('limit')).list.map(
      ({ id, fullName, nickName, mobile, headImage }) => ({ id, fullName, nickName, mobile, headImage }),
    )
    return ok<typeof api.appointMemberList>({ records })
  })

  side.get('/staff/appointmentInfoController/memberQueryMyCourse', (c) => {
    const { memberId } = needsQuery<typeof api.memberQueryMyCourse>(c, 'memberId')
    const { id, fullName, mobile, headImage } = memberOf(club, memberId)
    const courseInfo = coursesOf(club, id, c.var.login.storeId).map((held) => memberCourse(club, held))
    return ok<typeof api.memberQueryMyCourse>({ username: fullName, mobile, headImg: headImage, courseInfo })
  })

  side.get('/staff/appointmentInfoController/queryAppointment', (c) => {
    const { memberId, courseId, bizTime } = needsQuery<typeof api.queryAppointment>(
      c,
      'memberId',
      'courseId',
      'bizTime',
    )
    // Here bizTime is a day alone, while doAppointment gets a start time under the same name.
    if (!/^\d{4}-\d\d-\d\d$/.test(bizTime)) wrongCall('bizTime is a day')
    const courses = coursesOf(club, Number(memberId), c.var.login.storeId)
    // A member can hold the same goods more than once; the last holding in the list decides.
    const held = courses.findLast(({ goodsId }) => String(goodsId) === courseId) ?? refuse('该会员没有此课程')
    const appTime = hoursOn(club, c.var.login.storeId, bizTime, held.coachIds?.[0]).map(
      ({ startTime: time }): api.BookableTime => {
        const { appointment, people } = lessonAt(club, held, time)
        return { time, appointment, people }
      },
    )
    return ok<typeof api.queryAppointment>({ appTime, modelMaxNum: held.peopleNum ?? 1 })
  })

  // All checks come before plan and book, so a refusal leaves the classes as they were.
  side.post('/staff/appointmentInfoController/doAppointment', async (c) => {
    const { memberCourseId, bizTime: startTime } = await needs<typeof api.doAppointment>(c, 'memberCourseId', 'bizTime')
    const { storeId } = c.var.login
    // This is the id of the holding itself, not the goodsId that queryAppointment compares.
    const held = club.holdings.find(({ id }) => id === Number(memberCourseId)) ?? refuse('该课程不存在')
    const [sysUserId] = held.coachIds ?? []
    if (!hoursOn(club, storeId, startTime, sysUserId).length) refuse('教练该时段未排班')
    if (startTime <= now()) refuse('该时段已过时')
    const { appointment, shared } = lessonAt(club, held, startTime)
    if (appointment !== 1) refuse(appointment ? '会员已预约该时段' : '该时段已约满')
    const problem = bookingProblem(club, held, startTime)
    if (problem) refuse(`该课程${problem}`)
    const { name, peopleNum = 1 } = held
    // Joins the shared lesson if there is one, else plans a new one with the places that the
    // course allows, or a single one.
    const lesson = shared ?? plan(club, { kind: 1, storeId, sysUserId, name, peopleNum, startTime })
    book(club, lesson, held.memberId, held.id, 'staff')
    return ok()
  })

  side.get('/staff/appointmentInfoController/coachQueryCourse/:id', (c) => {
    const { startTime, sysUserId } = needsQuery<typeof api.appointCoachDetail>(c, 'startTime', 'sysUserId')
    const held = Number(c.req.param('id'))
    const isOfCourse = ({ holdingId }: Booking) => holdingId === held
    // Looks at all bookings, not just those from comingTo, so that a lesson can still be found
    // after its booking was cancelled.
    const lessons = club.classes.filter(
      (one) =>
        one.kind === 1 &&
        one.startTime === startTime &&
        String(one.sysUserId) === sysUserId &&
        one.bookings.some(isOfCourse),
    )
    // after a cancellation the hour can have been booked again
    const lesson = lessons.find((one) => comingTo(one).some(isOfCourse)) ?? lessons.at(-1)
    return ok<typeof api.appointCoachDetail>(classDetail(club, lesson ?? refuse('课程不存在或已取消')))
  })

  side.get('/staff/appointmentInfoController/coachQueryGroup/:id/:page/:limit', (c) => {
    const { id, page, limit } = c.req.param()
    const lesson = club.classes.find((one) => one.kind === 2 && String(one.id) === id) ?? refuse('课程不存在或已取消')
    return ok<typeof api.appointTeamDetail>(classDetail(club, lesson, paged(lesson.bookings, page, limit).list))
  })

  // Each path finds bookings of its own kind only; an id of the other kind is answered as not
  // existing.
  for (const [path, kind] of [
    ['cancelAppointment', 1],
    ['cancelAppointmentGroup', 2],
  ] as const)
    side.post(`/staff/appointmentInfoController/${path}`, async (c) => {
      const { id } = await needs<typeof api.cancelAppointment>(c, 'storeId', 'id')
      const booking = club.classes
        .filter((one) => one.kind === kind)
        .flatMap(({ bookings }) => bookings)
        .find((one) => one.id === Number(id))
      if (!booking) refuse('预约不存在')
      // Only a booking whose signStatus is still 0 or unset reaches cancel.
      if (booking.signStatus) refuse('该预约已签到或已取消')
      cancel(club, booking)
      return ok()
    })
}
