/*
 * Describes how a redeemed voucher is sold as a card, a course or a small group: the form's first
 * values, its rows and dates, its checks, and the texts that are filed. A handed voucher is first
 * brought into one shape of goods, and then a contract kind is built for its goods type. The
 * methods of that kind close over the goods type, so a new kind is made whenever the type becomes
 * known. A filed form is turned back into the same pair of kind and goods, which relies on the
 * field names that were written when it was filed.
 */
import { buyCard, buyCourse, staffAddGroupingContract } from '@/api/applications'
import { done } from '@/api/request'
import type { SysUser } from '@/api/types'
import { CARD, COURSE, SMALL_GROUP } from '@/shared/goods/kinds'
import { dateSetDay, getDate } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { pause } from '@/shared/lib/pause'
import cardCover from '@/shared/look/art/cover-card.svg?url'
import courseCover from '@/shared/look/art/cover-course.svg?url'
import groupCover from '@/shared/look/art/cover-group.svg?url'
import { type VoucherPlatform, voucherPlatforms } from '@/shared/vouchers/platforms'
import { type HandedVoucher, memberName } from '@/shared/vouchers/redemptions'
import type { Check, ContractKind } from './contractKind'
import { AT_ONCE, AT_THE_FIRST_VISIT } from './openWays'
import type { OrderForm } from './orderForm'

/** What a redeemed voucher stands for. A small group's settings lie where a course has its own. */
export interface VoucherGoods extends Omit<HandedVoucher, 'courseInfo' | 'groupingInfo'> {
  /** 1 runs for a time, 2 counts visits. */
  ctype?: number
  /** 1 counts lessons, 2 runs for a time. */
  courseType?: number
  /**
   * The handed voucher has no coach list. withCoaches adds it.
   */
  courseInfo?: (HandedVoucher['courseInfo'] & { coachList?: Omit<SysUser, 'nickName'>[] }) | null
}

type Kind = ContractKind<VoucherGoods>['goodsType']
type Filing = Pick<ContractKind<VoucherGoods>, 'goodsField' | 'formField' | 'cover' | 'file'>
/**
 * A course and a small group share courseInfo, but differ in the form field and the request they
 * are filed with.
 */
const kinds: Record<Kind, Filing> = {
  [CARD]: { goodsField: 'cardInfo', formField: 'memberBuyCardQo', cover: cardCover, file: buyCard },
  [COURSE]: { goodsField: 'courseInfo', formField: 'memberBuyCourseQo', cover: courseCover, file: buyCourse },
  [SMALL_GROUP]: {
    goodsField: 'courseInfo',
    formField: 'memberBuyGroupingQo',
    cover: groupCover,
    file: staffAddGroupingContract,
  },
}
/**
 * Asks for own keys only, so a text such as "toString" does not pass as a kind.
 */
const isKind = (goodsType: unknown): goodsType is Kind => Object.hasOwn(kinds, String(goodsType))

/**
 * The codes run opposite ways: 2 counts for a card, 1 for a course or small group.
 */
const isCounted = ({ goodsType, ctype, courseType }: VoucherGoods) =>
  goodsType === CARD ? ctype == 2 : isKind(goodsType) && courseType == 1

/** A trial product of the store. */
const isTrial = ({ goodsType, cardInfo, courseInfo }: VoucherGoods) =>
  isKind(goodsType) && Number(goodsType === CARD ? cardInfo?.experienceCard : courseInfo?.experienceCourse) > 0

/**
 * Makes the goods type a number, because it is compared strictly from here on. A type that cannot
 * be read becomes NaN, which isKind turns down. A small group's settings move from groupingInfo to
 * courseInfo, with an empty object if there are none.
 */
function goodsOf({ groupingInfo, ...handed }: HandedVoucher): VoucherGoods {
  const goodsType = Number(handed.goodsType)
  if (goodsType === CARD) return { ...handed, goodsType, ctype: handed.cardInfo?.ctype }
  const courseInfo = goodsType === SMALL_GROUP ? (groupingInfo ?? {}) : handed.courseInfo
  return { ...handed, goodsType, courseInfo, courseType: courseInfo?.courseType }
}

/** Nothing can be sold for vouchers of other goods, nor a small group's trial. */
const cannotBeSold = (goods: VoucherGoods): Check => [
  !isKind(goods.goodsType) || (goods.goodsType === SMALL_GROUP && isTrial(goods)),
  '暂不支持该类商品开单',
]

/** The member's signing code waits for it no longer than this. */
const LONGEST_TIE = 15_000

/**
 * Goods without days count as 0 days.
 */
const endOf = (start: string, goods?: VoucherGoods) => dateSetDay(start, Number(goods?.days ?? 0))

/**
 * The order decides which problem is told first. A deal price of 0 passes, since only a missing
 * one is refused.
 */
