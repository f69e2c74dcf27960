import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { heldBy, isValid } from '../members/holdings'
import { usualHour } from '../members/members.past'
import { dayText, daysTo, moment } from '../shared/days'
import { staffIn } from '../shared/people'
import type { Class, SignStatus } from './classes'
import { BOOKED_DAYS, enter, plan, PLANNED_DAYS, timetable } from './planned.past'

const courses = [
  ['10:00', '动感单车'],
  ['12:15', '流瑜伽'],
  ['18:30', '搏击操'],
  ['19:45', '杠铃操'],
]
/** The states of bookings in past classes. */
const states: SignStatus[] = [1, 1, 0, 2, 3]

/** The states of today's classes, in their order. Those of the evening wait to be signed. */
const today: SignStatus[] = [3, 1, 0, 0]

/** A group class on each day. Today the first one is empty and the last one full. */
function classesOf(club: Club, storeId: number, place: number, lessons: Set<string>): Class[] {
  const [start, name] = courses[place]
  const coaches = staffIn(club, storeId, [4])
  const { on, classes } = timetable((day) =>
    plan({
      kind: 2,
      storeId,
      name,
      peopleNum: 20,
      sysUserId: coaches[place % coaches.length].id,
      startTime: moment(day, start),
      signStatus: day < 0 ? 1 : day ? 0 : today[place],
    }),
  )
  const members = club.members.filter((member) => member.storeId === storeId)

  const holders = members.filter(({ id }) => heldBy(club, id, kinds.card).some(isValid))
  for (let day = 0; day <= PLANNED_DAYS; day++) {
    if (day % 5 === 3) continue
    const one = on(day)
    if (day > BOOKED_DAYS) continue
    const free = holders.filter(({ id }) => !day || !lessons.has(id + dayText(day)))
    const first = free.length && (day * 3 + place * 5) % free.length
    const coming = [...free.slice(first), ...free.slice(0, first)].slice(0, day ? 1 + ((day + place) % 4) : place * 5)
    for (const { id } of coming) enter(one, id, one.signStatus)
  }

  for (const { id, visits } of members.filter((member) => usualHour(member.id) === start)) {
    const free = visits.filter(({ type, time }) => type === 1 && !lessons.has(id + time.slice(0, 10)))
    const days = free.map(({ time }) => daysTo(time)).filter((day) => day < 0)
    days.forEach((day, n) => n % 2 && enter(on(day), id, states[n % states.length]))
  }
  return [...classes.values()]
}

/** Group classes. Members who had a lesson on a day are in none of that day's. */
export function groupClasses(club: Club, lessons: Class[]) {
  const learned = lessons.flatMap(({ startTime, bookings }) =>
    bookings.map(({ memberId }) => memberId + startTime.slice(0, 10)),
  )
  const days = new Set(learned)
  return club.stores.flatMap(({ id }) => courses.flatMap((_, place) => classesOf(club, id, place, days)))
}
