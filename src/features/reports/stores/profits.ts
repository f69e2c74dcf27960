import type { MonthlyProfit, Profit, Profits } from '@/api/profits'
import type { Figure, Id } from '@/api/types'
import { amountOf, cut, exact } from '@/shared/lib/money'

export const figures = [
  { key: 'income', label: '营业收入', detail: 1 },
  { key: 'expense', label: '营业支出', detail: 2 },
  { key: 'balanceAmount', label: '营业利润' },
  { key: 'companyRetained', label: '公司留存' },
  { key: 'storeRetained', label: '门店留存', detail: 3 },
  { key: 'bonusTotal', label: '门店分红', detail: 4 },
] as const
export type ProfitKey = (typeof figures)[number]['key']
/** The details that can be unfolded: income, expenses, what the store keeps, bonuses. */
export type DetailType = 1 | 2 | 3 | 4

const ALL_STORES = -1
type Amounts = Partial<Record<ProfitKey, Figure>>
export interface StoreProfit extends Amounts {
  storeId: Id
  storeName: string
  /** Only for all stores together: the months of each, to be ranked. */
  months?: MonthlyProfit[]
}

/** Adds figures up, and cuts each step to whole cents. */
const sumOf = (rows: Profit[]): Amounts =>
  Object.fromEntries(
    figures.map(({ key }) => [key, rows.reduce((sum, row) => cut(sum.plus(amountOf(row[key]))), exact(0)).toNumber()]),
  )

const together = (rows: Profit[]): StoreProfit => ({ storeId: ALL_STORES, storeName: '全部门店', ...sumOf(rows) })

export function profitReport({ allList, sumList, lastSumList }: Profits) {
  const [months, last] = [allList ?? [], lastSumList ?? []]
  const before = [together(last), ...last]
  return {
    stores: [{ ...together(months), months }, ...(sumList ?? [])] as StoreProfit[],
    /** The figures of the period before, by store id. */
    before: new Map<string, Amounts>(before.map((row) => [String(row.storeId), row])),
  }
}

/** The months of all stores, the best first. */
export const ranking = (months: MonthlyProfit[], key: ProfitKey) =>
  months
    .map((row) => ({ title: `${row.month?.slice(0, 7) ?? ''}-${row.storeName || '--'}`, money: row[key] ?? 0 }))
    .sort((one, other) => amountOf(other.money).cmp(amountOf(one.money)))

/** The kinds of sales: their fields in the detail, and their names. */
export const incomeKinds = [
  ['cardInCome', '会籍'],
  ['courseInCome', '私教'],
  ['swimCome', '泳池'],
  ['groupingInCome', '私教小团体'],
  ['courtInCome', '球场'],
  ['waterBarInCome', '水吧'],
  ['otherInCome', '其他'],
] as const
