/*
 * Sends the requests by which staff sell cards, courses and group offers, from choosing goods and
 * a buyer through contract and signatures to payment. The functions fill a path with `at`, hand
 * the data to `get` or `post` and keep no state, so the caller carries ids from one answer to the
 * next request. Submitting an application yields the id by which later calls name the contract,
 * and a payment code carries the two ids that `checkOrder` needs. The option lists and payment
 * codes are declared in orderOptions.ts and paymentCodes.ts too, so a changed endpoint concerns
 * both places.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { Figure, List, Named, PageAnswer, Paged, Period, Records, Row, SysUser } from './types'

type OfContract = { memberContractId: Id }
type GoodsQuery = Paged & { storeId: Id; keyword: string }

export const openOrderCardList = (query: GoodsQuery) =>
  post<ApiResponse<List>>(at`/staff/order/openOrderCardList`, query)
export const openOrderCourseList = (query: GoodsQuery) =>
  post<ApiResponse<List>>(at`/staff/order/openOrderCourseList`, query)
/**
 * Unlike the card and course lists above, this goes to the grouping service, needs a list of
 * statuses and answers with a `PageAnswer`, so the three answers cannot be unpacked by the same
 * typed code.
 */
export const openOrderPrivateTeamList = (query: GoodsQuery & { statusList: number[] }) =>
  post<PageAnswer>(at`/grouping/groupingInfo/list`, query)
export const groupingInfo = (id: Id, query: Row) => get(at`/grouping/groupingInfo/groupingInfo/${id}`, query)

/** 22 gift card, 23 enterprise card. */
type CardCategory = { category?: number | string }
/**
 * `Number` makes 22 and "22" equal, since the category may arrive as text. A missing category
 * becomes NaN, which equals nothing, so it counts as not a gift card.
 */
const isGiftCard = ({ category }: CardCategory) => Number(category) === 22

/**
 * The category picks the endpoint and is posted along with the query: "22" asks for gift cards,
 * while 23, a missing category or any other value asks for enterprise cards.
 */
export const cardOrderList = (query: GoodsQuery & CardCategory) =>
  post<ApiResponse<List>>(
    isGiftCard(query) ? at`/staff/order/openOrderGiftList` : at`/staff/order/openOrderEnterpriseList`,
    query,
  )

export interface CardProduct {
  name: string
  /** Days from today to the last day a gift card can be claimed. */
  num: number
  operatorName: string
  goodsList: CardGoods[]
}
export interface CardGoods {
  goodsName: string
  goodsType: number
  goodsSubType: number
  numberSales: Figure
  quotaUnit: string
  unlimited: unknown
  effectiveDays: Figure | null
  storeName: string
}
/**
 * One endpoint serves both kinds of card here, so the category matters only as part of the body.
 */
export const cardOrderInfo = (body: { id: Id } & CardCategory) =>
  post<ApiResponse<CardProduct>>(at`/staff/order/cardOrderInfo`, body)

/** The staff path really stands twice before this endpoint. */
export const getCourseStorePirce = (courseId: Id, storeId: Id, quantity: number) =>
  get(at`/saas-pc-api/store/openOrder/getCourseStorePirce/${courseId}/${storeId}/${quantity}`)

export interface Buyer {
  id: Id
  fullName: string
  nickName: string
  mobile: string
  headImage: string
}
/**
 * The search field is `keyWord` with a capital W, here and in `buyByFamily`, while the goods
 * queries use `keyword`.
 */
export const buyByMember = (query: { keyWord?: string }) =>
  get<ApiResponse<Buyer[]>>(at`/staff/order/buyByMember`, query)
export const buyByFamily = (query: { memberId: Id; keyWord?: string }) =>
  post<PageAnswer<Named & { faceUrl: string }>>(at`/grouping/groupingInfo/groupingMemberTrumpetList`, query)

/**
 * Three fields may hold a phone number and all are optional, so a reader must cope with none of
 * them being there.
 */
