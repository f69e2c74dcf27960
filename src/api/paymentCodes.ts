import type { CardApplication, Share } from './applications'
import { at, post, type ApiResponse } from './request'
import type { Figure, Id } from './types'

export interface PaymentCode {
  mapQr?: {
    /** The text to draw, or the scene of the members' payment page. */
    qRcode: string
    orderInfo: { id: Id }
    orderPayDetail: { id: Id }
    /** Seconds left to pay. */
    difference?: number
  }
}
export interface QuickPayment {
  storeId: Id
  payWay: number
  paySource: 1
  payPrice: string
  remark: string
  goodsName?: string
  /** Paid in the members' mini program. */
  isXcxPay?: 1
}
export const getQuickPayQr = (body: QuickPayment) => post<ApiResponse & PaymentCode>(at`/common/getQuickPayQr`, body)

export type ContractPayment = CardApplication & {
  category: number
  payWay: number
  paySource: number
  storeId: Id
  payPrice: Figure
  salaryStaffList: Share[] | undefined
  saleId: Id
  goodsName: string
}
/** Creates the application together with its payment. */
export const getminiqrQr = (body: ContractPayment) => post<ApiResponse & PaymentCode>(at`/common/getminiqrQr`, body)

export interface RestPayment {
  orderInfoId: Id
  payPrice: Figure
  payWay: number
  templateId: Id
  remark: string
  salesSignUrl: string
}
export const getminiqrCollectionQr = (body: RestPayment) =>
  post<ApiResponse & PaymentCode>(at`/common/getminiqrCollectionQr`, body)

export interface PaymentState extends ApiResponse {
  /** Status 2 is paid. */
  orderPayDetail?: { detailStatus: number }
  memberContractId?: Id
  memberName?: string
}
export const checkOrder = (query: { orderId: Id; orderDetailId: Id; isCancel: 0 }) =>
  post<PaymentState>(at`/common/checkOrder`, query)
