import { at, get, post, type ApiResponse } from './request'
import type { ById, Figure, Id, List, OfMember, Paged, Row } from './types'

/** Weights in kg; the fields named here are those that lists show. */
export interface BodyTest extends Row {
  id: Id
  /** 1 made by a test device, any other entered by hand. */
  type: number
  recordTime: string
  /** In cm. */
  height?: Figure
  weight?: Figure
  weightGrade?: string
  fat?: Figure
  fatRate?: Figure
  bmi?: Figure
  skeletalMuscle?: Figure
}
export const memberBodyTestPage = (query?: Paged & OfMember) =>
  post<ApiResponse<List<BodyTest>>>(at`/staff/training/memberBodyTestPage`, query)
export const memberBodyTestDetail = (query: ById) =>
  get<ApiResponse<BodyTest | null>>(at`/staff/training/memberBodyTestDetail/${query.id}`, query)
