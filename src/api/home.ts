/*
 * Binds the staff-side endpoints to typed functions: each builds its path with the `at` tag and
 * passes it, mostly with a query or body, to `get` or `post`. The type arguments only tell the
 * compiler what to expect, so no answer is checked here at run time. Nothing is kept between
 * calls. Where one step follows another, as in finding a free time and then booking it, the caller
 * carries the ids across. Paging travels in the path for some lists and in the body, through
 * `Paged`, for others.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { Figure, List, Named, PageAnswer, Paged, Period, Records, Result, Row } from './types'

/**
 * Shared by requests whose `id` names different things, such as a class and an assessment, so the
 * compiler cannot catch an id of the wrong kind.
 */
type ById = { id: Id }

/** `m1` in the venue, `m2` in the venue without private classes, `m3` birthday within a week. */
export const homeMemberCountMain = () =>
  post<ApiResponse<{ m1?: number; m2?: number; m3?: number }>>(at`/member/MemberController/memberCountMain`)
export const getPostionList = (query: Row) => get(at`/member/MemberController/getPostionList`, query)
/** The job that the staff member works in from now on. */
export const changePosition = (query: { position: Id }) =>
  get(at`/member/MemberController/changePosition/${query.position}`, query)

/** 1: a submitted training log asks whether to become a template. */
export const getIsTrainingLog = () => post<ApiResponse<number>>(at`/staff/StaffController/getIsTrainingLog`)
/**
 * The number is wrapped as `val` here, while `getIsTrainingLog` answers it bare, so what was read
 * cannot be sent back unchanged.
 */
export const setIsTrainingLog = (body: { val: number }) => post(at`/staff/StaffController/setIsTrainingLog`, body)

/**
 * This and the next two pass no answer type and accept a loose `Row`, so a misspelt field in the
 * query or the answer may go unnoticed by the compiler.
 */
export const homeBusinessData = (query: Row) => get(at`/staff/appointmentInfoController/businessData`, query)
export const homeCustomerData = (query: Row) => get(at`/staff/appointmentInfoController/customerData`, query)
export const homeShopData = (query: Row) => get(at`/staff/appointmentInfoController/shopData`, query)

/** Course type 1 private classes, 2 group classes, 3 small groups. */
export const scheduleList = (query: Period & { courseType: number }) =>
  get<ApiResponse<Result<{ time: string; status: boolean }>>>(at`/staff/appointmentInfoController/scheduleList`, query)

/**
 * The key is `studentId` here, not `id` or `memberId` as in the other member types. Both pictures
 * are optional, so a view needs a fallback for when neither is there.
 */
export interface BookedMember {
  studentId: Id
  studentName: string
  studentFace?: string
  studentImg?: string
  mobile: string
}
/**
 * One shape serves private and group classes. `courseType` is a plain number and does not narrow
 * the type, so the optional fields need their own checks even after the kind is known.
 */
export interface ScheduledClass {
  /** 1 private, any other a group class. */
  courseType: number
  reserved?: number
  surplus?: number
  studentInfoVos: BookedMember[]
  startTime: string
  endTime: string
  signStatus: number
  coachName: string
  sysUserId: Id
  memberCourseId: Id
  appointmentId: Id
  courseName: string
  courseModel: number
  logId?: Id
  logIsEnd?: number
  num?: number
  totalNum: number
  /** Lesson numbers joined by commas, as in `usedIsEndNum`. */
  usedNum: string
  /**
   * Splitting such a text at the commas gives strings: "3,4" becomes "3" and "4", which need
   * converting before a strict comparison with a number. An empty text splits into one empty
   * entry, not into none.
   */
  usedIsEndNum: string
  faceUrl?: string
  headImage?: string
  memberName?: string
  mobile?: string
  shareList?: { name: string }[]
}

/**
 * `id` and `memberGroupingId` are separate keys, and there is no `memberId` to fall back on.
 */
