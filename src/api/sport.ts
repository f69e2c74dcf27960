import { at, post, type ApiResponse } from './request'
import type { Figure, Id, List, Paged, TimeSpan } from './types'

export interface SportDataQuery extends Paged {
  keyWord?: string
  /** 1 by the last workout, 2 by visits, 3 by private classes. */
  sortType: number
  isDesc: 0 | 1
}
/** What a member has done in all; minutes, kcal and km. */
export interface MemberSport {
  id: Id
  name: string
  mobile: string
  headImage: string
  lastSportTime: string
  inStoreDays: Figure
  inStoreMins: Figure
  classMins: Figure
  classTimes: Figure
  maxInStoreDays: Figure
  runKcal: Figure
  runKm: Figure
}
export const selectMemberSportData = (query: SportDataQuery) =>
  post<ApiResponse<List<MemberSport>>>(at`/member/MemberController/selectMemberSportData`, query)

export interface DayCount {
  date?: string | null
  count: number
}
/** The runs stand one level above the classes and the visits. */
export const selectMemberComeStoreData = (query: TimeSpan & { memberId: Id }) =>
  post<ApiResponse<{ info: { classList: DayCount[]; instoreList: DayCount[] }; runList: DayCount[] }>>(
    at`/member/MemberController/selectMemberComeStoreData`,
    query,
  )

export interface SportRecord {
  date: string
  /** A second name of the day. */
  day2: string
  titile: string
  status?: string
  time: string
  detail: string
}
export const selectMemberSportDataByMonth = (query: Paged & TimeSpan & { memberId: Id }) =>
  post<ApiResponse<{ info: List<SportRecord> }>>(at`/member/MemberController/selectMemberSportDataByMonth`, query)
