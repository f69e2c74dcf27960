/*
 * Checks the date helpers against literal results, with the clock frozen at 2024-03-05 09:07:03
 * local time. Pure conversions stand in tables of found and expected values, while defaults that
 * read the clock have tests of their own. The last two tests cover weeks, including a `Date` that
 * moves along, and month grids.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as dates from './dates'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 5, 9, 7, 3) }))

const { getDate, getDateAll, getMonthDay, getMonthStartEnd, dateSetDay, getFutureDate, datedifference } = dates
const { getMinuteDiff, intervalTime, getAge } = dates
const lateThatDay = new Date(2024, 2, 5, 23, 59, 59)

// These calls run while the tests are collected, before `beforeEach` freezes the clock, so each
// row must pass its dates itself. Months move by 30 days: 2024-01-31 plus 30 is 2024-03-01, hence
// March. The last row floors each unit of -90 seconds separately, so -1.5 minutes becomes -2.
it.each<[unknown, unknown]>([
  [getDate(lateThatDay), '2024-03-05'],
  [getDate('2024/3/5 10:20:30'), '2024-03-05'],
  [getDateAll(lateThatDay.getTime()), '2024-03-05 23:59:59'],
  [getDateAll('2024-03-05'), '2024-03-05 00:00:00'],
  [getMonthDay('2024-03-05 10:20:30'), '03月05日'],
  [getMonthStartEnd('2024-01-31', 1), { startDay: '2024-03-01', endDay: '2024-03-31' }],
  [getMonthStartEnd('2023-03-31', -1), { startDay: '2023-03-01', endDay: '2023-03-31' }],
  [getMonthStartEnd('2024-03-01', -1), { startDay: '2024-01-01', endDay: '2024-01-31' }],
  [getMonthStartEnd('2024-02-10'), { startDay: '2024-02-01', endDay: '2024-02-29' }],
  [dateSetDay(lateThatDay, -5), '2024-02-29'],
  [dateSetDay(lateThatDay), '2024-03-05'],
  [getFutureDate('2023-12-31', 1), '2024-01-01'],
  [datedifference('2024-03-01', '2024-02-28'), 2],
  [datedifference('2024-03-01', '2024-02-28', false), -2],
  [getMinuteDiff('2024-03-05 10:01:59', '2024-03-05 09:00:00'), 61],
  [intervalTime(0, 90_061), '1 天 1 时 1分'],
  [intervalTime(0, 7_380), '2 时 3分'],
  [intervalTime(0, 59.5), '0 时 0分'],
  [intervalTime(90, 0), '-1 天 -1 时 -2分'],
])('%j is %j', (found, expected) => expect(found).toEqual(expected))

// Ages count from the frozen 2024-03-05: a birthday on that very day already counts, one a day
// later does not. A birth year equal to the current one gives 0 even if the month is still to
// come, and a later year gives -1.
it.each([
  ['1990-03-05', 34],
  ['1990-03-06', 33],
  ['1990-02-28', 34],
  ['1990-12-01', 33],
  ['2024-11-30', 0],
  ['2025-01-01', -1],
])('somebody born on %s is %i', (birthday, age) => expect(getAge(birthday)).toBe(age))

it('knows now', () => {
  expect([getDate(), getMonthDay(), getMonthStartEnd().endDay]).toEqual(['2024-03-05', '03月05日', '2024-03-31'])
})

it('lists the days of a week', () => {
  // A Sunday tells the two week functions apart: it opens the week of `weekDate` but closes that
  // of `weekDate1`.
  const sunday = '2024-03-03'
  const ends = (days: string[]) => [days.length, days[0], days[6]]
  expect(ends(dates.getSevenDay('2024-02-27'))).toEqual([7, '2024-02-27', '2024-03-04'])
  expect(ends(dates.weekDate(sunday))).toEqual([7, '2024-03-03', '2024-03-09'])
  expect(ends(dates.weekDate1(sunday))).toEqual([7, '2024-02-26', '2024-03-03'])
  expect(ends(dates.weekDate1(sunday, 1))).toEqual([7, '2024-03-04', '2024-03-10'])

  // A copy, because `weekDate` moves the `Date` it is given and `lateThatDay` is shared. The first
  // call takes it from March 5 to February 27, the second to February 20, whose week starts on the
  // 18th.
  const shown = new Date(lateThatDay)
  dates.weekDate(shown, -1)
  expect(getDateAll(shown)).toBe('2024-02-27 23:59:59')
  expect(ends(dates.weekDate(shown, -1))).toEqual([7, '2024-02-18', '2024-02-24'])
})

it('lays a month out in whole weeks', () => {
  // March 2024 begins on a Friday and ends on a Sunday: 5 days before, 31 of its own and 6 after
  // make 42 cells.
  const march = dates.calendarDays({ selectedDate: '2024-03-31' })
  expect([march.length, march[0], march.at(-1)]).toEqual([
    42,
    { type: 'prev', day: 25, date: '2024-02-25' },
    { type: 'next', day: 6, date: '2024-04-06' },
  ])
  expect(march.filter((cell) => cell.isToday || cell.isSelected)).toEqual([
    { type: 'current', day: 5, date: '2024-03-05', isToday: true, isSelected: false },
    { type: 'current', day: 31, date: '2024-03-31', isToday: false, isSelected: true },
  ])
  // Months count from 0, so this is February 2026, which fills exactly four weeks from Sunday to
  // Saturday and needs no neighbouring days.
  const february = dates.calendarDays({ currentYear: 2026, currentMonth: 1 })
  expect([february.length, february.every((cell) => cell.type === 'current')]).toEqual([28, true])
  const december = dates.calendarDays({ currentYear: 2024, currentMonth: 11 })
  expect(december.slice(-4).map((cell) => cell.date)).toEqual(['2025-01-01', '2025-01-02', '2025-01-03', '2025-01-04'])
})
