import { isSame } from '@/shared/lib/isSame'
import type { PaymentFilters } from './paymentFilters'

export const tabs = [
  { value: 'scheduled', text: '待付' },
  { value: 'pending', text: '未付清' },
  { value: 'settled', text: '已结清' },
  { value: 'all', text: '全部' },
] as const
export type Tab = (typeof tabs)[number]['value']

/** What narrows the list. Its tab, its filters and batch payment affect each other. */
export interface ListChoice {
  tab: Tab
  filters: PaymentFilters
  isBatch: boolean
}

const isSettled = ({ settlementStatus }: PaymentFilters) => isSame(settlementStatus, 1)
const isNormal = ({ orderStatus }: PaymentFilters) => isSame(orderStatus, 1)

export function withTab(choice: ListChoice, tab: Tab): ListChoice {
  const filters = { ...choice.filters }
  if (choice.tab === 'scheduled') filters.pendingPayStatus = ''
  if (tab === 'scheduled') {
    filters.pendingPayStatus = 1
    if (!isNormal(filters)) filters.orderStatus = ''
    if (isSettled(filters)) filters.settlementStatus = ''
  }
  return { ...choice, tab, filters }
}

/** Applies filters. If they contradict the tab, the list goes to "all orders". */
export function withFilters(choice: ListChoice, filters: PaymentFilters): ListChoice {
  const { orderStatus, settlementStatus, pendingPayStatus } = filters
  const leaves =
    choice.tab === 'scheduled'
      ? !isSame(pendingPayStatus, 1) || (orderStatus !== '' && !isNormal(filters)) || isSettled(filters)
      : orderStatus !== '' || settlementStatus !== ''
  return { ...choice, filters, tab: leaves ? 'all' : choice.tab }
}

/** Begins or ends batch payment. Only open orders can be paid together; ending it leaves tab and filters alone. */
export function withBatch(choice: ListChoice, isBatch: boolean): ListChoice {
  if (!isBatch) return { ...choice, isBatch }
  const filters = { ...choice.filters, orderStatus: 1 }
  if (isSettled(filters)) filters.settlementStatus = ''
  return { tab: choice.tab === 'scheduled' ? 'scheduled' : 'pending', filters, isBatch }
}
