import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, TimeSpan, Records, Result } from './types'

export interface CoachWorkPlan {
  sysUserId: Id
  sysUserName: string
  sysUserHeadImg: string
  workHour: Figure
  times: string[]
  workPlanIds: Id[]
}
export const workPlanList = (page: number, limit: number, query: { targetDay: string }) =>
  get<ApiResponse<Records<CoachWorkPlan>>>(at`/staff/StaffController/sysUserWorkPlanList/${page}/${limit}`, query)

/** One entry a day; status 1 has plans. */
export type WorkPlanDays = ApiResponse<Result<{ status: number }>>
export const sysUserWorkPlanHead = (query: TimeSpan) =>
  get<WorkPlanDays>(at`/staff/StaffController/sysUserWorkPlanHead`, query)
export const oneSysUserWorkPlanHead = (query: TimeSpan & { sysUserId: Id }) =>
  get<WorkPlanDays>(at`/staff/StaffController/oneSysUserWorkPlanHead`, query)

export interface WorkPlanDay {
  username: string
  avatarPath: string
  workHour: Figure
  timeSlot: string[]
  workTime: string[]
}
export const sysUserWorkPlanInfo = (query: { targetDay: string; sysUserId: number }) =>
  get<ApiResponse<WorkPlanDay>>(at`/staff/StaffController/sysUserWorkPlanInfo`, query)

export interface NewWorkPlan {
  storeId: Id
  dateList: { planDate: string; SysUserWorkPlanTimeList: { startDay: string; endDay: string }[] }[]
  sysUserList: Id[]
}
export const addWorkPlan = (body: NewWorkPlan) => post(at`/staff/StaffController/addWorkPlan`, body)
export const delBatchWorkPlan = (body: { workPlanId: Id[] }) => post(at`/staff/StaffController/delBatchWorkPlan`, body)
/** Deletes the one hour that begins at `time`. */
export const delSomeWorkPlan = (body: { storeId: Id; sysUserId: Id; delDate: string; time: string }) =>
  post(at`/staff/StaffController/delSomeWorkPlan`, body)
