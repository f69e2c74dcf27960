import type { ContractTemplate } from './contracts'
import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, List, OfContract } from './types'

/** A card, a course or a place in a small group that a member may pass on. */
export interface TransferableGoods {
  sourceGoodsId: Id
  /** 1 card, 2 course, 24 small group. */
  goodsType: number
  goodsTypeName?: string
  goodsName: string
  /** Only `false` forbids it. */
  canTransfer?: boolean
  blockReason?: string
  /** Days, visits or lessons. */
  remainQuota?: number
  remainQuotaText?: string
  /** Of cards: 1 counts days, 2 visits. */
  ctype?: number
  /** 0 not opened yet. */
  status?: number
  startDay?: string
  endDay?: string
  storeName?: string
  /** The child that uses it now. */
  sourceTrumpetName?: string
  /** The new member has to name one of his children. */
  needTrumpet?: boolean
}
export const availableGoods = (query: { memberId: number; goodsType: number }) =>
  post<ApiResponse<TransferableGoods[]>>(at`/staff/memberTransfer/availableGoods`, query)

export interface TransferGiftRule {
  giftDayRuleId: Id
  giftDayRuleDays?: number
  ruleName?: string
  referralMemberInfo?: unknown
}

/** What is not set is left out. */
export interface TransferApplication {
  /** An application that comes again under its number gets the transfer that it has made already. */
  requestNo: string
  transferMode: 1
  goodsType: number
  sourceGoodsId: Id
  sourceMemberId: Id
  targetMemberId: Id
  targetMobile?: string
  /** The new member's child. */
  targetTrumpetId?: Id
  /** Of cards: 1 opens at once, 3 at the first visit. */
  openType?: number
  startDay?: string
  endDay?: string
  giftDayRuleList?: TransferGiftRule[]
  /** 0 free, 1 a collection record, 2 paid offline. */
  feeSource: number
  /** Yuan. */
  feeAmount: number
  payWayId?: Id
  payVoucherUrl?: string
  sysUserInvoicingLogId?: Id
  templateId?: Id
  managerId?: Id
  remark?: string
}

export interface TransferPreview {
  canSubmit?: boolean
  blockReason?: string
  transferQuotaText?: string
  expectedStartDay?: string
  expectedEndDay?: string
  targetSnapshot?: TargetSnapshot
}
export const preview = (application: TransferApplication) =>
  post<ApiResponse<TransferPreview>>(at`/staff/memberTransfer/preview`, application)
export const submit = (application: TransferApplication) =>
  post<ApiResponse<{ applyId?: Id } | null>>(at`/staff/memberTransfer/submit`, application)

/** What the list and the detail both tell of a transfer. Its codes are in `shared/transfers/memberTransfer`. */
export interface TransferRow {
  id: Id
  memberContractId?: Id
  status: number
  transferMode?: number
  applySn?: string
  contractSn?: string
  signedCount?: number
  expireTime?: string
  submitTime?: string
  goodsType?: number
  goodsName?: string
  remainQuotaText?: string
  sourceMemberName?: string
  sourceMobile?: string
  sourceSignStatus?: number
  targetMemberName?: string
  targetMobile?: string
  targetTrumpetName?: string
  targetSignStatus?: number
  managerName?: string
  managerSignStatus?: number
  operatorName?: string
  /** Who asks may sign as its approver. */
  canManagerSign?: boolean
  feeSource?: number | null
  feeAmount?: Figure | null
  payWayName?: string
  rejectRole?: number
  rejectByName?: string
  rejectReason?: string
}
export interface TransfersQuery {
  page: number
  limit: number
  keyword?: string
  status?: number
  statusList?: number[]
}
type TransferPage = List<TransferRow> & { serverTime?: string | number }
/** The rows stand in `info`, or beside it in `page`. */
export const recordPage = (query: TransfersQuery) =>
  post<ApiResponse<TransferPage> & { page?: TransferPage }>(at`/staff/memberTransfer/recordPage`, query)

interface Snapshot {
  memberName?: string
  sex?: number | string
  mobile?: string
  idCard?: string
  /** The child that uses it. */
  trumpetName?: string
  goodsName?: string
  goodsType?: number
  startDay?: string
  endDay?: string
  storeName?: string
}
/** The right as it was when it was to be passed on. */
export interface SourceSnapshot extends Snapshot {
  goodsTypeName?: string
  remainQuotaText?: string
  status?: number
  origPayPrice?: Figure | null
  origDealPrice?: Figure | null
}
/** The right as the new member gets it. */
export interface TargetSnapshot extends Snapshot {
  transferQuotaText?: string
  giftDays?: number
  openType?: number
  openTypeName?: string
  validityText?: string
  feeSource?: number | null
  feeAmount?: Figure | null
  payWayName?: string
  transferDate?: string
  remark?: string
}

export interface TransferDetail extends TransferRow {
  serverTime?: string | number
  finishTime?: string
  sourceMemberId?: Id
  targetMemberId?: Id
  targetTrumpetId?: Id
  managerId?: Id
  sourceSignTime?: string
  sourceSignUrl?: string
  targetSignTime?: string
  targetSignUrl?: string
  managerSignTime?: string
  managerSignUrl?: string
  canCurrentUserSign?: boolean
  /** Without it, who may sign may reject. */
  canManagerReject?: boolean | null
  sourceGoodsId?: Id
  payWayId?: Id
  payVoucherUrl?: string
  templateId?: Id
  remark?: string
  storeName?: string
  /** The application as it was sent, as JSON text. */
  submitPayloadJson?: string
  contractTemplate?: ContractTemplate | null
  sourceSnapshot?: SourceSnapshot | null
  targetSnapshot?: TargetSnapshot | null
}
export const detail = (id: Id) => get<ApiResponse<TransferDetail>>(at`/staff/memberTransfer/detail/${id}`)
export const detailByContract = (memberContractId: Id) =>
  get<ApiResponse<TransferDetail>>(at`/staff/memberTransfer/detailByContract/${memberContractId}`)

type OfTransfer = Partial<OfContract> & { applyId: Id }
export interface TransferSigned {
  transferExecuted?: boolean
  status?: number
  signedCount?: number
}
/** The approver's signature. */
export const sign = (body: OfTransfer & { signUrl: string }) =>
  post<ApiResponse<TransferSigned | null>>(at`/staff/memberTransfer/sign`, body)
export const reject = (body: OfTransfer & { reason: string }) => post(at`/staff/memberTransfer/reject`, body)
