import type { BookableTime, MemberCourse } from '@/api/bookings'
import { DAY_MS, dayOf } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'

/** A course's last day ends at midnight in Greenwich, as the back end counts. */
const daysLeft = ({ endDay }: MemberCourse, now: number) =>
  endDay ? Math.trunc((Date.parse(dayOf(endDay)) - now) / DAY_MS) + 1 : undefined
const lessonsLeft = ({ totalNum, freezeNum, deletNum, classNum }: MemberCourse) =>
  totalNum - freezeNum - deletNum - classNum

const written = (count?: number) => (count === undefined || Number.isNaN(count) ? '--' : count)

/** What is left of a course, and whether that is enough for another lesson. */
export function restOf(course: MemberCourse, now: number) {
  const days = daysLeft(course, now)
  const isOver = days !== undefined && days <= 0
  if (isSame(course.courseType, 1)) {
    const lessons = lessonsLeft(course)
    return { left: written(lessons), unit: '节', isOver: isOver || lessons <= 0 }
  }
  return isSame(course.courseType, 2) ? { left: written(days), unit: '天', isOver } : { isOver: false }
}

const FULL = 0
export const OWN = 2
const words: Record<number, string> = { [FULL]: '已满', [OWN]: '已预约' }

/**
 * The text below an hour: its free places in a course for several people, else its state. A closed hour says why
 * it is closed, since free places would make it look open.
 */
export function stateOfTime(
  { time, appointment, people }: BookableTime,
  model: number,
  maxNum: number | null | undefined,
  now: number,
) {
  const isPast = new Date(time.replaceAll('-', '/')).getTime() < now
  const isOpen = !isPast && !isSame(appointment, FULL) && !isSame(appointment, OWN)
  const state = isPast ? '已过时' : (words[appointment] ?? '预约')
  const places = isOpen && isSame(model, 2) && !isMissing(maxNum) && `${Number(maxNum) - (people ?? 0)} / ${maxNum}`
  return { text: isSame(model, 1) || isSame(model, 2) ? places || state : '', isOpen }
}
