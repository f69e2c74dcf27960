/*
 * Checks named and counted periods by passing `today` explicitly, so no result depends on the
 * clock.
 */
import { expect, test } from 'vitest'
import { calendarPeriods, daysOfMonths, lastDays, monthsOf, periodOfDays, reportPeriods } from './periods'

// March 23, 2025 is a Sunday and opens a new week, while the 22nd still closes the old one. From
// March 31 the previous month must be February, which going back 30 days would miss.
test.each([
  ['今日', '2025-03-20', '2025-03-20', '2025-03-20'],
  ['昨天', '2025-03-01', '2025-02-28', '2025-02-28'],
  ['本周', '2025-03-23', '2025-03-23', '2025-03-29'],
  ['本周', '2025-03-22', '2025-03-16', '2025-03-22'],
  ['上周', '2025-03-20', '2025-03-09', '2025-03-15'],
  ['本月', '2024-02-10', '2024-02-01', '2024-02-29'],
  ['上月', '2025-03-31', '2025-02-01', '2025-02-28'],
  ['上月', '2025-03-01', '2025-02-01', '2025-02-28'],
  ['上月', '2025-01-15', '2024-12-01', '2024-12-31'],
] as const)('%s on %s', (name, today, start, end) => {
  expect(calendarPeriods[name](today)).toEqual({ start, end })
})

test('reports know the whole year, as days and as months', () => {
  const year = { start: '2030-01-01', end: '2030-12-31' }
  expect(reportPeriods.本年('2030-03-10')).toEqual(year)
  expect(daysOfMonths(monthsOf(year))).toEqual(year)
})

test('periods counted in days', () => {
  // Both ends are included, so -15 to -11 covers five days.
  expect(periodOfDays(-15, -11, '2025-03-20')).toEqual({ start: '2025-03-05', end: '2025-03-09' })
  expect(lastDays(7, '2024-03-10')).toEqual({ start: '2024-03-04', end: '2024-03-10' })
})
