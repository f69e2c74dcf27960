import { at, post, type ApiResponse } from './request'
import type { Figure, Id, List, Paged } from './types'

export interface Season {
  year: number
  /** A number until somebody has chosen a quarter, then its digit as text. */
  season: Figure
}

export interface RankedPerson {
  id: Id
  name?: string
  totalPoints?: Figure
  ranking?: Figure
}
export const seasonRankingList = (query: Season & Paged) =>
  post<ApiResponse<List<RankedPerson>>>(at`/staff/StaffController/points/seasonRankingList`, query)

export interface PointsEntry {
  id: Id
  contents?: string
  /** 1 signed in to a training, 2 added by hand. */
  sourceType?: number | string
  num?: Figure
  createTime?: string
}
export const sysUserPointsDetail = (query: Season & Paged & { sysUserId: Id }) =>
  post<ApiResponse<List<PointsEntry>>>(at`/staff/StaffController/points/sysUserPointsDetail`, query)
