import type { Club } from '../club'
import { anHourAfter, now } from '../shared/days'
import { nextId } from '../shared/rows'

/** 0 not signed yet, 1 signed in, 2 signed in later, 3 cancelled, 4 absent, 5 on leave. */
export type SignStatus = 0 | 1 | 2 | 3 | 4 | 5

export const isTaken = (signStatus?: SignStatus) => signStatus === 1 || signStatus === 2

export interface Booking {
  id: number
  memberId: number
  /** The course or small group place that the lesson is taken from. Group classes need none. */
  holdingId?: number
  signStatus: SignStatus
  signTime?: string
  /** This lesson replaces one that was missed in the small group. */
  makesUp?: boolean
  bookedBy?: BookedBy
  bookedAt?: string
}

/** Where a booking was made: in the members' app, in this app, or in the back office. */
export type BookedBy = 'member' | 'staff' | 'office'
const ways: BookedBy[] = ['member', 'staff', 'member', 'office']
/** Past bookings do not say where they were made, so they are spread over all three places. */
export const bookedBy = ({ id, bookedBy }: Booking) => bookedBy ?? ways[id % ways.length]

export interface Class {
  id: number
  /** 1 a private class, 2 a group class, 3 a small group's. */
  kind: 1 | 2 | 3
  storeId: number
  /** The coach's id. */
  sysUserId: number
  /** The small group's id. */
  goodsId?: number
  name: string
  startTime: string
  endTime: string
  /** The number of places. */
  peopleNum: number
  /** The coach's state. For a private class, that of its bookings counts. */
  signStatus: SignStatus
  /** The photo with which the coach had the class confirmed. */
  signedUrl?: string
  bookings: Booking[]
}

/** A member's bookings of one kind, each with its class, the newest first. */
export function bookingsOf({ classes }: Club, memberId: number, kind: Class['kind']) {
  const found: (Booking & { lesson: Class })[] = []
  for (const lesson of classes) {
    if (lesson.kind !== kind) continue
    for (const booking of lesson.bookings) if (booking.memberId === memberId) found.push({ ...booking, lesson })
  }
  return found.reverse()
}

/** The private lessons that a member has taken, the newest first. */
export const lessonsOf = (club: Club, memberId: number) =>
  bookingsOf(club, memberId, 1).filter(({ signStatus }) => isTaken(signStatus))

/** Adds a class of one hour, without any bookings. */
export function plan({ classes }: Club, planned: Omit<Class, 'id' | 'endTime' | 'signStatus' | 'bookings'>) {
  const { startTime } = planned
  const lesson: Class = {
    ...planned,
    id: nextId(classes),
    endTime: anHourAfter(startTime),
    signStatus: 0,
    bookings: [],
  }
  const next = classes.findIndex((one) => one.startTime > startTime)
  classes.splice(next < 0 ? classes.length : next, 0, lesson)
  return lesson
}

export function book(
  { classes }: Club,
  { bookings }: Class,
  memberId: number,
  holdingId?: number,
  bookedBy: BookedBy = 'member',
) {
  const id = nextId(classes.flatMap((one) => one.bookings))
  const booking: Booking = { id, memberId, holdingId, signStatus: 0, bookedBy, bookedAt: now() }
  bookings.push(booking)
  return booking
}

/** The bookings that are not cancelled. */
export const comingTo = ({ bookings }: Class) => bookings.filter(({ signStatus }) => signStatus !== 3)

/** Cancels a booking. A log that was prepared for it waits for another lesson of the course; a finished one stays. */
export function cancel({ logs }: Club, booking: Booking) {
  booking.signStatus = 3
  for (const log of logs) if (log.appointmentId === booking.id && !log.isEnd) delete log.appointmentId
}

/** Signs a member in, which uses up a lesson of his course or place. */
export function signIn({ holdings }: Club, { endTime }: Class, booking: Booking) {
  if (isTaken(booking.signStatus)) return
  booking.signTime = now()
  booking.signStatus = booking.signTime > endTime ? 2 : 1
  const held = holdings.find(({ id }) => id === booking.holdingId)
  if (!held) return
  held.startTime ??= booking.signTime
  if (held.left) held.left -= 1
}

/** Signs the coach in. In a small group this also signs the members in; for group classes they do that at the gate. */
export function signClass(club: Club, lesson: Class) {
  lesson.signStatus = now() > lesson.endTime ? 2 : 1
  if (lesson.kind !== 3) return
  for (const booking of lesson.bookings) if (!booking.signStatus) signIn(club, lesson, booking)
}