function checks(form: OrderForm, goods: VoucherGoods): Check[] {
  // A trial needs no signature, template or approver, and may be paid with 0. Any other product
  // needs a payment that is not 0.
  const isContract = !isTrial(goods)
  const { sex, openWay, startTime, dealPrice, payPrice } = form
  return [
    cannotBeSold(goods),
    [goods.goodsType === COURSE && !form.classCoachList?.length, '请选择上课教练', '上课教练'],
    [isContract && !form.salesSignUrl, '请先签名'],
    [!form.memberId, '请选择会员', '购买会员'],
    [sex !== 0 && sex !== 1, '请选择性别', '会员性别'],
    [openWay !== AT_THE_FIRST_VISIT && !startTime, '请选择开卡时间', '开始时间'],
    [dealPrice === undefined || dealPrice === null, '请输入成交金额', '成交金额'],
    [isContract ? !Number(payPrice) : payPrice === undefined || payPrice === null, '请输入支付金额', '支付金额'],
    [!form.payWayId, '请选择支付类型', '支付类型'],
    [!form.dealWayId, '请选择成交类型', '成交方式'],
    [isContract && !form.contractTemplateId, '请选择合同模板', '选择合同'],
    [isContract && !form.managerId, '请选择审核人员', '合同审批人员'],
  ]
}

/** What form and paper call the goods, and how much of them there is. */
function named({ goodsType, goodsId, ctype, courseType, time }: VoucherGoods, { startTime, endTime }: OrderForm) {
  // The same count goes by other names for each kind: a card with 10 visits has times and nums 10,
  // a course has buyNum 10, and a small group has totalNumber 10 as well.
  if (goodsType === CARD) return { ctype, cardId: goodsId, times: time, nums: time }
  const course = { courseId: goodsId, courseType, buyNum: time }
  if (goodsType === COURSE) return course
  return { ...course, id: goodsId, totalNumber: time, startDay: startTime, endDay: endTime }
}

function snapshot(form: OrderForm, goods: VoucherGoods) {
  // their settings have been read, and are not sent
  const record = { ...goods, cardInfo: undefined, courseInfo: undefined }
  const { goodsName: name, goodsId: courseId, dealPrice: price, days, time } = goods
  const own = named(goods, form)
  // These fields lie at the top of the filed text and, for a card or course, inside its info too.
  const all = { ...own, category: goods.goodsType, payedMoney: form.payPrice }
  // The voucher's record comes first, so the names used for the contract win over its own.
  if (goods.goodsType === CARD) return { ...all, cardInfo: { ...record, ...own, storePrice: price, name } }
  const course = { courseName: name, price, courseId, buyNum: time }
  if (goods.goodsType === COURSE) return { ...all, courseInfo: { ...record, ...own, ...course } }
  // A small group does send its settings, with the voucher's name, price and id laid over them.
  // Its days stand outside, where filedVoucher looks first.
  return { ...all, days, courseInfo: { ...goods.courseInfo, ...course, totalNumber: time } }
}

