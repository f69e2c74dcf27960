import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { ById, List, Paged, Row } from './types'

export const memberBodyTestPage = (query?: Paged & { memberId: Id }) =>
  post<ApiResponse<List>>(at`/staff/training/memberBodyTestPage`, query)
export const memberBodyTestDetail = (query: ById) =>
  get<ApiResponse<Row>>(at`/staff/training/memberBodyTestDetail/${query.id}`, query)
