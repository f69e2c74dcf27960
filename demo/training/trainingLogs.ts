import type { LoggedMovement, TrainingLog as WrittenLog } from '@/api/trainingLogs'
import type { Booking, Class } from '../classes/classes'
import type { Club } from '../club'
import { daysTo, moment, now } from '../shared/days'
import { memberOf, staffName } from '../shared/people'
import { nextId } from '../shared/rows'
import { storeName } from '../shared/stores'
import { logContent } from './logContent.past'

/** What a coach has written about a lesson of a course. This can also be before the lesson. */
export interface TrainingLog {
  id: number
  /** The course that the member holds. */
  memberCourseId: number
  /** The lesson's number in the course, from 1 on; 0 while it is not known. */
  num: number
  /** The booking that the log belongs to, if there is one. */
  appointmentId?: number
  /** Whether the summary has been written too. */
  isEnd: 0 | 1
  createTime?: string
  /** What the app has sent. For older logs this is made when they are first read. */
  content?: LogContent
}
export interface LogContent extends WrittenLog {
  movementList?: LoggedMovement[]
}

/** Adds a log, or replaces the one with the same id. */
export function keepLog({ logs }: Club, { id = nextId(logs), ...told }: Omit<TrainingLog, 'id'> & { id?: number }) {
  const place = logs.findIndex((one) => one.id === id)
  const log = { createTime: logs[place]?.createTime ?? now(), ...told, id }
  logs.splice(place < 0 ? logs.length : place, 1, log)
  return log
}

/** The booking of a private class with this id. */
export function privateBooking({ classes }: Club, id: unknown): { lesson: Class; booking: Booking } | undefined {
  for (const lesson of classes) {
    const booking = lesson.kind === 1 && lesson.bookings.find((one) => one.id === Number(id))
    if (booking) return { lesson, booking }
  }
}

/** When a class was booked. Past bookings do not say, so it is some evening before, and never in the future. */
export const bookedAt = ({ id, startTime }: Class, { bookedAt }: Booking) =>
  bookedAt ?? moment(Math.min(daysTo(startTime), 0) - 1 - (id % 3), '20:16')

/** The member and the lesson of a booking, for the log's editor and the posters. */
export function lessonCard(club: Club, { lesson, booking }: NonNullable<ReturnType<typeof privateBooking>>) {
  const { fullName, mobile, faceUrl, headImage, sex } = memberOf(club, booking.memberId)
  return {
    appointmentId: booking.id,
    faceUrl,
    headImage,
    nickName: fullName,
    mobile,
    sex,
    courseName: lesson.name,
    sysUserName: staffName(club, lesson.sysUserId),
    appointTime: bookedAt(lesson, booking),
    appointmentTime: bookedAt(lesson, booking),
    startTime: lesson.startTime,
    storeName: storeName(club, lesson.storeId),
    trainingPlanName: club.trainingPlans.findLast((plan) => plan.memberCourseId === booking.holdingId)?.name ?? '',
    num: club.logs.find(({ appointmentId }) => appointmentId === booking.id)?.num,
  }
}

/** A log as the back end answers it. Its movements have another field name there than when they were sent. */
export function logAnswer(club: Club, log: TrainingLog): WrittenLog {
  log.content ??= logContent(club, log)
  const { movementList: movementsList, ...content } = log.content
  const { id, memberCourseId: mCourseId, num, appointmentId, isEnd } = log
  return { ...content, id, mCourseId, num, appointmentId, isEnd, movementsList }
}
