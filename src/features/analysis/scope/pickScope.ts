import type { Id } from '@/api/types'
import { pick } from '@/platform/pick'

declare module '@/platform/events' {
  interface Events {
    /** Departments and people side by side, in the order in which they were ticked. */
    performManceStaff: { fromPage: string; staffList: Id[] }
  }
}

/** Lets people be picked whose figures a tab shows; undefined when the picker was left without a choice. */
export async function pickScope(fromPage: string) {
  const choice = await pick('performManceStaff', '/pages/home/performanceAnalysis/staffMember', { fromPage })
  return choice?.fromPage === fromPage ? choice.staffList : undefined
}
