import { isGiftCard, type CardCategory } from './goods'
import { at, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { OfContract, Row } from './types'

/** `info` of a new application is its id. */
export interface ContractApplication {
  /** Only when an application is submitted again. */
  memberContractId?: Id
  salesManUrl?: string
  memberContract: object
  sex?: number
  giftDayRuleList?: object[]
  sysUserInvoicingLogId?: Id | null
  sysUserInvoicingLogIds?: Id[]
  isMtConsume?: number
  mtRecordId?: Id
  dyRecordId?: Id
}
/** Each form sends its whole state as JSON text. */
export type CardApplication = ContractApplication & { memberBuyCardQo: string }
export type CourseApplication = ContractApplication & { memberBuyCourseQo: string }
export type GroupingApplication = ContractApplication & {
  memberBuyGroupingQo: string
  startDay?: string
  endDay?: string
}
export const buyCard = (body: CardApplication) => post<ApiResponse<Id>>(at`/staff/order/staffAddCardContract`, body)
export const buyCourse = (body: CourseApplication) =>
  post<ApiResponse<Id>>(at`/staff/order/staffAddCourseContract`, body)
export const staffAddGroupingContract = (body: GroupingApplication) =>
  post<ApiResponse<Id>>(at`/staff/order/staffAddGroupingContract`, body)
export const updateContractJson = (body: (CardApplication | CourseApplication | GroupingApplication) & OfContract) =>
  post<ApiResponse<Id>>(at`/staff/order/updateContractJson`, body)

/** An order of gift or enterprise cards. */
export type CardOrder = Row & CardCategory & { signUrl: string | null }
export const createCardContract = (body: CardOrder) =>
  post<ApiResponse<Id>>(
    isGiftCard(body) ? at`/staff/order/staffAddGiftContract` : at`/staff/order/staffAddEnterpriseContract`,
    body,
  )

export const prepareGiftGrant = (body: CardOrder) => post<ApiResponse<Id>>(at`/staff/order/prepareGiftGrant`, body)
export const giveGiftCard = (body: OfContract) => post(at`/staff/order/giveGiftCard`, body)
/** An `orderId` in the answer: too late, the card has been given. */
export const cancelGiftGrantDraft = (body: OfContract) =>
  post<ApiResponse<{ orderId?: Id } | null>>(at`/staff/order/cancelGiftGrantDraft`, body)
