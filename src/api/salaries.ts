import { at, post, type ApiResponse } from './request'
import type { Figure, Id, List, Paged, TimeSpan, Row } from './types'

export interface StoreSalary {
  storeId: Id
  storeName: string
  moneyList: { name: string; money: Figure }[]
}
export const mySalaryList = (query: { sysUserId: Id; month: string }) =>
  post<ApiResponse<List<StoreSalary> & { mySalary: unknown }>>(at`/staff/salary/mySalaryList`, query)

/** What somebody earned by one rule. */
export interface SalaryItem {
  /** 1 a fixed amount. */
  type: number | string
  title: string
  achieve: Figure
  /** Either unit may say by "%s" where its number stands. */
  achieveUnit: string
  rule: Figure
  ruleUnit: string
  money: Figure
}
export interface SalaryDetail {
  salaryInfo?: SalaryItem[]
  expenseList?: Expense[]
  /** Only for those who may see what the store earns. */
  operationReport?: Record<string, Figure>
}
export const mySalaryDetail = (query: { storeId: Id; month: string; sysUserId: Id }) =>
  post<ApiResponse<SalaryDetail>>(at`/staff/salary/mySalaryDetail`, query)

export interface Commission {
  typeName: string
  setMoney: Figure
  /** 1 yuan, 2 per cent. */
  unit: number
  money: Figure
}
export const saleReportList = (query: Paged & TimeSpan & { storeId: Id }) =>
  post<ApiResponse<{ salaryTemplateSetList: Commission[] }>>(at`/staff/salary/reportList`, query)

export type Expense = { title: string; totalMoney: Figure }
export const saleExpenseList = (query: Paged & { eStartTime: string; eEndTime: string; storeId: Id }) =>
  post<ApiResponse<{ page: List<Expense>; num: number; totalSum: Figure }>>(at`/staff/salary/expenseList`, query)

export interface StaffSalary {
  name: string
  achievementNum?: Figure
  salaryNum?: Figure
  bonusNum?: Figure
  /** In percent of what the person sold. */
  presentNum?: Figure
  detailList?: SalaryItem[]
}
export const salaryReport = (query: Paged & { storeId: Id; month: string }) =>
  post<ApiResponse<{ page?: List<StaffSalary>; mySalary?: Figure }>>(at`/staff/salary/salaryReport`, query)

// For whoever relies on this name: nothing calls it now.
export const legacySalaryMonthData = (query: Row) => post(at`/legacyReferenceInfo/legacySalaryMonthData`, query)
