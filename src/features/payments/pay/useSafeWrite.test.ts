import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { paymentImportState, PaymentError, setPaymentImportState } from '@/api/paymentImport'
import type { PayPayload } from '@/api/payments'
import { makePage, pageKey, stack } from '@/platform/stack'
import { store, stored } from '@/platform/storage'
import { storageKey } from '../storageKey'
import { useSafeWrite, type WriteEnd } from './useSafeWrite'

const payment = { orderId: '9001', version: 1, amount: '007.5', requestId: 'staff-1' } as PayPayload
const signIn = (operatorId: string) => store('staffPaymentIdentity', { brandId: '1', operatorId })
const send = vi.fn<(kept: PayPayload) => Promise<unknown>>()
const ends: WriteEnd<PayPayload, unknown>['state'][] = []

const { page } = makePage('/pages/home/payment/pay', {}, { title: '登记付款', load: vi.fn() }, {})
const app = createApp({}).provide(pageKey, page)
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

beforeEach(() => {
  localStorage.clear()
  stack.value = [page]
  signIn('7')
  setPaymentImportState({ readOnly: false }, paymentImportState.key)
  ends.length = 0
  send.mockReset()
})

const fails = (code?: number, unknown = false) => new PaymentError('', { code, unknown })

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

  store(storageKey('singlePending', '9001'), payment)
  const again = open()
  again.resume()
  await again.submit(() => ({ ...payment, requestId: 'staff-2' }))
  expect(send).toHaveBeenLastCalledWith(payment)
  expect([ends.at(-1), again.pending.value]).toEqual([retry, retry === 'open' ? payment : undefined])
  expect(stored(storageKey('singlePending', '9001'))).toEqual(again.pending.value)
})

test('it is kept and forgotten where it began, though the phone is another operator’s by then', async () => {
  const write = open()
  send.mockImplementationOnce(() => {
    signIn('8')
    return Promise.reject(fails(undefined, true))
  })
  await write.submit(() => payment)
  expect(stored('staffPayment:1:7:singlePending:9001')).toEqual(payment)
  send.mockResolvedValue(undefined)
  await write.submit(() => payment)
  expect(ends).toEqual(['open', 'done'])
  expect(Object.keys(localStorage).filter((key) => key.includes('singlePending'))).toEqual([])
})

test('the page that shows it now hears how it ends, if the one that sent it was left', async () => {
  let book = () => {}
  send.mockReturnValueOnce(new Promise<void>((resolve) => (book = resolve)))
  const scope = effectScope()
  const sent = scope.run(open)!.submit(() => payment)
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  scope.stop()
  const next = open()
  expect(next.resume()).toEqual(payment)
  book()
  await sent
  expect([ends, next.pending.value]).toEqual([['done'], undefined])
})

test('what cannot be kept is not sent', async () => {
  const disk = localStorage
  const setItem = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  vi.stubGlobal('localStorage', { getItem: (key: string) => disk.getItem(key), setItem, removeItem() {} })
  await open().submit(() => payment)
  vi.unstubAllGlobals()
  expect([send.mock.calls, ends]).toEqual([[], []])
})
