import { computed, ref, shallowReactive, shallowRef, watch } from 'vue'
import { infoOf } from '@/api/request'
import {
  queryRefundDetailList,
  querySalesInfo,
  querySalesInfoList,
  queryTeammateRecord,
  type TeamSales,
} from '@/api/salesReports'
import type { Id, SysUser } from '@/api/types'
import type { AnyQuery } from '@/platform/pages'
import { useAnswer } from '@/shared/composables/useAnswer'
import { usePagedList } from '@/shared/composables/usePagedList'
import { useWaiting } from '@/shared/composables/useWaiting'
import { type Period, reportPeriods, type ReportPreset } from '@/shared/lib/periods'
import { reportFilter } from '@/shared/reports/reportFilter'
import { currentStoreId } from '@/shared/session/current'
import { seesOwnDataOnly } from '@/shared/session/rights'
import { addExact } from '../reportMoney'

interface Chosen {
  period: Period
  preset?: ReportPreset
  goodsType: Id
  person?: SysUser
}

const presetOf: Record<string, ReportPreset | undefined> = { 1: '今天', 2: '本月', 3: '本年' }

const chosenBy = ({ goodsType, startDay, endDay = '', dateType = '' }: AnyQuery): Chosen =>
  goodsType && startDay
    ? { period: { start: startDay, end: endDay }, preset: presetOf[dateType], goodsType }
    : { period: reportPeriods.今天(), preset: '今天', goodsType: '' }

/** The team's sums. Where the back end sends none, each person's sums are added up. */
export function teamTotals({ summary, records }: Partial<TeamSales> = {}) {
  if (summary) return summary
  const rows = records ?? []
  const count = (field: 'orderCount' | 'refundCount') => rows.reduce((sum, row) => sum + Number(row[field] ?? 0), 0)
  return {
    staffCount: rows.length,
    orderCount: count('orderCount'),
    refundCount: count('refundCount'),
    actualSum: rows.reduce((sum, row) => addExact(sum, row.actualSum ?? row.orderSum), 0),
    refundSum: rows.reduce((sum, row) => addExact(sum, row.refundSum), 0),
    netSum: rows.reduce((sum, row) => addExact(sum, row.orderSum), 0),
  }
}

/** The sales report: its filters, and the lists of its two tabs, sales (by person, or one's own) and refunds. */
export function useSalesReport(query: AnyQuery) {
  const chosen = shallowRef(chosenBy(query))
  const filter = () => {
    const { period, goodsType, person } = chosen.value
    return { storeId: currentStoreId(), ...reportFilter(period, goodsType, person?.id) }
  }

  const masked = useWaiting('加载中...')
  const isOwnOnly = seesOwnDataOnly()
  const own = isOwnOnly
    ? {
        lines: usePagedList((page, limit) => querySalesInfoList(page, limit, filter())),
        sums: useAnswer(() => infoOf(querySalesInfo(filter()))),
      }
    : undefined
  const team = isOwnOnly
    ? undefined
    : usePagedList(() => masked(() => queryTeammateRecord(1, 9999, filter())), { limit: Infinity })
  const refunds = usePagedList(
    (page, limit) => {
      const load = () => queryRefundDetailList(page, limit, filter())
      return page === 1 ? masked(load) : load()
    },
    { starts: false },
  )
  const totals = computed(() => teamTotals(team?.answer?.info ?? undefined))

  const tab = ref(0)
  /** For each tab, whether it has been loaded since the last change of a filter. */
  const isAsked = shallowReactive([true, false])
  /** Whether the listed refunds belong to the filters as they are now. */
  const areRefundsCurrent = ref(false)
  watch(
    () => refunds.answer,
    // after a failure there is no answer, and the number of refunds comes from the sales again
    (answer) => (areRefundsCurrent.value = answer !== undefined),
    { flush: 'sync' },
  )
  function load(place: number) {
    isAsked[place] = true
    if (place) areRefundsCurrent.value = false
    for (const one of place ? [refunds] : [own?.lines, own?.sums, team]) void one?.reloadOrClear()
  }

  return {
    own,
    team,
    refunds,
    totals,
    get chosen() {
      return chosen.value
    },
    /** Changes a filter. The open tab loads at once, the other one when it is opened. */
    choose(change: Partial<Chosen>) {
      chosen.value = { ...chosen.value, ...change }
      isAsked[1 - tab.value] = false
      load(tab.value)
    },
    get tab() {
      return tab.value
    },
    chooseTab(place: number) {
      if (place === tab.value) return
      tab.value = place
      const hasFailed = [own?.lines ?? team, refunds][place]?.status === 'failed'
      if (!isAsked[place] || hasFailed) load(place)
    },
    /** How many refunds there are; undefined while this is not known for the present filters. */
    refundCount: computed(() => {
      if (isAsked[1] && areRefundsCurrent.value) return refunds.answer?.info?.refundCount
      if (!isAsked[0] || (own?.sums ?? team)?.isOutdated) return undefined
      return own ? own.sums.info?.refundCount : totals.value.refundCount
    }),
  }
}
