import { anHourAfter, now } from '../shared/days'
import type { Booking, Class, SignStatus } from './classes'

/** How many days ahead classes are planned, and how many days ahead members book. */
export const PLANNED_DAYS = 30
export const BOOKED_DAYS = 14

/** Before a class begins it can be cancelled, and nothing else can have become of it. Until it ends nobody is late. */
function stateBy(startTime: string, signStatus: SignStatus): SignStatus {
  if (signStatus === 3) return 3
  if (startTime > now()) return 0
  return signStatus === 2 && anHourAfter(startTime) > now() ? 1 : signStatus
}

// Thousands of classes are made at once, so all fields are written out: spreading them would take twice as long.
// They get their ids once they are in the order of their times.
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
  signStatus: stateBy(planned.startTime, planned.signStatus),
  bookings: [],
})

export function enter(lesson: Class, memberId: number, planned: SignStatus, holdingId?: number) {
  const signStatus = stateBy(lesson.startTime, planned)
  const booking: Booking = {
    id: 0,
    memberId,
    holdingId,
    signStatus,
    signTime: signStatus === 1 ? lesson.startTime : signStatus === 2 ? lesson.endTime : undefined,
  }
  lesson.bookings.push(booking)
  return booking
}

/** Classes that are held regularly, by their distance from today in days. Each is made when somebody books it. */
export function timetable(make: (day: number) => Class) {
  const classes = new Map<number, Class>()
  function on(day: number) {
    const found = classes.get(day) ?? make(day)
    classes.set(day, found)
    return found
  }
  return { on, classes }
}
