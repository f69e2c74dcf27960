import { reactive, readonly } from 'vue'
import { stored } from '@/platform/storage'

/** How a call to the payment service failed; the page decides what of it to show. */
export class PaymentError extends Error {
  override name = 'PaymentError'
  /** The answer's code, else its HTTP status; none when nobody answered or the login has ended. */
  readonly code?: number
  readonly info?: unknown
  /** A write that may or may not have been booked. */
  readonly unknown: boolean
  readonly auth: boolean

  constructor(message: string, more: { code?: number; info?: unknown; unknown?: boolean; auth?: boolean } = {}) {
    super(message)
    this.code = more.code
    this.info = more.info
    this.unknown = more.unknown ?? false
    this.auth = more.auth ?? false
  }
}

/** What the service says of an import of the brand's data, which refuses payments while it runs. */
export interface ModuleState {
  readOnly?: boolean
  message?: string
  processedRows?: number
  totalRows?: number
  stage?: string
}

const IMPORTING = '当前品牌正在导入，仅支持查询'
const asking = {
  readOnly: true,
  checked: false,
  message: '正在查询导入状态',
  processedRows: 0,
  totalRows: 0,
  stage: '',
}

const state = reactive({ key: '', ...asking })
/** Until the service has said that it takes payments, the app treats them as refused. */
export const paymentImportState = readonly(state)

const update = (news: Partial<typeof state>) => void Object.assign(state, news)

/** Whose state it is: it changes with the login and with the brand and operator that the service names. */
export function identityKey() {
  const { brandId = '', operatorId = '' } = stored('staffPaymentIdentity') ?? {}
  return `${stored('loginName') ?? ''}:${brandId}:${operatorId}`
}

/** Neither has the service answered yet, nor is it known why it does not. */
export const isPaymentImportAsked = () => state.message === asking.message

export const askPaymentImportState = () => update({ ...asking, key: identityKey() })

/** From now on answers count for this login, brand and operator only. */
export const claimPaymentImportState = (key: string) => void (state.key = key)

export function setPaymentImportState(value: ModuleState, key = state.key) {
  if (key !== state.key) return
  const readOnly = Boolean(value.readOnly)
  update({
    readOnly,
    checked: true,
    message: value.message || (readOnly ? IMPORTING : ''),
    processedRows: Number(value.processedRows) || 0,
    totalRows: Number(value.totalRows) || 0,
    stage: value.stage || '',
  })
}

export const doubtPaymentImportState = () =>
  update({
    readOnly: true,
    checked: false,
    message: '暂无法确认导入状态，查询仍可使用，请稍后重试',
  })

export function requirePaymentWrite() {
  if (state.readOnly) throw new PaymentError(state.message || IMPORTING, { code: 423 })
}

export const importWriteRejected = (message?: string) => update({ readOnly: true, message: message || IMPORTING })
