import { at, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { Figure, List, Paged, Period, Row } from './types'

export interface StoreSalary {
  storeId: Id
  storeName: string
  moneyList: { name: string; money: Figure }[]
}
export const mySalaryList = (query: { sysUserId: Id; month: string }) =>
  post<ApiResponse<List<StoreSalary> & { mySalary: unknown }>>(at`/staff/salary/mySalaryList`, query)
export const mySalaryDetail = (query: { storeId: Id; month: string; sysUserId: Id }) =>
  post<ApiResponse<Row & { salaryInfo: Row }>>(at`/staff/salary/mySalaryDetail`, query)
export const legacySalaryMonthData = (query: Row) => post(at`/legacyReferenceInfo/legacySalaryMonthData`, query)

export interface Commission {
  typeName: string
  setMoney: Figure
  /** 1 yuan, 2 per cent. */
  unit: number
  money: Figure
}
export const saleReportList = (query: Paged & Period & { storeId: Id }) =>
  post<ApiResponse<{ salaryTemplateSetList: Commission[] }>>(at`/staff/salary/reportList`, query)

export type Expense = { title: string; totalMoney: Figure }
export const saleExpenseList = (query: Paged & { eStartTime: string; eEndTime: string; storeId: Id }) =>
  post<ApiResponse<{ page: List<Expense>; num: number; totalSum: Figure }>>(at`/staff/salary/expenseList`, query)
export const salaryReport = (query: Paged & { storeId: Id; month: string }) =>
  post<ApiResponse<{ page: List; mySalary: unknown }>>(at`/staff/salary/salaryReport`, query)
