/*
 * Makes the demo's stock of unfinished applications, with dates that move along with today. Two
 * tables list who applies for what, in which state and with which signatures. Their goods are
 * functions that wait for the club, so catalogue rows are built only when pastApplications runs.
 * It gives each row a time, sorts by it, and has applicationOf build the contract. There the sale
 * comes first, then the form text derived from it, then the signatures.
 */
import type { Club } from '../club'
import type { Contract, Signer } from '../contracts/contracts'
import { templateOf } from '../contracts/templates'
import { cardProduct } from '../goods/cardProducts'
import { cardRow, cards, courseRow, courses, groupRow, groupsForSale } from '../goods/catalogue'
import { goods, kinds } from '../goods/goods'
import { dayText, past } from '../shared/days'
import { memberOf, staffName } from '../shared/people'
import { writtenName } from '../shared/signatures'
import { storeName } from '../shared/stores'
import { type Sale, yuan } from './orders'

/**
 * These ids must exist in the club's data, as stores, names and templates are looked up by them.
 */
const STORE = 101
const SALES = 1002
const COLLEAGUE = 1011
const MANAGER = 1001

/** The goods as an order form gets them from the catalogue, with what the buyer will hold. */
interface Sold {
  name: string
  /**
   * In the unit that yuan converts from. The form texts show the converted value.
   */
  price: number
  payWayName?: string
  /** The fields that the goods add to the form's text. */
  fields: object
  /**
   * What the buyer will hold. Left empty for company cards.
   */
  gives: Sale['gives']
}
type Sell = (club: Club) => Sold

/**
 * Counted from today, not from the day of the application: from midnight today to one minute
 * before midnight `days` later.
 */
const until = (days: number) => ({ startTime: `${dayText(0)} 00:00:00`, endTime: `${dayText(days)} 23:59:00` })

const card =
  (name: string): Sell =>
  (club) => {
    // The name must match a card of the catalogue exactly, or the next line fails on undefined.
    const found = cards.find((one) => one.name === name)!
    // A card without a number of visits has no `total`. Its `nums` is then an empty text, and
    // `total` and `left` stay undefined.
    const { id: goodsId, price, days, times: total } = found
    const row = cardRow(club, found)
    const stores = (row.storeList ?? []).map((store) => store.name).join('、')
    return {
      name,
      price,
      fields: { cardId: goodsId, nums: String(total ?? ''), cardInfo: { ...row, stores, inTimes: '' } },
      gives: [{ goodsType: kinds.card, goodsId, name, total, left: total, ...until(days) }],
    }
  }

/**
 * `lessons` is for courses sold by the lesson. Packages leave it out.
 */
const course =
  (name: string, lessons?: number): Sell =>
  (club) => {
    const found = courses.find((one) => one.name === name)!
    const { id: goodsId, peopleNum, validitDay = 0 } = found
    // A course without its own `days` lasts in proportion to the lessons: with `validitDay` 3, 20
    // lessons give 60 days. Such a course must therefore be listed with `lessons`.
    const days = found.days ?? validitDay * lessons!
    const row = courseRow(club, STORE, found)
    // Only the first coach of the row is chosen. Without coaches the list is empty.
    const coachIds = row.coachList.slice(0, 1).map(({ id }) => id)
    // With a single price the maximum is 0.
    const [minSinglePrice, maxSinglePrice = 0] = found.prices.map(yuan)
    const singlePrices = { minSinglePrice, maxSinglePrice }
    const coachs = row.coachList.map(({ fullName }) => fullName).join('、')
    // The first price counts per lesson, or once for a course without `lessons`.
    return {
      name,
      price: found.prices[0] * (lessons ?? 1),
      fields: {
        courseId: goodsId,
        courseInfo: { ...row, coachs, ...singlePrices },
        classCoachList: coachIds,
        buyNum: String(lessons ?? ''),
        days,
      },
      gives: [
        {
          goodsType: kinds.course,
          goodsId,
          name,
          peopleNum,
          coachIds,
          total: lessons,
          left: lessons,
          ...until(days),
        },
      ],
    }
  }

const smallGroup =
  (place: number): Sell =>
  (club) => {
    // `place` is a position in the list for sale, so changing that list changes which group is
    // meant. A place beyond its end fails on the next line.
    const group = groupsForSale(STORE)[place]
    const { id: goodsId, name, price, days, lessons } = group
    return {
      name,
      price,
      fields: {
        id: goodsId,
        courseId: group.courseId,
        courseInfo: groupRow(club, STORE, group),
        totalNumber: lessons,
        startDay: dayText(0),
        endDay: dayText(days),
      },
      gives: [{ goodsType: kinds.smallGroup, goodsId, name, total: lessons, left: lessons, ...until(days) }],
    }
  }

