/*
 * Checks on fake timers that callers of `debounce` share one wait, that `newDebounce` gives a
 * separate one, and that a leading call runs at once.
 */
import { expect, it, vi } from 'vitest'
import { debounce, newDebounce } from './debounce'

it('runs the last call of all that share a wait', () => {
  vi.useFakeTimers()
  const ran: string[] = []
  debounce(() => ran.push('training'), 300)
  const other = newDebounce()
  other(() => ran.push('assessment'), 350)
  vi.advanceTimersByTime(100)
  // Replaces "training" and starts the wait anew at 100 ms, so "statistics" is due at 400 ms,
  // while the separate wait still ends at 350 ms.
  debounce(() => ran.push('statistics'), 300)
  vi.advanceTimersByTime(299)
  expect(ran).toEqual(['assessment'])
  vi.advanceTimersByTime(1)
  expect(ran).toEqual(['assessment', 'statistics'])
})

it('runs the first call at once when it leads', () => {
  vi.useFakeTimers()
  const run = vi.fn()
  const search = newDebounce()
  search(run, 300, true)
  // Falls within the wait, so it is dropped rather than postponed; it only restarts the 300 ms.
  search(run, 300, true)
  expect(run).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(300)
  search(run, 300, true)
  expect(run).toHaveBeenCalledTimes(2)
  vi.runAllTimers()
})
