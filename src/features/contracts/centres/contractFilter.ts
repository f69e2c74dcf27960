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
  /** Days without a time. An empty one sets no limit. */
  startDate: string
  endDate: string
  approvalStatus: (typeof CONTRACT_APPROVAL_STATUSES)[number]['value']
}

export function defaultContractFilters(date?: DateLike): ContractFilters {
  const { startDay, endDay } = getMonthStartEnd(date)
  return { keyword: '', startDate: startDay, endDate: endDay, approvalStatus: '' }
}

/** The filters as the back end expects them. Throws an error whose text is shown to the person. */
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

/** The period that the chosen days make up, also when they were picked one by one. */
export const periodNameOf = ({ startDate, endDate }: ContractFilters) =>
  (Object.keys(filterPeriods) as FilterPeriod[]).find((name) => {
    const { start, end } = filterPeriods[name]()
    return start === startDate && end === endDate
  })
