import type { BatchOutcome } from '@/api/payments'
import type { Club } from '../club'
import { refuse } from '../shared/answers'
import { daysTo, now } from '../shared/days'
import { nextId } from '../shared/rows'

// The brand's own money. Amounts can have sixteen digits before the point, so cents are text, added as big integers.

interface Withdrawable {
  id: number
  /** In cents. */
  amount: string
  /** The reason why it was taken back. It then no longer counts. */
  withdrawn?: string
}
export interface MadePayment extends Withdrawable {
  time?: string
  channel?: string
  remark: string
  /** Stands for all payments from before the service kept records. */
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
  /** As "2026-03-01"; undefined if no day has been agreed. */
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
  /** Grows by one with every change. */
  version: number
}

export interface Payables {
  orders: Payable[]
  /** The outcome of each write, by its request id. */
  outcomes: Map<string, BatchOutcome>
  /** Set while the brand's data are being imported: nothing can be paid then. */
  running?: { message: string; processedRows: number; totalRows: number }
}

const sum = (entries: Withdrawable[]) =>
  entries.reduce((total, { amount, withdrawn }) => total + (withdrawn === undefined ? BigInt(amount) : 0n), 0n)

export const deducted = ({ deductions }: Payable) => sum(deductions)
export const paid = ({ payments }: Payable) => sum(payments)
/** What is still to be paid; below zero if too much was paid. */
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

/** Pays all of these orders or none. The same request id returns its first outcome again. */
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

/** For trying: a colleague pays the rest of an order while somebody looks at it. */
export function payElsewhere(club: Club, id: unknown) {
  const order = payableOf(club, id)
  const fields = { time: now(), channel: '银行转账', remark: '同事已付' }
  payOrders(club, `elsewhere-${order.id}-${order.version}`, [{ order, amount: remaining(order) }], fields)
}

/** For trying: takes the newest payment back, also in the outcome of its batch. */
export function withdrawLast({ payables }: Club) {
  const [last] = [...payables.outcomes.values()].slice(-1)
  for (const item of last?.items ?? []) {
    const order = payables.orders.find(({ id }) => id === Math.floor(Number(item.recordId) / 1000))!
    order.payments.find(({ id }) => id === Number(item.recordId) % 1000)!.withdrawn = '登记有误'
    order.version++
    item.recordStatus = 2
  }
}
