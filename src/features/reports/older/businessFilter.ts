import type { Id } from '@/api/types'
import { type DaysOrMonths, thisWeek } from '@/shared/reports/olderFilter'

export interface BusinessFilter extends DaysOrMonths {
  /** The name of the period, such as "本周", until days are chosen by hand. */
  thisDate: string
  /** Codes that only these older pages use. One code can stand for several kinds; an empty list means all. */
  types: readonly Id[]
  users: readonly Id[]
}

export const everything = (thisDate: string): BusinessFilter => ({ thisDate, ...thisWeek(), types: [], users: [] })
