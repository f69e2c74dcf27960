/*
 * Lists orders that are paid in part and records further payments, either against an order or
 * against an entry of the invoicing log.
 */
import { at, post, type ApiResponse } from './request'
import type { Figure, Id, List, Paged, TimeSpan } from './types'

export interface PartPaidOrder {
  id: Id
  uname: string
  mobile: string
  goodsName: string
  payTime: string
  totalPrice: Figure
  payPrice: Figure
  remark: string
  /** Missing where it was sold without a contract. */
  memberContractId?: Id
  approvalStatus?: number
}
export const partPayedOrderList = (query: Paged & TimeSpan & { keyword: string; sysUserId?: Id }) =>
  post<ApiResponse<List<PartPaidOrder>>>(at`/staff/order/partPayedOrderList`, query)

export interface OfflinePayment {
  id: Id
  templateId: Id
  remark: string
  payPrice: string
  dealTime: string
  payWayId: Id
  payWayName: string
  storeId: Id
}
export const collectMoney = (body: OfflinePayment) => post(at`/staff/order/collectMoney`, body)

/**
 * Carries no amount, time or way of paying, unlike `OfflinePayment`; the id of the log entry is
 * sent in their place, together with the order's.
 */
export interface RecordPayment {
  id: Id
  orderId: Id
  templateId: Id
  remark: string
  sysUserInvoicingLogId: Id
}
export const collectMoneyBySysUserInvoicingLog = (body: RecordPayment) =>
  post(at`/staff/order/collectMoneyBySysUserInvoicingLog`, body)
