import { store } from '@/platform/storage'
import { importWriteRejected, type ModuleState, PaymentError, requirePaymentWrite } from './paymentImport'
import { at, callService } from './request'
import { expireSession } from './session'
import type { Id, List, Named, Paged } from './types'

/** An amount in yuan as decimal text. It is never a number: the largest ones would lose their cents. */
export type MoneyText = string

export interface PayableOrder {
  id: Id
  orderNo: string
  /** 2 renovation, anything else daily. */
  paymentType: number
  summary: string
  subjectName: string
  payeeName: string
  submitTime: string
  agreedPayDate?: string
  totalAmount: MoneyText
  deductionAmount: MoneyText
  paidAmount: MoneyText
  remainingAmount: MoneyText
  /** 1 normal, 2 cancelled, 3 nothing to pay. */
  orderStatus: number
  /** 1 approved; the filter says 2 for all others. */
  approvalStatus: number
  /** 1 marked as to be paid; the filter says 2 for all others. */
  pendingPayStatus: number
  overdue: boolean
  version: number | string
  canPay: boolean
}
export interface PayableDetail extends PayableOrder {
  applicantName: string
  createTime: string
  lastPayTime: string
  planName: string
  cashPayableAmount: MoneyText
  remark: string
  stores: { id: Id; storeName: string; allocationPercent: number | string }[]
  deductions: Deduction[]
}
export interface Deduction {
  id: Id
  subjectName: string
  amount: MoneyText
  /** 2 withdrawn. */
  recordStatus: number
  remark: string
  revokeReason?: string
}
export interface PaymentRecord {
  id: Id
  amount: MoneyText
  /** 2 withdrawn. */
  recordStatus: number
  /** Missing in a sum of former payments, as is the channel. */
  payTime?: string
  /** 3 a sum of former payments. */
  recordSource: number
  payChannel?: string
  remark: string
  revokeReason?: string
}

/** What a payment says beside its amount. */
export interface PayFields {
  payTime: string
  channel: string
  remark: string
}
export interface PayPayload extends PayFields {
  orderId: string
  version: number | string
  amount: MoneyText
  requestId: string
}

/** The orders that may be paid together. */
export interface OrdersToPay {
  orderIds: string[]
}
export interface BatchPreviewItem {
  orderId: Id
  version: number | string
  remainingAmount: MoneyText
  summary: string
  orderNo: string
  payeeName: string
  /** "UNPAID", else partly paid. */
  paymentProgress: string
  pendingPayStatus: number
}
export interface BatchPreview {
  items: BatchPreviewItem[]
  excludedSettledCount: number
  excludedClosedCount: number
}
/** Names a batch: the same again is not booked twice. */
export interface OfBatch {
  requestId: string
}
export interface BatchPayload extends PayFields, OfBatch {
  items: { orderId: Id; version: number | string; expectedRemainingAmount: MoneyText }[]
}
export interface BatchOutcome {
  /** "COMMITTED" when the batch is booked; only the look-up says it. */
  status?: string
  requestId: string
  paymentAmount: MoneyText
  paymentCount: number
  items: { recordId: Id; orderNo: string; amount: MoneyText; recordStatus: number }[]
}

/** What the orders are narrowed to; a condition that is not set is left out. */
export interface OrderFilters {
  paymentType?: number
  approvalStatus?: number
  pendingPayStatus?: number
  orderStatus?: number
  /** 1 settled, 2 nothing paid yet, 5 partly paid. */
  settlementStatus?: number
  overdue?: boolean
  subjectId?: string
  payeeId?: string
  planId?: string
  storeId?: string
  dueDateFrom?: string
  dueDateTo?: string
  submitDateFrom?: string
  submitDateTo?: string
}
export interface OrdersQuestion extends OrderFilters {
  tab: 'scheduled' | 'pending' | 'settled' | 'all'
  /** Of the number or the summary. */
  keyword: string
  /** Only those with something left to pay. */
  unsettledOnly?: boolean
}
export interface OrderTotals {
  activeRemainingAmount: MoneyText
  overdueRemainingAmount: MoneyText
  paidAmount: MoneyText
  deductionAmount: MoneyText
}

