/*
 * Holds the filters of the payment list and turns them into the conditions of a request. Empty
 * ones are left out, so the count of set filters is simply the number of fields in that query.
 * Both therefore throw a message for the user when a range of days is reversed.
 */
import type { OrderFilters } from '@/api/payments'
import type { Id, Named } from '@/api/types'
import { isMissing } from '@/shared/lib/isMissing'

/** The list's filters; an empty one is not set. */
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

/**
 * Each group is converted in its own way. A new filter has to join one of them, or it is neither
 * sent nor counted.
 */
const codes = ['paymentType', 'approvalStatus', 'pendingPayStatus', 'orderStatus', 'settlementStatus'] as const
const choices = ['subject', 'payee', 'plan', 'store'] as const
const days = ['dueDateFrom', 'dueDateTo', 'submitDateFrom', 'submitDateTo'] as const

/**
 * Compares the days as text, which is right for the form 2026-03-01. Equal days pass, and so does
 * a range with one end open.
 */
const isReversed = (from: string, to: string) => Boolean(from && to && from > to)

/** The filters that are set, as the service expects them. */
export function filterQuery(filters: PaymentFilters): OrderFilters {
  if (isReversed(filters.dueDateFrom, filters.dueDateTo)) throw new Error('约定支付开始日期不能晚于结束日期')
  if (isReversed(filters.submitDateFrom, filters.submitDateTo)) throw new Error('提单开始日期不能晚于结束日期')
  const query: OrderFilters = {}
  for (const code of codes) if (!isMissing(filters[code])) query[code] = Number(filters[code])
  // "false" asks for orders that are not late, which differs from an empty filter that asks for
  // both.
  if (!isMissing(filters.overdue)) query.overdue = filters.overdue === 'true'
  for (const choice of choices) {
    const { id } = filters[choice] ?? {}
    if (id) query[`${choice}Id`] = String(id)
  }
  for (const day of days) if (filters[day]) query[day] = filters[day]
  return query
}

export const filterCount = (filters: PaymentFilters) => Object.keys(filterQuery(filters)).length
