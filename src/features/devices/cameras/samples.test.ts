/*
 * Opens the events page on a fixed day and follows its strip of days through a tap, the calendar
 * and the way back to today.
 */
import { expect, test, vi } from 'vitest'
import { openApp, see, sees, tap } from '@tools/screen'

const chosenDay = () => document.querySelector('.week [aria-pressed=true]')!.textContent.replace(/\s/g, '')

test('a day of the strip moves nothing, one of the calendar begins a new strip', async () => {
  vi.setSystemTime('2026-05-14T10:00:00')
  await openApp({ as: 'manager', at: '/pages/home/monitor/function' })
  await see('2026年05月14日')
  await tap('16')
  await see('2026年05月16日')
  expect([sees('14'), chosenDay()]).toEqual([true, '周六16'])
  await tap('2026年05月16日')
  await tap('2026-05-30')
  await tap('完成')
  await see('2026年05月30日')
  // Here 05 is 5 June, six days after 30 May, so the strip has left the days around the 14th.
  expect([sees('05'), chosenDay()]).toEqual([true, '周六30'])
  await tap('回今日')
  await see('2026年05月14日')
  expect(sees('回今日')).toBe(false)
})
