import { at, get, post, type ApiResponse } from './request'
import type { ById, Figure, Id, List, Paged, TimeSpan, Row } from './types'

export interface LogsQuery extends Paged, Partial<TimeSpan> {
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

/** A part of a lesson: warm-up, strength and so on. */
export interface TrainingStage {
  /** Its place, counted from 1. */
  type: number
  name: string
}
/** One exercise of a stage. The units of a set, and its values, are joined by commas. */
export interface LoggedMovement {
  type: number
  typeName: string
  positionId?: Id
  positionName?: string
  movementsId?: Id
  movementsName?: string
  describe?: string | null
  groupList: { unit: string; value: string }[]
}
/**
 * What a coach writes of one lesson; a template holds the same without the summary. The back end may tell more than this:
 * whatever came with a log is sent back with it.
 */
export interface TrainingLog {
  id?: Id
  mCourseId?: Id
  /** Which lesson of the course it is for. */
  num?: Id
  appointmentId?: Id | null
  /** 1: the summary is written too. */
  isEnd?: Id | null
  /** The template that it was made from; `name` is sent with one that has just been chosen. */
  trainingTemplateId?: Id
  trainingTemplateName?: string
  name?: string

  targetMuscle?: string
  sleepStatus?: Id | null
  eatStatus?: Id | null
  /** Kilocalories. */
  consume?: Figure | null

  /** Percent. */
  completion?: Id | null
  classAtmosphere?: Id | null
  classStrength?: Id | null
  summary?: string | null
  trainingImg?: string | null

  /** Some come as JSON. */
  stageList?: TrainingStage[] | string
  /** Answers have the first of the two names, or the second. */
  movementsList?: object[]
  movementList?: object[]
}
/** A log as it is sent. */
export interface SentLog extends TrainingLog {
  mCourseId: Id
  num: Id
  isEnd: 0 | 1
  /** `consume` once more, or 0. */
  consumme: Figure
  stageList: TrainingStage[]
  movementList: LoggedMovement[]
}

/** What a booking tells of its lesson's log, for a private class. */
export interface LogOfBooking {
  logId?: Id
  num?: number
  /** The summary is written too. */
  logIsEnd?: number | boolean
  /** The lessons of the course. */
  totalNum?: number
  /** The numbers of those with a log, joined by commas, and of those whose log waits for a booking. */
  usedNum?: string
  usedIsEndNum?: Id
  /** Whose course it is, and who sold it. */
  faceUrl?: string
  headImage?: string
  memberName?: string
  mobile?: string
  courseName?: string
  shareList?: { name: string }[]
}
/** A booked lesson as the editors and the posters show it. */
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
/** The class that a log belongs to. */
export interface LoggedClass extends Partial<BookedLesson> {
  appointmentId?: Id
  appointmentTime?: string
}
export interface LogAnswer {
  baseInfo: LoggedClass
  /** Missing while the lesson has no log. */
  trainingInfo?: TrainingLog
}
export const logDetail = (query: { logId: Id }) =>
  get<ApiResponse<LogAnswer>>(at`/staff/training/logDetail/${query.logId}`, query)
/** The log of lesson `num` of the course that `id` names. */
export const trainingLogByNum = (query: { id: Id; num: number | string }) =>
  post<ApiResponse<LogAnswer>>(at`/staff/training/trainingLogByNum`, query)
export const logDetailMember = (query: { appointmentId: Id }) =>
  post<ApiResponse<BookedLesson>>(at`/staff/training/appointmentDetail/${query.appointmentId}`, query)

/** `info` is the new log's id. */
export const addTrainingLogNo = (body: SentLog) => post<ApiResponse<Id>>(at`/staff/training/addTrainingLogNo`, body)
export const updateTrainingLogNo = (body: SentLog & ById) => post(at`/staff/training/updateTrainingLogNo`, body)

export interface LogTotalsQuery extends Paged, TimeSpan {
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
