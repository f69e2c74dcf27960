import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { Figure, List, Named, PageAnswer, Paged, Period, Records, Result, Row } from './types'

export interface StaffProfile {
  userId: Id
  fullName: string
  nickName: string
  headImg: string
  sex: number
  intro: string
  mobile: string
  /** Codes of the jobs held. */
  job?: Id[]
  dept: string
  /** 1: may approve contracts. */
  approval: number | string
}
export const baseInfo = () => get<ApiResponse<StaffProfile>>(at`/staff/StaffController/querySysUserInfo`)

/** The picture goes back under another name than it came. */
export type ProfileEdit = Pick<StaffProfile, 'fullName' | 'nickName' | 'sex' | 'intro'> & { id: Id; headImage: string }
export const baseInfoUpdate = (body: ProfileEdit) => post(at`/staff/StaffController/updateSysUserInfo`, body)

export interface NoticePreferences {
  sysNotice: boolean
  courseNotice: boolean
  orderNotice: boolean
}
export const preferenceGet = () =>
  get<ApiResponse & Partial<NoticePreferences>>(at`/staff/StaffController/noticePreference`)
export const preferenceSave = (params: NoticePreferences) =>
  post(at`/staff/StaffController/saveNoticePreference`, params)

export interface Notice {
  title: string
  sendMsg: string
  sendTime: string
  /** Where it leads, as a push message's JSON text. */
  pageParam?: string
}
/** Type 1 system, 2 order, 3 course notices. */
export const listByNoticeType = (query: { type: number } & Partial<Paged>) =>
  post<PageAnswer<Notice>>(at`/noticeMessageSysuser/list`, query)

/** The staff under the signed-in staff member. */
export const sysUserList = (page: number, limit: number, query?: object) =>
  get<ApiResponse<List>>(at`/staff/StaffController/classDataScreenSysUser/${page}/${limit}`, query)

export interface StaffByJob {
  id: Id
  sysUserId: Id
  fullName: string
  mobile: string
  faceUrl: string
  headImage: string
}
/** Job codes joined by commas: 2 salespeople, 3 coaches. */
export const sysUserByPosition = (page: number, limit: number, query?: { jobTypes: string }) =>
  get<ApiResponse<{ result: Records<StaffByJob> }>>(
    at`/staff/StaffController/classDataScreenSysUserByJobType/${page}/${limit}`,
    query,
  )

export interface Department {
  id: Id
  label: string
  children?: Department[]
  sysUserList?: { id: Id; fullName: string }[]
}
export const listDeptLeve = (query: { deptId: Id; storeId: Id; sysUserId: Id }) =>
  post<ApiResponse<{ info: Department }>>(at`/staff/StaffController/listDeptLeve`, query)

export interface ReportFilter extends Partial<Period> {
  storeId?: Id
  /** 1 for a staff member who sees only own data. */
  isIndividual?: 0 | 1
  thisWeekStartTime?: string
  thisWeekEndTime?: string
  goodTypes?: Id | Id[]
  sysUserIds?: Id | Id[]
}

export interface SalesSummary {
  orderCount: number
  refundCount: number
  actualPerformance: Figure
  refundPerformance: Figure
  totalPerformance: Figure
  membershipSum: Figure
  privateEducationSum: Figure
  privateEducationPackageSum: Figure
  otherPerformanceSum: Figure
}
export const querySalesInfo = (query: ReportFilter) =>
  get<ApiResponse<SalesSummary>>(at`/staff/StaffController/querySalesInfo`, query)

export interface Sale {
  orderDetailId: Id
  detailSn: string
  goodsType: number
  goodsTypeName: string
  goodName: string
  payTime: string
  memberFullName: string
  memberNickName: string
  detailPrice: Figure
  payPrice: Figure
  /** This staff member's share in percent. */
  myProportion: Figure
  actualAmount: Figure
  price: Figure
  salesMan: string[]
  orderStatus: number
  shopName: string
}
export const querySalesInfoList = (page: number, limit: number, query: ReportFilter) =>
  get<ApiResponse<Records<Sale>>>(at`/staff/StaffController/querySalesInfoList/${page}/${limit}`, query)

