import { type Booking, type Class, isTaken } from '../classes'
import { anHourAfter } from '../days'

/** How far ahead classes are planned, and how far members book. */
export const PLANNED_DAYS = 30
export const BOOKED_DAYS = 14

// Classes and bookings get their numbers when all of them stand in the order of their times.

export const plan = (planned: Omit<Class, 'id' | 'endTime' | 'bookings'>): Class => ({
  id: 0,
  endTime: anHourAfter(planned.startTime),
  bookings: [],
  ...planned,
})

export function enter({ bookings, startTime }: Class, booking: Omit<Booking, 'id' | 'signTime'>) {
  bookings.push({ id: 0, signTime: isTaken(booking.signStatus) ? startTime : undefined, ...booking })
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
