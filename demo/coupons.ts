/*
 * Gives a member some coupons, the same ones each time, by their id.
 */
import { moment } from './days'
import type { Member } from './members'

const coupons = [
  { couponName: '新客立减券', type: 1, reducePrice: 200, fullPrice: 2000, rule: '限购会籍卡时使用。\n每单限用一张。' },
  { couponName: '私教课折扣券', type: 2, reducePrice: 85, fullPrice: 0, rule: '购买私教课时使用，不与其他优惠同享。' },
  { couponName: '生日礼券', type: 1, reducePrice: 50, fullPrice: 0, rule: '生日当月可用。' },
]

/**
 * The id decides how many: 1 gives none, 2 gives one and 4 gives three. The second one has status
 * 1.
 */
export const couponsOf = ({ id, registDate }: Member) =>
  coupons.slice(0, (id + 3) % 4).map(({ couponName, ...couponInfo }, n) => ({
    status: n === 1 ? 1 : 0,
    getTime: registDate,
    couponName,
    startTime: registDate,
    endTime: moment(60, '23:59'),
    couponInfo,
  }))
