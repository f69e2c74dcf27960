import { at, get, type ApiResponse } from './request'
import type { Row } from './types'

export const homeBusinessData = (query: Row) => get(at`/staff/appointmentInfoController/businessData`, query)
export const homeCustomerData = (query: Row) => get(at`/staff/appointmentInfoController/customerData`, query)
export const homeShopData = (query: Row) => get(at`/staff/appointmentInfoController/shopData`, query)

export interface StoreReportQuery {
  startDate: string
  endDate: string
  type: number | string
  compareType: number | string
}
/** The rows stand under `r1`, not under the answer's own `info`. */
export const StoreAchievement = (query: StoreReportQuery) =>
  get<ApiResponse & { r1?: { info?: Row[] } }>(at`/staff/StaffController/shopAchievement`, query)
