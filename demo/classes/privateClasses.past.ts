/*
 * Turns the course holdings of a club into classes of kind 1 with their bookings entered. Today's
 * lessons are dealt out first, store by store, because the state each ends up with decides how
 * many past and coming lessons its course still gets. Monthly coaching is filled in last, around
 * the days the other lessons have taken.
 */
import type { Club } from '../club'
import { goods, kinds } from '../goods/goods'
import { type Holding, isValid } from '../members/holdings'
import { usualHour } from '../members/members.past'
import { daysTo, moment } from '../shared/days'
import { type Class, isTaken, type SignStatus } from './classes'
import { lessonDays } from './lessonDays.past'
import { BOOKED_DAYS, enter, plan } from './planned.past'

/**
 * Today's lessons have every state once they have begun; from noon on they wait to be signed. `people` is for those of
 * a course for several.
 */
const today: [start: string, signStatus: SignStatus, people?: number][] = [
  ['07:00', 1],
  ['08:00', 2],
  ['09:00', 1],
  ['10:00', 3],
  ['11:00', 1],
  ['13:30', 0, 2],
  ['14:30', 0],
  ['15:30', 0, 1],
  ['17:30', 0],
  ['18:30', 0],
  ['19:30', 0],
  ['20:30', 0],
]

/**
 * A holding without a total counts as not begun, since both numbers fall back to 0.
 */
const isBegun = ({ total = 0, left = 0 }: Holding) => left < total

/**
 * The members who have a lesson today, each with one course. Trial lessons come last; one that was given today is in
 * the evening.
 */
function todaysStudents(valid: Holding[]) {
  // Only the first holding of each member stays, so nobody is given two lessons today.
  const courses = valid.filter(({ memberId }, n) => valid.findIndex((one) => one.memberId === memberId) === n)
  const last = ({ isTrial }: Holding) => Number(isTrial ?? false)
  const alone = courses.filter(({ peopleNum }) => !peopleNum).sort((a, b) => last(a) - last(b))
  const together = courses.filter(({ peopleNum }) => peopleNum)
  return today.flatMap(([start, signStatus, people]) => {
    // Splicing uses the courses up: with two in the list, 13:30 takes both and 15:30 is dropped.
    if (people) return together.length ? { start, signStatus, students: together.splice(0, people) } : []
    // Until 17:00 only courses with a used lesson qualify, because a lesson taken today must be
    // one of those used up. Later slots take whoever is next. Comparing text works as the hours
    // have two digits.
    const next = alone.findIndex((course) => start > '17:00' || isBegun(course))
    return next < 0 ? [] : { start, signStatus, students: alone.splice(next, 1) }
  })
}

interface Lesson {
  course: Holding
  day: number
  signStatus: SignStatus
}

/** All lessons of a course except today's. `todays` is the state of that one. */
function otherLessons(club: Club, course: Holding, todays?: SignStatus): Lesson[] {
  const { total = 0, left = 0, boughtAt, endTime, isTrial } = course
  const taken = total - left
  // A lesson taken today is already among the used ones: with 20 in total and 12 left, 7 earlier
  // days remain instead of 8.
  const days = lessonDays(club, course, taken - Number(isTaken(todays)))
  const past = days.map((day, n): Lesson => ({ course, day, signStatus: n % 5 === 4 ? 2 : 1 }))
  // Cancelled lessons are extra, a day after a held one, and use up nothing.
  const cancelled = days.filter((_, n) => n % 6 === 2).map((day): Lesson => ({ course, day: day + 1, signStatus: 3 }))
  // Returning when nothing was taken also keeps the division below from dividing by zero.
  if (!isValid(course) || isTrial || !taken) return [...past, ...cancelled]

  // Bought 40 days ago with 8 taken, the pace is 5 days. If the course runs another 30 days, two
  // lessons fit into the 14 bookable ones, on days 5 and 10. A lesson still waiting today holds
  // back one of those left.
  const pace = -daysTo(boughtAt) / taken
  const fitting = Math.floor(Math.min(BOOKED_DAYS, daysTo(endTime)) / pace)
  const coming = Array.from({ length: Math.min(left - Number(todays === 0), fitting) }, (_, n): Lesson => {
    return { course, day: Math.ceil((n + 1) * pace), signStatus: 0 }
  })
  return [...past, ...cancelled, ...coming]
}

/** Whoever is coached by the month has a lesson at every second visit of the month on which he has no other one. */
function monthlyLessons({ members, holdings }: Club, others: Lesson[]): Lesson[] {
  const busy = new Set(others.map(({ course, day }) => `${course.memberId} ${day}`))
  return holdings
    .filter(({ goodsId }) => goodsId === goods.monthOfCoaching.id)
    .flatMap((course) => {
      const visits = members.find(({ id }) => id === course.memberId)?.visits ?? []
      // Several visits on one day count once.
      const days = [...new Set(visits.map(({ time }) => daysTo(time)))]
      const last = Math.min(daysTo(course.endTime), -1)
      const free = days.filter(
        (day) => day >= daysTo(course.boughtAt) && day <= last && !busy.has(`${course.memberId} ${day}`),
      )
      // The list is a filtered copy, so reversing it leaves the member's visits in their order.
      return free
        .reverse()
        .filter((_, n) => n % 2 === 0)
        .map((day): Lesson => ({ course, day, signStatus: 1 }))
    })
}

export function privateClasses(club: Club): Class[] {
  function teach(storeId: number, startTime: string, signStatus: SignStatus, students: Holding[]) {
    // The first holding gives the class its name, coach and size, so `students` must not be empty.
    const { name, peopleNum = 1, coachIds = [] } = students[0]
    const lesson = plan({ kind: 1, storeId, sysUserId: coachIds[0], name, startTime, peopleNum, signStatus })
    for (const { id: holdingId, memberId } of students) enter(lesson, memberId, signStatus, holdingId)
    return lesson
  }

  const courses = club.holdings.filter(({ goodsType }) => goodsType === kinds.course)
  const todays = club.stores.flatMap(({ id }) =>
    todaysStudents(courses.filter((course) => course.storeId === id && isValid(course))).map(
      ({ start, signStatus, students }) => teach(id, moment(0, start), signStatus, students),
    ),
  )
  // Read from the bookings and not from the table, since `enter` sets lessons that are yet to
  // begin back to 0. At 07:30 the 08:00 lesson therefore counts as waiting, not as taken.
  const states = new Map(todays.flatMap(({ bookings }) => bookings.map((one) => [one.holdingId, one.signStatus])))
  const others = courses.flatMap((course) => otherLessons(club, course, states.get(course.id)))
  return [
    ...todays,
    ...[...others, ...monthlyLessons(club, others)].map(({ course, day, signStatus }) =>
      teach(course.storeId, moment(day, usualHour(course.memberId)), signStatus, [course]),
    ),
  ]
}
