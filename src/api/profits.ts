/*
 * Typed calls for what stores earn and spend. `optionReport` compares stores over whole months and
 * answers with up to three lists built on the same `Profit` amounts, while `optionDetail` breaks
 * down one store by `type`, over days instead of months.
 */
import { at, post, type ApiResponse } from './request'
import type { Expense } from './salaries'
import type { Figure, Id } from './types'

export interface Profit {
  storeId: Id
  storeName: string
  income: Figure
  expense: Figure
  balanceAmount: Figure
  companyRetained: Figure
  storeRetained: Figure
  bonusTotal: Figure
}
/**
 * Several rows may carry the same `storeId`; only store and month together tell them apart.
 */
export interface MonthlyProfit extends Profit {
  month: string
}
export interface Profits {
  /** By store and month. */
  allList?: MonthlyProfit[] | null
  /** By store. */
  sumList?: Profit[] | null
  /** By store, of the period before. */
  lastSumList?: Profit[] | null
}
export const optionReport = (query: { compareType: number | string; startMonth: string; endMonth: string }) =>
  post<ApiResponse<Profits>>(at`/staff/salary/optionReport`, query)

/**
 * One shape serves all four types, so every field is optional and a reader checks for its own.
 */
export interface ProfitDetail {
  expenseList?: Expense[]
  retainedList?: { month: string; storeRetained: Figure }[]
  presentList?: { name: string; precent: Figure; money: Figure }[]
  cardInCome?: Figure
  courseInCome?: Figure
  swimCome?: Figure
  groupingInCome?: Figure
  courtInCome?: Figure
  waterBarInCome?: Figure
  otherInCome?: Figure
}
/** Type 1 income, in fields of its own, 2 expenses, 3 retained, 4 bonuses. */
export const optionDetail = (query: { storeId: Id; type: number; startDay: string; endDay: string }) =>
  post<ApiResponse<ProfitDetail>>(at`/staff/salary/optionDetail`, query)
