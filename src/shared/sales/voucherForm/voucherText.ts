/*
 * Translates between a voucher order and the text that is filed for it. On the way out,
 * `settleVoucher` prepares the common parts, and one function for each kind adds its own fields
 * and writes the text as JSON. On the way back, `filedVoucher` finds the platform by its record
 * key and rebuilds the goods from the same fields. Both directions have to change together: a
 * field renamed in writing is no longer found in reading.
 */
import type {
  CardApplication,
  ContractApplication,
  CourseApplication,
  FiledSale,
  GroupingApplication,
  VoucherCardText,
  VoucherCourseText,
  VoucherForm,
  VoucherGroupText,
  VoucherText,
} from '@/api/applications'
import { CARD, COURSE } from '@/shared/goods/kinds'
import { isMissing } from '@/shared/lib/isMissing'
import { type VoucherPlatform, voucherPlatforms } from '@/shared/vouchers/platforms'
import { VOUCHER_STATUS } from '@/shared/vouchers/redemptions'
import type { Settled } from '../formParts/application'
import { giftsOf } from '../formParts/giftDays'
import type { VoucherGoods } from './voucher'

// How a voucher is written into its contract's paper and application, and read from an application again.

const visitsOf = ({ ctype, goodsId, time }: VoucherGoods) => ({ ctype, cardId: goodsId, times: time, nums: time })
const lessonsOf = ({ courseType, goodsId, time }: VoucherGoods) => ({ courseId: goodsId, courseType, buyNum: time })
/**
 * Repeats the course fields and adds the place's own ones. With a `time` of 8, both `buyNum` and
 * `totalNumber` are 8.
 */
const placeOf = (goods: VoucherGoods, { startTime, endTime }: VoucherForm) => ({
  ...lessonsOf(goods),
  id: goods.goodsId,
  totalNumber: goods.time,
  startDay: startTime,
  endDay: endTime,
})

/** What the contract's paper is drawn from. */
export function recordOf(form: VoucherForm, goods: VoucherGoods) {
  // Later spreads win: where goods and form share a field, such as `dealPrice`, the paper shows
  // the form's value.
  const record = { ...goods, ...form, ...giftsOf(form) }
  if (goods.goodsType === CARD) return { ...record, ...visitsOf(goods) }
  return { ...record, ...(goods.goodsType === COURSE ? lessonsOf(goods) : placeOf(goods, form)) }
}

/** What the applications for all vouchers have in common. */
function settleVoucher(form: VoucherForm, goods: VoucherGoods, { recordId }: VoucherPlatform, settled: Settled) {
  // Goes into the application and into the text alike. The text needs it because `platformIn`
  // later tells the platform by a record key in there.
  const paidBy = { isMtConsume: 1, ...recordId(goods.id) } as const
  return {
    application: { ...settled.application, ...paidBy },
    contract: { ...settled.contract, remark: form.remark },
    text: {
      ...form,
      ...giftsOf(form),
      ...settled.text,
      ...paidBy,
      category: goods.goodsType,
      payedMoney: form.payPrice,
    },
    /** The voucher without its goods' settings, which are already in the form. */
    voucher: { ...goods, cardInfo: undefined, courseInfo: undefined },
    // What was filed before lies underneath, so fields that `text` lacks survive a second filing.
    // A field that is undefined in `text` hides the old one, and JSON then leaves it out.
    write: (text: VoucherText) => JSON.stringify({ ...settled.filed, ...text }),
  }
}
type SettledVoucher = ReturnType<typeof settleVoucher>

/**
 * The visits are written twice, beside the form's fields and inside `cardInfo`. `goodsIn` takes
 * `cardId` from the outer level and the rest of the card from the inner one.
 */