export interface GroupBooking {
  id: Id
  memberGroupingId: Id
  memberGroupingName: string
  memberFullName: string
  memberNickName: string
  memberMobile: string
  memberFaceUrl?: string
  memberHeadImage?: string
  /** Booked for the member's child, whose name and face follow. */
  isTrumpet?: unknown
  /**
   * Testing `isTrumpet` does not narrow this field or the next, so both can still be undefined for
   * a child's booking.
   */
  isTrumpetName?: string
  isTrumpetFaceUrl?: string
  signStatus: number
  signTime: string
  source: number
  num: number
  leaveRestrictions: number
  residueAskLeaveNum: number
}
/**
 * Shared by `homeCourseList`, `groupingPlanList` and `groupingPlanDetail`, so a change of field
 * reaches all three. Splitting a `weekDayString` such as "day|18:30|19:30" at the bars puts the
 * start at index 1 and the end at index 2.
 */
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
   * Code that takes classes from more than one endpoint has to try this name and the next, and be
   * ready for neither. The next one is also an array despite its name, so a count is its `length`.
   */
  mapMemberGroupingAppointmentList?: GroupBooking[]
  /** The bookings again, under this name in `groupingPlanList`. */
  memberGroupingAppointmentCount?: GroupBooking[]
}

/** Kinds 1 and 2 answer the first list, kind 3 the second. */
export const homeCourseList = (page: number, limit: number, query: Period & { courseTypes: number }) =>
  get<ApiResponse<{ indexAppointmentListVos?: ScheduledClass[]; groupingPlanList?: GroupClass[] }>>(
    at`/staff/appointmentInfoController/indexList/${page}/${limit}`,
    query,
  )

export interface BookableMember {
  id: Id
  fullName: string
  nickName: string
  mobile: string
  headImage: string
}
/**
 * The search text is `keyWord` here but `keyword` in `GroupClassQuery` and `GroupMembersQuery`.
 * The spelling is part of the request, so the queries cannot be swapped.
 */
export const appointMemberList = (page: number, limit: number, query: { keyWord?: string }) =>
  get<ApiResponse<Records<BookableMember>>>(
    at`/staff/appointmentInfoController/canAppointmentMembers/${page}/${limit}`,
    query,
  )

/**
 * Holds two ids that must not be mixed: `queryAppointment` asks with a `courseId`, whereas
 * `doAppointment` sends a `memberCourseId`.
 */
export interface MemberCourse {
  id: Id
  courseId: Id
  courseName: string
  /** 1 counted in lessons, 2 in time. */
  courseType: number
  /** 1 for one member, 2 for several. */
  model: number
  totalNum: number
  freezeNum: number
  deletNum: number
  classNum: number
  endDay: string
  paySinglePrice: Figure
}
export const memberQueryMyCourse = (query: { memberId: Id }) =>
  get<ApiResponse<{ username: string; mobile: string; headImg: string; courseInfo: MemberCourse[] }>>(
    at`/staff/appointmentInfoController/memberQueryMyCourse`,
    query,
  )

/**
 * Compare `appointment` with 1 to find a free time. A truthiness test would also let through 2,
 * which this member has already booked.
 */
export interface BookableTime {
  time: string
  /** 0 full, 1 free, 2 booked by this member. */
  appointment: number
  people: number
}
export const queryAppointment = (query: { memberId: Id; courseId: Id; bizTime: string }) =>
  get<ApiResponse<{ appTime: BookableTime[]; modelMaxNum: number }>>(
    at`/staff/appointmentInfoController/queryAppointment`,
    query,
  )
/**
 * The member is not named apart from `memberCourseId`. Nothing ties this call to an earlier
 * `queryAppointment`, so a time that was free then may be taken by now, and the answer to this
 * call has to be looked at.
 */
export const doAppointment = (body: { memberCourseId: Id; bizTime: string }) =>
  post(at`/staff/appointmentInfoController/doAppointment`, body)

/**
 * Only these four fields are typed by name; the rest come through `Row`. Both the coach's and the
 * group's detail use it.
 */
export type ClassDetail = Row & {
  isSigned: number
  courseStartTime: string
  coachId: Id
  courseCourseClassPlanList: Row[]
}
export const appointCoachDetail = (courseId: Id, query?: { startTime?: string; sysUserId?: Id }) =>
  get<ApiResponse<ClassDetail>>(at`/staff/appointmentInfoController/coachQueryCourse/${courseId}`, query)
/**
 * Unlike `appointCoachDetail`, this one is paged, with page and limit in the path, and takes no
 * query.
 */
