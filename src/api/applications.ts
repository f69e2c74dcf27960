import { type CardGoods, isGiftCard, type MembershipCard, type PrivateCourse, type SmallGroup } from './goods'
import type { GiftDayRule } from './orderOptions'
import { at, post, type ApiResponse } from './request'
import type { Figure, Id, OfContract, SysUser } from './types'
import type { Redemption, VoucherCourse } from './vouchers'

// An order form files the whole of what it holds as JSON text, beside an application that names the most important of
// it. The back end keeps that text and gives it back when a rejected application is corrected.

/** One person's part of a sale, in whole percent and in yuan. */
export interface Share extends Partial<SysUser> {
  sysUserId: Id
  proportion: Figure
  price: Figure
  check: boolean
  /** The salesperson of the form. */
  isSale?: boolean
}

/** A gift-day rule as a form keeps it: one entry for each time that the rule was chosen. */
export interface ChosenGiftRule extends GiftDayRule {
  /** Its place among the store's rules. */
  index?: number
  giftDayRuleId: Id
  giftDayRuleType: number
  /** As typed, or a number; a periodic rule has none. */
  giftDayRuleDays?: Figure
  /** Name and mobile number of the member who brought the buyer. */
  referralMemberInfo?: string
}

/** What the forms of all goods hold. Counts and amounts are text as typed. */
export interface SaleForm {
  storeId: Id
  storeName: string
  memberId: Id
  memberName: string
  memberMobile: string
  /** 0 or 1; anything else counts as not chosen. */
  sex: number | null | undefined
  sexName: string | undefined
  couponMemberId: Id
  couponName: string
  cardNum: string
  openWay: number
  openWayName: string
  dealPrice: Figure
  payPrice: Figure
  /** What is still owed of an earlier contract. */
  supplementaryPrice: Figure | undefined
  payWayId: Id
  payWayName: string
  dealWayId: Id
  dealWayName: string
  salesId: Id
  salesName: string
  isFollow: number
  isGive: number
  repairTime: string
  contractTemplateId: Id
  contractTemplateName: string
  managerId: Id
  managerName: string
  remark: string
  /** The salesperson's signature. */
  salesSignUrl: string | undefined
}
export interface CardForm extends SaleForm {
  memberIdCard: string | undefined
  cardId: Id
  /** Visits. */
  nums: string
  startTime: string
  endTime: string
  giftDayRuleList: ChosenGiftRule[] | undefined
  giveDay: Figure
  giveNum: Figure
}
export interface CourseForm extends SaleForm {
  courseId: Id
  /** Lessons. */
  buyNum: string
  startTime: string
  endTime: string
  classCoachList: Id[]
}
export interface GroupForm extends SaleForm {
  courseId: Id
  number: string
  /** Who comes in place of the buyer. */
  groupingMemberTrumpetId: Id
  groupingMemberTrumpetName: string
  /** As typed. It fills in `totalNumber`, and itself only counts for the days of a place that begins with the first visit. */
  buyNum: string
  /** The lessons that are sold, as every paper shows them. */
  totalNumber: Figure
  startDay: string
  endDay: string
  classCoachList: Id[]
}
/** Of whatever goods a redeemed voucher stands for. */
export interface VoucherForm extends SaleForm {
  memberIdCard: string | undefined
  cardId: Id | null
  startTime: string
  endTime: string
  groupingMemberTrumpetId: Id | undefined
  groupingMemberTrumpetName: string | undefined
  classCoachList: Id[] | undefined
  giftDayRuleList: ChosenGiftRule[] | undefined
  giveDay: Figure
  giveNum: Figure
}

/** The redeemed voucher that has paid, under the name of its platform. */
export interface RedemptionId {
  mtRecordId?: Id
  dyRecordId?: Id
}
/** What every text has besides its form. */
export interface FiledSale extends RedemptionId {
  /** 1 when more than one person has a part of the sale. */
  isShareSalary: 0 | 1
  shareList: Share[] | undefined
  salaryStaffList: Share[] | undefined
  /** The moment of filing. */
  repairTime: string
  salesSignDate: string
  goodsName: string
  goodsType: number
  dealMoney: Figure
  dealTypeId: Id
  /** Only when an application is submitted again. */
  memberContractId: Id | undefined
}
/** What a coupon takes off the price, and what stays to be paid. */
export interface MoneyLeft {
  couponPrice: number
  owePrice: number
}

/** The goods are their row of the catalogue with a few texts added, which form and paper show. */
export type CardText = CardForm &
  FiledSale &
  MoneyLeft & {
    category: 1
    payedMoney: Figure
    cardInfo: MembershipCard & { stores: string; inTimes: string }
  }
export type CourseText = CourseForm &
  FiledSale &
  MoneyLeft & {
    category: 2
    payMoney: Figure
    /** For so many it can be used. */
    days: number | undefined
    /** With the lowest and the highest price of one lesson. */
    courseInfo: PrivateCourse & { coachs: string; minSinglePrice: number; maxSinglePrice: number }
  }
