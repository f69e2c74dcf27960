import type { ChosenReceived } from '@/shared/sales/pickers'
import { paidAmount } from '@/shared/sales/received'
import { type HistoryPayment, normalizeHistory } from '../payment/useHistoryPayment'

/** The chosen records as payments, each once and in the order of choosing. Undefined if an amount is not valid. */
export function paymentsOf(records: readonly ChosenReceived[]): HistoryPayment[] | undefined {
  const isUsable = (record: ChosenReceived) =>
    record.id && Number.isFinite(Number(paidAmount(record))) && Number(paidAmount(record)) > 0
  if (!records.every(isUsable)) return undefined
  const byId = new Map(records.map((record) => [String(record.id), record]))
  return [...byId.values()].map(normalizeHistory)
}

/** The ways of payment, as the contract names them. */
export function payWaysOf(payments: readonly HistoryPayment[]) {
  const names = [...new Set(payments.map(({ payWayName }) => payWayName))].filter(Boolean).join('、') || '线上支付'
  return payments.length > 1 ? `${names}（共${payments.length}笔）` : names
}
