/*
 * Read-only calls for sales figures: a summary, the single sales, the refunds and the totals of
 * teammates. They share `ReportFilter`, and the three lists put page and limit into the path while
 * the filter goes into the query string. A refusal still resolves, so `info` is to be read through
 * `done` or `infoOf` and not straight from the answer.
 */
import { at, get, type ApiResponse } from './request'
import type { Figure, Id, TimeSpan, Records, Row } from './types'

/**
 * A field left undefined or null is dropped from the query string, and a list is joined by commas:
 * `goodTypes` [1, 2] leaves as "1,2".
 */
export interface ReportFilter extends Partial<TimeSpan> {
  storeId?: Id
  /** 1 for a staff member who sees only own data. */
  isIndividual?: 0 | 1
  thisWeekStartTime?: string
  thisWeekEndTime?: string
  goodTypes?: Id | Id[]
  sysUserIds?: Id | Id[]
  /** Of the older class data: whose lessons are of this kind. */
  courseType?: Id
}

export interface SalesSummary {
  orderCount: number
  refundCount: number
  actualPerformance: Figure
  refundPerformance: Figure
  totalPerformance: Figure
  membershipSum: Figure
  privateEducationSum: Figure
  privateEducationPackageSum: Figure
  otherPerformanceSum: Figure
}
export const querySalesInfo = (query: ReportFilter) =>
  get<ApiResponse<SalesSummary>>(at`/staff/StaffController/querySalesInfo`, query)

/** Of a sale and of its refund. */
interface SoldGoods {
  orderDetailId: Id
  detailSn: string
  goodsType: number
  goodsTypeName: string
  goodName: string
  memberFullName: string
  memberNickName: string
  salesMan: string[]
  /** This staff member's share in percent. */
  myProportion: Figure
}
export interface Sale extends SoldGoods {
  payTime: string
  detailPrice: Figure
  payPrice: Figure
  actualAmount: Figure
  price: Figure
  orderStatus: number
  shopName: string
}
/**
 * Page 2 with a limit of 20 asks for a path ending in `/querySalesInfoList/2/20`.
 */
export const querySalesInfoList = (page: number, limit: number, query: ReportFilter) =>
  get<ApiResponse<Records<Sale>>>(at`/staff/StaffController/querySalesInfoList/${page}/${limit}`, query)

export interface Refund extends SoldGoods {
  refundTime: string
  payWayName: string
  shareRefundPrice: Figure
  refundPrice: Figure
  serviceCharge: Figure
  remark: string
}
/**
 * The totals come in the same answer as the rows, beside them and not inside a row.
 */
export interface Refunds extends Records<Refund> {
  refundCount: number
  refundTotalAmount: Figure
  shareRefundTotalAmount: Figure
}
export const queryRefundDetailList = (page: number, limit: number, query: ReportFilter) =>
  get<ApiResponse<Refunds>>(at`/staff/StaffController/queryRefundDetailList/${page}/${limit}`, query)

interface SalesTotals {
  orderCount: number
  refundCount: number
  actualSum: Figure
  refundSum: Figure
}
export interface TeammateSales extends SalesTotals {
  sysUserId: Id
  sysUserName: string
  deptName: string
  headImage: string
  jobs: Id[]
  orderSum: Figure
  /** Only some older answers have it. */
  orderDetailId?: Id
}
export interface TeamSales extends Records<TeammateSales> {
  /**
   * May be absent, so a reader needs a way to do without it.
   */
  summary?: SalesTotals & { staffCount: number; netSum: Figure }
}
/**
 * The arguments fill the path; `page` and `limit` inside `query` travel separately, in the query
 * string, as do `keyWord` and `keyWork` under the name the caller used.
 */
export const queryTeammateRecord = (
  page: number,
  limit: number,
  query: ReportFilter & { keyWord?: string; keyWork?: string; page?: number; limit?: number; courseType?: Id },
) => get<ApiResponse<TeamSales>>(at`/staff/StaffController/queryTeammateRecord/${page}/${limit}`, query)

// For whoever relies on these names: nothing calls them now.
export const weekSales = (query: Row) => get(at`/staff/StaffController/querySalesPerformance`, query)
export const orderInfo = (query: Row) => get(at`/staff/StaffController/sysUserQueryOrderInfo`, query)
