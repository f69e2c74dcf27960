import type { BodyTest } from './member'
import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { ById, List, Paged } from './types'

export const memberBodyTestPage = (query?: Paged & { memberId: Id }) =>
  post<ApiResponse<List<BodyTest>>>(at`/staff/training/memberBodyTestPage`, query)
export const memberBodyTestDetail = (query: ById) =>
  get<ApiResponse<BodyTest | null>>(at`/staff/training/memberBodyTestDetail/${query.id}`, query)
