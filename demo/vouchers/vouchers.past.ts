/*
 * Builds the vouchers a demo club starts with: codes still to be redeemed for both platforms, and
 * records of past redemptions. The past ones are derived from the club's own orders, received
 * money and contracts, so those and the staff must be filled in first, and a few fresh ones are
 * added. These sources yield rows without numbers. Only after all rows are merged and sorted by
 * time does the last step pick who redeemed each one and give it its numbers.
 */
import type { Club } from '../club'
import { goods, groupsOf, kinds } from '../goods/goods'
import { isVoucher } from '../sales/received'
import { dayText, minutesAgo } from '../shared/days'
import { rights } from '../shared/rights'
import { SALES } from '../shared/staff'
import { type CheckType, numbersOf, type Redeemed, type VoucherCode, type VoucherDeal, type Vouchers } from './vouchers'

const STORE = 101

/**
 * Takes yuan and stores cents, so 268 becomes 26800. What is in `more` is spread last and wins
 * over the other arguments.
 */
const deal = (
  goodsName: string,
  yuan: number,
  goodsType?: number,
  goodsId?: number,
  more: Partial<VoucherDeal> = {},
): VoucherDeal => ({ goodsName, price: yuan * 100, goodsType, goodsId, ...more })

const { card, course, smallGroup } = kinds
/**
 * Picks by position: the first and the fourth group of the store. Reordering the groups changes
 * which ones the deals below sell.
 */
const [postnatal, , , pilates] = groupsOf(STORE)
const trial = { isTrial: true }

const month = deal('月卡', 268, card, 105, { days: 30, platformGoodsName: '新客专享30天健身月卡' })
const lessons = { days: 60, time: 4, platformGoodsName: '单人私教4节套餐' }
const trialLesson = deal('私教体验课', 199, course, goods.trialCourse.id, { days: 30, time: 1, ...trial })
const trialWeek = deal('新客体验周卡', 59, card, 108, { days: 7, ...trial })
/**
 * Has no goods type, which makes `redeem` record its money as received.
 */
const cash = deal('健身代金券', 88)

/** A voucher for each way that a redemption can go. */
const deals: [what: string, deal: VoucherDeal, more?: Partial<VoucherCode>][] = [
  ['月卡', month],
  ['十次卡', deal('十次卡', 399, card, goods.tenVisits.id, { days: 180, time: 10 })],
  ['周卡，体验', trialWeek],
  ['两次卡，体验', deal('游泳体验两次卡', 39, card, 106, { days: 7, time: 2, ...trial })],
  ['私教课，三张', deal('一对一私教', 980, course, goods.course.id, lessons), { left: 3 }],
  ['私教包月', deal('私教包月', 2380, course, 122, { days: 30 })],
  ['私教课，体验', trialLesson],
  ['私教周卡，体验', deal('双人燃脂体验周', 299, course, 123, { days: 7, ...trial })],
  ['小团体', deal(postnatal.name, 1280, smallGroup, postnatal.id, { days: 24, time: 12 })],
  ['小团体，体验', deal(`${pilates.name}体验`, 99, smallGroup, pilates.id, { days: 7, time: 1, ...trial })],
  ['代金券，两张', cash, { left: 2 }],
  ['已用完', month, { left: 0 }],
  [
    '被平台拒绝',
    trialWeek,
    {
      refusal:
        '该券仅限“Tessaro 湖畔店”周一至周五 09:00-17:00 使用，且每位顾客限用一张，请联系顾客核对购买须知后重新下单',
    },
  ],
]

const prefixes = { 1: '0238117', 2: '1096402' }
const titles = { 1: '美团', 2: '抖音' }

const codesFor = (checkType: CheckType): VoucherCode[] => [
  ...deals.map(([what, deal, more], n): VoucherCode => {
    // The step of 7 keeps the codes of a platform apart: for 美团 the first is 023811745926, the
    // second 023811745933.
    const digits = `${prefixes[checkType]}${45926 + n * 7}`
    // 抖音's square codes contain an address, those of 美团 only digits
    const scanned = checkType === 1 ? digits : `https://v.example/c?id=${digits}&from=app`
    // `more` comes last, so that a deal can replace the single use given here, as with 3 left or 0
    // left.
    return {
      what: `${titles[checkType]}：${what}`,
      checkType,
      scanned,
      digits,
      deal,
      left: 1,
      endDay: dayText(90),
      ...more,
    }
  }),
  {
    what: `${titles[checkType]}：只能扫码`,
    checkType,
    deal: month,
    left: 1,
    endDay: dayText(30),
    scanned: `https://v.example/c?k=a%2Bb+c%&n=50% off&s=${checkType}#=码`,
  },
]

/**
 * The reverse of `payWays`. Any other way of payment gives undefined, by which `fromOrders` drops
 * orders that no voucher paid for.
 */
