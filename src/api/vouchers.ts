import type { RedemptionId, Share, VoucherForm } from './applications'
import { at, post, type ApiResponse } from './request'
import type { Figure, Id, List, OfMember, Paged, SysUser } from './types'

/** The customer bought it on Meituan or Douyin and has it redeemed at the club. */
export interface Redemption {
  id: Id
  /** 1 taken back, 2 redeemed, 4 completed by an order, 5 its contract is under review. */
  status: number
  goodsName?: string | null
  /** As the platform calls the goods. */
  platformGoodsName?: string | null
  dealPrice?: Figure | null
  /** 2 is a cash voucher. */
  verifyType?: number | null
  /** The money that a cash voucher became. */
  invoicingLogId?: Id | null
  /** 1: that money has found its contract. */
  voucherBindStatus?: number | null
  consumeTime?: string | null
  consumeUserId?: Id | null
  consumeUserName?: string | null
  days?: Figure | null
  /** Visits or lessons. */
  time?: Figure | null
  /** The list of records names the store here, a fresh redemption by `storeName`. */
  storeInfo?: { name?: string | null } | null
  storeName?: string | null
  storeId?: Id | null
  bindMemberId?: Id | null
  bindMemberInfo?: BoundMember | null
  mtOrderId?: string | null
  scanCode?: string | null
  dyOrderId?: string | null
  originCode?: string | null
  code?: string | null
  /** How many a Douyin code redeemed at once, and whether it was scanned (1) or typed (2). */
  count?: number | null
  type?: number | null
  orderPayDetailList?: { id: Id }[] | null
  dealId?: Id | null
  dealgroupId?: Id | null
  brandId?: Id | null
  openShopName?: string | null
  openShopUuid?: string | null
  receiptEndDate?: string | null
}
export interface BoundMember {
  fullName?: string | null
  nickName?: string | null
  mobile?: string | null
}
/** Whom a redemption belongs to, and what it gives him. */
export interface RedemptionDetail extends BoundMember {
  bindMemberId?: Id | null
  goodsId?: Id | null
  goodsType?: number | null
  goodsName?: string | null
  /** `ctype` 1 runs for a time, 2 counts visits. */
  cardInfo?: { ctype?: number; experienceCard?: unknown } | null
  /** `courseType` 1 counts lessons, 2 runs for a time. */
  courseInfo?: VoucherCourse | null
  groupingInfo?: VoucherCourse | null
}
export interface VoucherCourse {
  courseType?: number
  experienceCourse?: unknown
}

/** What a code stands for before it is redeemed. */
export interface VoucherOffer {
  /** The code as the platform knows it. */
  scanCode?: string | null
  /** How many can still be redeemed. */
  count?: number | null
  goodsName?: string | null
  goodsType?: number | null
  verifyType?: number | null
  verifyTypeName?: string | null
  dealPrice?: Figure | null
  endDay?: string | null
}

interface CodeCheck {
  scanCode: string
  /** 1 scanned, 2 typed. */
  type?: 1 | 2
}
/** Who redeems a Douyin code, and where. */
interface Redeemer {
  storeId: Id
  sysUserId: Id
  userName: string
}
type MtRedeeming = Omit<CodeCheck, 'type'> & { count: number; storeId: Id }
type DyRedeeming = CodeCheck & { count: number } & Redeemer
interface DyTakingBack extends Redeemer {
  scanCode?: string | null
  count: number
  type: number
}
export interface RedemptionQuery extends Paged {
  keyWord: string
  status?: number
  storeId: Id
}
export type CountQuery = Pick<RedemptionQuery, 'keyWord' | 'status'>
export interface StatusCount {
  status: number
  count: number
}
/** Both platforms read this name. */
interface ByRecord {
  mtRecordId: Id
}
/** Under both names, on either platform. */
export interface Unbinding extends ByRecord {
  dyRecordId: Id
  /** Else the order made from the record goes too. */
  onlyUnbindMember?: true
}
interface GoodsQuery {
  goodsId?: Id | null
  goodsType?: number | null
}
export interface CourseCoaches {
  courseCoachList?: Omit<SysUser, 'nickName'>[] | null
}

