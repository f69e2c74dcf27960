/*
 * Lists the planned classes of small groups, reads one of them, and books members into it or
 * reports their leave or absence. A booking and a member who may still join share the fields of
 * `GroupPlace`, so names and faces can be read from both in the same way. All requests are POSTs,
 * the reading ones included.
 */
import { at, post, type ApiResponse } from './request'
import type { ById, Id, PageAnswer, Paged } from './types'

interface GroupPlace {
  id: Id
  memberFullName: string
  memberNickName: string
  memberFaceUrl?: string
  memberHeadImage?: string
  /** It is for the member's child, whose name and face follow. */
  isTrumpet?: unknown
  isTrumpetName?: string
  isTrumpetFaceUrl?: string
}
export interface GroupBooking extends GroupPlace {
  /**
   * Stands beside the inherited `id`, so a booking carries two ids that must not be mixed up.
   */
  memberGroupingId: Id
  memberGroupingName: string
  memberMobile: string
  signStatus: number
  signTime: string
  source: number
  num: number
  leaveRestrictions: number
  residueAskLeaveNum: number
}
export interface GroupClass {
  id: Id
  groupingName: string
  groupingLabelId: Id
  startTime: string
  endTime: string
  /** Parts joined by "|", the second and third being the start and the end. */
  weekDayString: string
  peopleNum: number
  sysUserFullName: string
  sysUserNickName: string
  sysUserHeadImage: string
  storeName: string
  coachIsSigned: number
  signedUrl?: string
  signNumList?: unknown[]
  /**
   * May be missing, and the list answer can hold the bookings under the next name instead, so code
   * that serves both answers has to look at both.
   */
  mapMemberGroupingAppointmentList?: GroupBooking[]
  /** The bookings again, under this name in `groupingPlanList`. */
  memberGroupingAppointmentCount?: GroupBooking[] | null
}

export interface GroupClassQuery extends Paged {
  keyword: string
  sysUserId: Id
  date: string
}
export const groupingPlanList = (query: GroupClassQuery) =>
  post<PageAnswer<GroupClass>>(at`/grouping/groupingInfo/groupingPlanList`, query)
export const groupingPlanDetail = (query: ById) =>
  post<ApiResponse<GroupClass>>(at`/grouping/groupingInfo/groupingPlan`, query)

export interface GroupMember extends GroupPlace {
  memberId: Id
  groupingName: string
  num: number
  endDay: string
  isTrumpetBirthday?: string
}
export interface GroupMembersQuery extends Paged {
  keyword: string
  groupingLabelId: Id
  /** Places whose holders are left out. */
  noMemberGroupingList: Id[]
}
/** The members who may still join a class. */
export const groupingPlanMemberList = (query: GroupMembersQuery) =>
  post<PageAnswer<GroupMember>>(at`/grouping/groupingInfo/groupingPlanMemberList`, query)
/**
 * One request books several members. Each entry names its member, the plan and the member's place
 * itself, besides the `id` at the top.
 */
export interface GroupBookings {
  id: Id
  memberGroupingAppointmentList: { memberId: Id; groupingPlanId: Id; memberGroupingId: Id }[]
}
export const addGroupingMemberList = (body: GroupBookings) =>
  post(at`/grouping/groupingInfo/addGroupingMemberList`, body)

/**
 * Like `groupingMissGrouping`, sends nothing but an id and leaves the answer untyped.
 */
export const groupingAskLeave = (body: ById) => post(at`/grouping/groupingInfo/askLeave`, body)
export const groupingMissGrouping = (body: ById) => post(at`/grouping/groupingInfo/missGrouping`, body)
