import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, List, Named } from './types'

export const orderPayWayList = (page: number, limit: number, query?: object) =>
  get<ApiResponse<List<Named>>>(at`/staff/pcApi/orderPayWayList/${page}/${limit}`, query)
export const dealWayList = (page: number, limit: number, query?: object) =>
  get<ApiResponse<List<Named>>>(at`/staff/pcApi/dealWayList/${page}/${limit}`, query)
/** `info` 1: the brand collects online, in the ways of `onlineList`. */
export const openManagementOnlinePaymentGet = (query: { brandId: Id }) =>
  post<ApiResponse<number | string> & { onlineList?: Named[] }>(at`/common/openManagementOnlinePaymentGet`, query)

export interface GiftDayRule {
  id: Id
  ruleName: string
  /** 1 periodic, 2 fixed, 3 entered by staff, 4 for a referral. */
  ruleType: number
  ruleTypeName: string
  fixedDays: number
  maxEditDays: number
  giftDaysText: string
}
export const giftDayRuleList = (query: { storeId: Id }) =>
  get<ApiResponse<GiftDayRule[]>>(at`/staff/order/giftDayRuleList`, query)

export interface Coupon {
  id: Id
  name: string
  /** 1 takes money off, any other a share of the price. */
  type: number
  reducePrice: Figure
  fullPrice: Figure
  rule: string
  startTime: string
  endTime: string
}
export const memberCanUseCouponList = (query: { goodsType: string; goodsId: Id; memberId: Id }) =>
  post<ApiResponse<Coupon[]>>(at`/common/memberCanUseCouponList`, query)
