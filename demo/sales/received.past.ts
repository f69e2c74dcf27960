/*
 * Builds the list of received payments that the club starts with. Payments of contracts come
 * first, read from the contracts themselves, then the fixed rows, and one final pass numbers them
 * all. Both halves read `club.contracts`, so the contracts have to be filled in before this runs.
 */
import type { Club } from '../club'
import { minutesAgo, now, past } from '../shared/days'
import type { Received } from './received'

const ways: Record<number, string> = { 1: '微信支付', 2: '支付宝', 100: '美团核销', 200: '抖音核销' }
/**
 * Finds the code for a name, so 支付宝 gives 2. An unknown name gives NaN, which is falsy, and so
 * `bound` drops that payment.
 */
const codeOf = (name: string) => Number(Object.keys(ways).find((code) => ways[Number(code)] === name))

/** Payments for contracts that were made online had been received before. */
const bound = ({ contracts }: Club) =>
  contracts.flatMap(({ id, sale, salesId }) =>
    sale.payments
      .filter(({ payWayName }) => codeOf(payWayName))
      .map(({ time, price, payWayName }) => ({
        storeId: sale.storeId,
        sysUserId: salesId,
        memberId: sale.memberId,
        goodsName: sale.goodsName,
        price,
        payWay: codeOf(payWayName),
        payWayName,
        payTime: time,
        remark: '',
        memberContractId: id,
      })),
  )

/**
 * `daysAgo` counts backwards, so 1 is yesterday, and `price` is in cents: 640_000 is 6,400 yuan. A
 * row with an empty time has to bring its own `payTime` in `more`.
 */
type Row = [
  daysAgo: number,
  time: string,
  memberId: number | undefined,
  price: number,
  payWay: number,
  remark: string,
  more?: Partial<Received>,
]

/** Payments received at the desk of the first store. */
// prettier-ignore
const loose = ({ contracts }: Club): Row[] => [
  [0, '', 20002, 128_000, 1, '李思远 拳击私教定金', { missing: 'awaited', payTime: now(), payableUntil: Date.now() + 900_000 }],
  [0, '09:12', 20060, 640_000, 2, '两人年卡一起付'],
  [0, '08:55', 20005, 19_900, 100, '', { goodsName: '199元代200元券' }],
  [0, '08:31', 20006, 300_000, 1, '余款周五付', { goodsName: '一对一私教', total: 600_000 }],
  [0, '08:20', undefined, 50_000, 1, '年卡定金', { missing: 'awaited', payableUntil: 0 }],
  [0, '08:04', 20007, 200_000, 1, '重复付款', { missing: 'refunded' }],
  [0, '07:58', 20008, 200_000, 2, '', { missing: 'cancelled' }],
  [1, '18:32', 20002, 98_000, 2, '李思远 年卡尾款'],
  [1, '18:20', 20002, 200_000, 1, '李思远 年卡首付'],
  [1, '17:15', 20001, 30, 1, '张雅宁 试付'],
  [2, '12:05', 20009, 9_900, 200, '', { goodsName: '99元代100元券' }],
  [3, '19:40', undefined, 66_600, 1, '朋友代付，领两张十次卡'],
  [4, '10:26', 20010, 60_000, 1, '十次卡'],
  [6, '17:09', 20012, 168_000, 1, '小团体12节'],
  [6, '17:03', 20011, 336_000, 2, '私教12节'],
  [9, '11:48', 20013, 298_000, 1, '年卡'],
  [12, '21:02', 20014, 5_000, 2, '储物柜押金'],
  // the two parts of one payment of 5,000 yuan
  [15, '14:30', 20015, 298_000, 1, '两张卡一起付'],
  [15, '14:30', 20015, 202_000, 1, '两张卡一起付'],
  [40, '16:44', 20040, 298_000, 1, '湖畔店年卡', { storeId: 102, sysUserId: 1008 }],
  [0, '', undefined, 8_800, 100, '', { goodsName: '健身代金券', payTime: minutesAgo(6) }],
  [0, '', undefined, 8_800, 200, '', { goodsName: '健身代金券', payTime: minutesAgo(21) }],
  // belongs to a contract that still waits for signatures
  [1, '15:47', 20004, 8_800, 100, '', { goodsName: '健身代金券', memberContractId: contracts.find(({ approvalStatus }) => approvalStatus === 2)?.id }],
]

/**
 * `more` is spread last so that its fields replace the defaults, as the row for store 102 does.
 * `past` caps the time at the present: a row for 09:12 today, built at 08:00, gets 08:00.
 */
const told = ([daysAgo, time, memberId, price, payWay, remark, more]: Row) => ({
  storeId: 101,
  sysUserId: 1002,
  memberId,
  goodsName: '快速开单收款',
  price,
  payWay,
  payWayName: ways[payWay],
  payTime: past(-daysAgo, time),
  remark,
  ...more,
})

/**
 * Ids follow the position: after three contract payments the first fixed row gets 40_004. Adding a
 * payment or a row therefore shifts the ids of all that come after it.
 */
export const pastReceived = (club: Club): Received[] =>
  [...bound(club), ...loose(club).map(told)].map((record, n) => ({ ...record, id: 40_001 + n }))
