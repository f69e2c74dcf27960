import type { Id } from '@/api/session'
import type { Figure } from '@/api/types'
import { stored } from '@/platform/storage'
import { getDateAll } from '@/shared/lib/dates'
import { currentStoreId } from '@/shared/session/current'
import { AT_ONCE } from './openWays'
import type { ChosenGiftRule, Share } from './pickers'

/**
 * The contract of one sale while it is filled in. The back end keeps all of it, also what this app does not know, and
 * gives it back when a rejected contract is corrected. Counts and amounts are text as typed.
 */
export interface OrderForm {
  [field: string]: unknown
  storeId: Id
  storeName: string
  memberId: Id
  memberName: string
  memberMobile: string
  memberIdCard?: string
  /** 0 or 1; anything else counts as not chosen. */
  sex: unknown
  sexName?: string
  /** Who comes in place of the buyer. */
  groupingMemberTrumpetId?: Id
  groupingMemberTrumpetName?: string
  couponMemberId: Id
  couponName: string
  /** Visits of a card. */
  nums?: string
  /** Lessons of a course. */
  buyNum?: string
  /** Lessons of a small group. */
  totalNumber?: Figure
  openWay: number
  openWayName: string
  startTime?: string
  endTime?: string
  startDay?: string
  endDay?: string
  classCoachList?: Id[]
  giftDayRuleList?: ChosenGiftRule[]
  giveDay?: Figure
  dealPrice: Figure
  payPrice: Figure
  /** What is still owed of an earlier contract. */
  supplementaryPrice?: Figure
  payWayId: Id
  payWayName: string
  dealWayId: Id
  dealWayName: string
  salesId: Id
  salesName: string
  managerId: Id
  managerName: string
  contractTemplateId: Id
  contractTemplateName: string
  remark: string
  /** The salesperson's signature. */
  salesSignUrl?: string
  /** 1 when more than one person has a part of the sale. */
  isShareSalary?: number
  shareList?: Share[]
  salaryStaffList?: Share[]
}

/** What every new form begins with. */
export const newForm = (): OrderForm => ({
  storeId: currentStoreId(),
  storeName: stored('storeName') ?? '',
  memberId: '',
  memberName: '',
  memberMobile: '',
  sex: null,
  couponMemberId: '',
  couponName: '',
  cardNum: '',
  openWay: AT_ONCE,
  openWayName: '',
  dealPrice: '',
  payPrice: '',
  payWayId: '',
  payWayName: '',
  dealWayId: '',
  dealWayName: '',
  salesId: stored('userId') ?? '',
  salesName: stored('userName') ?? '',
  isFollow: 1,
  isGive: 0,
  repairTime: getDateAll(new Date()),
  contractTemplateId: '',
  contractTemplateName: '',
  managerId: '',
  managerName: '',
  remark: '',
})
