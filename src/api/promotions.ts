/*
 * Fetches in one call the activities, experience cards, experience courses and questionnaires; the
 * two paging arguments are accepted but do not travel.
 */
import { at, get, type ApiResponse } from './request'
import type { Id, Named } from './types'

export interface Promotions {
  ActivityInfo: { id: Id; title: string }[]
  experienceCards: Named[]
  experienceCourses: Named[]
  questionnaires: (Named & { coverImg?: string })[]
}
/** Not paged by the back end, whatever is asked. */
export const experienceCardList = (_page?: number, _limit?: number, query?: object) =>
  get<ApiResponse<Promotions>>(at`/staff/StaffController/selectPromotionCode`, query)