export const appointTeamDetail = (groupCourseId: Id, page: number, limit: number) =>
  get<ApiResponse<ClassDetail>>(at`/staff/appointmentInfoController/coachQueryGroup/${groupCourseId}/${page}/${limit}`)

/**
 * Both cancel requests take this same shape, so the compiler will not notice a group booking sent
 * to the other path. The caller has to choose by the kind of class.
 */
type Booking = { storeId: Id; id: Id }
export const cancelAppointment = (body: Booking) => post(at`/staff/appointmentInfoController/cancelAppointment`, body)
export const cancelAppointmentGroup = (body: Booking) =>
  post(at`/staff/appointmentInfoController/cancelAppointmentGroup`, body)

export interface GroupClassState {
  groupCourseName: string
  sysUserName: string
  startTime: string
  storeName: string
  isSign: unknown
}
/**
 * The id goes out as `groupClassPlanId` here but as `groupClassId` in `teamCourseSign`; the two
 * names belong to their own endpoints.
 */
export const groupClassPlanInfoStatus = (query: { groupClassPlanId: Id }) =>
  get<ApiResponse<GroupClassState>>(at`/staff/appointmentInfoController/groupClassPlanInfoStatus`, query)
/** The coach signs a group class in with a photo of it. */
export const teamCourseSign = (body: { url: string; groupClassId: Id }) =>
  post(at`/staff/appointmentInfoController/doSigningVerification`, body)

export interface GroupClassQuery extends Paged {
  keyword?: string
  sysUserId?: Id
  date?: string
}
/**
 * The holdings and member modules export a function of the same name with another path, query and
 * row type, so the import decides which timetable is asked for.
 */
export const groupingPlanList = (query: GroupClassQuery) =>
  post<PageAnswer<GroupClass>>(at`/grouping/groupingInfo/groupingPlanList`, query)
export const groupingPlanDetail = (query: ById) =>
  post<ApiResponse<GroupClass>>(at`/grouping/groupingInfo/groupingPlan`, query)

/**
 * Carries its own `id` beside `memberId`; keep the two apart when selecting rows or building a
 * request.
 */
export interface GroupMember {
  id: Id
  memberId: Id
  groupingName: string
  num: number
  endDay: string
  memberFullName: string
  memberNickName: string
  memberFaceUrl?: string
  memberHeadImage?: string
  isTrumpet?: unknown
  isTrumpetName?: string
  isTrumpetFaceUrl?: string
  isTrumpetBirthday?: string
}
export interface GroupMembersQuery extends Paged {
  keyword?: string
  groupingLabelId: Id
  noMemberGroupingList?: unknown
}
/** The members who may still join a class. */
export const groupingPlanMemberList = (query: GroupMembersQuery) =>
  post<PageAnswer<GroupMember>>(at`/grouping/groupingInfo/groupingPlanMemberList`, query)
/**
 * `object[]` accepts entries of any shape, so the caller alone is responsible for their fields.
 */
export const addGroupingMemberList = (body: { id: Id; memberGroupingAppointmentList: object[] }) =>
  post(at`/grouping/groupingInfo/addGroupingMemberList`, body)

export const groupingAskLeave = (body: ById) => post(at`/grouping/groupingInfo/askLeave`, body)
export const groupingMissGrouping = (body: ById) => post(at`/grouping/groupingInfo/missGrouping`, body)

export const isSignMemberGrouping = (query: { groupingPlanId: Id }) =>
  post<ApiResponse<{ isAuthority: boolean; coachIsSigned: number }>>(
    at`/grouping/groupingInfo/isSignMemberGrouping`,
    query,
  )
export const signGrouping = (body: { url: string; groupingPlanId: Id }) =>
  post(at`/grouping/groupingInfo/signGrouping`, body)
/**
 * The photo's address is `signedUrl` here and `url` in `signGrouping`, though both are keyed by
 * `groupingPlanId`.
 */
export const signGroupingAddUrl = (body: { signedUrl: string; groupingPlanId: Id }) =>
  post(at`/grouping/groupingInfo/signGroupingAddUrl`, body)

/**
 * `sortType` and `isDesc` must be present, but `unknown` lets any value through.
 */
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
/**
 * `info` is a `List` here, not the pair of arrays that `selectMemberComeStoreData` answers under
 * the same name.
 */
