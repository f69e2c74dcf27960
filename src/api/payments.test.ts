/*
 * Checks how payment calls turn answers into results or a `PaymentError`, and when a write is
 * refused before it is sent. Only `fetch` and the session are replaced, so the import state and
 * storage take part for real and are set anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store, stored } from '@/platform/storage'
import { askPaymentImportState, paymentImportState, setPaymentImportState } from './paymentImport'
import { batchConfirm, batchPreview, detail, orders, overview, pay } from './payments'

vi.mock('./session', () => ({ expireSession: vi.fn() }))

const answer = vi.fn<typeof fetch>()
/**
 * The leading zeros are deliberate test data: an amount turned into a number on its way would be
 * sent as 7.5 and fail the comparison of bodies below.
 */
const payment = {
  orderId: '9001',
  version: 1,
  amount: '007.5',
  requestId: 'staff-1',
  payTime: '2026-03-01 09:00:00',
  channel: '现金',
  remark: '',
}

beforeEach(() => {
  vi.stubGlobal('fetch', answer)
  answer.mockReset()
  store('token', 'token-1')
  store('staffPaymentIdentity', undefined)
  // Asking marks payments as refused and takes the current identity as key; the answer after it
  // then opens them. Without that second step `pay` would throw code 423 before reaching `fetch`.
  askPaymentImportState()
  setPaymentImportState({ readOnly: false })
})

const read = () => orders({ page: 1, limit: 20, tab: 'all', keyword: '' })

// A code in the body wins over the HTTP status, even as text: "503" under status 200 leaves a
// write unknown. Without a usable code the status stands in, so `{}` under 200 fails with code
// 200.
test.each<[what: string, call: () => Promise<unknown>, status: number, body: string, error: object]>([
  ['a write', () => pay(payment), 503, '{}', { code: 503, unknown: true, message: '付款服务暂不可用' }],
  ['a write', () => pay(payment), 200, '{"code":"503","msg":"处理中"}', { unknown: true, message: '处理中' }],
  ['a write', () => pay(payment), 502, '<html>', { code: 502, unknown: true }],
  ['a write', () => pay(payment), 200, '<html>', { code: 200, unknown: false }],
  ['a write', () => pay(payment), 200, '{"code":409,"msg":"已变化"}', { code: 409, unknown: false, message: '已变化' }],
  ['a list', read, 502, '', { code: 502, unknown: false, message: '付款服务暂不可用' }],
  ['a list', read, 200, '{}', { code: 200, unknown: false }],
  ['a list', read, 200, '{"code":"401"}', { auth: true, message: '登录已过期，请重新登录' }],
])('%s, %#', async (_what, call, status, body, error) => {
  answer.mockResolvedValue(new Response(body, { status }))
  await expect(call()).rejects.toMatchObject(error)
})

test.each([
  ['a batch', () => batchConfirm({ ...payment, items: [] }), '付款结果待确认，请查询或重试原登记', true],
  ['its preview', () => batchPreview(['1']), '网络异常，请重试', false],
])('%s without an answer', async (_what, call, message, unknown) => {
  answer.mockRejectedValue(new TypeError('Failed to fetch'))
  await expect(call()).rejects.toMatchObject({ message, unknown })
})

test('nothing is paid while the brand’s data come in, and any answer may say so', async () => {
  answer.mockResolvedValue(Response.json({ code: 423, msg: '导入中' }))
  await expect(read()).rejects.toMatchObject({ code: 423 })
  expect(paymentImportState).toMatchObject({ readOnly: true, message: '导入中' })
  // Forgets the call made by `read`, so the last expectation speaks of `pay` alone.
  answer.mockClear()
  await expect(pay(payment)).rejects.toMatchObject({ code: 423, unknown: false, message: '导入中' })
  expect(answer).not.toHaveBeenCalled()
})

test('what is sent is what was given, and the overview names whose payments these are', async () => {
  // A `Response` body can be read only once, so each of the three calls gets a new one.
  answer.mockImplementation(() => Promise.resolve(Response.json({ code: '0', info: { brandId: 1, operatorId: 1001 } })))
  await pay(payment)
  const [, sent] = answer.mock.lastCall!
  expect(sent!.body).toBe(JSON.stringify(payment))
  expect(new Headers(sent!.headers).get('authorization')).toBe('token-1')
  await detail('a/b 1')
  expect(answer.mock.lastCall![0]).toMatch(/\/saas-staff-api\/staff\/payment\/orders\/a%2Fb%201$/)
  await overview()
  expect(stored('staffPaymentIdentity')).toEqual({ brandId: '1', operatorId: '1001' })
})
