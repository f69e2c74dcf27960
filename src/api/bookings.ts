import { at, get, post, type ApiResponse } from './request'
import type { LogOfBooking } from './trainingLogs'
import type { Figure, Id, List, Records } from './types'

export interface BookableMember {
  id: Id
  fullName: string
  nickName: string
  mobile: string
  headImage: string
}
export const appointMemberList = (page: number, limit: number, query: { keyWord: string }) =>
  get<ApiResponse<Records<BookableMember>>>(
    at`/staff/appointmentInfoController/canAppointmentMembers/${page}/${limit}`,
    query,
  )

export interface MemberCourse {
  id: Id
  courseId: Id
  courseName: string
  /** 1 counted in lessons, 2 in time. */
  courseType: number
  /** 1 for one member, 2 for several. */
  model: number
  totalNum: number
  freezeNum: number
  deletNum: number
  classNum: number
  endDay: string
  paySinglePrice: Figure
}
export const memberQueryMyCourse = (query: { memberId: Id }) =>
  get<ApiResponse<{ username: string; mobile: string; headImg: string; courseInfo: MemberCourse[] }>>(
    at`/staff/appointmentInfoController/memberQueryMyCourse`,
    query,
  )

export interface BookableTime {
  time: string
  /** 0 full, 1 free, 2 booked by this member. */
  appointment: number
  people: number
}
export const queryAppointment = (query: { memberId: Id; courseId: Id; bizTime: string }) =>
  get<ApiResponse<{ appTime: BookableTime[]; modelMaxNum: number }>>(
    at`/staff/appointmentInfoController/queryAppointment`,
    query,
  )
export const doAppointment = (body: { memberCourseId: Id; bizTime: string }) =>
  post(at`/staff/appointmentInfoController/doAppointment`, body)

/** A member's place in a private or a group class. */
export interface BookedRow extends LogOfBooking {
  appointmentId: Id
  mCourseId: Id
  startTime: string
  signStatus: number
  signInTime?: string
  studentName: string
  studentPhone?: string
  studentFace?: string
  studentImg?: string
  /** 1 the members' app, 2 this one, 3 the back office. */
  appointmentType: number
  payPrice: Figure
  /** Lessons left of a course counted in lessons, and days left of one counted in time. */
  courseCount?: Figure
  days?: Figure
}
export interface ClassDetail {
  courseStartTime: string
  courseCoach?: string
  coachId?: Id
  courseShop?: string
  courseCourseClassPlanList?: BookedRow[]
  /** Private classes: 1 counted in lessons, 2 in time. */
  courseName?: string
  courseType?: number
  /** Group classes. */
  classPlanName?: string
  classPlanId?: Id
  classRoom?: string
  signCount?: number
  appCount?: number
  peopleNums?: number
  /** The coach has signed the class. */
  isSigned?: number | boolean
}
export const appointCoachDetail = (courseId: Id, query?: { startTime?: string; sysUserId?: Id }) =>
  get<ApiResponse<ClassDetail>>(at`/staff/appointmentInfoController/coachQueryCourse/${courseId}`, query)
export const appointTeamDetail = (groupCourseId: Id, page: number, limit: number) =>
  get<ApiResponse<ClassDetail>>(at`/staff/appointmentInfoController/coachQueryGroup/${groupCourseId}/${page}/${limit}`)

type Booking = { storeId: Id; id: Id }
export const cancelAppointment = (body: Booking) => post(at`/staff/appointmentInfoController/cancelAppointment`, body)
export const cancelAppointmentGroup = (body: Booking) =>
  post(at`/staff/appointmentInfoController/cancelAppointmentGroup`, body)

// For whoever relies on this name: nothing calls it now.
/** The staff under the signed-in staff member. */
export const sysUserList = (page: number, limit: number, query?: object) =>
  get<ApiResponse<List>>(at`/staff/StaffController/classDataScreenSysUser/${page}/${limit}`, query)
