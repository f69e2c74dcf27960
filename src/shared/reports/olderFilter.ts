import type { Id } from '@/api/types'
import { endOfDay, getDate, weekDate1 } from '@/shared/lib/dates'
import { daysOfMonths } from '@/shared/lib/periods'

/** A period, chosen by days or by months. */
export interface DaysOrMonths {
  /** Whether `startTime` and `endTime` are days or months. */
  fields: 'day' | 'month'
  startTime: string
  endTime: string
}

/** This week from Monday to Sunday. */
export function thisWeek(): DaysOrMonths {
  const days = weekDate1(getDate())
  return { fields: 'day', startTime: days[0], endTime: days[6] }
}
export const thisMonth = (): DaysOrMonths => ({
  fields: 'month',
  startTime: getDate().slice(0, 7),
  endTime: getDate().slice(0, 7),
})

/** The period's first and last day. */
export function daysOf({ fields, startTime, endTime }: DaysOrMonths) {
  const chosen = { start: startTime, end: endTime }
  return fields === 'day' ? chosen : daysOfMonths(chosen)
}
export function periodSent(chosen: DaysOrMonths) {
  const { start, end } = daysOf(chosen)
  return { startTime: start, endTime: endOfDay(end) }
}

export const idsSent = (ids: readonly Id[]) => ids.join(',') || undefined

/** The choice after a tap. 0 is "全部" and clears it. The last one that is chosen cannot be taken away. */
export function toggled(chosen: readonly Id[], tapped: Id): readonly Id[] {
  if (tapped === 0) return []
  if (!chosen.includes(tapped)) return [...chosen, tapped]
  return chosen.length > 1 ? chosen.filter((one) => one !== tapped) : chosen
}
