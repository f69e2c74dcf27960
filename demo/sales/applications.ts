/*
 * Turns a filed contract into the data of a new contract, checking it against the order form that
 * travels inside it as JSON text. `applicationOf` reads the form through `formOf`, compares store,
 * kind of goods and amounts, then has `deductionsOf` work out the coupon and `gives` the goods,
 * and joins both into one sale. Prices arrive in yuan and leave in whole cents. The functions
 * write nothing to `club`, so whoever calls them has to store the result.
 */
import type { ContractApplication } from '@/api/applications'
import type { Login } from '../account/login'
import type { Club } from '../club'
import type { Contract } from '../contracts/contracts'
import { usableCoupons } from '../goods/coupons'
import { kinds } from '../goods/goods'
import { refuse, wrongCall } from '../shared/answers'
import { daysTo, moment, now } from '../shared/days'
import { memberOf } from '../shared/people'
import type { Sale } from './orders'

// Reads an order form as the app sends it, and makes an application of it.

type Figure = number | string

/** The form's own text. Of the goods, only those fields are named that decide what the buyer gets. */
interface FormText {
  storeId: Figure
  goodsType: number
  memberName: string
  payWayId: unknown
  payWayName: string
  dealWayName: string
  couponMemberId: Figure
  groupingMemberTrumpetId?: Figure
  startTime?: string
  endTime?: string
  startDay?: string
  endDay?: string
  buyNum?: Figure
  totalNumber?: Figure
  classCoachList?: number[]
  giveDay?: Figure
  days?: number
  isShareSalary: number
  shareList?: { sysUserId: number; proportion: Figure }[]
  cardInfo?: { ctype: number; times: Figure; days: number; experienceCard?: unknown }
  courseInfo?: { courseType: number; days: number; validitDay?: number; model?: number }
}

/** The field of an application that holds the form's text, by kind of goods. */
export const formFields = {
  [kinds.card]: 'memberBuyCardQo',
  [kinds.course]: 'memberBuyCourseQo',
  [kinds.smallGroup]: 'memberBuyGroupingQo',
} as const
type FormField = (typeof formFields)[number]

/**
 * The three text fields are optional because an application needs just the one for its own
 * category, which `formOf` picks.
 */
export type Filed = ContractApplication & Partial<Record<FormField, string>>

/** The payments received before that pay for it. Older forms only name one. */
export const receivedIds = ({ sysUserInvoicingLogId: first, sysUserInvoicingLogIds: all }: Filed) =>
  (all ?? (first ? [first] : [])).map(Number)

/**
 * Rounding is needed because yuan with decimals are not exact in binary: 19.99 * 100 gives
 * 1998.9999999999998, which has to become 1999.
 */
const cents = (yuan: Figure) => Math.round(Number(yuan) * 100)

/**
 * Without a coupon the list is empty, and the price in `applicationOf` then stays the agreed one.
 */
function deductionsOf(club: Club, { memberContract: { memberId, category, totalPrice } }: Filed, coupon: Figure) {
  if (!coupon) return []
  const couponId = Number(coupon)
  // The number in the form alone grants nothing: the coupon has to be among those usable for this
  // member and this kind of goods.
  const found = usableCoupons(club, memberOf(club, memberId), category).find(({ id }) => id === couponId)
  const { type, reducePrice, fullPrice } = found ?? refuse('该会员没有这张优惠券，或已使用')
  const agreed = cents(totalPrice)
  if (agreed < cents(fullPrice)) refuse(`该优惠券满${fullPrice}元可用`)
  // Type 1 takes a fixed amount off. For other types `reducePrice` is the percentage still to be
  // paid: 85 on an agreed 50000 cents saves 7500.
  const saved = type === 1 ? cents(reducePrice) : Math.round(agreed * (1 - reducePrice / 100))
  // The cap keeps the price from falling below zero: a coupon of 50 yuan on a sale of 30 yuan
  // saves 3000 cents.
  return [{ sourceType: 2 as const, price: Math.min(saved, agreed), couponId }]
}

