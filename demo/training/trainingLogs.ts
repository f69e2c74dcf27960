import type { LoggedMovement, TrainingLog as WrittenLog } from '@/api/trainingLogs'
import type { Booking, Class } from '../classes/classes'
import type { Club } from '../club'
import { daysTo, moment, now } from '../shared/days'
import { memberOf, staffName } from '../shared/people'
import { nextId } from '../shared/rows'
import { storeName } from '../shared/stores'
import { logContent } from './logContent.past'

/** What a coach wrote of one lesson of a course, also before it was taken. */
export interface TrainingLog {
  id: number
  /** The course that the member holds. */
  memberCourseId: number
  /** Which of its lessons, counted from 1; 0 while nobody has said. */
  num: number
  /** The booking that it belongs to, once there is one. */
  appointmentId?: number
  /** The summary after the lesson stands too. */
  isEnd: 0 | 1
  createTime?: string
  /** Aims, stages, movements and summary as the app sent them; older ones are dealt when they are read. */
  content?: LogContent
}
export interface LogContent extends WrittenLog {
  movementList?: LoggedMovement[]
}

/** Takes the place of the one with the same id. */
export function keepLog({ logs }: Club, { id = nextId(logs), ...told }: Omit<TrainingLog, 'id'> & { id?: number }) {
  const place = logs.findIndex((one) => one.id === id)
  const log = { createTime: logs[place]?.createTime ?? now(), ...told, id }
  logs.splice(place < 0 ? logs.length : place, 1, log)
  return log
}

/** A member's booking of a private class, by its id. */
export function privateBooking({ classes }: Club, id: unknown): { lesson: Class; booking: Booking } | undefined {
  for (const lesson of classes) {
    const booking = lesson.kind === 1 && lesson.bookings.find((one) => one.id === Number(id))
    if (booking) return { lesson, booking }
  }
}

/** The past does not tell: on an evening before, and never one that is still to come. */
export const bookedAt = ({ id, startTime }: Class, { bookedAt }: Booking) =>
  bookedAt ?? moment(Math.min(daysTo(startTime), 0) - 1 - (id % 3), '20:16')

/** Whom a booking is for and what he learns, as the editors and posters show it. */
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

/** A log as it is answered, its movements under another name than they were sent. */
export function logAnswer(club: Club, log: TrainingLog): WrittenLog {
  log.content ??= logContent(club, log)
  const { movementList: movementsList, ...content } = log.content
  const { id, memberCourseId: mCourseId, num, appointmentId, isEnd } = log
  return { ...content, id, mCourseId, num, appointmentId, isEnd, movementsList }
}