export const selectMemberSportDataByMonth = (query: Paged & Period & { memberId: Id }) =>
  post<ApiResponse<{ info: List }>>(at`/member/MemberController/selectMemberSportDataByMonth`, query)

/**
 * The same three ids serve both steps: scan first, then confirm if the record allows it.
 */
type ActivityTicket = { id: Id; activityId: Id; memberId: Id }
/**
 * This `code` belongs to the record, so a request that succeeds can still bring a ticket that may
 * not be confirmed. Check `extraContent` before parsing it, since `JSON.parse` throws on
 * undefined.
 */
export type ActivityRecord = Row & {
  /** 0: the ticket may be confirmed. */
  code: number
  msg: string
  /** The answers of the sign-up form, as JSON text. */
  extraContent?: string
}
export const scanMemberActivityRecord = (body: ActivityTicket) =>
  post<ApiResponse<ActivityRecord>>(at`/member/memberActivityRecord/scanMemberActivityRecord`, body)
export const confirmMemberActivityRecord = (body: ActivityTicket) =>
  post(at`/member/memberActivityRecord/confirmMemberActivityRecord`, body)

export interface CameraGroup extends Named {
  previewImage?: string
}
/**
 * Cameras are reached in two steps, from a store to its groups and from a `groupId` to the
 * cameras. Only this second level has a `playUrl`.
 */
export interface Camera extends CameraGroup {
  playUrl: string
}
export const cameraGroupList = (query: Paged & { storeId: Id }) =>
  post<ApiResponse<List<CameraGroup>>>(at`/staff/equipment/cameraGroupList`, query)
export const cameraList = (query: Paged & { groupId: Id }) =>
  post<ApiResponse<List<Camera>>>(at`/staff/equipment/cameraList`, query)
export const cameraGetToken = (query: Row) => get(at`/staff/equipment/getToken`, query)

/**
 * A reader has to try both spellings of the personal score. Use `??` for that, because `||` would
 * pass over a score of 0.
 */
export interface AssessmentForm {
  id: Id
  status: number
  month: string
  personScore?: Figure
  /** Some answers spell it so. */
  presonScore?: Figure
  companyScore?: Figure
}
/** Whether the signed-in staff member assesses others. */
export const performanceFormIsEva = () => get<ApiResponse<boolean>>(at`/performanceForm/isEva`)
export const selfPerformancePage = (query: Paged & { isFinish: boolean }) =>
  post<ApiResponse<List<AssessmentForm>>>(at`/performanceForm/selfPerformancePage`, query)
export const evaPerformancePage = (query: Paged & { keyWord: string }) =>
  post<ApiResponse<List<AssessmentForm & { fullName: string }>>>(at`/performanceForm/evaPerformancePage`, query)
/** Each row holds its cells as JSON text; the first is the header. */
export const performanceDetail = (query: ById) =>
  get<ApiResponse<{ detailList: { id: Id; json: string }[] }>>(
    at`/performanceForm/performanceDetail/${query.id}`,
    query,
  )

/**
 * Self-scoring and scoring by an assessor send the same body; the path alone tells them apart.
 */
export interface Scores {
  detailId: Id
  scoreItemList: { id: Id; score: Figure; message: string }[]
}
export const performanceFormSelfScoring = (body: Scores) => post(at`/performanceForm/selfScoring`, body)
export const performanceFormEvaScoring = (body: Scores) => post(at`/performanceForm/evaScoring`, body)
/** Type 2 rejects the result, 3 confirms it. */
export const performanceFormSelfEnter = (body: { detailId: Id; operateType: 2 | 3; signUrl?: string; msg?: string }) =>
  post(at`/performanceForm/selfEnter`, body)

export interface StoreSalary {
  storeId: Id
  storeName: string
  moneyList: { name: string; money: Figure }[]
}
/**
 * `mySalary` stands beside the fields of the list, not inside its rows.
 */
export const mySalaryList = (query: { sysUserId: Id; month: string }) =>
  post<ApiResponse<List<StoreSalary> & { mySalary: unknown }>>(at`/staff/salary/mySalaryList`, query)
export const mySalaryDetail = (query: { storeId: Id; month: string; sysUserId: Id }) =>
  post<ApiResponse<Row & { salaryInfo: Row }>>(at`/staff/salary/mySalaryDetail`, query)