type FormFields =
  | 'storeId'
  | 'memberId'
  | 'sex'
  | 'payWayId'
  | 'payWayName'
  | 'dealWayId'
  | 'dealWayName'
  | 'payPrice'
  | 'dealPrice'
  | 'openWay'
  | 'startTime'
  | 'endTime'
  | 'giveNum'
  | 'giveDay'
  | 'isFollow'
  | 'isGive'
  | 'contractTemplateId'
  | 'remark'
  | 'repairTime'
  | 'salesId'
  | 'salesName'
/** A trial product is sold at once, without a contract. */
export interface TrialOrder extends Pick<VoucherForm, FormFields>, RedemptionId {
  goodsType: number
  brandId: Id | undefined
  isRepair: 0
  userName: string | undefined
  shareList: Share[] | undefined
  isShareSalary: 0 | 1
}
/** `json` is the order once more, with its voucher. */
export type TrialCardOrder = TrialOrder & { cardId: number; cardName: string; nums: number; json: string }
export type TrialCourseOrder = TrialOrder & {
  courseId: number
  courseName: string
  buyNum: Redemption['time']
  classCoachList: Id[]
  json: string
}

// Each platform has the same eleven calls.

export const mtPreScanCode = (body: CodeCheck) =>
  post<ApiResponse<VoucherOffer | null>>(at`/member/mt/mtPreScanCode`, body)
export const mtConsumeCode = (body: MtRedeeming) =>
  post<ApiResponse<List<Redemption> | null>>(at`/member/mt/mtConsumeCode`, body)
export const mtConsumeCodeCancel = (body: Pick<Redemption, 'scanCode'>) =>
  post(at`/member/mt/mtConsumeCodeCancel`, body)
export const mtConsumeRecordPage = (query: RedemptionQuery) =>
  post<ApiResponse<List<Redemption>>>(at`/member/mt/mtConsumeRecordPage`, query)
export const mtConsumeRecordCount = (query: CountQuery) =>
  post<ApiResponse<StatusCount[] | null>>(at`/member/mt/mtConsumeRecordCount`, query)
export const mtConsumeDetail = (body: ByRecord) =>
  post<ApiResponse<RedemptionDetail | null>>(at`/member/mt/mtConsumeDetail/${body.mtRecordId}`, body)
export const mtBindMember = (body: ByRecord & OfMember) => post(at`/member/mt/bindMember`, body)
export const mtUnBindMember = (body: Unbinding) => post(at`/member/mt/unBindMember`, body)
export const mtGoodsDetail = (query: GoodsQuery) =>
  post<ApiResponse<CourseCoaches | null>>(at`/member/mt/goodsDetail`, query)
export const mtBuyCard = (body: TrialCardOrder) => post(at`/member/mt/openOrderCard`, body)
export const mtBuyCourse = (body: TrialCourseOrder) => post(at`/member/mt/openOrderCourse`, body)

export const dyPreScanCode = (body: CodeCheck) =>
  post<ApiResponse<VoucherOffer | null>>(at`/member/dy/dyPreScanCode`, body)
export const dyConsumeCode = (body: DyRedeeming) =>
  post<ApiResponse<List<Redemption> | null>>(at`/member/dy/dyConsumeCode`, body)
export const dyConsumeCodeCancel = (body: DyTakingBack) => post(at`/member/dy/dyConsumeCodeCancel`, body)
export const dyConsumeRecordPage = (query: RedemptionQuery) =>
  post<ApiResponse<List<Redemption>>>(at`/member/dy/dyConsumeRecordPage`, query)
export const dyConsumeRecordCount = (query: CountQuery) =>
  post<ApiResponse<StatusCount[] | null>>(at`/member/dy/dyConsumeRecordCount`, query)
export const dyConsumeDetail = (body: ByRecord) =>
  post<ApiResponse<RedemptionDetail | null>>(at`/member/dy/dyConsumeDetail/${body.mtRecordId}`, body)
export const dyBindMember = (body: Pick<Unbinding, 'dyRecordId'> & OfMember) => post(at`/member/dy/bindMember`, body)
export const dyUnBindMember = (body: Unbinding) => post(at`/member/dy/unBindMember`, body)
export const dyGoodsDetail = (query: GoodsQuery) =>
  post<ApiResponse<CourseCoaches | null>>(at`/member/dy/goodsDetail`, query)
export const dyOpenOrderCard = (body: TrialCardOrder) => post(at`/member/dy/openOrderCard`, body)
export const dyOpenOrderCourse = (body: TrialCourseOrder) => post(at`/member/dy/openOrderCourse`, body)
