import { at, get, post, type ApiResponse } from './request'
import type { ById, Figure, Id, List, Paged } from './types'

export interface AssessmentForm {
  id: Id
  status: number
  month: string
  personScore?: Figure
  /** Some answers spell it so. */
  presonScore?: Figure
  companyScore?: Figure
  /** Older names, which some rows still have: the state by a code of its own, the month, and both scores. */
  approvalStatus?: Figure
  memberName?: string
  manager?: Figure
}
/** Whether the signed-in staff member assesses others. */
export const performanceFormIsEva = () => get<ApiResponse<boolean>>(at`/performanceForm/isEva`)
export const selfPerformancePage = (query: Paged & { isFinish: boolean }) =>
  post<ApiResponse<List<AssessmentForm>>>(at`/performanceForm/selfPerformancePage`, query)
export const evaPerformancePage = (query: Paged & { keyWord: string }) =>
  post<ApiResponse<List<AssessmentForm & { fullName: string }>>>(at`/performanceForm/evaPerformancePage`, query)
/** Each row holds its cells as JSON text; the first is the header. */
export const performanceDetail = (query: ById) =>
  get<ApiResponse<{ detailList: { id: Id; json: string }[] }>>(
    at`/performanceForm/performanceDetail/${query.id}`,
    query,
  )

export interface Scores {
  detailId: Id
  scoreItemList: { id: Id; score: Figure; message: string }[]
}
export const performanceFormSelfScoring = (body: Scores) => post(at`/performanceForm/selfScoring`, body)
export const performanceFormEvaScoring = (body: Scores) => post(at`/performanceForm/evaScoring`, body)
/** Type 2 rejects the result, 3 confirms it. */
export const performanceFormSelfEnter = (body: { detailId: Id; operateType: 2 | 3; signUrl?: string; msg?: string }) =>
  post(at`/performanceForm/selfEnter`, body)