export type GroupText = GroupForm &
  FiledSale &
  MoneyLeft & {
    id: Id
    payMoney: Figure
    days: number | undefined
    courseInfo: SmallGroup & { openClassTime: string }
  }

type FiledVoucher = VoucherForm & FiledSale & { isMtConsume: 1; category: number; payedMoney: Figure }
type Count = Redemption['time']
interface Visits {
  ctype: number | undefined
  cardId: Id
  times: Count
  nums: Count
}
interface Lessons {
  courseId: Id
  courseType: number | undefined
  buyNum: Count
}
/** Where a form has its goods, a voucher's has the whole redemption. */
export type VoucherCardText = FiledVoucher &
  Visits & { cardInfo: Redemption & Visits & { name: string; storePrice: Redemption['dealPrice'] } }
export type VoucherCourseText = FiledVoucher &
  Lessons & { courseInfo: Redemption & Lessons & { courseName: string; price: Redemption['dealPrice'] } }
export type VoucherGroupText = FiledVoucher &
  Lessons & {
    id: Id
    totalNumber: Count
    startDay: string
    endDay: string
    days: Redemption['days']
    courseInfo: VoucherCourse & {
      courseId: Id
      courseName: string
      price: Redemption['dealPrice']
      buyNum: Count
      totalNumber: Count
    }
  }
export type VoucherText = VoucherCardText | VoucherCourseText | VoucherGroupText

/** What the contract says itself. */
export interface SoldContract {
  templateId: Id
  category: number
  memberId: Id
  storeId: Id
  managerId: Id
  salesId: Id
  updateBy: string | undefined
  contractPrice: Figure
  totalPrice: Figure
  goodsName: string
  sourceName: string
  sourseId: Id
  openWay: number
}
export interface Application extends RedemptionId {
  /** Only when it is submitted again. */
  memberContractId: Id | undefined
  salesManUrl: string | undefined
  sex: SaleForm['sex']
  /** Money received before that pays for it: the first record, and all of them. */
  sysUserInvoicingLogId?: Id | null
  sysUserInvoicingLogIds?: Id[]
  /** 1: a redeemed voucher has paid. */
  isMtConsume?: 1
}
export interface CardApplication extends Application {
  /** A `CardText` or `VoucherCardText`. */
  memberBuyCardQo: string
  giftDayRuleList: ChosenGiftRule[] | undefined
  memberContract: SoldContract & { ctype: number | undefined; remark: string }
}
export interface CourseApplication extends Application {
  /** A `CourseText` or `VoucherCourseText`. */
  memberBuyCourseQo: string
  memberContract: SoldContract & { courseType: number | undefined; remark: string }
}
export interface GroupingApplication extends Application {
  /** A `GroupText` or `VoucherGroupText`. */
  memberBuyGroupingQo: string
  startDay?: string
  endDay?: string
  memberContract: SoldContract & { remark?: string }
}
export type ContractApplication = CardApplication | CourseApplication | GroupingApplication

/** `info` of a new application is its id. */
export const buyCard = (body: CardApplication) => post<ApiResponse<Id>>(at`/staff/order/staffAddCardContract`, body)
export const buyCourse = (body: CourseApplication) =>
  post<ApiResponse<Id>>(at`/staff/order/staffAddCourseContract`, body)
export const staffAddGroupingContract = (body: GroupingApplication) =>
  post<ApiResponse<Id>>(at`/staff/order/staffAddGroupingContract`, body)
export const updateContractJson = (body: ContractApplication & OfContract) =>
  post<ApiResponse<Id>>(at`/staff/order/updateContractJson`, body)

/** An order of gift or company cards. A present names nobody who sells it, and nothing that pays. */
export interface FiledCardOrder {
  id: Id
  category: number
  memberId: Id | null
  memberName: string
  memberMobile: string
  enterpriseId: Id | null
  num: number
  goodsList: CardGoods[]
  startTime: string
  endTime: string
  templateId: Id | null
  salesId: Id | null
  salesName: string
  managerId: Id | null
  managerName: string
  dealTypeId: Id | null
  shareList: Share[]
  couponMemberId: null
  dealPrice: Figure
  payPrice: Figure
  payWayId: Id | null
  sysUserInvoicingLogId: Id | null
  sysUserInvoicingLogIds: Id[] | undefined
  remark: string
  /** The salesperson's signature. */
  signUrl: string | null
}
export const createCardContract = (body: FiledCardOrder) =>
  post<ApiResponse<Id>>(
    isGiftCard(body) ? at`/staff/order/staffAddGiftContract` : at`/staff/order/staffAddEnterpriseContract`,
    body,
  )

export const prepareGiftGrant = (body: FiledCardOrder) => post<ApiResponse<Id>>(at`/staff/order/prepareGiftGrant`, body)
export const giveGiftCard = (body: OfContract) => post(at`/staff/order/giveGiftCard`, body)
/** An `orderId` in the answer: too late, the card has been given. */
export const cancelGiftGrantDraft = (body: OfContract) =>
  post<ApiResponse<{ orderId?: Id } | null>>(at`/staff/order/cancelGiftGrantDraft`, body)