export interface Refund {
  orderDetailId: Id
  detailSn: string
  goodsType: number
  goodsTypeName: string
  goodName: string
  refundTime: string
  memberFullName: string
  memberNickName: string
  payWayName: string
  salesMan: string[]
  myProportion: Figure
  shareRefundPrice: Figure
  refundPrice: Figure
  serviceCharge: Figure
  remark: string
}
export interface Refunds extends Records<Refund> {
  refundCount: number
  refundTotalAmount: Figure
  shareRefundTotalAmount: Figure
}
export const queryRefundDetailList = (page: number, limit: number, query: ReportFilter) =>
  get<ApiResponse<Refunds>>(at`/staff/StaffController/queryRefundDetailList/${page}/${limit}`, query)

interface SalesTotals {
  orderCount: number
  refundCount: number
  actualSum: Figure
  refundSum: Figure
}
export interface TeammateSales extends SalesTotals {
  sysUserId: Id
  sysUserName: string
  deptName: string
  headImage: string
  jobs: Id[]
  orderSum: Figure
}
export interface TeamSales extends Records<TeammateSales> {
  summary?: SalesTotals & { staffCount: number; netSum: Figure }
}
export const queryTeammateRecord = (
  page: number,
  limit: number,
  query: ReportFilter & { keyWord?: string; courseType?: Id },
) => get<ApiResponse<TeamSales>>(at`/staff/StaffController/queryTeammateRecord/${page}/${limit}`, query)

export const weekSales = (query: Row) => get(at`/staff/StaffController/querySalesPerformance`, query)
export const orderInfo = (query: Row) => get(at`/staff/StaffController/sysUserQueryOrderInfo`, query)

export interface StoreReportQuery {
  startDate: string
  endDate: string
  type: number | string
  compareType: number | string
}
/** The rows stand under `r1`, not under the answer's own `info`. */
export const StoreAchievement = (query: StoreReportQuery) =>
  get<ApiResponse & { r1?: { info?: Row[] } }>(at`/staff/StaffController/shopAchievement`, query)

export interface ClassDataQuery extends Period {
  courseType?: Id
  sysUserIds?: Id | Id[]
}
export const classData = (query: ClassDataQuery) => get<ApiResponse<Row>>(at`/staff/StaffController/classData`, query)
/** A team's rows come as `records`, one staff member's as `list`. */
export const classDataList = (page: number, limit: number, query: ClassDataQuery) =>
  get<ApiResponse<Partial<Records & List>>>(at`/staff/StaffController/classDataList/${page}/${limit}`, query)
export const sysUserClassDataList = (page: number, limit: number, query: ClassDataQuery) =>
  get<ApiResponse<Records>>(at`/staff/StaffController/sysUserClassDataList/${page}/${limit}`, query)

export interface AttendedQuery extends Paged, Period {
  storeId: Id
  goodType?: number
  sysUserIds?: Id[]
}
/** The first row is the total. */
export const queryAttendClass = (query: AttendedQuery) =>
  post<ApiResponse<List>>(at`/staff/StaffController/queryAttendClass`, query)
export const queryAttendClassList = (query: AttendedQuery) =>
  post<ApiResponse<List>>(at`/staff/StaffController/queryAttendClassList`, query)
export const queryAttendClassDetailList = (query: AttendedQuery & { signStatus?: number }) =>
  post<ApiResponse<List>>(at`/staff/StaffController/queryAttendClassDetailList`, query)

export interface CoachWorkPlan {
  sysUserId: Id
  sysUserName: string
  sysUserHeadImg: string
  workHour: Figure
  times: string[]
  workPlanIds: Id[]
}
export const workPlanList = (page: number, limit: number, query: { targetDay: string }) =>
  get<ApiResponse<Records<CoachWorkPlan>>>(at`/staff/StaffController/sysUserWorkPlanList/${page}/${limit}`, query)

/** One entry a day; status 1 has plans. */
type WorkPlanDays = ApiResponse<Result<{ status: number }>>
export const sysUserWorkPlanHead = (query: Period) =>
  get<WorkPlanDays>(at`/staff/StaffController/sysUserWorkPlanHead`, query)
export const oneSysUserWorkPlanHead = (query: Period & { sysUserId: Id }) =>
  get<WorkPlanDays>(at`/staff/StaffController/oneSysUserWorkPlanHead`, query)

