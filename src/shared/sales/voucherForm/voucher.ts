/*
 * Holds the rules for ordering a redeemed voucher. `goodsOf` brings cards, courses and small
 * groups into one shape, and `formFor` makes the first form from it. `startChosen` and
 * `openWayChosen` then change that form in place and keep its end day in step with its start. The
 * checks read both form and goods, since the price and the kind come from the voucher and not from
 * what was typed.
 */
import type { VoucherForm } from '@/api/applications'
import type { Id, SysUser } from '@/api/types'
import type { BoundMember, Redemption, RedemptionDetail, VoucherCourse } from '@/api/vouchers'
import type { Check } from '@/shared/composables/firstProblem'
import { CARD, COURSE, SMALL_GROUP } from '@/shared/goods/kinds'
import { dateSetDay, getDate } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { type HandedVoucher, memberName } from '@/shared/vouchers/redemptions'
import { newForm } from '../formParts/saleForm'
import { AT_ONCE, AT_THE_FIRST_VISIT } from '../openWays'

/** A redeemed voucher and its goods. A small group's settings are in `courseInfo`, like those of a course. */
export interface VoucherGoods extends Redemption, BoundMember {
  goodsId: Id
  goodsType: number
  /** 1 for cards that run for a time, 2 for a number of visits. */
  ctype?: number
  /** 1 for courses that count lessons, 2 for those that run for a time. */
  courseType?: number
  cardInfo?: RedemptionDetail['cardInfo']
  courseInfo?: (VoucherCourse & { coachList?: Omit<SysUser, 'nickName'>[] }) | null
}

/**
 * The kind becomes a number because it is compared with `===` later: '2' and 2 both end up as 2. A
 * small group's settings move from `groupingInfo` to `courseInfo`, and are an empty object if
 * there are none.
 */
export function goodsOf({ groupingInfo, ...handed }: HandedVoucher): VoucherGoods {
  const goods = { ...handed, goodsId: handed.goodsId ?? '', goodsType: Number(handed.goodsType) }
  if (goods.goodsType === CARD) return { ...goods, ctype: handed.cardInfo?.ctype }
  const courseInfo = goods.goodsType === SMALL_GROUP ? (groupingInfo ?? {}) : handed.courseInfo
  return { ...goods, courseInfo, courseType: courseInfo?.courseType }
}

const isForSale = ({ goodsType }: VoucherGoods) => [CARD, COURSE, SMALL_GROUP].includes(goodsType)

export const isCounted = (goods: VoucherGoods) =>
  goods.goodsType === CARD ? isSame(goods.ctype, 2) : isForSale(goods) && isSame(goods.courseType, 1)

/**
 * Missing settings give NaN, which is not above 0, so such goods count as no trial. A flag of
 * `true` becomes 1 and counts as one.
 */
export function isTrial(goods: VoucherGoods) {
  const { goodsType, cardInfo, courseInfo } = goods
  return isForSale(goods) && Number(goodsType === CARD ? cardInfo?.experienceCard : courseInfo?.experienceCourse) > 0
}

export function formFor(goods: VoucherGoods, { payWay }: VoucherPlatform): VoucherForm {
  const form = newForm()
  // An unknown price leaves the fields empty, while a price of 0 stays 0.
  const price = goods.dealPrice ?? ''
  return {
    ...form,
    storeId: goods.storeId || form.storeId,
    storeName: goods.storeName || form.storeName,
    memberId: goods.bindMemberId ?? '',
    memberName: memberName(goods),
    memberMobile: goods.mobile ?? '',
    memberIdCard: undefined,
    payWayId: payWay.id,
    payWayName: payWay.name,
    dealPrice: price,
    payPrice: price,
    cardId: null,
    startTime: getDate(),
    endTime: endOf(getDate(), goods),
    groupingMemberTrumpetId: undefined,
    groupingMemberTrumpetName: undefined,
    classCoachList: undefined,
    giftDayRuleList: undefined,
    giveDay: '',
    giveNum: '',
  }
}

/**
 * Without `days` the end is the start day itself. With 30 days, 2024-01-31 gives 2024-03-01.
 */
const endOf = (start: string, { days }: VoucherGoods) => dateSetDay(start, Number(days ?? 0))
export function startChosen(form: VoucherForm, goods: VoucherGoods, day: string) {
  form.startTime = day
  form.endTime = endOf(day, goods)
}
/**
 * For the other ways both days are emptied together, so no end day is left over from an earlier
 * start. `checksOf` then asks for a start unless the card opens at the first visit.
 */
export function openWayChosen(form: VoucherForm, goods: VoucherGoods, way: number) {
  if (way === AT_ONCE) startChosen(form, goods, getDate())
  else form.startTime = form.endTime = ''
}

/** Fails for goods that the app cannot sell, and for trials of small groups. */
const cannotBeSold = (goods: VoucherGoods): Check => [
  !isForSale(goods) || (goods.goodsType === SMALL_GROUP && isTrial(goods)),
  '暂不支持该类商品开单',
]

/** What may still be missing when the salesperson signs. */
export const checksToSign = ({ memberId }: VoucherForm, goods: VoucherGoods): Check[] => [
  cannotBeSold(goods),
  [!memberId, '请先选择会员', '购买会员'],
]

/**
 * The order matters where the first failing check is the one shown. Trials need no signature,
 * payment, template or approver. A price of 0 counts as known but not as a payment, so it stops a
 * contract and lets a trial through.
 */
export function checksOf(form: VoucherForm, goods: VoucherGoods): Check[] {
  const isContract = !isTrial(goods)
  const { sex, openWay, startTime } = form
  return [
    cannotBeSold(goods),
    [goods.goodsType === COURSE && !form.classCoachList?.length, '请选择上课教练', '上课教练'],
    [isContract && !form.salesSignUrl, '请先签名'],
    [!form.memberId, '请选择会员', '购买会员'],
    [sex !== 0 && sex !== 1, '请选择性别', '会员性别'],
    [openWay !== AT_THE_FIRST_VISIT && !startTime, '请选择开卡时间', '开始时间'],
    [goods.dealPrice === undefined || goods.dealPrice === null, '请输入成交金额', '成交金额'],
    [isContract && !Number(form.payPrice), '请输入支付金额', '支付金额'],
    [!form.payWayId, '请选择支付类型', '支付类型'],
    [!form.dealWayId, '请选择成交类型', '成交方式'],
    [isContract && !form.contractTemplateId, '请选择合同模板', '选择合同'],
    [isContract && !form.managerId, '请选择审核人员', '合同审批人员'],
  ]
}
