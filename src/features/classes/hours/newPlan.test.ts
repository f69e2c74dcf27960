/*
 * Checks the rules behind the form for new hours with plain values: which days may be chosen,
 * which gap is reported first and what is finally sent. Bounds not filled in are empty strings,
 * and today is passed in where it matters, so no clock has to be set.
 */
import { expect, test } from 'vitest'
import { firstProblem } from '@/shared/composables/firstProblem'
import { checksOf, dateListOf, type Days, type HourRange, inOrder, withDay } from './newPlan'

const range = (startDay = '', endDay = ''): HourRange => ({ startDay, endDay })
const whole = range('09:00', '10:00')

test.each<[Days, keyof Days, day: string, Days, problem?: string]>([
  [{ start: '', end: '' }, 'start', '2026-03-05', { start: '2026-03-05', end: '' }],
  [{ start: '', end: '' }, 'start', '2026-03-04', { start: '', end: '' }, '开始日期必须大于当天'],
  [{ start: '2026-03-05', end: '' }, 'end', '2026-06-03', { start: '2026-03-05', end: '2026-06-03' }],
  [{ start: '2026-03-05', end: '' }, 'end', '2026-06-04', { start: '2026-03-05', end: '' }, '排班日期不能大于90天'],
  [{ start: '2026-03-05', end: '2026-03-08' }, 'start', '2026-03-09', { start: '2026-03-09', end: '' }],
  [
    { start: '2026-03-05', end: '2026-03-08' },
    'start',
    '2026-09-09',
    { start: '', end: '2026-03-08' },
    '排班日期不能大于90天',
  ],
])('of %o the %s becomes %s', (days, bound, day, after, problem) => {
  // A refused day leaves its own bound empty and the other one as it was. A start after the end is
  // accepted and empties the end, as with the 9th against the 8th.
  expect(withDay(days, bound, day, '2026-03-05')).toEqual({ days: after, ...(problem && { problem }) })
})

const days = { start: '2026-03-05', end: '2026-03-06' }
test.each<[Days, ids: number[], HourRange[], problem?: string]>([
  [{ start: '', end: '' }, [], [range()], '请填写排班时段'],
  [{ start: '', end: '' }, [], [whole], '请选择排班开始日期'],
  [{ ...days, end: '' }, [], [whole], '请选择排班结束日期'],
  [days, [], [whole], '请选择排班教练'],
  [days, [1], [whole, range('09:00')], '请选择排班时段2的结束时间'],
  [days, [], [range('09:00'), range('', '10:00'), range()], '请选择排班时段2的开始时间'],
  [days, [1], [range(), whole]],
])('what is missing: %o %o %o', (days, ids, ranges, problem) => {
  // Missing starts come before missing ends: where the first range lacks its end and the second
  // its start, the second is named. A wholly empty range counts only if no other is filled in, as
  // in the last row.
  expect(firstProblem(checksOf(days, ids, ranges))).toBe(problem)
})

test('hours come in order and stand on every day', () => {
  expect([inOrder(range('10:00', '08:00')), inOrder(range('10:00', '10:00'))]).toEqual([
    range('08:00', '10:00'),
    range('10:00', '10:00'),
  ])
  const on = (day: string) => ({
    planDate: day,
    SysUserWorkPlanTimeList: [
      { startDay: `${day} 09:00`, endDay: `${day} 10:00` },
      { startDay: `${day} 14:00`, endDay: `${day} 16:00` },
    ],
  })
  expect(dateListOf(days, [whole, range(), range('14:00', '16:00')])).toEqual([on('2026-03-05'), on('2026-03-06')])
  // Both ends count, so the longest span, 90 days from start to end, makes 91 entries.
  expect(dateListOf({ start: '2026-03-05', end: '2026-06-03' }, [whole])).toHaveLength(91)
})
