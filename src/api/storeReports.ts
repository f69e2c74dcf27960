import { at, get, type ApiResponse } from './request'
import type { Figure, Id, Row } from './types'

export interface StoreReportQuery {
  startDate: string
  endDate: string
  type: number | string
  compareType: number | string
}
/** Amounts of a store by field: net, actual and refunded ones of every kind of sales. */
export type StoreAmounts = Record<string, Figure | null | undefined>
export interface StoreAchievementRow {
  storeId: Id
  storeName: string
  last?: StoreAmounts | null
  [amount: string]: Figure | StoreAmounts | null | undefined
}
/** The rows stand under `r1`, not under the answer's own `info`. */
export const StoreAchievement = (query: StoreReportQuery) =>
  get<ApiResponse & { r1?: { info?: StoreAchievementRow[] } }>(at`/staff/StaffController/shopAchievement`, query)

// For whoever relies on these names: nothing calls them now.
export const homeBusinessData = (query: Row) => get(at`/staff/appointmentInfoController/businessData`, query)
export const homeCustomerData = (query: Row) => get(at`/staff/appointmentInfoController/customerData`, query)
export const homeShopData = (query: Row) => get(at`/staff/appointmentInfoController/shopData`, query)
