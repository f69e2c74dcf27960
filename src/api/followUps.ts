/*
 * Posts the queries behind the follow-up of body tests and types their answers; nothing is kept
 * between calls. The way leads from totals for each staff member to the records, and from a record
 * to its detail or its new status. A member's AI body tests are a second branch: the list gives
 * the `aiBodyTestId` with which one test's data is fetched.
 */
import { at, post, type ApiResponse } from './request'
import type { Figure, Id, List, Paged, TimeSpan } from './types'

export interface FollowTotals {
  sysUserId: Id
  sysUserName: string
  notFollowCount: number
  followedCount: number
  boughtCourseCount: number
  notBoughtCourseCount: number
}
/**
 * The query has pages, but `info` is typed as a bare array, not the `List` that the records come
 * in. `status` admits no value but "loading".
 */
export const AiFollowList = (query: Paged & TimeSpan & { storeId: Id; keyWord: string; status: 'loading' }) =>
  post<ApiResponse<FollowTotals[]>>(at`/member/memberBodyTest/storeStaffFollowStats`, query)

export interface FollowQuery extends Paged, TimeSpan {
  /** Whose records; without one the back end decides. */
  sysUserId?: Id
  followStatus?: number
  keyWord: string
  memberType?: number
}
export interface FollowRecord {
  followId: Id
  memberId: Id
  /** 1 to 4, which mean something else than in the member's own record. */
  memberType: number
  memberName: string
  sex: number | string
  age: Figure
  mobile: string
  headImage: string
  followCreateTime: string
  aiGenerateCount: number
  postureAssess?: string
  height?: Figure
  weight?: Figure
  bmi?: Figure
  bodyTestTime?: string
  /**
   * Number or text, so convert it before comparing: "1" === 1 is false. The filter in
   * `FollowQuery` takes numbers only.
   */
  followStatus: number | string
  failReason?: string | null
  target: Figure
  normalCourseCount: number
}
export const aiBodyTestFollowList = (query: FollowQuery) =>
  post<ApiResponse<List<FollowRecord>>>(at`/member/memberBodyTest/aiBodyTestFollowList`, query)
/** Type 1 followed up, 2 not bought, with the reason. */
export const updateFollowStatus = (body: { followId: Id; operateType: 1 | 2; failReason?: string }) =>
  post(at`/member/memberBodyTest/updateFollowStatus`, body)

export interface FollowDetail {
  sourceStr: string
  phone: string
  fsaleName: string
  target: Figure
  fcoachName: string
  consumption: Figure | null
  followStatus: number | string
}
/**
 * Needs both ids of one record: its `memberId`, and its `followId` under the name
 * `followRecordId`.
 */
export const aiBodyTestFollowDetail = (query: { memberId: Id; followRecordId: Id }) =>
  post<ApiResponse<FollowDetail>>(at`/member/memberBodyTest/aiBodyTestFollowDetail`, query)

/**
 * The texts may be null as well as absent, so a check against `undefined` alone is not enough.
 */
export interface AiBodyTest {
  aiBodyTestId: Id
  lastBodyTestId: Id
  trainExp?: string | null
  target?: string | null
  createTime?: string | null
}
export const aiBodyTestList = (query: { memberId: Id }) =>
  post<ApiResponse<AiBodyTest[]>>(at`/member/memberBodyTest/aiBodyTestList`, query)

export interface AiBodyTestDetail {
  /** The target is a body type followed by "身材", `aiResult` JSON text as the AI wrote it. */
  aiBodyTestData?: { trainExp?: string | null; target?: string | null; aiResult?: string | null }
  /**
   * Either half of the answer can be absent without the other, so check each before reading its
   * fields.
   */
  lastBodyTestData?: { postureAssessLevel?: Figure; height?: Figure; weight?: Figure; bmi?: Figure }
}
export const aiBodyTestDataDetail = (query: { aiBodyTestId: Id }) =>
  post<ApiResponse<AiBodyTestDetail>>(at`/member/memberBodyTest/aiBodyTestDataDetail`, query)
