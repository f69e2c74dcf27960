import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { Figure, List, Named, PageAnswer, Paged, Period, Result, Row, SysUser } from './types'

type OfMember = { memberId: Id }
type InStore = { memberId: Id; storeId: Id }

/** What a member is to the store: 1 prospect, 2 paying, 3 former. Some endpoints write it as text. */
export type MemberStatus = 1 | 2 | 3 | '1' | '2' | '3'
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
export const memberList = (page: number, limit: number, query: { keyWord?: string } & Row) =>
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
export interface RoleListQuery extends Partial<Paged> {
  keyword?: string
  params?: RoleListParams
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

export interface Assignment {
  storeId: Id
  sysUserId: Id
  memberIds: Id[]
}
export const distributionFsale = (body: Assignment) => post(at`/member/MemberController/distributionFsale`, body)
export const distributionFcoach = (body: Assignment) => post(at`/member/MemberController/distributionFcoach`, body)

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
export const memberMoreInfoEdit = (profile: MemberProfile) =>
  post(at`/member/MemberController/updateMemberInfo`, profile)

export interface SportArchive {
  id: Id
  aKey: string
  aValue: string
  archivesType: unknown
  defaultValues: unknown
}
export const memberArchivesList = (query: OfMember) =>
  get<ApiResponse<SportArchive[]>>(at`/member/MemberController/memberArchivesList/${query.memberId}`, query)

export interface Portrait {
  totalPayCount: Figure
  avgPrice: Figure
  inStoreDays: Figure
  totalCourseCount: Figure
  lastPayTime: string
  lastInStoreTime: string
  lastCourseTime: string
  lastOnlineTime: string
}
export const memberPortrait = (query: InStore) =>
  get<ApiResponse<Portrait>>(at`/member/MemberController/basic/portrait/${query.memberId}/${query.storeId}`, query)

export const memberBasicInfo = (query: InStore) =>
  get(at`/member/MemberController/basic/memberInfo/${query.memberId}/${query.storeId}`, query)
export const memberParentInfo = (query: OfMember) =>
  get(at`/member/MemberController/basic/parentInfo/${query.memberId}`, query)
export const memberSportReport = (query: OfMember) =>
  get(at`/member/MemberController/basic/sportReport/${query.memberId}`, query)
export const selectMemberInfo = (body: Row) => post(at`/common/memberInfo`, body)

/** Code 0: the number may be added to this store. */
export const checkMemberInStore = (query: { mobile: string }) =>
  get(at`/member/MemberController/selectMemberExits`, query)
/** What the brand already knows of the person with this number. */
export const selectMemberStoreInfo = (query: { mobile: string }) =>
  get<ApiResponse<Partial<MemberProfile> | null>>(at`/member/MemberController/selectMemberStoreInfo`, query)

/** What the brand knew of the person already travels back with it. */
export interface Prospect extends Row {
  fullName?: string
  birthday?: string
  sex: 0 | 1
  remark?: string
  /** A channel's `channelNo`. */
  source?: number | string
  sourceName?: string
  salesId?: Id
  salesName?: string
  coachId?: Id
  coachName?: string
}
export const saveMember = (body: Prospect & { mobile: string; storeId: Id }) => post(at`/staff/order/saveMember`, body)

type MemberTags = { memberId: Id; tabIds: Id[] }
export const queryAllTab = () => get<ApiResponse<Result<Named>>>(at`/member/MemberController/queryAllTab`)
export const queryMemberTab = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<Named>>>(at`/member/MemberController/queryMemberTab/${page}/${limit}`, query)
export const addMemberTab = (body: MemberTags) => post(at`/member/MemberController/addMemberTab`, body)
export const delMemberTab = (body: MemberTags) => post(at`/member/MemberController/delMemberTab`, body)
export const addStoreTab = (body: { name: string; storeId: Id }) => post(at`/member/MemberController/addStoreTab`, body)

export interface MemberCard {
  memberCardId: Id
  cardName: string
  cardUrl?: string
  cardStatus: number
  /** 1 runs for a time, 2 holds a number of visits. */
  cardType: number
  shopName: string
  numTimes: Figure
  termOfValidity: string
}
export const queryMembershipCard = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<MemberCard>>>(at`/member/MemberController/queryMembershipCard/${page}/${limit}`, query)
export interface CardWithEntries {
  cardName: string
  cardImg?: string
  cardType: number
  numTimes: Figure
  validTime: string
  storeName: string
  /** The hours in which it opens the gate, or a text when it always does. */
  cardStaggerTimes?: Period[] | string
  /** One page of its entries. */
  result?: { admission: number; inTime: string }[]
}
export const queryMembershipCardAdmission = (page: number, limit: number, query: { memberCardId: Id }) =>
  get<ApiResponse<CardWithEntries | null>>(
    at`/member/MemberController/queryMembershipCardAdmission/${page}/${limit}`,
    query,
  )
export interface PrivateCourse {
  memberCourseId: Id
  courseName: string
  cardUrl?: string
  courseStatus: number
  /** 1 holds a number of lessons, any other runs for a time. */
  courseType: number
  classNum: Figure
  totalNum: Figure
  /** Days left. */
  validDay?: number
  coachs?: { fullName: string }[]
  shopName: string
  termOfValidity: string
}
export const memberPrivateEducationCardList = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<PrivateCourse>>>(
    at`/member/MemberController/memberPrivateEducationCardList/${page}/${limit}`,
    query,
  )
export const memberPrivateEducationCardInfo = (page: number, limit: number, query: Row) =>
  get(at`/member/MemberController/memberPrivateEducationCardInfo/${page}/${limit}`, query)
/** A member's place in a small-group course. */
export interface GroupPlace {
  id: Id
  groupingId: Id
  groupingName: string
  status: number
  storeId: Id
  storeName: string
  num: Figure
  endDay: string
  /** It belongs to a child's or a parent's account. */
  isTrumpet?: boolean
  isTrumpetName?: string
  sysUserHeadImage?: string
}
export const memberGroupingList = (query: Paged & InStore) =>
  post<PageAnswer<GroupPlace>>(at`/member/MemberController/memberGroupingList`, query)

export interface GroupLesson {
  startTime: string
  endTime: string
  weekDay: string
  /** "day|18:30|19:30" */
  weekDayString: string
  sysUserFullName?: string
  sysUserNickName?: string
}
/** The timetable of one member's small-group course. */
export const groupingPlanList = (query: Paged & { storeId: Id; groupingId: Id }) =>
  post<PageAnswer<GroupLesson>>(at`/member/MemberController/groupingPlanList`, query)

export interface GiftCard {
  status: number
  payTime: string
  goodsName: string
  goodsNameList?: string[]
  giveInfo?: { imgUrl?: string; openType: number }
}
export const memberGiftCardList = (query?: Paged & InStore) =>
  post<ApiResponse<List<GiftCard>>>(at`/member/MemberController/basic/memberGiftCardList`, query)

/** What a coupon takes off, and under which terms. */
export interface CouponTerms {
  /** 1 an amount, any other a share of the price. */
  type: number
  /** Yuan, or ten times the share that remains to be paid: 85 is 8.5折. */
  reducePrice?: Figure
  /** Valid from this price on. */
  fullPrice?: Figure
  rule?: string
}
export interface HeldCoupon {
  status: number
  getTime: string
  couponName: string
  startTime: string
  endTime: string
  couponInfo?: CouponTerms
}
export const memberCouponList = (query?: Paged & InStore) =>
  post<ApiResponse<List<HeldCoupon>>>(at`/member/MemberController/basic/memberCouponList`, query)

export interface Points {
  totalNum: number
  consumeNum: number
  expireNum: number
  num: number
}
export const memberIntegralInfo = (query: OfMember & Partial<Paged> & { storeId?: Id }) =>
  get<ApiResponse<Points>>(at`/member/MemberController/basic/memberIntegralInfo/${query.memberId}`, query)

/** A sold order line, in short. */
export interface OrderLine {
  orderDetailId: Id
  goodsType: number
  goodsTypeName: string
  goodsName: string
  payTime: string
  salesName: string
  price: Figure
}
export const memberQueryOrderList = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<OrderLine>>>(at`/member/MemberController/memberQueryOrderList/${page}/${limit}`, query)
/** A sold order line, whole. */
export interface OrderDetail {
  orderDetailId: Id
  detailSn: string
  memberName: string
  mobile?: string
  faceUrl?: string
  headImg?: string
  /** 1 created, 2 completed, 3 cancelled, 4 refunded, 5 deposit paid. */
  orderStatus: 1 | 2 | 3 | 4 | 5
  goodsName: string
  goodsType: number
  price: Figure
  payPrice: Figure
  /** 1 a full-reduction discount, 2 a coupon, 3 a deposit set off. */
  orderCouponList?: { sourceType: number; price: Figure }[]
  repairPrice?: Figure
  refundPrice?: Figure
  refundTime?: string
  payWay: string
  createTime: string
  payTime: string
  salesName?: string[]
  buyMsg?: string
  member?: Row
}
export const memberQueryOrderInfo = (query: { orderDetailId: Id }) =>
  get<ApiResponse<OrderDetail | null>>(at`/member/MemberController/memberQueryOrderInfo`, query)

export interface ClassRecord {
  startTime: string
  endTime: string
  courseName: string
  coachName: string
  shopName: string
  signStatus: number
}
/** Course type 1 private, 2 group. */
export const queryClassRecord = (page: number, limit: number, query: OfMember & { courseType: number }) =>
  get<ApiResponse<Result<ClassRecord>>>(at`/member/MemberController/queryClassRecord/${page}/${limit}`, query)

export interface GroupClassRecord {
  classTime: string
  /** 1 a regular lesson, any other makes up for a missed one. */
  type: number
  memberGroupingName: string
  sysUserNickName: string
  storeName: string
  signStatus: number
}
export const memberGroupingAppointmentByMemberList = (query: Paged & InStore) =>
  post<PageAnswer<GroupClassRecord>>(at`/member/MemberController/memberGroupingAppointmentByMemberList`, query)

export interface EntryRecord {
  /** 1 in, 2 out. */
  type: number
  time: string
  cardName?: string
  shopName: string
}
export const admissionRecord = (page: number, limit: number, query: OfMember) =>
  get<ApiResponse<Result<EntryRecord>>>(at`/member/MemberController/admissionRecord/${page}/${limit}`, query)
/** Weights in kg; the fields named here are those that lists show. */
export interface BodyTest extends Row {
  id: Id
  /** 1 made by a test device, any other entered by hand. */
  type: number
  recordTime: string
  /** In cm. */
  height?: Figure
  weight?: Figure
  weightGrade?: string
  fat?: Figure
  fatRate?: Figure
  bmi?: Figure
  skeletalMuscle?: Figure
}
export const memberBodyTestPage = (query?: Paged & OfMember) =>
  post<ApiResponse<List<BodyTest>>>(at`/member/MemberController/basic/memberBodyTestPage`, query)
export const memberGallery = (query?: Paged & InStore) =>
  post<ApiResponse<List<{ url: string; createTime: string }>>>(at`/member/MemberController/basic/memberGallery`, query)
export interface QuestionnaireAnswer {
  qid: Id
  title: string
  options?: { name: string; text?: string }[]
  text?: string
}
export interface Questionnaire {
  id: Id
  questionnaireTitle?: string
  submitTime: string
  /** 1 a scanned code, 2 a forwarded card. */
  channel: number
  staffName?: string
  bindSaleName?: string
  bindCoachName?: string
  answers?: QuestionnaireAnswer[]
}
export const memberQuestionnaireAnswers = (query: OfMember) =>
  get<ApiResponse<Questionnaire[] | null>>(at`/staff/questionnaire/memberAnswers`, query)

export const memberListByKeyWord = (body: { keyword: string }) => post<PageAnswer>(at`/common/memberList`, body)

export interface Source {
  channelNo: number
  name: string
}
export const sourceList = (body: { brandId: Id; limit: number; enable: number }) =>
  post<PageAnswer<Source>>(at`/common/sourceList`, body)

/** `m1` in the venue, `m2` in the venue without private classes, `m3` birthday within a week. */
export const homeMemberCountMain = () =>
  post<ApiResponse<{ m1?: number; m2?: number; m3?: number }>>(at`/member/MemberController/memberCountMain`)
