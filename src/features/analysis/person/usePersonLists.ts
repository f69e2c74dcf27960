/*
 * Builds the requests behind each tab of a person's page from that person's entry and the page's
 * query. Orders come page by page, goods come in one request that depends on the chosen kind, and
 * the remaining tabs have a member list each. Nothing loads by itself: the caller opens a tab
 * through start, and chooseGoods asks again for the goods.
 */
import { computed, ref } from 'vue'
import { newMemberList, type SoldGoods } from '@/api/memberLists'
import { querySalesInfoList } from '@/api/salesReports'
import { usePagedList } from '@/shared/composables/usePagedList'
import { endOfDay } from '@/shared/lib/dates'
import { reportFilter, seesSalesOf } from '@/shared/reports/reportFilter'
import type { PersonQuery } from '../pages'
import type { persons } from './persons'

type Query = Partial<PersonQuery> & { courseType?: string }

/** The lists of one salesperson or coach, by tab. Each is asked for when its tab is opened. */
export function usePersonLists({ position, tabs, goods }: (typeof persons)[string], query: Query) {
  const { sysUserId, startTime = '', endTime = '', storeId2 } = query

  const hasOrders = seesSalesOf(sysUserId)
  const filter = { ...reportFilter({ start: startTime, end: endTime }, undefined, sysUserId), isIndividual: 1 as const }
  const orders = usePagedList((page, limit) => querySalesInfoList(page, limit, filter), { starts: false })
  /** Loads the next page of orders, or the one that has failed. */
  function readOn() {
    if (!hasOrders) return
    // Before the first answer there is no page to follow, so this loads from the start. A failed
    // request is repeated, so that its page is not skipped.
    if (!orders.answer && orders.status !== 'failed') return orders.reload()
    return orders.status === 'failed' ? orders.retry() : orders.next()
  }

  const of = { params: {}, sysUserId, position }
  // Places 0 and 1 get a list too, although start never loads those; this way a tab's place is
  // also its index here.
  const members = tabs.map(({ kind: type }) =>
    usePagedList((page, limit) => newMemberList({ page, limit, ...of, type }), { starts: false }),
  )

  // Anything but '1' in the query, or nothing at all, leaves the first kind of goods chosen.
  const goodsPlace = ref(query.courseType === '1' ? 1 : 0)
  const goodsKind = computed(() => goods[goodsPlace.value])
  const sold = usePagedList(
    () =>
      newMemberList<SoldGoods>({
        page: 1,
        limit: -1,
        ...of,
        ...goodsKind.value.sent,
        type: tabs[1].kind,
        storeId2: storeId2 || undefined,
        startTime: `${startTime} 00:00:00`,
        endTime: endOfDay(endTime),
      }),
    { limit: Infinity, starts: false },
  )
  function chooseGoods(place: number) {
    // The place has to change before the load, because the request reads goodsKind at the moment
    // it is sent.
    goodsPlace.value = place
    return sold.clearAndLoad()
  }

  return {
    hasOrders,
    orders,
    sold,
    members,
    goodsPlace,
    goodsKind,
    chooseGoods,
    start(place: number) {
      if (place === 0) return readOn()
      return place === 1 ? sold.clearAndLoad() : members[place].reload()
    },
  }
}
