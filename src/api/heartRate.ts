/*
 * Lists heart rate hubs and activities, creates an activity and starts or ends it, and fetches the
 * codes for one. The activity's `id` from `hActivityList` is what the later calls take as
 * `activityId`: in the path for the two codes, in the body otherwise. Nothing is cached, so a
 * changed status shows only after the list is asked again.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id, List, Paged } from './types'

export interface HeartActivity {
  id: Id
  /** 0 not started, 1 running, 2 ended. */
  activityStatus: number
  startTime: string
  endTime: string
  hubSn: string
}
export const hubList = (query: Paged) =>
  post<ApiResponse<List<{ id: Id; boxSn: string }>>>(at`/member/MemberController/hubList`, query)
export const hActivityList = (query: Paged) =>
  post<ApiResponse<List<HeartActivity>>>(at`/member/MemberController/hActivityList`, query)
/**
 * `hubId` is a hub's `id`, whereas a listed activity names its hub by `hubSn`.
 */
export const saveHactivity = (body: { hubId?: Id }) => post(at`/member/MemberController/saveHactivity`, body)
/** Type 1 starts, 2 ends it. */
export const operateActivity = (body: { type: 1 | 2; activityId: Id }) =>
  post(at`/member/MemberController/operateActivity`, body)
/** The code that links a television to the activity. */
export const getActivityCode = (activityId: Id, query?: object) =>
  get<ApiResponse<string>>(at`/member/MemberController/getActivityCode/${activityId}`, query)
/** A PNG in base64. */
export const genQrCode = (activityId: Id, query?: object) =>
  get<ApiResponse<string>>(at`/member/MemberController/genQrCode/${activityId}`, query)
export const reflashMemberList = (body: { activityId: Id }) =>
  post(at`/member/MemberController/reflashMemberList`, body)
