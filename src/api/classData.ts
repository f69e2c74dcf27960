import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, List, Paged, TimeSpan, Records } from './types'

export interface ClassDataQuery extends TimeSpan {
  courseType?: Id
  sysUserIds?: Id | Id[]
}
export interface ClassDataSummary {
  appointmentCount: number
  signSum: Figure
  signedIn: number
  noSignedIn: number
}
export const classData = (query: ClassDataQuery) =>
  get<ApiResponse<ClassDataSummary>>(at`/staff/StaffController/classData`, query)

export interface CoachClasses {
  id?: Id
  sysUserId: Id
  sysUserName: string
  deptName: string
  signSum: Figure
  classNums: number
  signNums: number
  notSignNums: number
}
/** The rows stand there under both names. */
export const classDataList = (page: number, limit: number, query: ClassDataQuery) =>
  get<ApiResponse<Records<CoachClasses> & List<CoachClasses>>>(
    at`/staff/StaffController/classDataList/${page}/${limit}`,
    query,
  )

export interface TaughtClass {
  memberName: string
  signStatus: number
  courseName: string
  coachName: string
  coursePrice: Figure
  startTime: string
  endTime: string
}
export const sysUserClassDataList = (page: number, limit: number, query: ClassDataQuery) =>
  get<ApiResponse<Records<TaughtClass>>>(at`/staff/StaffController/sysUserClassDataList/${page}/${limit}`, query)

export interface AttendedQuery extends Paged, TimeSpan {
  storeId: Id
  goodType?: number
  sysUserIds?: Id[]
}
/** How many lessons were booked, taken and missed, and what those taken are worth in yuan. */
export interface AttendedTotals {
  id: Id
  /** -1 for lessons that are nobody's. */
  sysUserId: Id
  fullName: string
  nickName: string
  deptName: string
  appointment: number
  sign: number
  noSign: number
  price: Figure
}
/** The first row is the total. */
export const queryAttendClass = (query: AttendedQuery) =>
  post<ApiResponse<List<Partial<AttendedTotals>>>>(at`/staff/StaffController/queryAttendClass`, query)
export const queryAttendClassList = (query: AttendedQuery) =>
  post<ApiResponse<List<AttendedTotals>>>(at`/staff/StaffController/queryAttendClassList`, query)

export interface AttendedLesson {
  /** The kind of lesson, by the codes of `goodType`. */
  type: number
  signStatus: number
  memberName: string
  /** It is taken by somebody of the member's family. */
  isTrumpet?: number
  isTrumpetName?: string
  courseName: string
  price: Figure
  fullName: string
  nickName: string
  startTime: string
  endTime: string
}
export const queryAttendClassDetailList = (query: AttendedQuery & { signStatus?: number }) =>
  post<ApiResponse<List<AttendedLesson>>>(at`/staff/StaffController/queryAttendClassDetailList`, query)