export interface EnterpriseBuyer {
  enterpriseId: Id
  enterpriseName: string
  memberId: Id
  memberName: string
  memberMobile?: string
  mobile?: string
  phone?: string
}
/**
 * Takes no query and is typed as a plain array, so there is no paging or searching through this
 * call.
 */
export const enterpriseBuyerList = () => post<ApiResponse<EnterpriseBuyer[]>>(at`/staff/order/enterpriseBuyerList`)

export interface StaffQuery extends Paged {
  storeId: Id
  keyword?: string
  /** The picker of shares spells it so. */
  keyWord?: string
  status?: number
  positionType?: number[]
}
export const sysUserList = (query: StaffQuery) => post<PageAnswer<SysUser>>(at`/staff/pcApi/sysUserList`, query)

export interface Approver {
  sysUserId: Id
  sysUserName: string
  nickName: string
  headImg: string
  mobile: string
}
/**
 * Despite its path, this lists the people who can approve, not orders.
 */
export const approvedList = (query: Paged & { storeId: Id }) => post<PageAnswer<Approver>>(at`/staff/order/list`, query)

/**
 * Page and limit are parts of the path, not of the query: page 2 with a limit of 20 asks for
 * `/staff/pcApi/orderPayWayList/2/20`. `dealWayList` works the same way.
 */
export const orderPayWayList = (page: number, limit: number, query?: object) =>
  get<ApiResponse<List<Named>>>(at`/staff/pcApi/orderPayWayList/${page}/${limit}`, query)
export const dealWayList = (page: number, limit: number, query?: object) =>
  get<ApiResponse<List<Named>>>(at`/staff/pcApi/dealWayList/${page}/${limit}`, query)
/** `info` 1: the brand collects online, in the ways of `onlineList`. */
export const openManagementOnlinePaymentGet = (query: { brandId: Id }) =>
  post<ApiResponse<number | string> & { onlineList?: Named[] }>(at`/common/openManagementOnlinePaymentGet`, query)

export interface GiftDayRule {
  id: Id
  ruleName: string
  /** 1 periodic, 2 fixed, 3 entered by staff, 4 for a referral. */
  ruleType: number
  ruleTypeName: string
  fixedDays: number
  maxEditDays: number
  giftDaysText: string
}
export const giftDayRuleList = (query: { storeId: Id }) =>
  get<ApiResponse<GiftDayRule[]>>(at`/staff/order/giftDayRuleList`, query)

export interface Coupon {
  id: Id
  name: string
  /** 1 takes money off, any other a share of the price. */
  type: number
  reducePrice: Figure
  fullPrice: Figure
  rule: string
  startTime: string
  endTime: string
}
/**
 * The question names both the goods and the member, so an answer holds for that pair only and has
 * to be asked for again when either changes.
 */
export const memberCanUseCouponList = (query: { goodsType: string; goodsId: Id; memberId: Id }) =>
  post<ApiResponse<Coupon[]>>(at`/common/memberCanUseCouponList`, query)

/** A contract template with the switches of its paper. */
export type ContractTemplate = Row & { id: Id; title: string; contractType: number }
export const selectContract = (query: { storeId?: Id; contractTemplateId?: Id; contractType?: number }) =>
  get<ApiResponse<ContractTemplate[]>>(at`/staff/order/selectContract`, query)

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
/**
 * The two days travel beside the JSON text as fields of their own, so changing them inside
 * `memberBuyGroupingQo` does not change them here.
 */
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
/**
 * Serves all three kinds of application. Joining `OfContract` makes `memberContractId` required,
 * though it is optional in `ContractApplication`, so a resubmission without the id does not
 * compile.
 */
export const updateContractJson = (body: (CardApplication | CourseApplication | GroupingApplication) & OfContract) =>
  post<ApiResponse<Id>>(at`/staff/order/updateContractJson`, body)

