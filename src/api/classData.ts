import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { List, Paged, Period, Records, Row } from './types'

export interface ClassDataQuery extends Period {
  courseType?: Id
  sysUserIds?: Id | Id[]
}
export const classData = (query: ClassDataQuery) => get<ApiResponse<Row>>(at`/staff/StaffController/classData`, query)
/** A team's rows come as `records`, one staff member's as `list`. */
export const classDataList = (page: number, limit: number, query: ClassDataQuery) =>
  get<ApiResponse<Partial<Records & List>>>(at`/staff/StaffController/classDataList/${page}/${limit}`, query)
export const sysUserClassDataList = (page: number, limit: number, query: ClassDataQuery) =>
  get<ApiResponse<Records>>(at`/staff/StaffController/sysUserClassDataList/${page}/${limit}`, query)

export interface AttendedQuery extends Paged, Period {
  storeId: Id
  goodType?: number
  sysUserIds?: Id[]
}
/** The first row is the total. */
export const queryAttendClass = (query: AttendedQuery) =>
  post<ApiResponse<List>>(at`/staff/StaffController/queryAttendClass`, query)
export const queryAttendClassList = (query: AttendedQuery) =>
  post<ApiResponse<List>>(at`/staff/StaffController/queryAttendClassList`, query)
export const queryAttendClassDetailList = (query: AttendedQuery & { signStatus?: number }) =>
  post<ApiResponse<List>>(at`/staff/StaffController/queryAttendClassDetailList`, query)
