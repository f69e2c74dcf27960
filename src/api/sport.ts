import { at, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { List, Paged, Period } from './types'

export interface SportDataQuery extends Paged {
  keyWord?: string
  sortType: unknown
  isDesc: unknown
}
export const selectMemberSportData = (query: SportDataQuery) =>
  post<ApiResponse<List>>(at`/member/MemberController/selectMemberSportData`, query)

type DayCount = { date: string; count: number }
/** The runs stand one level above the classes and the visits. */
export const selectMemberComeStoreData = (query: Period & { memberId: Id }) =>
  post<ApiResponse<{ info: { classList: DayCount[]; instoreList: DayCount[] }; runList: DayCount[] }>>(
    at`/member/MemberController/selectMemberComeStoreData`,
    query,
  )
export const selectMemberSportDataByMonth = (query: Paged & Period & { memberId: Id }) =>
  post<ApiResponse<{ info: List }>>(at`/member/MemberController/selectMemberSportDataByMonth`, query)