/** An order of gift or enterprise cards. */
export type CardOrder = Row & CardCategory & { signUrl: string | null }
/**
 * Branches as `cardOrderList` does. The type lets the category be left out, and an order without
 * it goes to the enterprise endpoint, so a gift order must carry 22. `signUrl` must be present
 * too, though it may be null.
 */
export const createCardContract = (body: CardOrder) =>
  post<ApiResponse<Id>>(
    isGiftCard(body) ? at`/staff/order/staffAddGiftContract` : at`/staff/order/staffAddEnterpriseContract`,
    body,
  )

/**
 * Posts to one endpoint whatever the category, unlike `createCardContract`. The grant is then
 * finished by `giveGiftCard` or dropped by `cancelGiftGrantDraft`, both of which name it by
 * `memberContractId`.
 */
export const prepareGiftGrant = (body: CardOrder) => post<ApiResponse<Id>>(at`/staff/order/prepareGiftGrant`, body)
export const giveGiftCard = (body: OfContract) => post(at`/staff/order/giveGiftCard`, body)
/** An `orderId` in the answer: too late, the card has been given. */
export const cancelGiftGrantDraft = (body: OfContract) =>
  post<ApiResponse<{ orderId?: Id } | null>>(at`/staff/order/cancelGiftGrantDraft`, body)

/** The form as it was submitted, mostly as JSON text. */
export const staffSelectContract = (query: OfContract) =>
  get<ApiResponse<string | Row>>(at`/staff/order/staffSelectContract`, query)
/** The approved contract. */
export const selectMemberContract = (query: OfContract) =>
  get<ApiResponse<string | Row>>(at`/staff/order/selectMemberContract`, query)

export const isMemberSign = (body: OfContract) => post<ApiResponse<boolean>>(at`/staff/order/isMemberSign`, body)
export const salesSignContract = (body: OfContract & { salesSignUrl: string }) =>
  post(at`/staff/order/salesSignContract`, body)

/**
 * The three form texts are all optional and nothing in the type ties one to the kind of contract,
 * so the compiler does not notice when the caller sends none or the wrong one.
 */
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
/**
 * The records are in `page`, beside the envelope's fields, so code that reads `info` as for other
 * lists does not find them.
 */
type ContractsAnswer = ApiResponse & { page: Records }
/** Applications that wait for the signed-in approver. */
export const sysUserApprovalContracts = (query: ContractsQuery) =>
  post<ContractsAnswer>(at`/staff/order/sysUserApprovalContracts`, query)
/** Applications that the signed-in staff member made. */
export const sysUserForContracts = (query: ContractsQuery) =>
  post<ContractsAnswer>(at`/staff/order/sysUserForContracts`, query)

/** Its callers send version 100 and a client type of their own, which win over the stored ones. */
export const sysUserSignImg = (query: { requestId: string; appVerNum: 100; clientType: number; sysUserId: Id }) =>
  get<ApiResponse<{ lastSignUrl?: string }>>(at`/staff/StaffController/sysUserInfo`, query)

/**
 * The shared answer of `getQuickPayQr`, `getminiqrQr` and `getminiqrCollectionQr`. `mapQr` may be
 * missing and must be checked first; its `orderInfo.id` and `orderPayDetail.id` are what
 * `checkOrder` takes as `orderId` and `orderDetailId`.
 */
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
/**
 * `isXcxPay` has no value for "no": it is either 1 or left out. The amount is text here, while the
 * contract payments below take a `Figure`.
 */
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

/**
 * Built on `CardApplication`, so `memberBuyCardQo` is required and a course or grouping
 * application does not fit. The category is required as well, unlike in `CardCategory`.
 */
export type ContractPayment = CardApplication & {
  category: number
  payWay: number
  paySource: number
  storeId: Id
  payPrice: Figure
  salaryStaffList: object[]
  saleId: Id
  goodsName: string
}
/** Creates the application together with its payment. */
export const getminiqrQr = (body: ContractPayment) => post<ApiResponse & PaymentCode>(at`/common/getminiqrQr`, body)

