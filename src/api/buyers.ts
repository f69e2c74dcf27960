/*
 * Finds who an order can be for: a member, somebody on that member's account, or a company. The
 * family search needs the `memberId` of a member chosen before.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id, Named, PageAnswer } from './types'

export interface Buyer {
  id: Id
  fullName: string
  nickName: string
  mobile: string
  headImage: string
  sex?: number
  idCard?: string
}
export const buyByMember = (query: { keyWord?: string }) =>
  get<ApiResponse<Buyer[]>>(at`/staff/order/buyByMember`, query)

/** Trains on a member's account. */
export type FamilyMember = Named & { faceUrl: string }
export const buyByFamily = (query: { memberId: Id; keyWord?: string }) =>
  post<PageAnswer<FamilyMember>>(at`/grouping/groupingInfo/groupingMemberTrumpetList`, query)

/**
 * A number may stand in any of three optional fields, or in none.
 */
export interface EnterpriseBuyer {
  enterpriseId: Id
  enterpriseName: string
  memberId: Id
  memberName: string
  memberMobile?: string
  mobile?: string
  phone?: string
}
export const enterpriseBuyerList = () => post<ApiResponse<EnterpriseBuyer[]>>(at`/staff/order/enterpriseBuyerList`)
