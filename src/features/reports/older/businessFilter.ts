import type { Id } from '@/api/types'
import { type DaysOrMonths, thisWeek } from '@/shared/reports/olderFilter'

export interface BusinessFilter extends DaysOrMonths {
  /** Stands before the period, until one is chosen by hand. */
  thisDate: string
  /** Codes of these older pages' own, one of which stands for several; none for all. */
  types: readonly Id[]
  users: readonly Id[]
}

export const everything = (thisDate: string): BusinessFilter => ({ thisDate, ...thisWeek(), types: [], users: [] })
