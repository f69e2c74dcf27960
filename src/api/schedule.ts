/*
 * Sends two GET requests about appointments and types what comes back, with each path built by the
 * `at` tag. Both queries join a time span to a course type, spelled `courseType` in one and
 * `courseTypes` in the other. The home screen's list puts page and limit into the path instead of
 * the query, and either of its two lists may be missing from the answer.
 */
import { at, get, type ApiResponse } from './request'
import type { GroupClass } from './smallGroups'
import type { LogOfBooking } from './trainingLogs'
import type { Id, TimeSpan, Result } from './types'

/** Course type 1 private classes, 2 group classes, 3 small groups. */
export const scheduleList = (query: TimeSpan & { courseType: number }) =>
  get<ApiResponse<Result<{ time: string; status: boolean }>>>(at`/staff/appointmentInfoController/scheduleList`, query)

export interface BookedMember {
  studentId: Id
  studentName: string
  /**
   * Both pictures are optional, so a member may come with neither.
   */
  studentFace?: string
  studentImg?: string
  mobile: string
}
export interface ScheduledClass extends LogOfBooking {
  /** 1 private, any other a group class. */
  courseType: number
  reserved?: number
  surplus?: number
  studentInfoVos: BookedMember[]
  startTime: string
  endTime: string
  signStatus: number
  coachName: string
  sysUserId: Id
  memberCourseId: Id
  appointmentId: Id
  courseName: string
  courseModel: number
}

/** Kinds 1 and 2 answer the first list, kind 3 the second. */
export const homeCourseList = (page: number, limit: number, query: TimeSpan & { courseTypes: number }) =>
  get<ApiResponse<{ indexAppointmentListVos?: ScheduledClass[]; groupingPlanList?: GroupClass[] }>>(
    at`/staff/appointmentInfoController/indexList/${page}/${limit}`,
    query,
  )
