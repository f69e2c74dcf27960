import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { ById, List, Paged, Period, Row } from './types'

export interface LogsQuery extends Paged, Partial<Period> {
  keyWord?: string
  type?: number | string
  planId?: Id
  mCourseId?: Id
  memberId?: Id
  hasLog?: boolean
  sysUserIds?: Id[]
  /** 0 without a summary, 1 with one. */
  isEnd?: number
}
/** A booked lesson with the state of its log. */
export interface LoggedLesson {
  appointId: Id
  mCourseId: Id
  /** Empty while there is no log. */
  logId?: Id
  /** Which lesson of the course the log is for. */
  num?: number
  /** 1: the summary is written too. */
  isEnd?: number | string
  /** The coach. */
  sysUserId: Id
  memberName?: string
  mobile?: string
  faceUrl?: string
  headImage?: string
  courseName?: string
  fullName?: string
  appointTime?: string
  startTime?: string
}
export const logList = (query: LogsQuery) => post<ApiResponse<List<LoggedLesson>>>(at`/staff/training/logList`, query)
export const logListByPlanId = (query: LogsQuery) =>
  post<ApiResponse<List<LoggedLesson>>>(at`/staff/training/logListByPlanId`, query)

export interface CourseLog {
  /** The lesson's number, 0 for none. */
  num: number
  logId: Id
  isEnd: number
  appointId?: Id
  createTime: string
  startTime: string
  appointTime: string
  coachfullName: string
}
export const trainingLogList = (query: Paged & { memberCourseId: Id }) =>
  post<ApiResponse<List<CourseLog>>>(at`/staff/training/trainingLogList`, query)

/** The class that a log belongs to, with what posters show of member, coach and store. */
export interface LoggedClass extends Row {
  appointmentId?: Id
  appointmentTime?: string
  startTime?: string
}
export interface TrainingLog {
  baseInfo: LoggedClass
  /** Missing while the lesson has no log. */
  trainingInfo?: Row
}
export const logDetail = (query: { logId: Id }) =>
  get<ApiResponse<TrainingLog>>(at`/staff/training/logDetail/${query.logId}`, query)
/** The log of lesson `num` of the course that `id` names. */
export const trainingLogByNum = (query: { id: Id; num: number | string }) =>
  post<ApiResponse<TrainingLog>>(at`/staff/training/trainingLogByNum`, query)

export interface BookedLesson {
  faceUrl: string
  headImage: string
  nickName: string
  mobile: string
  sex: number
  courseName: string
  sysUserName: string
  appointTime: string
  startTime: string
  storeName: string
  trainingPlanName: string
  num?: number
  brandLogo?: string
}
export const logDetailMember = (query: { appointmentId: Id }) =>
  post<ApiResponse<BookedLesson>>(at`/staff/training/appointmentDetail/${query.appointmentId}`, query)

/** `info` is the new log's id. */
export const addTrainingLogNo = (body: Row & { mCourseId: Id; num: number | string }) =>
  post<ApiResponse<Id>>(at`/staff/training/addTrainingLogNo`, body)
export const updateTrainingLogNo = (body: Row & ById) => post(at`/staff/training/updateTrainingLogNo`, body)

export interface LogTotalsQuery extends Paged, Period {
  storeId: Id
  goodType?: number
  sysUserIds?: Id[]
}
export interface LogTotals {
  completedCount: number
  completedCountNo: number
  count: number
}
export interface CoachLogTotals extends LogTotals {
  sysUserId: Id
  fullName: string
  nickName: string
  dept: string
}
export const logListCount = (query: LogTotalsQuery) =>
  post<ApiResponse<LogTotals>>(at`/staff/training/logListCount`, query)
export const logListSysUserCount = (query: LogTotalsQuery) =>
  post<ApiResponse<CoachLogTotals[]>>(at`/staff/training/logListSysUserCount`, query)

/** `id` is the training log. */
export const bindingTrainingTemplate = (body: { id: Id; trainingTemplateId: Id }) =>
  post(at`/staff/training/bindingTrainingTemplate`, body)

// For whoever relies on these names: nothing calls them now.
export const addTrainingLog = (body: Row) => post(at`/staff/training/addTrainingLog`, body)
export const updateTrainingLog = (body: Row) => post(at`/staff/training/updateTrainingLog`, body)
export const lastClassTime = (query: Row) => post(at`/staff/training/lastClassTime`, query)
export const selectLogCount = (query: Row) => post(at`/staff/training/selectLogCount`, query)
