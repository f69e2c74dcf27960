import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, OfContract, Paged, Records, Row } from './types'

/** Whether something stands on the paper: "iSex". */
export type PaperSwitch = `i${Capitalize<string>}`
export interface ContractTemplate {
  [name: PaperSwitch]: unknown
  id?: Id
  title: string
  /** Of a transfer's, in the place of its title. */
  name?: string
  /** What stands of both members on the paper of a transfer. */
  transferConfig?: Row
  /** 1 paid in full, 2 a deposit, 3 a transfer. */
  contractType: number
  logoUrl?: string
  sealUrl?: string
  /** The terms, as the back office writes them. */
  regulation?: string
}
export const selectContract = (query: { storeId?: Id; contractTemplateId?: Id; contractType?: number }) =>
  get<ApiResponse<ContractTemplate[]>>(at`/staff/order/selectContract`, query)

/** The form as it was submitted, mostly as JSON text. */
export const staffSelectContract = (query: OfContract) =>
  get<ApiResponse<string | Row>>(at`/staff/order/staffSelectContract`, query)
/** The approved contract. */
export const selectMemberContract = (query: OfContract) =>
  get<ApiResponse<string | Row>>(at`/staff/order/selectMemberContract`, query)

export const isMemberSign = (body: OfContract) => post<ApiResponse<boolean>>(at`/staff/order/isMemberSign`, body)
export const salesSignContract = (body: OfContract & { salesSignUrl: string }) =>
  post(at`/staff/order/salesSignContract`, body)

export interface ManagerSignature {
  memberContractId: Id
  managerSignUrl: string
  username: string
  id?: Id
  memberBuyCardQo?: string
  memberBuyCourseQo?: string
  memberBuyGroupingQo?: string
}
export const managerSignContract = (body: ManagerSignature) => post(at`/staff/order/managerSignContract`, body)
export const managerRefuseContract = (body: OfContract) => post(at`/staff/order/managerRefuseContract`, body)
export const payVoucher = (body: OfContract & { payVoucherUrl: string }) => post(at`/staff/order/payVoucher`, body)

export interface ContractsQuery extends Paged {
  keyword?: string
  startDate?: string
  endDate?: string
  approvalStatus?: number
}
type Code = number | string | null
/** A sale's application or a transfer among them; codes are numbers or text. */
export interface ListedContract {
  id: Id
  approvalStatus: Code
  goodsName: string
  goodsType: Code
  memberName: string | null
  /** The approver's name. */
  manager: string | null
  orderPrice?: Figure | null
  payTime: string
  payVoucherUrl?: string | null
  managerIsSign?: Code

  // only of those that the asking person has filed
  /** The form as JSON text. */
  json?: string | null
  /** A present, which nobody approves. */
  isGive?: boolean
  memberIsSign?: Code
  salesIsSign?: Code
  salesIsYou?: Code

  // only of a transfer
  transferApplyId?: Id | null
  contractType?: Code
  transferStatus?: Code
  signedCount?: number | null
  canManagerSign?: boolean | null
  managerSignStatus?: Code
  sourceMemberName?: string | null
  targetMemberName?: string | null
  managerName?: string | null
  operatorName?: string | null
  salesName?: string | null
  feeAmount?: Figure | null
  submitTime?: string | null
}
type ContractsAnswer = ApiResponse & { page: Records<ListedContract> }
/** Applications that were addressed to the signed-in approver. */
export const sysUserApprovalContracts = (query: ContractsQuery) =>
  post<ContractsAnswer>(at`/staff/order/sysUserApprovalContracts`, query)
/** Applications that the signed-in staff member made. */
export const sysUserForContracts = (query: ContractsQuery) =>
  post<ContractsAnswer>(at`/staff/order/sysUserForContracts`, query)

/** Its callers send version 100 and a client type of their own, which win over the stored ones. */
export const sysUserSignImg = (query: { requestId: string; appVerNum: 100; clientType: number; sysUserId: Id }) =>
  get<ApiResponse<{ lastSignUrl?: string }>>(at`/staff/StaffController/sysUserInfo`, query)
