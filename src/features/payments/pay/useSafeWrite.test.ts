/*
 * Tests the write that is stored before it is sent, without any screen: `send` is a mock whose
 * outcome each test picks, and `ends` collects the states reported to whichever page hears them.
 * `open` stands for a visit to the payment page, and stopping its scope for leaving it. The tests
 * compare the reported states, the pending write and the stored one, above all when a request ends
 * after its page was left.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { paymentImportState, PaymentError, setPaymentImportState } from '@/api/paymentImport'
import type { PayPayload } from '@/api/payments'
import { makePage, pageKey, stack } from '@/platform/stack'
import { store, stored } from '@/platform/storage'
import { storageKey } from '../storageKey'
import { requestId } from './payForm'
import { useSafeWrite, type WriteEnd } from './useSafeWrite'

const newPayment = () => ({ orderId: '9001', version: 1, amount: '007.5', requestId: requestId() }) as PayPayload
let payment: PayPayload
const signIn = (operatorId: string) => store('staffPaymentIdentity', { brandId: '1', operatorId })
const send = vi.fn<(kept: PayPayload) => Promise<unknown>>()
const ends: WriteEnd<PayPayload, unknown>['state'][] = []

const { page } = makePage('/pages/home/payment/pay', {}, { title: '登记付款', load: vi.fn() }, {})
const app = createApp({}).provide(pageKey, page)
/**
 * The scope made here belongs to the one that is active, so stopping an outer scope also ends this
 * visit. Called without one, the page stays open.
 */
const open = () =>
  app.runWithContext(() =>
    effectScope().run(() =>
      useSafeWrite({
        key: () => storageKey('singlePending', '9001'),
        send,
        settled: ({ state }) => ends.push(state),
      }),
    ),
  )!

/** The first payment is sent, and its page left before there is an answer. */
async function leaveUnanswered() {
  let answer!: (error?: PaymentError) => void
  send.mockReturnValueOnce(
    new Promise<void>((resolve, reject) => (answer = (error) => (error ? reject(error) : resolve()))),
  )
  const scope = effectScope()
  const sent = scope.run(open)!.submit(() => payment)
  // The write is stored first, which takes a moment; leaving before `send` was called would test
  // something else.
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  scope.stop()
  // Resolves when `submit` has dealt with the answer, so the checks after it see the final state.
  return (error?: PaymentError) => {
    answer(error)
    return sent
  }
}

beforeEach(() => {
  localStorage.clear()
  // A new id for each test, because the module remembers ids that were sent twice from one test to
  // the next.
  payment = newPayment()
  stack.value = [page]
  signIn('7')
  // While payments are read-only, `submit` returns without sending.
  setPaymentImportState({ readOnly: false }, paymentImportState.key)
  ends.length = 0
  send.mockReset().mockResolvedValue(undefined)
})

const fails = (code?: number, unknown = false) => new PaymentError('', { code, unknown })
const lost = fails(undefined, true)

// The last two columns are the state after the first sending and after a repeated one. They differ
// for 403: the first time nothing was booked, but after a repeat the other request may have been,
// so the write stays open. 409 and 400 end it both times.
test.each([
  ['refused for good', fails(403), 'failed', 'open'],
  ['changed', fails(409), 'changed', 'changed'],
  ['refused as it is', fails(400), 'changed', 'changed'],
  ['held back by an import', fails(423), 'open', 'open'],
  ['not answered', fails(undefined, true), 'open', 'open'],
])('a write that is %s', async (_what, error, first, retry) => {
  send.mockRejectedValue(error)
  const write = open()
  await write.submit(() => payment)
  expect([ends.at(-1), write.pending.value]).toEqual([first, first === 'open' ? payment : undefined])

  // Puts the write back, since some of these outcomes have removed it, and so makes the next
  // sending a repeat.
  store(storageKey('singlePending', '9001'), payment)
  const again = open()
  again.resume()
  // The builder is not used while a write is open: the kept payment goes out.
  await again.submit(newPayment)
  expect(send).toHaveBeenLastCalledWith(payment)
  expect([ends.at(-1), again.pending.value]).toEqual([retry, retry === 'open' ? payment : undefined])
  expect(stored(storageKey('singlePending', '9001'))).toEqual(again.pending.value)
})

test('it is kept and forgotten where it began, though the phone is another operator’s by then', async () => {
  const write = open()
  send.mockImplementationOnce(() => {
    // The operator changes while the request is under way, so a key worked out afterwards would
    // name operator 8.
    signIn('8')
    return Promise.reject(fails(undefined, true))
  })
  await write.submit(() => payment)
  expect(stored('staffPayment:1:7:singlePending:9001')).toEqual(payment)
  send.mockResolvedValue(undefined)
  await write.submit(() => payment)
  expect(ends).toEqual(['open', 'done'])
  // Looks for any operator's key, so a write left behind under 7 or 8 would show.
  expect(Object.keys(localStorage).filter((key) => key.includes('singlePending'))).toEqual([])
})

test('the page that shows it now hears how it ends, if the one that sent it was left', async () => {
  const answer = await leaveUnanswered()
  const next = open()
  expect(next.resume()).toEqual(payment)
  await answer()
  // A single 'done': the page open now hears the end in place of the one that was left, not in
  // addition to it.
  expect([ends, next.pending.value]).toEqual([['done'], undefined])
})

test.each([
  ['whose page was left', 'left', undefined],
  ['whose outcome is open', 'open', undefined],
  ['that is only being filled in', 'unsent', lost],
  ['whose outcome is open, even if that one fails', 'open', lost],
])(
  'a request that ends after its payment was booked by another one leaves the next payment alone, %s',
  async (_, next, error) => {
    const answer = await leaveUnanswered()
    const again = open()
    again.resume()
    // Books the payment by a second request while the first still hangs, which frees the storage
    // place for the next payment.
    await again.submit(() => payment)
    const scope = effectScope()
    const write = scope.run(open)!
    write.resume()
    if (next !== 'unsent') {
      send.mockRejectedValueOnce(lost)
      await write.submit(newPayment)
    }
    if (next === 'left') scope.stop()
    // The next payment is stored under the same key, so the request id alone tells the late end
    // that this is not its write.
    const state = () => [...ends, write.pending.value, stored(storageKey('singlePending', '9001'))]
    const before = state()
    await answer(error)
    expect(state()).toEqual(before)
  },
)

test('a refusal does not end a write that was sent again: that request may have been booked', async () => {
  const answer = await leaveUnanswered()
  const again = open()
  again.resume()
  send.mockRejectedValueOnce(lost)
  await again.submit(newPayment)
  await answer(fails(403))
  // Both ends are 'open': the lost repeat, then the first request's 403, which says nothing about
  // the repeat.
  expect([ends, again.pending.value]).toEqual([['open', 'open'], payment])
})

test('what cannot be kept is not sent', async () => {
  const disk = localStorage
  const setItem = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  // Reading goes on working, as the storage key is built from the stored identity; just the
  // writing fails.
  vi.stubGlobal('localStorage', { getItem: (key: string) => disk.getItem(key), setItem, removeItem() {} })
  await open().submit(() => payment)
  // Restored before the check, so that a failing one does not leave the stub to later tests.
  vi.unstubAllGlobals()
  expect([send.mock.calls, ends]).toEqual([[], []])
})
