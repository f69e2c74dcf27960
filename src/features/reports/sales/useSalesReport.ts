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

/** Its sums, or what the single people add up to where they are missing. */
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

/** The report's filters, and what it lists for them below its two tabs: sales, by person or one's own, and refunds. */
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
  /** By tab: it has been asked for what is chosen now. */
  const isAsked = shallowReactive([true, false])
  /** What is listed are the refunds of the present choice. */
  const areRefundsCurrent = ref(false)
  watch(
    () => refunds.answer,
    // a failure takes the answer away, and the sales go on telling how many there are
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
    /** The tab in sight follows at once, the other one when it is chosen. */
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
    /** Undefined until somebody has counted them for what is chosen now. */
    refundCount: computed(() => {
      if (isAsked[1] && areRefundsCurrent.value) return refunds.answer?.info?.refundCount
      if (!isAsked[0] || (own?.sums ?? team)?.isOutdated) return undefined
      return own ? own.sums.info?.refundCount : totals.value.refundCount
    }),
  }
}
