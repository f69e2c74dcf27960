/*
 * Checks, on fake timers and a mocked push service, what getPushClientId returns within its 5000
 * ms and what it leaves in storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { askPushClientId } from '@/platform/push'
import { store, stored } from '@/platform/storage'
import { getPushClientId } from './pushClientId'

vi.mock('@/platform/push')

const after = (ms: number, id: string) => new Promise<string>((resolve) => setTimeout(() => resolve(id), ms))

beforeEach(() => {
  vi.useFakeTimers()
  store('ConsentAgreement', true)
  vi.mocked(askPushClientId).mockReset()
})

test('nothing is asked before the agreements are accepted', async () => {
  store('ConsentAgreement', undefined)
  expect(await getPushClientId()).toBe('')
  expect(askPushClientId).not.toHaveBeenCalled()
})

// `answer` is what callers get after 5 s, `kept` what is stored after 10. An id due at 6000 ms
// misses the first, yet is still stored.
test.each<[what: string, service: () => Promise<string>, answer: string, kept: string | undefined]>([
  ['an id', () => after(4000, ' phone-1\n'), 'phone-1', 'phone-1'],
  ['an id that comes too late', () => after(6000, 'phone-1'), '', 'phone-1'],
  ['an empty id', () => after(10, ' '), '', undefined],
  ['a failure', () => Promise.reject(new Error('no service')), '', undefined],
  [
    'no start',
    () => {
      // A throw instead of a rejected promise must also end as an empty text.
      throw new Error('no service')
    },
    '',
    undefined,
  ],
])('the push service gives %s', async (_, service, answer, kept) => {
  vi.mocked(askPushClientId).mockImplementation(service)
  // Both calls share the one pending promise, hence a single request.
  const answers = Promise.all([getPushClientId(), getPushClientId()])
  await vi.advanceTimersByTimeAsync(5000)
  expect(await answers).toEqual([answer, answer])
  expect(askPushClientId).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(5000)
  expect(stored('clientId')).toBe(kept)
  // a known id is not asked for again
  const again = getPushClientId()
  // Without a kept id the service is asked a second time, which again needs fake time to pass.
  await vi.advanceTimersByTimeAsync(5000)
  expect(await again).toBe(kept ?? '')
  expect(askPushClientId).toHaveBeenCalledTimes(kept ? 1 : 2)
})
