import type { BatchOutcome } from '@/api/payments'
import type { Club } from '../club'
import { refuse } from '../shared/answers'
import { daysTo, now } from '../shared/days'
import { nextId } from '../shared/rows'

// The brand's own money. Sixteen digits before the point: cents are kept as text and counted in big integers.

interface Withdrawable {
  id: number
  /** In cents. */
  amount: string
  /** Why it was taken back; it no longer counts. */
  withdrawn?: string
}
export interface MadePayment extends Withdrawable {
  time?: string
  channel?: string
  remark: string
  /** What was paid before the service kept records. */
  isSum?: boolean
}
export interface Payable {
  id: number
  orderNo: string
  isRenovation: boolean
  summary: string
  subject: string
  payee: string
  plan?: string
  applicant: string
  submitTime: string
  /** "2026-03-01"; not agreed yet without it. */
  agreedDay?: string
  /** In cents. */
  total: string
  /** 1 normal, 2 cancelled, 3 nothing to pay. */
  status: 1 | 2 | 3
  isApproved: boolean
  isScheduled: boolean
  remark: string
  stores: { storeId: number; percent: number }[]
  deductions: (Withdrawable & { subject: string; remark: string })[]
  payments: MadePayment[]
  /** Rises with every change. */
  version: number
}

export interface Payables {
  orders: Payable[]
  /** What became of each write, by its request id. */
  outcomes: Map<string, BatchOutcome>
  /** While the brand's data come in, nothing can be paid. */
  running?: { message: string; processedRows: number; totalRows: number }
}

const sum = (entries: Withdrawable[]) =>
  entries.reduce((total, { amount, withdrawn }) => total + (withdrawn === undefined ? BigInt(amount) : 0n), 0n)

export const deducted = ({ deductions }: Payable) => sum(deductions)
export const paid = ({ payments }: Payable) => sum(payments)
/** Less than nothing for who was paid too much. */
export const remaining = (order: Payable) => BigInt(order.total) - deducted(order) - paid(order)
export const isOpen = (order: Payable) => order.status === 1 && remaining(order) > 0n
export const isOverdue = (order: Payable) =>
  isOpen(order) && order.agreedDay !== undefined && daysTo(order.agreedDay) < 0

export function amountText(cents: bigint) {
  const digits = String(cents < 0n ? -cents : cents).padStart(3, '0')
  return `${cents < 0n ? '-' : ''}${digits.slice(0, -2)}.${digits.slice(-2)}`
}
export function centsOf(text: string) {
  const [, yuan, decimals = ''] = /^\s*(\d{1,16})(?:\.(\d{1,2}))?\s*$/.exec(text) ?? refuse('金额格式不正确', 400)
  return BigInt(yuan + decimals.padEnd(2, '0'))
}

export const payableOf = ({ payables }: Club, id: unknown) =>
  payables.orders.find((order) => order.id === Number(id)) ?? refuse('付款单不存在', 404)

interface Order {
  order: Payable
  amount: bigint
}
type Fields = Pick<MadePayment, 'time' | 'channel' | 'remark'>

/** All of them or none; the same request id gives the first outcome again. */
export function payOrders({ payables }: Club, requestId: string, payments: Order[], fields: Fields) {
  const made = payables.outcomes.get(requestId)
  if (made) return made
  const items = payments.map(({ order, amount }) => {
    if (!isOpen(order) || amount <= 0n || amount > remaining(order)) refuse('付款金额超过剩余应付', 400)
    return { order, amount }
  })
  const outcome: BatchOutcome = {
    requestId,
    paymentAmount: amountText(payments.reduce((total, { amount }) => total + amount, 0n)),
    paymentCount: payments.length,
    items: items.map(({ order, amount }) => {
      const id = nextId(order.payments)
      order.payments.unshift({ id, amount: String(amount), ...fields })
      order.version++
      return { recordId: order.id * 1000 + id, orderNo: order.orderNo, amount: amountText(amount), recordStatus: 1 }
    }),
  }
  payables.outcomes.set(requestId, outcome)
  return outcome
}

/** A colleague pays all that is left while somebody looks at the order. */
export function payElsewhere(club: Club, id: unknown) {
  const order = payableOf(club, id)
  const fields = { time: now(), channel: '银行转账', remark: '同事已付' }
  payOrders(club, `elsewhere-${order.id}-${order.version}`, [{ order, amount: remaining(order) }], fields)
}

/** The newest payment is taken back, also where its batch is looked up. */
export function withdrawLast({ payables }: Club) {
  const [last] = [...payables.outcomes.values()].slice(-1)
  for (const item of last?.items ?? []) {
    const order = payables.orders.find(({ id }) => id === Math.floor(Number(item.recordId) / 1000))!
    order.payments.find(({ id }) => id === Number(item.recordId) % 1000)!.withdrawn = '登记有误'
    order.version++
    item.recordStatus = 2
  }
}
