import type { Id, Named } from '@/api/types'
import { isMissing } from '@/shared/lib/isMissing'

/** The list's conditions; an empty text or nothing means that one is not set. */
export interface PaymentFilters {
  paymentType: Id
  approvalStatus: Id
  pendingPayStatus: Id
  subject: Named | null
  payee: Named | null
  plan: Named | null
  store: Named | null
  orderStatus: Id
  settlementStatus: Id
  /** "true" or "false". */
  overdue: Id
  dueDateFrom: string
  dueDateTo: string
  submitDateFrom: string
  submitDateTo: string
}

export const emptyFilters = (): PaymentFilters => ({
  paymentType: '',
  approvalStatus: '',
  pendingPayStatus: '',
  subject: null,
  payee: null,
  plan: null,
  store: null,
  orderStatus: '',
  settlementStatus: '',
  overdue: '',
  dueDateFrom: '',
  dueDateTo: '',
  submitDateFrom: '',
  submitDateTo: '',
})

const codes = ['paymentType', 'approvalStatus', 'pendingPayStatus', 'orderStatus', 'settlementStatus'] as const
const choices = ['subject', 'payee', 'plan', 'store'] as const
const days = ['dueDateFrom', 'dueDateTo', 'submitDateFrom', 'submitDateTo'] as const

export type FilterQuery = Partial<
  Record<(typeof codes)[number], number> &
    Record<`${(typeof choices)[number]}Id`, string> &
    Record<(typeof days)[number], string> & { overdue: boolean }
>

const isReversed = (from: string, to: string) => Boolean(from && to && from > to)

/** The conditions that are set, as the service takes them. */
export function filterQuery(filters: PaymentFilters): FilterQuery {
  if (isReversed(filters.dueDateFrom, filters.dueDateTo)) throw new Error('约定支付开始日期不能晚于结束日期')
  if (isReversed(filters.submitDateFrom, filters.submitDateTo)) throw new Error('提单开始日期不能晚于结束日期')
  const { overdue } = filters
  return Object.fromEntries([
    ...codes.filter((code) => !isMissing(filters[code])).map((code) => [code, Number(filters[code])]),
    ...(isMissing(overdue) ? [] : [['overdue', overdue === 'true']]),
    ...choices.filter((choice) => filters[choice]?.id).map((choice) => [`${choice}Id`, String(filters[choice]!.id)]),
    ...days.filter((day) => filters[day]).map((day) => [day, filters[day]]),
  ]) as FilterQuery
}

export const filterCount = (filters: PaymentFilters) => Object.keys(filterQuery(filters)).length
