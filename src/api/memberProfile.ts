/*
 * Typed requests around one member's profile: a short header, the editable record, sport archives,
 * summary figures, tags and pictures. Editing is a round trip in which `memberMoreInfo` loads a
 * `MemberProfile` and `memberMoreInfoEdit` posts the same shape back. Tags are read as `Named`
 * rows but attached and detached by their ids. No state is held here, so a caller that needs fresh
 * data after a write has to read again.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, InStore, List, MemberStatus, Named, OfMember, Paged, Result, Row } from './types'

export interface MemberHeader {
  faceUrl: string
  headImg: string
  fullName: string
  username: string
  sex: number
  memberType: MemberStatus
  tabInfos?: Named[]
  sourceStr: string
  phone: string
  fsaleName: string
  fcoachName: string
  age: Figure
  consumption: Figure
}
export const queryMemberInfo = (query: { memberId: Id; storeId?: Id }) =>
  get<ApiResponse<MemberHeader>>(at`/member/MemberController/queryMemberInfo`, query)

/** The editable profile; it is sent back whole. */
export interface MemberProfile {
  id: Id
  fullName: string
  nickName: string
  /**
   * `MemberHeader` has `phone` and `headImg` where this type has `mobile` and `headImage`, so
   * neither object can stand in for the other.
   */
  mobile: string
  sex: number
  idCard?: string
  birthday?: string
  age?: Figure
  height?: Figure
  weight?: Figure
  urgentName?: string
  urgentMobile?: string
  province: string
  city: string
  area: string
  /**
   * Travels with `sourceStr`; changing only one of them posts a code and a text that disagree.
   */
  source: number
  sourceStr: string
  remark: string
  faceUrl: string
  headImage: string
  memberTime: string
  registDate: string
}
export const memberMoreInfo = (query: OfMember) =>
  get<ApiResponse<MemberProfile>>(at`/member/MemberController/memberInfo`, query)
/**
 * Start from the loaded profile and overwrite the changed fields, because the type demands the
 * untouched ones as well.
 */
export const memberMoreInfoEdit = (profile: MemberProfile) =>
  post(at`/member/MemberController/updateMemberInfo`, profile)

export interface SportArchive {
  id: Id
  aKey: string
  aValue: string
  archivesType: unknown
  defaultValues: unknown
}
/**
 * The member's id goes into the path and again with the query.
 */
export const memberArchivesList = (query: OfMember) =>
  get<ApiResponse<SportArchive[]>>(at`/member/MemberController/memberArchivesList/${query.memberId}`, query)

export interface Portrait {
  totalPayCount: Figure
  avgPrice: Figure
  inStoreDays: Figure
  totalCourseCount: Figure
  lastPayTime?: string
  lastInStoreTime?: string
  lastCourseTime?: string
  lastOnlineTime?: string
}
/**
 * Both ids are path segments, member first and store second, so a query without a store has no
 * valid path.
 */
export const memberPortrait = (query: InStore) =>
  get<ApiResponse<Portrait>>(at`/member/MemberController/basic/portrait/${query.memberId}/${query.storeId}`, query)

/**
 * Shared by adding and removing; `tabIds` is an array even for a single tag.
 */
type MemberTags = { memberId: Id; tabIds: Id[] }
export const queryAllTab = () => get<ApiResponse<Result<Named>>>(at`/member/MemberController/queryAllTab`)
export const queryMemberTab = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<Named>>>(at`/member/MemberController/queryMemberTab/${page}/${limit}`, query)
export const addMemberTab = (body: MemberTags) => post(at`/member/MemberController/addMemberTab`, body)
export const delMemberTab = (body: MemberTags) => post(at`/member/MemberController/delMemberTab`, body)
/**
 * Takes a name and a store but no member, so attaching the tag to someone is a separate
 * `addMemberTab` call that needs its id.
 */
export const addStoreTab = (body: { name: string; storeId: Id }) => post(at`/member/MemberController/addStoreTab`, body)
export const memberGallery = (query?: Paged & InStore) =>
  post<ApiResponse<List<{ url: string; createTime: string }>>>(at`/member/MemberController/basic/memberGallery`, query)

// For whoever relies on these names: nothing calls them now.
export const memberBasicInfo = (query: InStore) =>
  get(at`/member/MemberController/basic/memberInfo/${query.memberId}/${query.storeId}`, query)
export const memberParentInfo = (query: OfMember) =>
  get(at`/member/MemberController/basic/parentInfo/${query.memberId}`, query)
export const memberSportReport = (query: OfMember) =>
  get(at`/member/MemberController/basic/sportReport/${query.memberId}`, query)
export const selectMemberInfo = (body: Row) => post(at`/common/memberInfo`, body)