const cardOrder =
  (id: number, category: number, num = 1): Sell =>
  () => {
    const { name, price, claimDays, goodsList } = cardProduct(id, category)!
    // `||` and not `??`, so that 0 claim days also means 365.
    const { endTime } = until(claimDays || 365)
    const given = { goodsType: category, goodsId: id, name, endTime, giftStatus: 0 }
    // The price covers all `num` cards. Gift cards get one entry each in `gives`, so 2 of them
    // give two entries.
    return {
      name,
      price: price * num,
      fields: { id, num, goodsList, ...until(claimDays || 365) },
      gives: category === kinds.giftCard ? Array.from({ length: num }, () => given) : [],
    }
  }

/** Goods that a voucher has paid for. `recordId` is the redemption. */
const byVoucher =
  (payWayId: 100 | 200, recordId: number, sell: Sell): Sell =>
  (club) => {
    // The wrapped function builds the goods as for a normal sale, and only the payment and the
    // form are changed afterwards.
    const { fields, ...sold } = sell(club)
    // Needs at least one entry in `gives`, so it suits cards but not company cards.
    const { goodsType, goodsId, name: goodsName, total } = sold.gives[0]
    // `cardInfo` is taken out so that it can be merged with the voucher below, where the voucher's
    // `id` replaces the card's.
    const { cardInfo, ...form } = fields as { cardInfo: { days: number } }
    // The pay way decides in which field the form keeps the redemption's id.
    const [recordKey, payWayName] = payWayId === 100 ? ['mtRecordId', '美团核销'] : ['dyRecordId', '抖音核销']
    const voucher = { id: recordId, goodsId, goodsType, goodsName, dealPrice: yuan(sold.price), time: total ?? null }
    return {
      ...sold,
      payWayName,
      fields: {
        ...form,
        isMtConsume: 1,
        [recordKey]: recordId,
        payWayId,
        payWayName,
        payedMoney: yuan(sold.price),
        cardInfo: { ...cardInfo, ...voucher },
        times: voucher.time,
      },
    }
  }

const { pairGift, trialGift } = goods
const signers: Record<string, Signer> = { m: 'member', s: 'sales', a: 'manager' }

type Row = [
  memberId: number,
  goodsType: number,
  sold: Sell,
  approvalStatus: Contract['approvalStatus'],
  /** Who has signed: m the member, s the salesperson, a the approver. */
  signed: string,
  more?: Partial<Pick<Contract, 'payVoucherUrl' | 'salesId' | 'managerId'>>,
]

const payVoucherUrl = '/demo/pictures/voucher.svg'

/** Applications of this month, the newest first. Together they show every state and every button of the lists. */
const newest: Row[] = [
  [20001, kinds.card, card('减脂塑形百日卡'), 2, 's'],
  [20002, kinds.course, course('一对一私教', 20), 2, 'sm', { payVoucherUrl }],
  [20055, kinds.card, card('半年卡'), 2, 'm'],
  [20007, kinds.smallGroup, smallGroup(0), 2, ''],
  [20010, kinds.giftCard, cardOrder(trialGift.id, kinds.giftCard), 1, '', { managerId: undefined }],
  [20011, kinds.card, card('年卡'), 0, 's'],
  [20012, kinds.course, course('一对三私教', 10), 0, 'sm'],
  [20013, kinds.smallGroup, smallGroup(3), 0, 's'],
  [20014, kinds.card, card('十次卡'), 3, 's', { payVoucherUrl }],
  [20015, kinds.card, card('游泳30次卡'), 1, 'sa', { payVoucherUrl }],
  [20003, kinds.companyCard, cardOrder(61, kinds.companyCard, 5), 2, 'sm'],
  [20016, kinds.giftCard, cardOrder(pairGift.id, kinds.giftCard, 2), 0, 's'],
  [20017, kinds.card, card('月卡'), 2, 'm', { salesId: COLLEAGUE }],
  [20018, kinds.giftCard, cardOrder(pairGift.id, kinds.giftCard), 1, 'm', { managerId: undefined }],
]

/**
 * Applications from before this month, the newest first, three days apart.
 */
const lastMonths: Row[] = [
  [20019, kinds.card, card('季卡'), 2, 's'],
  [20020, kinds.monthlyCourse, course('私教包月'), 0, 'sm'],
  [20021, kinds.course, course('双人燃脂季'), 2, 'sm', { payVoucherUrl }],
  [20022, kinds.giftCard, cardOrder(trialGift.id, kinds.giftCard, 3), 2, 's'],
  [20023, kinds.card, card('两年卡'), 0, ''],
  [20024, kinds.card, byVoucher(100, 69_001, card('季卡')), 2, 's'],
  [20025, kinds.card, byVoucher(200, 69_002, card('月卡')), 2, 's'],
  [20026, kinds.card, byVoucher(100, 69_003, card('月卡')), 0, 's'],
  [20027, kinds.card, byVoucher(200, 69_004, card('十次卡')), 0, 's'],
]

