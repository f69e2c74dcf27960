import type { PayableOrder } from '@/api/payments'
import { isSame } from '@/shared/lib/isSame'
import type { Label } from '@/shared/lib/labelOf'
import { shownStatus } from './money'

export type ListedOrder = Partial<PayableOrder>

const tones: Record<string, Label['tone']> = { 已结清: 'green', 部分支付: 'amber' }

export const kindLabel = ({ paymentType }: ListedOrder): Label =>
  isSame(paymentType, 2) ? { text: '装修款', tone: 'indigo' } : { text: '日常款', tone: 'grey' }

export function statusLabel(order: ListedOrder): Label {
  const text = shownStatus(order)
  return { text, tone: tones[text] ?? 'grey' }
}

/** Status and lateness in one label, for places with room for one only. It is red for a late order. */
export function wholeStatusLabel(order: ListedOrder): Label {
  const status = statusLabel(order)
  return order.overdue ? { text: `${status.text} · 已逾期`, tone: 'red' } : status
}

export const isApproved = ({ approvalStatus }: ListedOrder) => isSame(approvalStatus, 1)
export const isScheduled = ({ pendingPayStatus }: ListedOrder) => isSame(pendingPayStatus, 1)

/** The label of a payment or deduction: `valid`, unless it has been taken back. */
export const entryLabel = ({ recordStatus }: { recordStatus?: number }, valid: string): Label =>
  isSame(recordStatus, 2) ? { text: '已撤回', tone: 'red' } : { text: valid, tone: 'green' }
