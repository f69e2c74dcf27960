import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, List, MemberStatus, PageAnswer, Paged, Result } from './types'

/** Whom the older list is asked for: 1 and 2 hold a card or lessons, 3 and 4 did, 5 are prospects. */
export type MemberListCode = '1' | '2' | '1,2' | '3' | '4' | '3,4' | '5'

/** A row of the older member list; assignment rows name some of its fields differently. */
export interface Member {
  memberId: Id
  username: string
  phone: string
  faceUrl: string
  headImg: string
  sex: number
  memberType: MemberStatus
  isBuyPrivateCourse: unknown
  memberTime: string
  expirationTime: string
  registDate: string
  fSaleName?: string
  fsaleName?: string
  fCoachName?: string
  fcoachName?: string
}
/** What it is narrowed to; only what was chosen is there. Last days are written up to their end. */
export type MemberSearch = {
  [bound in `${'reg' | 'join' | 'distribution' | 'memberCardExp'}${'Start' | 'End'}Time`]?: string
} & {
  keyWord?: string
  /** A `MemberListCode`. */
  memberType?: string
  /** Lessons left. */
  minNum?: Figure
  maxNum?: Figure
  /** Who looks after them. */
  membershipUserId?: Id
  coachUserId?: Id
}
export const memberList = (page: number, limit: number, query: MemberSearch) =>
  get<ApiResponse<Result<Member>>>(at`/member/MemberController/queryMemberList/${page}/${limit}`, query)

/** The moments in a member's life by which role lists are filtered. */
export type FilteredDate =
  'experience' | 'expClass' | 'register' | 'join' | 'inStore' | 'class' | 'expire' | 'last' | 'ex'
/** What a role list is narrowed to; only what was chosen is there. Moments are written in full. */
export type RoleListParams = {
  [bound in `${FilteredDate | 'belong'}${'Start' | 'End'}Time`]?: string
} & { [mark in `${FilteredDate}TimeIndex`]?: number } & {
  source?: string
  tab?: string
  sex?: number
  fsaleId?: Id
  saleName?: string
  fcoachId?: Id
  coachName?: string
}
export interface RoleListQuery extends Paged {
  keyword?: string
  params: RoleListParams
  /** The kind of list within the job that the staff member works in. */
  type?: number
  sysUserId?: Id
  position?: number
  ctype?: number
  courseType?: number
  storeId2?: Id
  startTime?: string
  endTime?: string
}

/** Who it is and who looks after him, in every list that a salesperson or a coach works through. */
interface FollowedMember {
  fullName?: string
  nickName?: string
  mobile?: string
  faceUrl?: string
  headImage?: string
  sex?: number
  isBuyPrivateCourse?: boolean
  fSaleName?: string
  fCoachName?: string
  fSaleTime?: string
  fCoachTime?: string
  lastInStoreTime?: string
}
/** A list fills only the figures that it is about. "DayNum" and "Days" count whole days. */
export interface RoleMember extends FollowedMember {
  memberId: Id
  mType?: MemberStatus
  saleName?: string
  coachName?: string
  expGetTime?: string
  registerTime?: string
  memberTime?: string
  lastClassTime?: string
  lastInStoreDayNum?: number
  lastClassDayNum?: number
  day30Num?: number
  day30ClassNum?: number
  timeOutDays?: number
  expendedDays?: number
  toTimeOutDays?: number
  lastClassNums?: number
  lastMemberShipsNums?: number
  /** Until the courses end in the list of those that end soon, else since they ended. */
  endTimeDayNum?: number
  expendedDayNum?: number
  lastClasNum?: number
  timeOutList?: { endDayNum?: number; name: string }[]
  useAllList?: { expDayNum?: number; name: string }[]
  buyCourseTimes?: number
}
/** One card or course that a salesperson or coach has sold in a period. */
export interface SoldGoods {
  cardName?: string
  courseName?: string
  /** How many people have bought it, and how many times. */
  count?: number
  num?: number
  /** Visits and lessons that were bought. */
  totalNumTimes?: number
  totalTimes?: number
  /** For how many it is nearly over. */
  endday?: number
  list?: { list?: GoodsBuyer[] }
}
export interface GoodsBuyer {
  memberInfo?: { fullName?: string; nickName?: string }
  num?: number
  totalNumTimes?: number
  totalTimes?: number
  /** Days left; missing until it has begun. */
  residue?: number | null
  /** Visits or lessons left. */
  numTimes?: number
}
/** Kinds 14 and 17 answer what was sold, all others members. */
export const newMemberList = <Row = RoleMember>(query: RoleListQuery) =>
  post<ApiResponse<List<Row>>>(at`/member/MemberController/detailPage`, query)

export interface HomeMember extends FollowedMember {
  id: Id
  memberType?: MemberStatus
  birthday?: string
}
/** Type 1 in the venue, 2 in the venue without private classes, 3 birthday within a week. */
export const homeMemberList = (query: Paged & { keyword: string; type: number }) =>
  post<ApiResponse<List<HomeMember>>>(at`/member/MemberController/mainPage`, query)

/** `m3` counts the members of list kind 3, `m3Add` those who came to it today. */
export type RoleCounts = Partial<Record<`m${number}` | `m${number}Add`, number>> & { updateTime?: string }
export const memberCountDetail = () => post<ApiResponse<RoleCounts>>(at`/member/MemberController/memberCountDetail`)

export type MemberStatistics = Record<
  | 'memberCardCount'
  | 'memberCourseCount'
  | 'beOverdueCardCount'
  | 'beOverdueCourseCount'
  | 'potentialMember'
  | 'todayAddPotentialMember',
  number
>
export const memberStatistics = () => get<ApiResponse<MemberStatistics>>(at`/member/MemberController/memberIndexData`)

type ActivityKey = `${'Active' | 'Silence'}Day${1 | 2}` | `${'Normail' | 'DisActive'}Day${1 | 2 | 3}`
/** From how many visits or lessons, in how many days, a member counts as active. */
export type ActivityThresholds = Partial<Record<`${'card' | 'course'}${ActivityKey}`, Figure>>
export const staffMemberTypeInfo = () =>
  get<ApiResponse<ActivityThresholds>>(at`/member/MemberController/staffMemberType/info`)

/** `m1` in the venue, `m2` in the venue without private classes, `m3` birthday within a week. */
export const homeMemberCountMain = () =>
  post<ApiResponse<{ m1?: number; m2?: number; m3?: number }>>(at`/member/MemberController/memberCountMain`)

// For whoever relies on this name: nothing calls it now.
export const memberListByKeyWord = (body: { keyword: string }) => post<PageAnswer>(at`/common/memberList`, body)
