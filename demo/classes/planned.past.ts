import { anHourAfter } from '../shared/days'
import { type Booking, type Class, isTaken, type SignStatus } from './classes'

/** How far ahead classes are planned, and how far members book. */
export const PLANNED_DAYS = 30
export const BOOKED_DAYS = 14

// Thousands are made at once, so their fields are written out: spreading them takes twice as long. They get their
// numbers when all of them stand in the order of their times.
export const plan = (planned: Omit<Class, 'id' | 'endTime' | 'bookings'>): Class => ({
  id: 0,
  kind: planned.kind,
  storeId: planned.storeId,
  sysUserId: planned.sysUserId,
  goodsId: planned.goodsId,
  name: planned.name,
  startTime: planned.startTime,
  endTime: anHourAfter(planned.startTime),
  peopleNum: planned.peopleNum,
  signStatus: planned.signStatus,
  bookings: [],
})

export function enter({ bookings, startTime }: Class, memberId: number, signStatus: SignStatus, holdingId?: number) {
  const booking: Booking = {
    id: 0,
    memberId,
    holdingId,
    signStatus,
    signTime: isTaken(signStatus) ? startTime : undefined,
  }
  bookings.push(booking)
  return booking
}

/** What is held again and again, by days from today; each class is made when somebody enters it. */
export function timetable(make: (day: number) => Class) {
  const classes = new Map<number, Class>()
  function on(day: number) {
    const found = classes.get(day) ?? make(day)
    classes.set(day, found)
    return found
  }
  return { on, classes }
}
