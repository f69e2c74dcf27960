import type { ContractsQuery } from '@/api/contracts'
import { getMonthStartEnd, type DateLike } from '@/shared/lib/dates'
import { calendarPeriods, type Period, reportPeriods } from '@/shared/lib/periods'

export const CONTRACT_APPROVAL_STATUSES = [
  { value: '', text: '全部' },
  { value: 2, text: '待审批' },
  { value: 1, text: '已通过' },
  { value: 0, text: '已拒绝' },
] as const

export interface ContractFilters {
  keyword: string
  /** Bare days; an empty one leaves that side open. */
  startDate: string
  endDate: string
  approvalStatus: (typeof CONTRACT_APPROVAL_STATUSES)[number]['value']
}

export function defaultContractFilters(date?: DateLike): ContractFilters {
  const { startDay, endDay } = getMonthStartEnd(date)
  return { keyword: '', startDate: startDay, endDate: endDay, approvalStatus: '' }
}

/** What the back end is asked for. Throws in words for the person. */
export function contractFilterQuery({ keyword, startDate, endDate, approvalStatus }: ContractFilters) {
  if (startDate && endDate && startDate > endDate) throw new Error('开始日期不能晚于结束日期')
  const query: Omit<ContractsQuery, 'page' | 'limit'> = {}
  if (keyword.trim()) query.keyword = keyword.trim()
  if (startDate) query.startDate = startDate
  if (endDate) query.endDate = endDate
  if (approvalStatus !== '') query.approvalStatus = approvalStatus
  return query
}

export const filterPeriods = {
  本月: () => calendarPeriods.本月(),
  本年: () => reportPeriods.本年(),
  全部: (): Period => ({ start: '', end: '' }),
}
export type FilterPeriod = keyof typeof filterPeriods

/** Which of them the chosen days are, also when they were chosen one by one. */
export const periodNameOf = ({ startDate, endDate }: ContractFilters) =>
  (Object.keys(filterPeriods) as FilterPeriod[]).find((name) => {
    const { start, end } = filterPeriods[name]()
    return start === startDate && end === endDate
  })
