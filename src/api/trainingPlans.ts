import type { BodyTest } from './bodyTests'
import { at, get, post, type ApiResponse } from './request'
import type { ById, Id, List, Named, Paged, Row } from './types'

export interface PlansQuery extends Partial<Paged> {
  keyWord?: string
  /** 0 courses still running, 1 finished ones. */
  finishStatus?: number
  sysUserId?: Id
  mCourseId?: Id
}
/** A member's private course with the file that was written for it. */
export interface Enrolment {
  mCourseId: Id
  /** Empty until a file has been written. */
  planId?: Id
  /** The file's kind of course, in words. */
  planName?: string
  memberId: Id
  memberName?: string
  mobile?: string
  faceUrl?: string
  headImage?: string
  courseName?: string
  /** 1 counted in lessons, any other in time. */
  courseType: number
  totalNum?: number
  totalTimeLimit?: number
  /** Lessons taken. */
  classNum?: number
  /** Logs written. */
  count?: number
  surplusNum?: number | null
  startDay?: string
  endDay?: string
  lastClassTime?: string
  createTime?: string
  courseStatus?: number
  /** Whose sale it was. */
  shareList?: Named[]
  fcoachId?: Id
  fsaleId?: Id
}
export const planList = (query: PlansQuery) => post<ApiResponse<List<Enrolment>>>(at`/staff/training/planList`, query)
export const memberPlantList = (query: Paged & { memberId: Id }) =>
  post<ApiResponse<List<Named & { createTime: string }>>>(at`/staff/training/memberPlantList`, query)

export interface TrainingPlan {
  planName: string
  target: string
  trainingLogNum: number
  trainingLogList?: Row[]
  mCourseId: Id
  memberId: Id
  imageList1?: { url: string }[]
  imageList2?: { url: string }[]
  imageList3?: { url: string }[]
  equipmentBodyTest?: BodyTest | null
}
export const planDetail = (query: { planId: Id }) =>
  get<ApiResponse<TrainingPlan>>(at`/staff/training/planDetail/${query.planId}`, query)

export interface PlanForm {
  name: string
  courseTypeName: string
  target?: string
  courseTargetName?: string
  imgList1: string[]
  imgList2: string[]
  imgList3: string[]
  /** The course; an update says it once more as `mCourseId`. */
  mcourseId: Id
  equipmentBodyTestId?: Id
  trainingLogNum?: number
  mCourseId?: Id
  memberId?: Id
}
/** `info` is the new plan's id. */
export const addTrainingPlan = (body: PlanForm) => post<ApiResponse<Id>>(at`/staff/training/addTrainingPlan`, body)
export const updateTrainingPlan = (body: PlanForm & ById) => post(at`/staff/training/updateTrainingPlan`, body)

// For whoever relies on this name: nothing calls it now.
export const planCoachList = (query: Row) => get(at`/staff/training/coachList`, query)