export interface WorkPlanDay {
  username: string
  avatarPath: string
  workHour: Figure
  timeSlot: string[]
  workTime: string[]
}
export const sysUserWorkPlanInfo = (query: { targetDay: string; sysUserId: number }) =>
  get<ApiResponse<WorkPlanDay>>(at`/staff/StaffController/sysUserWorkPlanInfo`, query)

export interface NewWorkPlan {
  storeId: Id
  dateList: { planDate: string; SysUserWorkPlanTimeList: { startDay: string; endDay: string }[] }[]
  sysUserList: Id[]
}
export const addWorkPlan = (body: NewWorkPlan) => post(at`/staff/StaffController/addWorkPlan`, body)
export const delBatchWorkPlan = (body: { workPlanId: Id[] }) => post(at`/staff/StaffController/delBatchWorkPlan`, body)
/** Deletes the one hour that begins at `time`. */
export const delSomeWorkPlan = (body: { storeId: Id; sysUserId: Id; delDate: string; time: string }) =>
  post(at`/staff/StaffController/delSomeWorkPlan`, body)

export interface Commission {
  typeName: string
  setMoney: Figure
  /** 1 yuan, 2 per cent. */
  unit: number
  money: Figure
}
export const saleReportList = (query: Paged & Period & { storeId: Id }) =>
  post<ApiResponse<{ salaryTemplateSetList: Commission[] }>>(at`/staff/salary/reportList`, query)

type Expense = { title: string; totalMoney: Figure }
export const saleExpenseList = (query: Paged & { eStartTime: string; eEndTime: string; storeId: Id }) =>
  post<ApiResponse<{ page: List<Expense>; num: number; totalSum: Figure }>>(at`/staff/salary/expenseList`, query)
export const salaryReport = (query: Paged & { storeId: Id; month: string }) =>
  post<ApiResponse<{ page: List; mySalary: unknown }>>(at`/staff/salary/salaryReport`, query)

export interface Profit {
  storeId: Id
  storeName: string
  month: string
  income: Figure
  expense: Figure
  balanceAmount: Figure
  companyRetained: Figure
  storeRetained: Figure
  bonusTotal: Figure
}
export const optionReport = (query: { compareType: number | string; startMonth: string; endMonth: string }) =>
  post<ApiResponse<{ allList: Profit[]; sumList?: Profit[]; lastSumList?: Profit[] }>>(
    at`/staff/salary/optionReport`,
    query,
  )

export interface ProfitDetail extends Row {
  expenseList?: Expense[]
  retainedList?: { month: string; storeRetained: Figure }[]
  presentList?: { name: string; precent: Figure; money: Figure }[]
}
/** Type 1 income, in fields of its own, 2 expenses, 3 retained, 4 bonuses. */
export const optionDetail = (query: { storeId: Id; type: number; startDay: string; endDay: string }) =>
  post<ApiResponse<ProfitDetail>>(at`/staff/salary/optionDetail`, query)

export interface HeartActivity {
  id: Id
  /** 0 not started, 1 running, 2 ended. */
  activityStatus: number
  startTime: string
  endTime: string
  hubSn: string
}
export const hubList = (query: Paged) =>
  post<ApiResponse<List<{ id: Id; boxSn: string }>>>(at`/member/MemberController/hubList`, query)
export const hActivityList = (query: Paged) =>
  post<ApiResponse<List<HeartActivity>>>(at`/member/MemberController/hActivityList`, query)
export const saveHactivity = (body: { hubId: Id }) => post(at`/member/MemberController/saveHactivity`, body)
/** Type 1 starts, 2 ends it. */
export const operateActivity = (body: { type: 1 | 2; activityId: Id }) =>
  post(at`/member/MemberController/operateActivity`, body)
/** The code that links a television to the activity. */
export const getActivityCode = (activityId: Id, query?: object) =>
  get<ApiResponse<string>>(at`/member/MemberController/getActivityCode/${activityId}`, query)
/** A PNG in base64. */
export const genQrCode = (activityId: Id, query?: object) =>
  get<ApiResponse<string>>(at`/member/MemberController/genQrCode/${activityId}`, query)
export const reflashMemberList = (body: { activityId: Id }) =>
  post(at`/member/MemberController/reflashMemberList`, body)