/**
 * Refers to an order that exists already, by `orderInfoId`, and therefore carries no application
 * form, unlike `ContractPayment`.
 */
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

/**
 * `orderPayDetail` may be missing, which says nothing about payment. Comparing
 * `orderPayDetail?.detailStatus` with 2 covers this, as undefined is not 2.
 */
export interface PaymentState extends ApiResponse {
  /** Status 2 is paid. */
  orderPayDetail?: { detailStatus: number }
  memberContractId?: Id
  memberName?: string
}
/**
 * The literal type fixes `isCancel` at 0, so the compiler rejects a call with any other value.
 */
export const checkOrder = (query: { orderId: Id; orderDetailId: Id; isCancel: 0 }) =>
  post<PaymentState>(at`/common/checkOrder`, query)

export interface CollectionOrder {
  id: Id
  orderSn: string
  goodsName: string
  goodsType: number
  totalPrice: Figure
  payPrice: Figure
  payTime: string
  /** 1 open, 2 completed, 3 cancelled, 4 refunded. */
  orderStatus: 1 | 2 | 3 | 4
  payStatus: number
}
/**
 * Three ids lie close together: `id` is the record's, `orderId` the order's and `orderPayDetailId`
 * that of one payment within the order. Mixing them up still compiles, as all are of type `Id`.
 */
export interface CollectionRecord {
  id: Id
  orderId: Id
  orderPayDetailId: Id
  orderInfo: CollectionOrder
  memberName: string
  payWay: number
  payWayName: string
  /** What this record received; without it the order's `payPrice` counts. */
  historicalPaidAmount?: Figure | null
  remark: string
  bindStatus: number
  canSplit?: boolean
  cardSnapshot?: unknown
  difference?: number
  payQrCode?: string
  memberContractId?: Id
  approvalStatus?: number
}
export interface CollectionQuery extends Paged, Partial<Period> {
  brandId: Id
  keyword: string
  /** True: only records without a contract. */
  isBind?: boolean | null
}
export const openOrderHistory = (query: CollectionQuery) =>
  post<PageAnswer<CollectionRecord>>(at`/staff/sysUserInvoicing/list`, query)
/**
 * The parts are decimal text. Adding them up as numbers can miss the total, as 0.1 + 0.2 gives
 * 0.30000000000000004, so compare sums in whole cents.
 */
export const splitHistoryOrder = (body: { invoicingLogId: Id; splitAmounts: string[] }) =>
  post(at`/staff/sysUserInvoicing/splitHistoryOrder`, body)

export interface PartPaidOrder {
  id: Id
  uname: string
  mobile: string
  goodsName: string
  payTime: string
  totalPrice: Figure
  payPrice: Figure
  remark: string
  memberContractId: Id
  approvalStatus: number
}
/**
 * The list comes inside `info`, unlike the `PageAnswer` of `openOrderHistory`. Without `sysUserId`
 * the query names no staff member.
 */
export const partPayedOrderList = (query: Paged & Partial<Period> & { keyword: string; sysUserId?: Id }) =>
  post<ApiResponse<List<PartPaidOrder>>>(at`/staff/order/partPayedOrderList`, query)

/**
 * Money taken outside the online ways: the caller states amount, time and way of payment itself.
 */
export interface OfflinePayment {
  id: Id
  templateId: Id
  remark: string
  payPrice: string
  dealTime: string
  payWayId: Id
  payWayName: string
  storeId: Id
}
export const collectMoney = (body: OfflinePayment) => post(at`/staff/order/collectMoney`, body)

/**
 * Carries no amount, time or way of payment, unlike `OfflinePayment`; it only points to a
 * collection record through `sysUserInvoicingLogId`.
 */
export interface RecordPayment {
  id: Id
  orderId: Id
  templateId: Id
  remark: string
  sysUserInvoicingLogId: Id
}
export const collectMoneyBySysUserInvoicingLog = (body: RecordPayment) =>
  post(at`/staff/order/collectMoneyBySysUserInvoicingLog`, body)
