/*
 * Asks how far a class has been signed in and sends the coach's signature for it. Group classes
 * and small groups have separate endpoints and separate ids, `groupClassId` or `groupClassPlanId`
 * for the former and `groupingPlanId` for the latter.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id } from './types'

export interface GroupClassState {
  groupCourseName: string
  sysUserName: string
  startTime: string
  storeName: string
  isSign: unknown
}
export const groupClassPlanInfoStatus = (query: { groupClassPlanId: Id }) =>
  get<ApiResponse<GroupClassState>>(at`/staff/appointmentInfoController/groupClassPlanInfoStatus`, query)
/** The coach signs a group class in with a photo of it. */
export const teamCourseSign = (body: { url: string; groupClassId: Id }) =>
  post(at`/staff/appointmentInfoController/doSigningVerification`, body)

export const isSignMemberGrouping = (query: { groupingPlanId: Id }) =>
  post<ApiResponse<{ isAuthority: boolean; coachIsSigned: number }>>(
    at`/grouping/groupingInfo/isSignMemberGrouping`,
    query,
  )
/**
 * `url` may be left out here; `signGroupingAddUrl` sends one for the same plan by itself, where it
 * is required and called `signedUrl`.
 */
export const signGrouping = (body: { url?: string; groupingPlanId: Id }) =>
  post(at`/grouping/groupingInfo/signGrouping`, body)
export const signGroupingAddUrl = (body: { signedUrl: string; groupingPlanId: Id }) =>
  post(at`/grouping/groupingInfo/signGroupingAddUrl`, body)
