import { at, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { Row } from './types'

type ActivityTicket = { id: Id; activityId: Id; memberId: Id }
export type ActivityRecord = Row & {
  /** 0: the ticket may be confirmed. */
  code: number
  msg: string
  /** The answers of the sign-up form, as JSON text. */
  extraContent?: string
}
export const scanMemberActivityRecord = (body: ActivityTicket) =>
  post<ApiResponse<ActivityRecord>>(at`/member/memberActivityRecord/scanMemberActivityRecord`, body)
export const confirmMemberActivityRecord = (body: ActivityTicket) =>
  post(at`/member/memberActivityRecord/confirmMemberActivityRecord`, body)