/**
 * Reads the finished contract, so the sale and the ids of the staff must be set before the call.
 */
function formOf(club: Club, { sale, salesId, managerId, submitTime }: Contract, { name, fields }: Sold) {
  const { fullName, mobile, sex } = memberOf(club, sale.memberId)
  const { id: templateId, title } = templateOf(STORE)
  // A text with two decimals: 1234.5 becomes "1234.50".
  const price = yuan(sale.price).toFixed(2)
  // `fields` is spread last so that the goods can override the defaults: a voucher's pay way
  // replaces 1, and a company card, whose `gives` is empty, brings its own start and end.
  return {
    storeId: STORE,
    storeName: storeName(club, STORE),
    memberId: sale.memberId,
    memberName: fullName,
    memberMobile: mobile,
    sex,
    openWay: 1,
    openWayName: '立即生效',
    startTime: sale.gives[0]?.startTime?.slice(0, 10) ?? '',
    endTime: sale.gives[0]?.endTime.slice(0, 10) ?? '',
    dealPrice: price,
    payPrice: price,
    payWayId: 1,
    payWayName: '现金',
    dealWayId: 1,
    dealWayName: '新购',
    dealTypeId: 1,
    dealMoney: price,
    salesId,
    salesName: staffName(club, salesId),
    managerId,
    managerName: staffName(club, managerId),
    contractTemplateId: templateId,
    contractTemplateName: title,
    remark: sale.buyMsg,
    repairTime: submitTime,
    couponMemberId: '',
    couponName: '',
    isFollow: 1,
    isGive: 0,
    isShareSalary: 0,
    goodsName: name,
    goodsType: sale.goodsType,
    category: sale.goodsType,
    ...fields,
  }
}

const FIRST_APPLICATION = 500_001

function applicationOf(club: Club, row: Row, submitTime: string, id: number): Contract {
  const [memberId, goodsType, sell, approvalStatus, signed, more] = row
  const sold = sell(club)
  // The mere presence of the key marks a present, even though its value is undefined. Its price is
  // then 0 and its payments are empty.
  const price = more && 'managerId' in more ? 0 : sold.price
  // `more` is spread last, so its ids win over the constants. For a present that leaves the
  // contract without a manager.
  const contract: Contract = {
    id,
    salesId: SALES,
    operatorId: SALES,
    managerId: MANAGER,
    submitTime,
    approvalStatus,
    signatures: {},
    json: '',
    sale: {
      storeId: STORE,
      memberId,
      goodsType,
      goodsName: sold.name,
      dealTypeName: '新购',
      price,
      deductions: [],
      payments: price ? [{ time: submitTime, price, payWayName: sold.payWayName ?? '现金' }] : [],
      shares: [{ sysUserId: more?.salesId ?? SALES, proportion: 100 }],
      buyMsg: '',
      gives: sold.gives,
      memberContractId: id,
    },
    ...more,
  }
  // Comes after `more` is merged, so the form names the salesperson and manager who really apply.
  contract.json = JSON.stringify(formOf(club, contract, sold))
  // The salesperson's name follows the contract, while an approver's signature is always that of
  // MANAGER.
  const names: Record<Signer, string> = {
    member: memberOf(club, memberId).fullName,
    sales: staffName(club, contract.salesId),
    manager: staffName(club, MANAGER),
  }
  // One signature for each letter, all at the time of submission: "sm" gives two, an empty text
  // none.
  for (const letter of signed) {
    const signer = signers[letter]
    contract.signatures[signer] = { time: submitTime, url: writtenName(names[signer]) }
  }
  return contract
}

/** Applications of the first store's staff that are not concluded yet, the oldest first. */
export function pastApplications(club: Club) {
  // The day of the month, which is also the number of days this month has had so far.
  const today = Number(dayText(0).slice(-2))
  // Two rows a day going back, and the remainder keeps them within this month. On the 3rd, rows 0
  // to 5 fill today and the two days before, and row 6 is today again. The minutes 59 - n keep the
  // times apart: row 0 is at 09:59, row 1 at 08:58. The older rows start at the last day of the
  // previous month.
  const rows = [
    ...newest.map((row, n) => ({ row, time: past(-(Math.floor(n / 2) % today), `0${n % 2 ? 8 : 9}:${59 - n}`) })),
    ...lastMonths.map((row, n) => ({ row, time: past(-today - n * 3, '15:21') })),
  ]
  // Ids are handed out after sorting, so a later application has a higher id.
  return rows
    .sort((a, b) => (a.time < b.time ? -1 : 1))
    .map(({ row, time }, n) => applicationOf(club, row, time, FIRST_APPLICATION + n))
}
