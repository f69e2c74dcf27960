/*
 * Typed requests for what a member has bought, attended and answered, with the row shapes they
 * return. Orders, class records and entries are read by GET with page and limit in the path and
 * the member in the query; small-group lessons and body tests are read by POST with the paging
 * inside the body. Nothing is kept between calls, so a caller holds its own page number and passes
 * the filter again for each page.
 */
import type { BodyTest } from './bodyTests'
import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, InStore, List, OfMember, PageAnswer, Paged, Result, Row } from './types'

/** A sold order line, in short. */
export interface OrderLine {
  orderDetailId: Id
  goodsType: number
  goodsTypeName: string
  goodsName: string
  payTime: string
  /**
   * Either one name or a list of them, so test with `Array.isArray` before joining; `OrderDetail`
   * has only the list, and may leave it out.
   */
  salesName: string | string[]
  price: Figure
  /**
   * Taken from `OrderDetail` by lookup, so a status code added there is accepted here too.
   */
  orderStatus: OrderDetail['orderStatus']
}
/**
 * Page 2 with limit 20 gives a path ending in `/2/20`; swapping the two numbers still compiles.
 */
export const memberQueryOrderList = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<OrderLine>>>(at`/member/MemberController/memberQueryOrderList/${page}/${limit}`, query)
/** A sold order line, whole. */
export interface OrderDetail {
  orderDetailId: Id
  detailSn: string
  memberName: string
  mobile?: string
  faceUrl?: string
  headImg?: string
  /** 1 created, 2 completed, 3 cancelled, 4 refunded, 5 deposit paid. */
  orderStatus: 1 | 2 | 3 | 4 | 5
  goodsName: string
  goodsType: number
  price: Figure
  payPrice: Figure
  /** 1 a full-reduction discount, 2 a coupon, 3 a deposit set off. */
  orderCouponList?: { sourceType: number; price: Figure }[]
  repairPrice?: Figure
  refundPrice?: Figure
  refundTime?: string
  payWay: string
  createTime: string
  payTime: string
  salesName?: string[]
  buyMsg?: string
  member?: Row
}
/**
 * Looks up one line by its `orderDetailId`, not by member. `info` may be null, so check it before
 * reading fields.
 */
export const memberQueryOrderInfo = (query: { orderDetailId: Id }) =>
  get<ApiResponse<OrderDetail | null>>(at`/member/MemberController/memberQueryOrderInfo`, query)

export interface ClassRecord {
  startTime: string
  endTime: string
  courseName: string
  coachName: string
  shopName: string
  signStatus: number
}
/** Course type 1 private, 2 group. */
export const queryClassRecord = (page: number, limit: number, query: OfMember & { courseType: number }) =>
  get<ApiResponse<Result<ClassRecord>>>(at`/member/MemberController/queryClassRecord/${page}/${limit}`, query)

export interface GroupClassRecord {
  classTime: string
  /** 1 a regular lesson, any other makes up for a missed one. */
  type: number
  memberGroupingName: string
  sysUserNickName: string
  storeName: string
  signStatus: number
}
export const memberGroupingAppointmentByMemberList = (query: Paged & InStore) =>
  post<PageAnswer<GroupClassRecord>>(at`/member/MemberController/memberGroupingAppointmentByMemberList`, query)

export interface EntryRecord {
  /** 1 in, 2 out. */
  type: number
  time: string
  cardName?: string
  shopName: string
}
export const admissionRecord = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<EntryRecord>>>(at`/member/MemberController/admissionRecord/${page}/${limit}`, query)
export interface QuestionnaireAnswer {
  qid: Id
  title: string
  /**
   * Both this and `text` may be missing, so a renderer has to cope with an answer that has
   * neither.
   */
  options?: { name: string; text?: string }[]
  text?: string
}
export interface Questionnaire {
  id: Id
  questionnaireTitle?: string
  submitTime: string
  /** 1 a scanned code, 2 a forwarded card. */
  channel: number
  staffName?: string
  bindSaleName?: string
  bindCoachName?: string
  answers?: QuestionnaireAnswer[]
}
/**
 * Takes no page or limit: the answer is one plain array, or null.
 */
export const memberQuestionnaireAnswers = (query: OfMember) =>
  get<ApiResponse<Questionnaire[] | null>>(at`/staff/questionnaire/memberAnswers`, query)
export const memberBodyTestPage = (query?: Paged & OfMember) =>
  post<ApiResponse<List<BodyTest>>>(at`/member/MemberController/basic/memberBodyTestPage`, query)
