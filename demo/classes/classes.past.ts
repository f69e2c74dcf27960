/*
 * Joins the classes of all three kinds into one list by start time, then walks it once to settle
 * clashes between coaches and to number classes and bookings.
 */
import type { Club } from '../club'
import { staffIn } from '../shared/people'
import type { Class } from './classes'
import { groupClasses } from './groupClasses.past'
import { privateClasses } from './privateClasses.past'
import { smallGroups } from './smallGroups.past'

/** All classes, in the order of their times. */
export function pastClasses(club: Club): Class[] {
  const lessons = [...privateClasses(club), ...smallGroups(club)]
  const classes = [...lessons, ...groupClasses(club, lessons)].sort((a, b) =>
    a.startTime === b.startTime ? 0 : a.startTime < b.startTime ? -1 : 1,
  )
  const taught = new Set<string>()
  let [lastClass, lastBooking] = [30_000, 700_000]
  for (const one of classes) {
    const isFree = (sysUserId: number) => !taught.has(sysUserId + one.startTime)
    if (!isFree(one.sysUserId)) {
      // If no colleague is free at that time either, the coach keeps both classes.
      const colleagues = staffIn(club, one.storeId, [one.kind === 2 ? 4 : 3])
      one.sysUserId = colleagues.find(({ id }) => isFree(id))?.id ?? one.sysUserId
    }
    taught.add(one.sysUserId + one.startTime)
    // Numbering after the sort makes ids rise with time, from 30001 for classes and 700001 for
    // bookings.
    one.id = ++lastClass
    for (const booking of one.bookings) booking.id = ++lastBooking
  }
  return classes
}