export interface Promotions {
  ActivityInfo: { id: Id; title: string }[]
  experienceCards: Named[]
  experienceCourses: Named[]
  questionnaires: (Named & { coverImg?: string })[]
}
/** Not paged by the back end, whatever is asked. */
export const experienceCardList = (_page?: number, _limit?: number, query?: object) =>
  get<ApiResponse<Promotions>>(at`/staff/StaffController/selectPromotionCode`, query)

export interface Deposit extends Named {
  status: number
  type: number
  price: Figure
  endTime: string
}
export const prepayList = (query: Paged & { storeId: Id }) => post<PageAnswer<Deposit>>(at`/staff/prepay/list`, query)
export const prepayInfo = (query: { id: Id }) => get(at`/staff/prepay/info/${query.id}`, query)

type DepositQuery = Partial<Period> & { id: Id; brandId: Id; storeId: Id }
export interface DepositTotals {
  payPrice: Figure
  purchased: number
  used: number
  refunded: number
}
export const prepayStatistics = (query: DepositQuery) =>
  post<ApiResponse<DepositTotals>>(at`/staff/prepay/statistics`, query)

export interface DepositBuyer {
  sysUserName?: string
  memberName?: string
  count: number
  used: number
  prepayPrice: Figure
}
/** Type 1 a row for each staff member, 2 for each member. */
export const prepayJoinMemberList = (query: Paged & DepositQuery & { type: 1 | 2 }) =>
  post<PageAnswer<DepositBuyer>>(at`/staff/prepay/prepayJoinMemberList`, query)

/** Date type 1 days, 2 months, 3 a year. */
export interface DashboardFilter extends Period {
  storeId: Id
  brandId: Id
  sysUserId?: Id
  dateType: number
  sysUserIdList?: Id[]
}

/** Percentages against the period before and the year before. */
interface Trend {
  qoq: Figure
  yoy: Figure
}
type Counted = Trend & { count: number }
type Paid = Trend & { pay: Figure }
type Share = Trend & { proportion: Figure }
type Average = Trend & { payPrice: Figure }
interface Turnover {
  date: string
  day: Paid
  month: Paid
  year: Paid
}

export const overview = (query: DashboardFilter) =>
  post<ApiResponse<Turnover>>(at`/dataAnalysis/performanceAnalysis/overview`, query)

export type SourcePerformance = Share & {
  payPrice: Figure
  goodsTypeName?: string
  sourceName?: string
  dealTypeName?: string
}
/** Way 1 by goods, 2 by source, 3 by deal; it decides which name a row has. */
export const sourcePerformance = (query: DashboardFilter & { typeWay: number }) =>
  post<ApiResponse<SourcePerformance[]>>(at`/dataAnalysis/performanceAnalysis/sourcePerformance`, query)

export type StaffPerformance = Average & {
  sysUser: { id: Id; fullName: string; nickName: string }
  sysUserId: Id
  departmentName: string
}
/** Position 2 salespeople, 3 coaches. */
export const sysUserPerformance = (query: DashboardFilter & Paged & { positionType: number }) =>
  post<PageAnswer<StaffPerformance>>(at`/dataAnalysis/performanceAnalysis/sysUserPerformance`, query)
export const sysUserPerformanceNew = (query: DashboardFilter & Paged) =>
  post<PageAnswer<Share & { userName: string; deptName: string; payPrice: Figure }>>(
    at`/dataAnalysis/sysUserAnalysis/sysUserPerformanceNew`,
    query,
  )

/** `saleId` is the staff member shown, `sysUserId` the one who looks. */
export type StaffAnalysisQuery = Omit<DashboardFilter, 'sysUserIdList'> & { saleId: Id; positionType: number }
export const sysUserAnalysisDetails = (query: StaffAnalysisQuery) =>
  post<ApiResponse<Record<string, Partial<Counted & Share>>>>(
    at`/dataAnalysis/sysUserAnalysis/sysUserAnalysisDetails`,
    query,
  )

export const memberAnalysisList = (query: DashboardFilter) =>
  post<ApiResponse<{ sex: number; count: number }[]>>(at`/dataAnalysis/memberAnalysis/sex`, query)
export const memberAnalysisSexTrend = (query: DashboardFilter) =>
  post<ApiResponse<{ date: string; sex0: number; sex1: number; sex2: number }[]>>(
    at`/dataAnalysis/memberAnalysis/sexTrend`,
    query,
  )