const ways: Record<string, CheckType> = { 美团核销: 1, 抖音核销: 2 }

/**
 * What a source knows of a redemption. An `id` is given only where a contract's form already names
 * one, and `sysUserId` is merely a preference that `redeemer` checks.
 */
type Told = Omit<Redeemed, 'id' | 'code' | 'orderNumber' | 'sysUserId'> & { id?: number; sysUserId?: number }

/** Whoever sold it, or else a salesperson, of those who may redeem in this store. */
function redeemer({ staff }: Club, { storeId, sysUserId }: Told) {
  const able = staff.filter(({ posts }) =>
    posts.some((post) => post.storeId === storeId && rights[post.rights].includes('staff:mtMainBtn')),
  )
  // Relies on the store having a salesperson with this right whenever the preferred person is
  // missing or lacks it; otherwise reading `id` throws.
  return (able.find(({ id }) => id === sysUserId) ?? able.find(({ job }) => job.includes(SALES)))!.id
}

/** The vouchers of existing orders. They were redeemed shortly before the sale. */
const fromOrders = ({ orders }: Club): Told[] =>
  orders
    .filter(({ payments, memberContractId, refund }) => ways[payments[0]?.payWayName] && !memberContractId && !refund)
    .map((line) => ({
      checkType: ways[line.payments[0].payWayName],
      storeId: line.storeId,
      memberId: line.memberId,
      orderDetailId: line.id,
      consumeTime: [line.createTime, minutesAgo(95)].sort()[0],
      deal: { goodsName: line.goodsName, goodsType: line.goodsType, price: line.price, days: 30, time: 1 },
      sysUserId: line.shares[0]?.sysUserId,
    }))

/** The vouchers of contracts that are not concluded. The forms name their redemptions. */
const fromContracts = ({ contracts }: Club): Told[] =>
  contracts
    .filter(({ json }) => json.includes('"isMtConsume":1'))
    .map(({ id: memberContractId, submitTime: consumeTime, sale, json }) => {
      const { cardInfo, payWayName } = JSON.parse(json) as {
        cardInfo: VoucherDeal & { id: number }
        payWayName: string
      }
      // This is the redemption's own id, not the contract's. It is kept so that the form and the
      // record still name the same voucher.
      const { id, goodsId, days, time } = cardInfo
      const { storeId, memberId, goodsName, goodsType, price } = sale
      return {
        id,
        storeId,
        memberId,
        memberContractId,
        consumeTime,
        checkType: ways[payWayName],
        deal: { goodsName, goodsType, price, goodsId, days, time: time ?? undefined },
      }
    })

/**
 * Undoes the `checkType * 100` of `redeem`: 200 gives 2. `receivedId` leads back to the money,
 * through which a member or a contract is found later.
 */
const fromMoney = ({ received }: Club): Told[] =>
  received.filter(isVoucher).map(({ id, storeId, sysUserId, goodsName, price, payTime, payWay }) => ({
    storeId,
    sysUserId,
    receivedId: id,
    consumeTime: payTime,
    checkType: (payWay / 100) as CheckType,
    deal: { goodsName, price },
  }))

/** Fresh redemptions: some can still be taken back (10 minutes or an hour), and some just no longer. */
function fresh(checkType: CheckType): Told[] {
  // Minutes since redemption, on either side of the limits in `cancelMinutes`. For 美团 2 and 4 lie
  // below 10, while 25 and 37 lie above; for 抖音 16 and 18 lie below 60, while 85 and 97 lie above.
  const [open, over] = checkType === 1 ? [2, 25] : [16, 85]
  const rows: [deal: VoucherDeal, minutes: number, more?: Partial<Told>][] = [
    [trialLesson, open],
    [month, open + 2, { memberId: 20007 }],
    [trialWeek, over],
    [month, over + 12, { memberId: 20001 }],
    [trialLesson, over + 44, { isTakenBack: true }],
    [cash, over + 51, { isTakenBack: true }],
  ]
  return rows.map(([deal, minutes, more]) => ({
    deal,
    checkType,
    storeId: STORE,
    consumeTime: minutesAgo(minutes),
    ...more,
  }))
}

/**
 * Sorting comes before numbering, so later redemptions get higher numbers, and the list is oldest
 * first as `Vouchers` demands. Rows with an id of their own still use up a position. As the first
 * row, a 美团 voucher without an id gets 70001 and the code 010554337919.
 */
export const pastVouchers = (club: Club): Vouchers => ({
  codes: [...codesFor(1), ...codesFor(2)],
  redeemed: [...fromOrders(club), ...fromMoney(club), ...fromContracts(club), ...fresh(1), ...fresh(2)]
    .sort((a, b) => a.consumeTime.localeCompare(b.consumeTime))
    .map((told, n) => ({
      ...told,
      sysUserId: redeemer(club, told),
      ...numbersOf(told.checkType, told.id ?? 70_001 + n),
    })),
})