/** What the buyer will hold once everybody has signed. */
function gives(club: Club, { memberContract }: Filed, form: FormText): Sale['gives'][number] {
  const { memberId, category: goodsType, sourseId, goodsName: name } = memberContract
  const [start, end] = [form.startTime || form.startDay, form.endTime || form.endDay]
  const { cardInfo, courseInfo } = form
  // Undefined means that the goods are not counted, as for a card whose `ctype` is not 2. It is
  // kept apart from zero, and `Number` would turn it into NaN.
  const count = {
    [kinds.card]: cardInfo?.ctype === 2 ? cardInfo.times : undefined,
    [kinds.course]: courseInfo?.courseType === 1 ? form.buyNum : undefined,
    [kinds.smallGroup]: form.totalNumber,
  }[goodsType]
  const total = count === undefined ? undefined : Number(count)
  // The child has to be one of the buyer's own, so the form cannot link somebody else's.
  const child = form.groupingMemberTrumpetId && Number(form.groupingMemberTrumpetId)
  if (child && !memberOf(club, memberId).children.some(({ id }) => id === child)) refuse('关联的亲子不属于该会员')
  // Used only when the form has no end date. A card's own days win even if they are 0, because of
  // `??`; a 0 in the later fields falls through to the next. Last comes the validity per unit
  // times the quantity: 3 days by 20 lessons gives 60. Gift days are added afterwards, to an end
  // date as well.
  const days = cardInfo?.days ?? (courseInfo?.days || form.days || (courseInfo?.validitDay ?? 0) * (total ?? 0))
  return {
    goodsType,
    goodsId: Number(sourseId),
    name,
    total,
    left: total,
    isTrial: Boolean(cardInfo?.experienceCard),
    startTime: start && `${start} 00:00:00`,
    endTime: moment((end ? daysTo(end) : days) + Number(form.giveDay || 0), '23:59'),
    coachIds: form.classCoachList?.length ? form.classCoachList : undefined,
    childId: child || undefined,
  }
}

/**
 * Both an unknown category and a missing text end in `wrongCall`, so `JSON.parse` gets neither.
 */
export function formOf(filed: Filed): FormText {
  const { category } = filed.memberContract
  const field = formFields[category] ?? wrongCall(`no form files goods of kind ${category}`)
  return JSON.parse(filed[field] ?? wrongCall(`missing: ${field}`)) as FormText
}

/**
 * The result lacks `id`, `submitTime` and `approvalStatus`, which are left to the filing.
 * Mismatches with the form end in `wrongCall`; what staff can correct, such as the shares, ends in
 * `refuse`.
 */
export function applicationOf(
  club: Club,
  { person }: Login,
  filed: Filed,
): Omit<Contract, 'id' | 'submitTime' | 'approvalStatus'> {
  const { memberContract: contract, salesManUrl } = filed
  const form = formOf(filed)
  if (!salesManUrl) wrongCall('missing: salesManUrl')
  if (filed.sex !== 0 && filed.sex !== 1) wrongCall('sex is neither 0 nor 1')
  const storeId = Number(contract.storeId)
  // Both ids are made numbers first, since either may come as text and '101' is not strictly equal
  // to 101.
  if (storeId !== Number(form.storeId)) wrongCall('storeId is not the store of the form')
  if (form.goodsType !== contract.category) wrongCall('the form sells another kind of goods than its contract')
  if (cents(contract.contractPrice) > cents(contract.totalPrice)) refuse('支付金额不能大于成交金额')
  const seller = contract.salesId ? [{ sysUserId: Number(contract.salesId), proportion: 100 }] : []
  // Only a missing list falls back to the salesperson with 100 percent. An empty list stays empty,
  // and the sum is not checked for it.
  const shares = form.shareList ?? seller
  if (shares.length && shares.reduce((sum, { proportion }) => sum + Number(proportion), 0) !== 100)
    refuse('业绩分摊比例之和必须为100%')
  // A sale paid from money received before starts without payments. Otherwise `paid` is entered at
  // once, with the amount of the contract.
  const isPaidBefore = filed.sysUserInvoicingLogId !== null && !filed.isMtConsume
  const paid = { time: now(), price: cents(contract.contractPrice), payWayName: form.payWayName }
  // The coupon is taken off the agreed price, not off the payment: 100000 cents with 15000 saved
  // leaves a price of 85000.
  const deductions = deductionsOf(club, filed, form.couponMemberId)
  return {
    salesId: Number(contract.salesId),
    operatorId: person.id,
    managerId: Number(contract.managerId),
    signatures: { sales: { time: now(), url: salesManUrl } },
    json: filed[formFields[contract.category]]!,
    sale: {
      storeId,
      memberId: memberOf(club, contract.memberId).id,
      goodsType: contract.category,
      goodsName: contract.goodsName,
      dealTypeName: form.dealWayName,
      price: cents(contract.totalPrice) - deductions.reduce((sum, { price }) => sum + price, 0),
      deductions,
      payments: isPaidBefore ? [] : [paid],
      shares: shares.map(({ sysUserId, proportion }) => ({
        sysUserId: Number(sysUserId),
        proportion: Number(proportion),
      })),
      buyMsg: contract.remark ?? '',
      gives: [gives(club, filed, form)],
    },
  }
}
