/*
 * Posts the filter of a data analysis screen to endpoints under `/dataAnalysis` and gives each
 * answer its type. Nearly all calls take a `DashboardFilter`, some with one more choice added, so
 * one filter object can serve many charts. The rows are put together from a few small types that
 * share the comparison in `Trend`. No state is kept and no order of calls is needed. The answer
 * types are declarations only: this code does not check or convert what arrives.
 */
import { at, post, type ApiResponse } from './request'
import type { Figure, Id, PageAnswer, Paged, TimeSpan } from './types'

/** Date type 1 days, 2 months, 3 a year. */
export interface DashboardFilter extends TimeSpan {
  storeId: Id
  brandId: Id
  sysUserId?: Id
  dateType: number
  sysUserIdList?: Id[]
}

/** Percentages against the period before and the year before; null where there is nothing to compare with. */
interface Trend {
  /**
   * Null is not a change of zero, so test for it before formatting a percentage.
   */
  qoq: Figure | null
  yoy: Figure | null
}
/**
 * `Counted & Share` has one `qoq` and one `yoy`, not two pairs, because both sides intersect the
 * same `Trend`. A row therefore cannot hold separate comparisons for its count and its proportion.
 */
type Counted = Trend & { count: number }
/**
 * The amount is `pay` here but `payPrice` in `Average`, so code that reads one cannot take the
 * other.
 */
type Paid = Trend & { pay: Figure }
type Share = Trend & { proportion: Figure }
type Average = Trend & { payPrice: Figure }
export interface Turnover {
  date: string
  day: Paid
  month: Paid
  year: Paid
}

export const overview = (query: DashboardFilter) =>
  post<ApiResponse<Turnover>>(at`/dataAnalysis/performanceAnalysis/overview`, query)

/**
 * All three names are optional, so the compiler cannot tie them to the request. After a call with
 * `typeWay` 2, read `sourceName` and expect the other two to be undefined.
 */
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
/**
 * Rows are flat here, with `userName` and `deptName`, where `sysUserPerformance` nests the names
 * in `sysUser` and has `departmentName`. No `positionType` is asked for either, so the two calls
 * cannot be swapped without changing the reader.
 */
export const sysUserPerformanceNew = (query: DashboardFilter & Paged) =>
  post<PageAnswer<Share & { userName: string; deptName: string; payPrice: Figure }>>(
    at`/dataAnalysis/sysUserAnalysis/sysUserPerformanceNew`,
    query,
  )

/** `saleId` is the staff member shown, `sysUserId` the one who looks. */
export type StaffAnalysisQuery = Omit<DashboardFilter, 'sysUserIdList'> & { saleId: Id; positionType: number }
/**
 * Any string compiles as a key of this answer, even a misspelt one, and `Partial` makes every
 * field of an entry optional. Check both the entry and its field before use.
 */
export const sysUserAnalysisDetails = (query: StaffAnalysisQuery) =>
  post<ApiResponse<Record<string, Partial<Counted & Share>>>>(
    at`/dataAnalysis/sysUserAnalysis/sysUserAnalysisDetails`,
    query,
  )

export const memberAnalysisList = (query: DashboardFilter) =>
  post<ApiResponse<{ sex: number; count: number }[]>>(at`/dataAnalysis/memberAnalysis/sex`, query)
/**
 * Here the sex is part of the field name, with three counts in one row per date, while
 * `memberAnalysisList` has it as a value in each row.
 */
export const memberAnalysisSexTrend = (query: DashboardFilter) =>
  post<ApiResponse<{ date: string; sex0: number; sex1: number; sex2: number }[]>>(
    at`/dataAnalysis/memberAnalysis/sexTrend`,
    query,
  )
export const memberAnalysisSource = (query: DashboardFilter & { type?: number }) =>
  post<ApiResponse<(Counted & Share & { sourceName: string })[]>>(at`/dataAnalysis/memberAnalysis/source`, query)
export const memberAnalysisSections = (query: DashboardFilter & { indicatorScreening: number }) =>
  post<ApiResponse<(Counted & Share & { name: string })[]>>(at`/dataAnalysis/memberAnalysis/sections`, query)
/**
 * The count is called `num` here and `count` in `Counted`, so a chart for sources or sections
 * cannot read these rows unchanged.
 */
type MemberBand = Share & { name: string; num: number }
export const memberAnalysisAge = (query: DashboardFilter) =>
  post<ApiResponse<MemberBand[]>>(at`/dataAnalysis/memberAnalysis/age`, query)
export const memberAnalysisConsumption = (query: DashboardFilter) =>
  post<ApiResponse<MemberBand[]>>(at`/dataAnalysis/memberAnalysis/consumption`, query)

/**
 * The first three entries have a count alone; the other four add a proportion, with one comparison
 * for both.
 */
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

/**
 * The three added totals have no `Trend`, unlike the day, month and year amounts they stand
 * beside.
 */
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

/**
 * Shared by the card and the course call, so a change to this row affects both.
 */
export type SalesSource = Share & { sourceName: string; num: number; payPrice: Figure }
export const cardDistributionTransactionSources = (query: DashboardFilter & { sourceType: number }) =>
  post<ApiResponse<SalesSource[]>>(at`/dataAnalysis/cardAnalysis/distributionTransactionSources`, query)

/**
 * Two names differ only in their ending: with `Num` the entry holds `num`, without it an amount in
 * `payPrice`.
 */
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
/**
 * Only `customerUnitPrice` has the same name as in `cardTradingPortrait`; the two shares are named
 * differently, so a shared view has to map them.
 */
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
