import { at, get, post, type ApiResponse } from './request'
import type { ById, Figure, Id, List, OfMember, Paged } from './types'

export type BodyIndex =
  | 'bmi'
  | 'fatRate'
  | 'skeletalMuscle'
  | 'fat'
  | 'muscle'
  | 'removeFatWeight'
  | 'moisture'
  | 'inorganicSalt'
  | 'protein'
  | 'baseMetabolize'
  | 'vfi'
export type BodyAssessment = 'postureAssessLevel' | 'fatAssess' | 'bellyFat' | 'weakAssess' | 'nutritionAssess'
type Segment = `${'muscle' | 'fat'}${'LeftHand' | 'LeftLeg' | 'Body' | 'RightHand' | 'RightLeg'}`
export type BodyMeasure =
  BodyIndex | BodyAssessment | 'bodyAge' | 'height' | 'weight' | `${Segment}${'' | 'Min' | 'Max'}`

/** Weights in kg, the height in cm. What was entered by hand holds little more than them. */
export type BodyTest = Partial<Record<BodyMeasure, Figure> & Record<`${BodyIndex | 'weight'}Grade`, string>> & {
  id: Id
  /** 1 made by a test device, any other entered by hand. */
  type: number
  recordTime: string
}
export const memberBodyTestPage = (query?: Paged & OfMember) =>
  post<ApiResponse<List<BodyTest>>>(at`/staff/training/memberBodyTestPage`, query)
export const memberBodyTestDetail = (query: ById) =>
  get<ApiResponse<BodyTest | null>>(at`/staff/training/memberBodyTestDetail/${query.id}`, query)