export const legacySalaryMonthData = (query: Row) => post(at`/legacyReferenceInfo/legacySalaryMonthData`, query)

export interface MaterialFolder extends Named {
  picCount: number
  createTime: string
}
export const materialFolderPage = (query: Paged & { keyWord?: string; isPublic: 0 | 1 }) =>
  post<ApiResponse<List<MaterialFolder>>>(at`/staff/StaffController/materialFolderPage`, query)
/**
 * `folderId` is required here, while the function of the same name in the materials module lets it
 * be left out and requires `keyWord` instead.
 */
export const materialPicPage = (query: Paged & { keyWord?: string; folderId: Id; storeId: Id }) =>
  post<ApiResponse<List<{ url: string; tags: unknown }>>>(at`/staff/StaffController/materialPicPage`, query)

export interface FollowTotals {
  sysUserId: Id
  sysUserName: string
  notFollowCount: number
  followedCount: number
  boughtCourseCount: number
  notBoughtCourseCount: number
}
/**
 * Answers a bare array, not a `List`, so it is read without unwrapping a page.
 */
export const AiFollowList = (query: Row & { storeId: Id }) =>
  post<ApiResponse<FollowTotals[]>>(at`/member/memberBodyTest/storeStaffFollowStats`, query)

/**
 * `Partial<Period>` makes each end optional by itself, so the type also allows a period with only
 * one end.
 */
export interface FollowQuery extends Paged, Partial<Period> {
  fsaleId?: Id
  fcoachId?: Id
  sysUserId?: Id
  followStatus?: number
  keyWord?: string
  memberType?: number
}
export interface FollowRecord {
  followId: Id
  memberId: Id
  memberType: number
  memberName: string
  sex: number
  age: Figure
  mobile: string
  headImage: string
  followCreateTime: string
  aiGenerateCount: number
  postureAssess: string
  height: Figure
  weight: Figure
  bmi: Figure
  bodyTestTime: string
  followStatus: number
  failReason?: string
  target: Figure
  normalCourseCount: number
}
export const aiBodyTestFollowList = (query: FollowQuery) =>
  post<ApiResponse<List<FollowRecord>>>(at`/member/memberBodyTest/aiBodyTestFollowList`, query)
/** Type 1 followed up, 2 not bought, with the reason. */
export const updateFollowStatus = (body: { followId: Id; operateType: 1 | 2; failReason?: string }) =>
  post(at`/member/memberBodyTest/updateFollowStatus`, body)

export interface FollowDetail {
  sourceStr: string
  phone: string
  fsaleName: string
  target: Figure
  fcoachName: string
  consumption: Figure
  followStatus: number
}
/**
 * The follow-up is named `followRecordId` here but `followId` in `updateFollowStatus`.
 */
export const aiBodyTestFollowDetail = (query: { memberId: Id; followRecordId: Id }) =>
  post<ApiResponse<FollowDetail>>(at`/member/memberBodyTest/aiBodyTestFollowDetail`, query)

/**
 * `aiBodyTestId` is the key that `aiBodyTestDataDetail` takes; `lastBodyTestId` is a different
 * test's id and does not fit there.
 */
export interface AiBodyTest {
  aiBodyTestId: Id
  lastBodyTestId: Id
  trainExp: unknown
  target: unknown
  createTime: string
}
export const aiBodyTestList = (query: { memberId: Id }) =>
  post<ApiResponse<AiBodyTest[]>>(at`/member/memberBodyTest/aiBodyTestList`, query)

export interface AiBodyTestDetail {
  /** `aiResult` is JSON text. */
  aiBodyTestData: { trainExp: unknown; target: unknown; aiResult: string }
  /**
   * These figures arrive as ordinary fields, whereas `aiResult` above needs a parse of its own,
   * which can throw on malformed text.
   */
  lastBodyTestData: { postureAssessLevel: unknown; height: Figure; weight: Figure; bmi: Figure }
}
export const aiBodyTestDataDetail = (query: { aiBodyTestId: Id }) =>
  post<ApiResponse<AiBodyTestDetail>>(at`/member/memberBodyTest/aiBodyTestDataDetail`, query)
