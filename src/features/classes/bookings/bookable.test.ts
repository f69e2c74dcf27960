/*
 * Checks in tables what is left of a course and what an hour says about itself. Both get the same
 * fixed moment instead of the real clock.
 */
import { expect, test } from 'vitest'
import type { BookableTime, MemberCourse } from '@/api/bookings'
import { restOf, stateOfTime } from './bookable'

/**
 * Months count from 0, so this is 5 March 2026, 02:00 in Greenwich.
 */
const now = Date.UTC(2026, 2, 5, 2)
/**
 * 20 - 2 - 1 - 9 leaves 8 lessons. The last day began two hours ago, which truncates to 0 and
 * gives 1 day left; a day earlier gives 0 and the course is over.
 */
const counted = { courseType: 1, totalNum: 20, freezeNum: 2, deletNum: 1, classNum: 9, endDay: '2026-03-05' }

test.each<[Partial<MemberCourse>, left: unknown, isOver: boolean]>([
  [counted, 8, false],
  [{ ...counted, classNum: 17 }, 0, true],
  [{ ...counted, endDay: '2026-03-04 23:59:59' }, 8, true],
  [{ ...counted, endDay: undefined }, 8, false],
  [{ courseType: 2, endDay: '2026-03-05' }, 1, false],
  [{ courseType: 2, endDay: '2026-03-04' }, 0, true],
  [{ courseType: 2 }, '--', false],
])('what is left of %o', (course, left, isOver) => {
  expect(restOf(course as MemberCourse, now)).toMatchObject({ left, isOver })
})

const later = '2026-03-06 09:00:00'
// Leaving out maxNum means 6, while null stays null and shows no places.
test.each<[Partial<BookableTime>, model: number, text: string, isOpen: boolean, maxNum?: number | null]>([
  [{ appointment: 0 }, 1, '已满', false],
  [{ appointment: 1 }, 1, '预约', true],
  [{ appointment: 2 }, 1, '已预约', false],
  [{ appointment: 7 }, 1, '预约', true],
  [{ appointment: 1, time: '2026-03-04 09:00:00' }, 1, '已过时', false],
  [{ appointment: 1, people: 2 }, 2, '4 / 6', true],
  [{ appointment: 2, people: 2 }, 2, '已预约', false],
  [{ appointment: 0, people: 6 }, 2, '已满', false],
  [{ appointment: 1, people: 2 }, 2, '预约', true, null],
  [{ appointment: 1 }, 2, '6 / 6', true],
  [{ appointment: 1 }, 3, '', true],
])('the hour %o in a course of mode %i', (time, model, text, isOpen, maxNum = 6) => {
  expect(stateOfTime({ time: later, ...time } as BookableTime, model, maxNum, now)).toEqual({ text, isOpen })
})
