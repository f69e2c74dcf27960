/*
 * Answers one GET request that compares the stores open to a login over a period of whole days.
 * For each store the handler calls amounts for the running total, for the period itself and, if a
 * comparison is asked for, for the earlier period. The table `fields` decides which goods kind
 * lands in which three fields of the answer.
 */
import type * as api from '@/api/storeReports'
import dayjs from 'dayjs'
import { storesOf } from '../account/login'
import type { Club, Endpoints } from '../club'
import { yuan } from '../sales/orders'
import { needsQuery, ok, wrongCall } from '../shared/answers'
import { MOMENT } from '../shared/days'
import { incomeOf, refundsOf, reportKinds, sumOf } from './performance'

/** The fields for each kind of goods, which do not follow a common pattern. */
const fields: [kind: number | undefined, net: string, actual: string, refund: string][] = [
  [undefined, 'totalSum', 'actualTotalSum', 'refundTotalSum'],
  [reportKinds.card, 'cardInCome', 'actualCardInCome', 'refundCardInCome'],
  [reportKinds.course, 'courseInCome', 'actualCourseInCome', 'refundCourseInCome'],
  [reportKinds.pool, 'swimCome', 'actualSwimCome', 'refundSwimCome'],
  [reportKinds.court, 'courtInCome', 'actualCourtInCome', 'refundCourtInCome'],
  [reportKinds.smallGroup, 'groupingInCome', 'actualGroupingInCome', 'refundGroupingInCome'],
  [reportKinds.bar, 'waterBarInCome', 'actualWaterBarInCome', 'refundWaterBarInCome'],
  [reportKinds.other, 'otherInCome', 'actualOtherInCome', 'refundOtherInCome'],
]

/**
 * Each row of `fields` yields three name and value pairs, net, paid and refunded, which
 * fromEntries joins into one flat object.
 */
function amounts(club: Club, storeId: number, startTime: string, endTime: string): api.StoreAmounts {
  return Object.fromEntries(
    fields.flatMap(([kind, net, actual, refund]) => {
      // The first row has no kind. Its undefined `kinds` lifts the restriction, which makes it the
      // total over all goods.
      const asked = { startTime, endTime, storeId, kinds: kind ? [kind] : undefined }
      const [paid, back] = [sumOf(incomeOf(club, asked)), sumOf(refundsOf(club, asked))]
      return [
        [net, yuan(paid - back)],
        [actual, yuan(paid)],
        [refund, yuan(back)],
      ]
    }),
  )
}

/** The stores' monthly targets in yuan. The youngest store has none yet. */
const targets: Record<number, number> = { 101: 80_000, 102: 15_000 }

/**
 * A `compareType` outside these keys gives no unit, and the answer then has no `last`.
 */
const units = { 1: 'day', 2: 'month', 3: 'year' } as const

export const behindLogin: Endpoints = (side, club) => {
  side.get('/staff/StaffController/shopAchievement', (c) => {
    const { startDate, endDate, type, compareType } = needsQuery<typeof api.StoreAchievement>(
      c,
      'startDate',
      'endDate',
      'type',
      'compareType',
    )
    if (!/ 00:00:00$/.test(startDate) || !/ 23:59:59$/.test(endDate)) wrongCall('the period has no whole days')
    if (!['0', '1', '2'].includes(type)) wrongCall('type is none of 0, 1 and 2')
    const unit = units[Number(compareType) as keyof typeof units]
    // dayjs keeps to the length of the month: one month before 31 March is the last day of
    // February.
    const before = (time: string) => dayjs(time).subtract(1, unit)
    // Whole months between the two ends, plus the one begun. 1 January to 31 March gives 2 + 1 =
    // 3, a single day gives 1.
    const months = dayjs(endDate).diff(startDate, 'month') + 1
    const info = storesOf(club, c.var.login).map(({ id, name }) => {
      const target = type === '0' ? 0 : (targets[id] ?? 0) * months
      // Stretches the earlier period to the end of its unit: 30 April less a month is 30 March,
      // and endOf makes it 31 March.
      const end = unit && before(endDate).endOf(unit)
      return {
        storeId: id,
        storeName: name,
        accumulateSum: amounts(club, id, '2000', endDate).totalSum,
        target,
        lastTarget: target,
        ...amounts(club, id, startDate, endDate),
        ...(unit && { last: amounts(club, id, before(startDate).format(MOMENT), end.format(MOMENT)) }),
      }
    })
    return ok<typeof api.StoreAchievement>(null, { r1: { info } })
  })
}
