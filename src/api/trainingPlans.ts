import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { ById, List, Named, Paged, Row } from './types'

export interface PlansQuery extends Partial<Paged> {
  keyWord?: string
  /** 0 courses still running, 1 finished ones. */
  finishStatus?: number
  sysUserId?: Id
  mCourseId?: Id
}
export const planList = (query: PlansQuery) => post<ApiResponse<List>>(at`/staff/training/planList`, query)
export const memberPlantList = (query: Paged & { memberId: Id }) =>
  post<ApiResponse<List<Named & { createTime: string }>>>(at`/staff/training/memberPlantList`, query)

export interface TrainingPlan {
  planName: string
  target: string
  trainingLogNum: number
  trainingLogList: Row[]
  mCourseId: Id
  memberId: Id
  imageList1: { url: string }[]
  imageList2: { url: string }[]
  imageList3: { url: string }[]
  equipmentBodyTest?: Row
}
export const planDetail = (query: { planId: Id }) =>
  get<ApiResponse<TrainingPlan>>(at`/staff/training/planDetail/${query.planId}`, query)

export type PlanForm = Row & {
  name: string
  target: string
  imgList1: unknown
  imgList2: unknown
  imgList3: unknown
  mcourseId: Id
  equipmentBodyTestId?: Id
}
/** `info` is the new plan's id. */
export const addTrainingPlan = (body: PlanForm) => post<ApiResponse<Id>>(at`/staff/training/addTrainingPlan`, body)
export const updateTrainingPlan = (body: PlanForm & ById) => post(at`/staff/training/updateTrainingPlan`, body)
export const planCoachList = (query: Row) => get(at`/staff/training/coachList`, query)
