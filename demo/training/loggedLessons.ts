/*
 * Finds one-to-one lessons of the login's store and pairs each with its bookings, for lists and
 * totals alike. The filters on the class come first and those on the booking and its member
 * follow, once `flatMap` has made the pairs.
 */
import type { LogsQuery } from '@/api/trainingLogs'
import type { Login } from '../account/login'
import type { Booking, Class } from '../classes/classes'
import type { Club } from '../club'
import { dayText, now } from '../shared/days'
import { isCalled, memberOf } from '../shared/people'

/** A member's booking with its class. */
export type BookedPlace = [lesson: Class, booking: Booking]

/** Booked lessons: with `hasLog` those that have begun and have a log, else the person's own since yesterday. */
export function loggedLessons(
  club: Club,
  { hasLog, ...asked }: Partial<LogsQuery>,
  login: Pick<Login, 'storeId' | 'person'>,
) {
  // Both sides become numbers, so an id sent as text still matches. An undefined value filters
  // nothing.
  const wanted = (one: unknown, value: unknown) => value === undefined || Number(one) === Number(value)
  // `hasLog` looks at the start time and does not search `club.logs`. The default end '9' sorts
  // after any date that begins with 2, and status 3 is a cancelled booking.
  const found = club.classes
    .filter(({ kind, storeId, peopleNum }) => kind === 1 && peopleNum === 1 && storeId === login.storeId)
    .filter(({ startTime }) => (hasLog ? startTime <= now() : startTime >= dayText(-1)))
    .filter(({ startTime }) => startTime >= (asked.startTime ?? '') && startTime <= (asked.endTime ?? '9'))
    .filter(({ sysUserId }) =>
      (hasLog ? (asked.sysUserIds ?? [sysUserId]) : [login.person.id]).map(Number).includes(sysUserId),
    )
    .flatMap((lesson) => lesson.bookings.map((booking): BookedPlace => [lesson, booking]))
    .filter(([, { signStatus }]) => signStatus < 3)
    .filter(([, { holdingId, memberId }]) => wanted(holdingId, asked.mCourseId) && wanted(memberId, asked.memberId))
    .filter(([, { memberId }]) => isCalled(memberOf(club, memberId), asked.keyWord ?? ''))
  return hasLog ? found.reverse() : found
}
