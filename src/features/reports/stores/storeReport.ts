import type { StoreAchievementRow, StoreAmounts } from '@/api/storeReports'
import { amountOf } from '@/shared/lib/money'
import { addExact, formatCompact, formatRefundMoney, formatSignedMoney, roundTwo } from '../reportMoney'

/** How the period was chosen. For a day, a month or a year the back end also sends the period before. */
export const DAY = 1
export const MONTH = 2
export const YEAR = 3
export const DAYS = 0
/** A range of months, of which the first or the last was chosen latest. */
export const FROM_MONTH = -1
export const TO_MONTH = -2
export type PeriodMode = 1 | 2 | 3 | 0 | -1 | -2

const words: Partial<Record<PeriodMode, { now: string; before: string; target: string }>> = {
  [DAY]: { now: '当日', before: '昨天', target: '当前' },
  [MONTH]: { now: '当月', before: '上月', target: '本月' },
  [YEAR]: { now: '本年', before: '去年', target: '本年' },
}
export const periodWords = (mode: PeriodMode) => words[mode] ?? { now: '本期', before: '', target: '当前' }
export const isOfDays = (mode: PeriodMode) => mode === DAY || mode === DAYS

/** The kinds of sales, with their fields for the net, the actual and the refunded amount. */
export const kinds = [
  { name: '会籍', net: 'cardInCome', actual: 'actualCardInCome', refund: 'refundCardInCome' },
  { name: '私教', net: 'courseInCome', actual: 'actualCourseInCome', refund: 'refundCourseInCome' },
  { name: '泳池', net: 'swimCome', actual: 'actualSwimCome', refund: 'refundSwimCome' },
  { name: '球场', net: 'courtInCome', actual: 'actualCourtInCome', refund: 'refundCourtInCome' },
  { name: '私教小团体', net: 'groupingInCome', actual: 'actualGroupingInCome', refund: 'refundGroupingInCome' },
  { name: '水吧', net: 'waterBarInCome', actual: 'actualWaterBarInCome', refund: 'refundWaterBarInCome' },
  { name: '其它', net: 'otherInCome', actual: 'actualOtherInCome', refund: 'refundOtherInCome' },
] as const
const total = { net: 'totalSum', actual: 'actualTotalSum', refund: 'refundTotalSum' } as const
const amountKeys = [total, ...kinds].flatMap(({ net, actual, refund }) => [net, actual, refund])

export const modes = [
  { value: 'net', text: '净业绩' },
  { value: 'actual', text: '实际业绩' },
  { value: 'refund', text: '退款金额' },
  { value: 'table', text: '明细表' },
] as const
export type CardMode = (typeof modes)[number]['value']

const ALL_STORES = 9999
type Amounts = Record<(typeof amountKeys)[number], number>
export interface StoreFigures extends Amounts {
  storeId: string | number
  storeName: string
  accumulateSum: number
  target: number
  lastTarget: number
  /** The amounts of the period before. */
  last?: Amounts
}

const rounded = (amounts: StoreAmounts) =>
  Object.fromEntries(amountKeys.map((key) => [key, roundTwo(amounts[key])])) as Amounts

/** Adds the rows up, amount by amount. */
const sumOf = <Key extends string>(rows: readonly Record<Key, number>[], keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, rows.reduce((sum, row) => addExact(sum, row[key]), 0)])) as Record<
    Key,
    number
  >

/** The figures of each store, with those of all stores together in front. */
export function storeFigures(answer: readonly StoreAchievementRow[]): StoreFigures[] {
  if (!answer.length) return []
  const stores = answer.map(({ storeId, storeName, last, ...others }) => {
    const amounts = others as StoreAmounts
    return {
      storeId,
      storeName,
      accumulateSum: roundTwo(amounts.accumulateSum),
      target: roundTwo(amounts.target),
      lastTarget: roundTwo(amounts.lastTarget),
      ...rounded(amounts),
      last: last ? rounded(last) : undefined,
    }
  })
  const before = stores.flatMap(({ last }) => last ?? [])
  return [
    {
      storeId: ALL_STORES,
      storeName: '全部门店',
      ...sumOf(stores, ['accumulateSum', 'target', 'lastTarget', ...amountKeys]),
      last: before.length ? sumOf(before, amountKeys) : undefined,
    },
    ...stores,
  ]
}

/** How much of the target was reached, in percent. The water bar's sales do not count. */
export const completion = ({ totalSum, waterBarInCome }: Amounts, target: number) =>
  target > 0 ? amountOf(addExact(totalSum, -waterBarInCome)).div(target).times(100).toFixed(1) : '0.0'

/** The figure of one kind of sales: its net, actual or refunded amount. */
export function kindFigure(store: StoreFigures, kind: (typeof kinds)[number], mode: 'net' | 'actual' | 'refund') {
  const [value, before] = [store[kind[mode]], store.last?.[kind[mode]]]
  const isRefund = mode === 'refund'
  return {
    text: isRefund ? formatRefundMoney(value) : formatSignedMoney(value),
    tone: isRefund ? (value > 0 ? 'less' : 'none') : value < 0 ? 'less' : '',
    before: before === undefined ? undefined : formatCompact(before),
    trend: isRefund ? undefined : trendOf(value, before),
  }
}

/** The arrow beside the earlier amount: "up" if that was higher than the present one. */
export function trendOf(now: number, before?: number) {
  if (before === undefined || (!now && !before)) return undefined
  return now < before ? ('up' as const) : ('down' as const)
}