/** Whose payments these are, as the service names them. Signing out keeps it, and what is stored under it. */
export interface PaymentIdentity {
  brandId: string
  operatorId: string
}

declare module '@/platform/storage' {
  interface StoredValues {
    staffPaymentIdentity: PaymentIdentity
    /** The orders that were ticked to be paid together. */
    [selection: `staffPayment:${string}:selection`]: string[]
    /** A batch whose outcome is not known. */
    [batch: `staffPayment:${string}:batchPending`]: { payload: BatchPayload; items: BatchPreviewItem[] }
    /** The payment of one order whose outcome is not known. */
    [payment: `staffPayment:${string}:singlePending:${string}`]: PayPayload
  }
}

const writes = [at`/staff/payment/pay`, at`/staff/payment/batchConfirm`]
const guarded = [...writes, at`/staff/payment/batchPreview`]

const isCode = (code: unknown, wanted: number) =>
  code !== undefined && code !== null && code !== '' && Number(code) === wanted

/** One call, whose every outcome has one meaning. Shows nothing and rejects with a `PaymentError` alone. */
async function call<Info>(path: string, data: object = {}, method = 'GET') {
  if (guarded.includes(path)) requirePaymentWrite()
  const isWrite = writes.includes(path)
  const sent = callService<{ code: unknown; msg: unknown; info: Info }>(path, data, { method, timeout: 30_000 })
  const { status, body, token } = await sent.catch(() => {
    throw new PaymentError(isWrite ? '付款结果待确认，请查询或重试原登记' : '网络异常，请重试', { unknown: isWrite })
  })
  if (status === 401 || isCode(body.code, 401)) {
    expireSession(token)
    throw new PaymentError('登录已过期，请重新登录', { auth: true })
  }
  if (status !== 200 || !isCode(body.code, 0)) {
    const said = typeof body.msg === 'string' ? body.msg : ''
    if (isCode(body.code, 423)) importWriteRejected(said)
    throw new PaymentError(said || '付款服务暂不可用', {
      code: Number(body.code) || status,
      info: body.info,
      unknown: isWrite && (isCode(body.code, 503) || status >= 500),
    })
  }
  return body.info as Info
}

/** Who pays here and whether the service lets him. Everything kept for him is kept under this identity. */
export async function overview() {
  const info = await call<{ brandId?: Id; operatorId?: Id; canPay: boolean } | undefined>(at`/staff/payment/overview`)
  // an id that is missing must not become the text "undefined", under which everybody would meet
  if (info)
    store('staffPaymentIdentity', { brandId: String(info.brandId ?? ''), operatorId: String(info.operatorId ?? '') })
  return info
}
export const moduleState = () => call<ModuleState>(at`/staff/payment/moduleState`)
export const orders = (query: Paged & OrdersQuestion) =>
  call<{ summary: OrderTotals; page: List<PayableOrder> }>(at`/staff/payment/orders`, query, 'POST')
export const detail = (id: string) => call<PayableDetail>(at`/staff/payment/orders/${id}`)
export const records = (query: Paged & { orderId: string }) =>
  call<{ page: List<PaymentRecord> }>(at`/staff/payment/records`, query, 'POST')
export const options = (query: Paged & { kind: string; keyword: string }) =>
  call<{ page: List<Named> }>(at`/staff/payment/options`, query)
export const pay = (payload: PayPayload) => call<unknown>(at`/staff/payment/pay`, payload, 'POST')
export const batchPreview = (orderIds: string[]) =>
  call<BatchPreview | undefined>(at`/staff/payment/batchPreview`, { orderIds } satisfies OrdersToPay, 'POST')
export const batchConfirm = (payload: BatchPayload) =>
  call<BatchOutcome | undefined>(at`/staff/payment/batchConfirm`, payload, 'POST')
export const batchResult = (requestId: string) =>
  call<Partial<BatchOutcome> | undefined>(at`/staff/payment/batchResult`, { requestId } satisfies OfBatch)
