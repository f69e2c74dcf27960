import type { Id } from '@/api/session'
import { getDate, weekDate1 } from '@/shared/lib/dates'
import { daysOfMonths } from '@/shared/lib/periods'

export interface BusinessFilter {
  /** What `startTime` and `endTime` are. */
  fields: 'day' | 'month'
  /** Stands before the period, until one is chosen by hand. */
  thisDate: string
  startTime: string
  endTime: string
  /** Codes of these older pages' own, one of which stands for several; none for all. */
  types: readonly Id[]
  users: readonly Id[]
}

/** Monday to Sunday. */
export function thisWeek() {
  const days = weekDate1(getDate())
  return { startTime: days[0], endTime: days[6] }
}
export const thisMonth = () => ({ startTime: getDate().slice(0, 7), endTime: getDate().slice(0, 7) })

export const everything = (thisDate: string): BusinessFilter => ({
  fields: 'day',
  thisDate,
  ...thisWeek(),
  types: [],
  users: [],
})

export function periodSent({ fields, startTime, endTime }: BusinessFilter) {
  const chosen = { start: startTime, end: endTime }
  const { start, end } = fields === 'day' ? chosen : daysOfMonths(chosen)
  return { startTime: start, endTime: `${end} 23:59:59` }
}

export const idsSent = (ids: readonly Id[]) => ids.join(',') || undefined

/** 0 is "全部", which excludes all others; the last one chosen stays. */
export function toggled(chosen: readonly Id[], tapped: Id): readonly Id[] {
  if (tapped === 0) return []
  if (!chosen.includes(tapped)) return [...chosen, tapped]
  return chosen.length > 1 ? chosen.filter((one) => one !== tapped) : chosen
}