/** Before its goods are known it sells nothing. */
export const voucherContract = (platform: VoucherPlatform, goodsType?: unknown): ContractKind<VoucherGoods> => ({
  ...kinds[isKind(goodsType) ? goodsType : CARD],
  title: '交易签单',
  goodsType: isKind(goodsType) ? goodsType : CARD,
  event: 'MEITUAN_GOODS_INFO',
  // Missing figures show as dashes: 30 days without a count read 30天(--次).
  shown: ({ goodsName, dealPrice, days, time }) => ({
    name: goodsName,
    price: dealPrice,
    lines: [[`商品额度：${days ?? '--'}天(${time ?? '--'}次)`]],
  }),
  nameOf: ({ goodsName }) => goodsName ?? '',
  idOf: ({ goodsId }) => goodsId ?? '',

  // The cardId has to be null and not an empty text: filedVoucher falls back to courseId with ??,
  // which an empty text would stop.
  fields: () => ({ cardId: null, startTime: '', endTime: '', giveDay: '', giveNum: '' }),
  // The voucher's id goes under the platform's recordKey. That field later tells filedVoucher that
  // the form belongs to a voucher. Payment way and price come from the voucher, and counted goods
  // start with their count, so a card with 10 visits begins with nums 10.
  begin: (form, goods) =>
    Object.assign(form, {
      isMtConsume: 1,
      [platform.recordKey]: goods.id,
      storeId: goods.storeId || form.storeId,
      storeName: goods.storeName || form.storeName,
      memberId: goods.bindMemberId ?? '',
      memberName: memberName(goods),
      memberMobile: goods.mobile ?? '',
      payWayId: platform.payWay.id,
      payWayName: platform.payWay.name,
      dealPrice: goods.dealPrice,
      payPrice: goods.dealPrice,
      ...(isCounted(goods) && { [goods.goodsType === CARD ? 'nums' : 'buyNum']: goods.time }),
    }),

  // Also called before there are goods. A course then has an empty coach list, while undefined
  // means that the kind has no coaches at all.
  rows: (goods) => ({
    counts:
      !goods || !isCounted(goods)
        ? []
        : goodsType === CARD
          ? [{ field: 'nums', label: '购买次数', unit: '次', isRequired: true }]
          : [{ field: 'buyNum', label: '购买节数', isRequired: true }],
    openWay: true,
    coaches: goodsType === COURSE ? ((goods?.courseInfo?.coachList ?? []) as SysUser[]) : undefined,
    family: goodsType === SMALL_GROUP,
    gifts: goodsType === CARD && goods?.ctype == 1 && !isTrial(goods),
  }),
  // The explicit undefined for min matters: the order form spreads this over its own min of today,
  // so the start may lie in the past. Opening at once fixes both dates.
  days: ({ openWay, startTime }) => ({
    fields: ['startTime', 'endTime'],
    areLocked: [openWay === AT_ONCE, openWay === AT_ONCE],
    min: undefined,
    endMin: startTime || undefined,
  }),
  // Any way other than opening at once clears both dates, so that none from an earlier choice
  // stays.
  openWayChosen(form, goods, way) {
    form.startTime = way === AT_ONCE ? getDate() : ''
    form.endTime = way === AT_ONCE ? endOf(form.startTime, goods) : ''
  },
  // The order form shows what this returns as a message, so void keeps the form object from being
  // returned.
  startChosen: (form, goods, day) => void Object.assign(form, { startTime: day, endTime: endOf(day, goods) }),
  // Moves the end alone. Choosing a start again computes the end anew.
  endChosen(form, _, day) {
    form.endTime = day
  },
  // Undefined for cards and for goods that run for a time, where no lessons are counted.
  lessonsPaid: ({ buyNum }, goods) => (goodsType !== CARD && isCounted(goods) ? Number(buyNum) : undefined),

  checks,
  // What was filled in wins over the voucher's fields, and the names for the goods win over both.
  paper: (form, goods) => ({ ...goods, ...form, ...named(goods, form) }),
  snapshot,
  contract: ({ remark }, { ctype, courseType }) => ({
    remark,
    ...(goodsType === CARD && { ctype }),
    ...(goodsType === COURSE && { courseType }),
  }),
  voucher: {
    platform,
    // The kind is built again because only now is the goods type known, and the methods here
    // depend on it.
    read(handed) {
      const goods = goodsOf(handed)
      return { kind: voucherContract(platform, goods.goodsType), goods }
    },
    isTrial: (goods) => goods !== undefined && isTrial(goods),
    // Signing needs no more than goods that can be sold and a buyer.
    toSign: ({ memberId }, goods) => [cannotBeSold(goods), [!memberId, '请先选择会员', '购买会员']],
    // The computed key picks the voucher's id out of the form under the platform's own name for
    // it.
    application: ({ [platform.recordKey]: id, startTime, endTime }) => ({
      isMtConsume: 1,
      [platform.recordKey]: id,
      ...(goodsType === SMALL_GROUP && { startDay: startTime, endDay: endTime }),
    }),
    // Returns new goods instead of changing the old ones, because the order form holds them in a
    // shallowRef, which only notices a new object. Without an answer on coaches the list is empty.
    async withCoaches(goods) {
      const { info } = await done(platform.goodsDetail({ goodsId: goods.goodsId, goodsType: goods.goodsType }))
      const coachList = (info?.courseCoachList ?? []).map(({ fullName, headImage, id, mobile }) => ({
        fullName,
        headImage,
        id,
        mobile,
      }))
      return { ...goods, courseInfo: { ...goods.courseInfo, coachList } }
    },
    async tie({ memberId }, { id, bindMemberId }) {
      if (goodsType === SMALL_GROUP || isSame(memberId, bindMemberId)) return
      // When the pause wins, the request still runs on. A failure before that reaches the caller.
      await Promise.race([platform.bindMember(id, memberId), pause(LONGEST_TIE)])
    },
  },
})

/** A voucher's contract that was rejected: it stays the voucher's when it is filed again. */
export function filedVoucher(form: OrderForm) {
  // The first platform whose record id is in the form counts. With none the form is not a
  // voucher's, and the caller keeps its own kind.
  const platform = voucherPlatforms.find(({ recordKey }) => !isMissing(form[recordKey]))
  if (!platform) return undefined
  const { goodsType, goodsName, dealPrice, memberId, cardInfo, courseInfo } = form as OrderForm & VoucherGoods
  // Days and count of a card or course were filed inside its info, so they are fetched from there
  // when the top of the form lacks them.
  const kept = { ...cardInfo, ...courseInfo } as Partial<VoucherGoods>
  // All that follows the spread wins over it, so id is the voucher's record and goodsId the
  // product.
  const goods = {
    ...kept,
    id: form[platform.recordKey],
    goodsId: form.cardId ?? form.courseId,
    goodsType,
    goodsName,
    dealPrice,
    days: form.days ?? kept.days,
    time: form.totalNumber ?? kept.time,
    courseInfo,
    // filing it has tied the voucher to its buyer
    bindMemberId: memberId,
  } as VoucherGoods
  return { kind: voucherContract(platform, goodsType), goods }
}
