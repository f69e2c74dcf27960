import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, InStore, List, OfMember, PageAnswer, Paged, TimeSpan, Result, Row } from './types'

export interface MemberCard {
  memberCardId: Id
  cardName: string
  cardUrl?: string
  cardStatus: number
  /** 1 runs for a time, 2 holds a number of visits. */
  cardType: number
  shopName: string
  numTimes: Figure
  termOfValidity: string
}
export const queryMembershipCard = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<MemberCard>>>(at`/member/MemberController/queryMembershipCard/${page}/${limit}`, query)
export interface CardWithEntries {
  cardName: string
  cardImg?: string
  cardType: number
  numTimes: Figure
  validTime: string
  storeName: string
  /** The hours in which it opens the gate, or a text when it always does. */
  cardStaggerTimes?: TimeSpan[] | string
  /** One page of its entries. */
  result?: { admission: number; inTime: string }[]
}
export const queryMembershipCardAdmission = (page: number, limit: number, query: { memberCardId: Id }) =>
  get<ApiResponse<CardWithEntries | null>>(
    at`/member/MemberController/queryMembershipCardAdmission/${page}/${limit}`,
    query,
  )
export interface PrivateCourse {
  memberCourseId: Id
  courseName: string
  cardUrl?: string
  courseStatus: number
  /** 1 holds a number of lessons, any other runs for a time. */
  courseType: number
  classNum: Figure
  totalNum: Figure
  /** Days left. */
  validDay?: number
  coachs?: { fullName: string }[]
  shopName: string
  termOfValidity: string
}
export const memberPrivateEducationCardList = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<PrivateCourse>>>(
    at`/member/MemberController/memberPrivateEducationCardList/${page}/${limit}`,
    query,
  )
/** A member's place in a small-group course. */
export interface GroupPlace {
  id: Id
  groupingId: Id
  groupingName: string
  status: number
  storeId: Id
  storeName: string
  num: Figure
  endDay: string
  /** It belongs to a child's or a parent's account. */
  isTrumpet?: boolean
  isTrumpetName?: string
  sysUserHeadImage?: string
}
export const memberGroupingList = (query: Paged & InStore) =>
  post<PageAnswer<GroupPlace>>(at`/member/MemberController/memberGroupingList`, query)

export interface GroupLesson {
  startTime: string
  endTime: string
  weekDay: string
  /** "day|18:30|19:30" */
  weekDayString: string
  sysUserFullName?: string
  sysUserNickName?: string
}
/** The timetable of one member's small-group course. */
export const groupingPlanList = (query: Paged & { storeId: Id; groupingId: Id }) =>
  post<PageAnswer<GroupLesson>>(at`/member/MemberController/groupingPlanList`, query)

export interface GiftCard {
  status: number
  payTime: string
  goodsName: string
  goodsNameList?: string[]
  giveInfo?: { imgUrl?: string; openType: number }
}
export const memberGiftCardList = (query?: Paged & InStore) =>
  post<ApiResponse<List<GiftCard>>>(at`/member/MemberController/basic/memberGiftCardList`, query)

/** What a coupon takes off, and under which terms. */
export interface CouponTerms {
  /** 1 an amount, any other a share of the price. */
  type: number
  /** Yuan, or ten times the share that remains to be paid: 85 is 8.5折. */
  reducePrice?: Figure
  /** Valid from this price on. */
  fullPrice?: Figure
  rule?: string
}
export interface HeldCoupon {
  status: number
  getTime: string
  couponName: string
  startTime: string
  endTime: string
  couponInfo?: CouponTerms
}
export const memberCouponList = (query?: Paged & InStore) =>
  post<ApiResponse<List<HeldCoupon>>>(at`/member/MemberController/basic/memberCouponList`, query)

export interface Points {
  totalNum: number
  consumeNum: number
  expireNum: number
  num: number
}
export const memberIntegralInfo = (query: OfMember & Partial<Paged> & { storeId?: Id }) =>
  get<ApiResponse<Points>>(at`/member/MemberController/basic/memberIntegralInfo/${query.memberId}`, query)

// For whoever relies on this name: nothing calls it now.
export const memberPrivateEducationCardInfo = (page: number, limit: number, query: Row) =>
  get(at`/member/MemberController/memberPrivateEducationCardInfo/${page}/${limit}`, query)
