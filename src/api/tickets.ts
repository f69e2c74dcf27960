import { at, post, type ApiResponse } from './request'
import type { Figure, Id } from './types'

type ActivityTicket = { id: Id; activityId: Id; memberId: Id }
export interface ActivityRecord {
  /** 0: the ticket may be confirmed. */
  code: number
  msg: string
  image?: string
  title?: string
  /** Text with a blank or a "T", or a number. */
  startTime?: string | number
  weekDay?: string
  address?: string
  fullName?: string
  nickName?: string
  mobile?: string
  /** 1 is no member. */
  peopleType?: number | string
  payPrice?: Figure
  createTime?: string
  /** The answers of the sign-up form, as JSON text. */
  extraContent?: string
}
export const scanMemberActivityRecord = (body: ActivityTicket) =>
  post<ApiResponse<ActivityRecord>>(at`/member/memberActivityRecord/scanMemberActivityRecord`, body)
export const confirmMemberActivityRecord = (body: ActivityTicket) =>
  post(at`/member/memberActivityRecord/confirmMemberActivityRecord`, body)