export const memberAnalysisSource = (query: DashboardFilter & { type?: number }) =>
  post<ApiResponse<(Counted & Share & { sourceName: string })[]>>(at`/dataAnalysis/memberAnalysis/source`, query)
export const memberAnalysisSections = (query: DashboardFilter & { indicatorScreening: number }) =>
  post<ApiResponse<(Counted & Share & { name: string })[]>>(at`/dataAnalysis/memberAnalysis/sections`, query)
type MemberBand = Share & { name: string; num: number }
export const memberAnalysisAge = (query: DashboardFilter) =>
  post<ApiResponse<MemberBand[]>>(at`/dataAnalysis/memberAnalysis/age`, query)
export const memberAnalysisConsumption = (query: DashboardFilter) =>
  post<ApiResponse<MemberBand[]>>(at`/dataAnalysis/memberAnalysis/consumption`, query)

export interface Venue {
  mapAdmission: Counted
  mapLatentCustomer: Counted
  experiencePrivate: Counted
  mapPotentialCustomerConversionRate: Counted & Share
  mapPotentialCustomerConversionRateAccumulate: Counted & Share
  experiencePrivateConversion: Counted & Share
  memberAttendance: Counted & Share
}
export const storeStreamPeople = (query: DashboardFilter) =>
  post<ApiResponse<Venue>>(at`/dataAnalysis/venueAnalysis/streamPeople`, query)
export const storeAdmission = (query: DashboardFilter) =>
  post<ApiResponse<{ openDate: string; count: number }[]>>(at`/dataAnalysis/venueAnalysis/admission`, query)
export const storeAdmissionTime = (query: DashboardFilter) =>
  post<ApiResponse<{ openTime: Figure; count: number }[]>>(at`/dataAnalysis/venueAnalysis/admissionTime`, query)

export interface CardTurnover extends Turnover {
  accumulatedMembership: { count: number }
  effectiveMembership: { count: number }
  remainingConsumptionAmount: { payPrice: Figure }
}
export const cardTransactionOverview = (query: DashboardFilter) =>
  post<ApiResponse<CardTurnover>>(at`/dataAnalysis/cardAnalysis/transactionOverview`, query)
export const cardTradingPortrait = (query: DashboardFilter) =>
  post<ApiResponse<{ customerUnitPrice: Average; memberTransform: Share; memberRepurchase: Share }>>(
    at`/dataAnalysis/cardAnalysis/tradingPortrait`,
    query,
  )

export type SalesSource = Share & { sourceName: string; num: number; payPrice: Figure }
export const cardDistributionTransactionSources = (query: DashboardFilter & { sourceType: number }) =>
  post<ApiResponse<SalesSource[]>>(at`/dataAnalysis/cardAnalysis/distributionTransactionSources`, query)

export interface CourseTurnover extends Turnover {
  accumulatedPrivateTeachingMembers: { count: number }
  effectivePrivateTeachingMembership: { count: number }
  accumulatedNumberOfCoursePurchases: { count: number }
  theProportionOfPrivateEducation: { proportion: Figure }
  remainingConsumptionAmountCourseNum: { num: number }
  remainingConsumptionAmountCourse: { payPrice: Figure }
}
export const privateTransactionOverview = (query: DashboardFilter) =>
  post<ApiResponse<CourseTurnover>>(at`/dataAnalysis/courseAnalysis/transactionOverview`, query)
export const privateTradingPortrait = (query: DashboardFilter) =>
  post<ApiResponse<{ customerUnitPrice: Average; newConversionRate: Share; repurchaseConversionRate: Share }>>(
    at`/dataAnalysis/courseAnalysis/tradingPortrait`,
    query,
  )
export const privateDistributionTransactionSources = (query: DashboardFilter & { sourceType: number }) =>
  post<ApiResponse<SalesSource[]>>(at`/dataAnalysis/courseAnalysis/distributionTransactionSources`, query)
export const privateClassPortrait = (query: DashboardFilter) =>
  post<ApiResponse<{ averageClassConsumption: Share; memberCourseAppointmentRepurchase: Share }>>(
    at`/dataAnalysis/courseAnalysis/classPortrait`,
    query,
  )
