import type { MemberProfile } from './memberProfile'
import { at, get, post, type ApiResponse } from './request'
import type { Id, PageAnswer } from './types'

/** Code 0: the number may be added to this store. */
export const checkMemberInStore = (query: { mobile: string }) =>
  get(at`/member/MemberController/selectMemberExits`, query)
/** What the brand already knows of the person with this number. */
export const selectMemberStoreInfo = (query: { mobile: string }) =>
  get<ApiResponse<Partial<MemberProfile> | null>>(at`/member/MemberController/selectMemberStoreInfo`, query)

/** What the brand knew of the person already travels back with it. */
export interface Prospect extends Omit<Partial<MemberProfile>, 'fullName' | 'sex' | 'source'> {
  fullName: string
  sex: 0 | 1
  /** A channel's `channelNo`. */
  source: Id
  sourceName?: string
  salesId?: Id
  salesName?: string
  coachId?: Id
  coachName?: string
}
export const saveMember = (body: Prospect & { mobile: string; storeId: Id }) => post(at`/staff/order/saveMember`, body)

export interface Source {
  channelNo: number
  name: string
}
export const sourceList = (body: { brandId: Id; limit: number; enable: number }) =>
  post<PageAnswer<Source>>(at`/common/sourceList`, body)
