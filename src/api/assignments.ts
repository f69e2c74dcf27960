/*
 * Lists and counts the members to be assigned, lists the staff who can receive them, and posts the
 * assignment. The member ids and the staff id picked from the two lists meet in one `Assignment`.
 */
import { at, post, type ApiResponse } from './request'
import type { Id, MemberStatus, PageAnswer, Paged, SysUser } from './types'

/**
 * Takes no `keyWord`, so this number does not follow a search made in `assignMembersList`.
 */
export const getAssignMemberCount = (query: { storeId: Id; dataAuthority: number | string; positionType: Id[] }) =>
  post<ApiResponse<number>>(at`/member/MemberController/getAssignMemberCount`, query)

export interface UnassignedMember {
  memberId: Id
  fullName: string
  nickName: string
  mobile: string
  faceUrl: string
  headImage: string
  sex: number
  mType: MemberStatus
  isBuyPrivateCourse: unknown
  registDate: string
  fsaleName: string
  fcoachName: string
}
export interface AssignmentQuery extends Paged {
  storeId: Id
  /**
   * Spelt with a capital W here, but `keyword` in `assignSysUserList`.
   */
  keyWord: string | null
  dataAuthority: number | string
  /** The jobs that the staff member holds. */
  positionType: Id[]
}
export const assignMembersList = (query: AssignmentQuery) =>
  post<PageAnswer<UnassignedMember>>(at`/member/MemberController/assignMembersList`, query)

/** Type "1" lists salespeople, "2" coaches. */
export const assignSysUserList = (query: Paged & { storeId: Id; keyword: string; type: number | string }) =>
  post<PageAnswer<Omit<SysUser, 'headImage'> & { faceUrl: string }>>(at`/member/MemberController/sysUserList`, query)

/**
 * The body does not say which role is meant; only the choice between the two calls below decides
 * it.
 */
export interface Assignment {
  storeId: Id
  sysUserId: Id
  memberIds: Id[]
}
export const distributionFsale = (body: Assignment) => post(at`/member/MemberController/distributionFsale`, body)
export const distributionFcoach = (body: Assignment) => post(at`/member/MemberController/distributionFcoach`, body)
