import { at, post } from './request'
import type { Figure, Id, PageAnswer, Paged, TimeSpan } from './types'

export interface CollectionOrder {
  id: Id
  orderSn: string
  goodsName: string
  goodsType: number
  totalPrice: Figure
  payPrice: Figure
  payTime: string
  /** 1 open, 2 completed, 3 cancelled, 4 refunded. */
  orderStatus: 1 | 2 | 3 | 4
  /** 1 nothing paid yet, 3 a part. */
  payStatus: number
}
export interface CollectionRecord {
  id: Id
  orderId: Id
  orderPayDetailId: Id
  orderInfo?: CollectionOrder | null
  memberName: string
  payWay: number
  payWayName: string
  /** What this record received; without it the order's `payPrice` counts. */
  historicalPaidAmount?: Figure | null
  remark: string
  /** 0 waits for a contract; money that has not come yet has none. */
  bindStatus?: number
  canSplit?: boolean
  cardSnapshot?: unknown
  /** Seconds left to pay. */
  difference?: number
  payQrCode?: string
  memberContractId?: Id
  approvalStatus?: number
}
export interface CollectionQuery extends Paged, Partial<TimeSpan> {
  brandId: Id
  keyword: string
  /** True: only records without a contract. */
  isBind?: boolean | null
}
export const openOrderHistory = (query: CollectionQuery) =>
  post<PageAnswer<CollectionRecord>>(at`/staff/sysUserInvoicing/list`, query)
export const splitHistoryOrder = (body: { invoicingLogId: Id; splitAmounts: string[] }) =>
  post(at`/staff/sysUserInvoicing/splitHistoryOrder`, body)