function cardApplication(goods: VoucherGoods, { application, contract, text, voucher, write }: SettledVoucher) {
  const visits = visitsOf(goods)
  const cardInfo = { ...voucher, ...visits, name: text.goodsName, storePrice: goods.dealPrice }
  return {
    ...application,
    giftDayRuleList: text.giftDayRuleList,
    memberBuyCardQo: write({ ...text, ...visits, cardInfo } satisfies VoucherCardText),
    memberContract: { ...contract, ctype: goods.ctype },
  } satisfies CardApplication
}

function courseApplication(goods: VoucherGoods, { application, contract, text, voucher, write }: SettledVoucher) {
  const lessons = lessonsOf(goods)
  const courseInfo = { ...voucher, ...lessons, courseName: text.goodsName, price: goods.dealPrice }
  return {
    ...application,
    memberBuyCourseQo: write({ ...text, ...lessons, courseInfo } satisfies VoucherCourseText),
    memberContract: { ...contract, courseType: goods.courseType },
  } satisfies CourseApplication
}

/**
 * Unlike the other two kinds, `courseInfo` is built on the group's own settings and not on the
 * voucher. The voucher's `days` therefore stand beside it, where `goodsIn` picks them up.
 */
function groupApplication(goods: VoucherGoods, { application, contract, text, write }: SettledVoucher) {
  const place = placeOf(goods, text)
  const courseInfo = {
    ...goods.courseInfo,
    courseId: goods.goodsId,
    courseName: text.goodsName,
    price: goods.dealPrice,
    buyNum: goods.time,
    totalNumber: goods.time,
  }
  return {
    ...application,
    startDay: place.startDay,
    endDay: place.endDay,
    memberBuyGroupingQo: write({ ...text, ...place, days: goods.days, courseInfo } satisfies VoucherGroupText),
    memberContract: contract,
  } satisfies GroupingApplication
}

/**
 * Whatever is neither card nor course is written as a small group, so kinds that `cannotBeSold`
 * rejects must be stopped before this.
 */
export function applicationOf(
  form: VoucherForm,
  goods: VoucherGoods,
  platform: VoucherPlatform,
  settled: Settled,
): ContractApplication {
  const told = settleVoucher(form, goods, platform, settled)
  if (goods.goodsType === CARD) return cardApplication(goods, told)
  return goods.goodsType === COURSE ? courseApplication(goods, told) : groupApplication(goods, told)
}

/**
 * The first platform in the list whose key has a value in the text counts.
 */
const platformIn = (text: FiledSale) => voucherPlatforms.find(({ recordKey }) => !isMissing(text[recordKey]))
/** Whether a voucher has paid for the contract. This stays so when it is filed again. */
export const isOfVoucher = (text: FiledSale): text is VoucherText => platformIn(text) !== undefined

function goodsIn(text: VoucherText): VoucherGoods {
  const { goodsType, goodsName, dealPrice } = text
  const id = text.mtRecordId ?? text.dyRecordId!
  // filing the contract has tied the voucher to its buyer
  const sold = { id, goodsType, goodsName, dealPrice, bindMemberId: text.memberId }
  // The kind is told by the fields present: `cardInfo` means a card, and `totalNumber` sets a
  // small group apart from a course. `sold` is spread after the stored settings, so an `id` among
  // them cannot replace the voucher's record id.
  if ('cardInfo' in text) return { ...text.cardInfo, ...sold, goodsId: text.cardId }
  const { courseInfo, courseId: goodsId } = text
  if (!('totalNumber' in text)) return { ...text.courseInfo, ...sold, goodsId, courseInfo }
  // its contract was rejected: the voucher is redeemed, but not sold
  return {
    status: VOUCHER_STATUS.REDEEMED,
    ...courseInfo,
    ...sold,
    goodsId,
    days: text.days,
    time: text.totalNumber,
    courseInfo,
  }
}

/**
 * Only for texts that `isOfVoucher` accepts: for others `platform` would be undefined in spite of
 * its type.
 */
export const filedVoucher = (text: VoucherText) => ({ platform: platformIn(text)!, goods: goodsIn(text), filed: text })
