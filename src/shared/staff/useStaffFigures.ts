/*
 * Binds a staff report's filter to its request: useFigures holds the filter and calls back with
 * it, and the callback turns it into store, time span and person for the caller's `load`.
 */
import type { Id, Paged, TimeSpan as Sent, SysUser } from '@/api/types'
import { useFigures } from '@/shared/composables/useFigures'
import { endOfDay } from '@/shared/lib/dates'
import { type Period, reportPeriods, type ReportPreset } from '@/shared/lib/periods'
import { currentStoreId } from '@/shared/session/current'
import { seesOwnDataOnly } from '@/shared/session/rights'

export interface StaffFilter {
  period: Period
  preset: ReportPreset
  /** Undefined for everybody. */
  person?: SysUser
}
export interface StaffAnswer<Row> {
  people: readonly Row[]
  totals?: Partial<Row>
}
export type StaffAsked = Paged & Sent & { storeId: Id; sysUserIds?: Id[] }

/** The figures for a StaffReport. `more` holds further filters. People who only see their own data get no figures. */
export function useStaffFigures<Row, More extends object = object>(
  load: (asked: StaffAsked, filter: StaffFilter & More) => Promise<StaffAnswer<Row>>,
  more: More = {} as More,
) {
  // `more` is spread last, so it can replace the default period and preset.
  const first: StaffFilter & More = { period: reportPeriods.今天(), preset: '今天', ...more }
  // Read once per call; a later change of rights does not reach figures already set up.
  const seesOthers = !seesOwnDataOnly()
  return useFigures(
    first,
    async (filter) => {
      const { period, person } = filter
      // The end moves to the end of its day so that the last day counts in full. One page of up to
      // 9999 rows is requested, with no further pages.
      const asked = {
        storeId: currentStoreId(),
        startTime: period.start,
        endTime: endOfDay(period.end),
        sysUserIds: person && [person.id],
        page: 1,
        limit: 9999,
      }
      // For undefined, `load` is not called at all.
      return seesOthers ? load(asked, filter) : undefined
    },
    { waiting: '加载中...' },
  )
}
