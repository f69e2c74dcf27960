import type { HeldCoupon } from '@/api/holdings'
import type { Club } from '../club'
import type { Member } from '../members/members'
import { moment } from '../shared/days'
import { kinds } from './goods'

interface Offer {
  name: string
  type: number
  reducePrice: number
  fullPrice: number
  rule: string
  /** The kinds of goods that it can be used for; all of them if it is missing. */
  goodsTypes?: number[]
}
const offers: Offer[] = [
  {
    name: '新客立减券',
    type: 1,
    reducePrice: 200,
    fullPrice: 2000,
    rule: '限购会籍卡时使用。\n每单限用一张。',
    goodsTypes: [kinds.card],
  },
  {
    name: '私教课折扣券',
    type: 2,
    reducePrice: 85,
    fullPrice: 0,
    rule: '购买私教课时使用，不与其他优惠同享。',
    goodsTypes: [kinds.course, kinds.smallGroup],
  },
  { name: '生日礼券', type: 1, reducePrice: 50, fullPrice: 0, rule: '生日当月可用。' },
]

/** Whether a coupon is used by an application. After a rejection it is free again. */
const isTaken = ({ contracts }: Club, id: number) =>
  contracts.some(
    ({ approvalStatus, sale }) =>
      (approvalStatus === 1 || approvalStatus === 2) && sale.deductions.some(({ couponId }) => couponId === id),
  )

const heldBy = (club: Club, { id, registDate }: Member) =>
  offers.slice(0, (id + 3) % 4).map((offer, n) => ({
    offer,
    id: id * 10 + n,
    isUsed: (n === 1 && id % 8 < 4) || isTaken(club, id * 10 + n),
    startTime: registDate,
    endTime: moment(60, '23:59'),
  }))

export const couponsOf = (club: Club, member: Member) =>
  heldBy(club, member).map(
    ({ offer: { name: couponName, ...couponInfo }, isUsed, startTime, endTime }): HeldCoupon => ({
      status: isUsed ? 1 : 0,
      getTime: startTime,
      couponName,
      startTime,
      endTime,
      couponInfo,
    }),
  )

/** The member's coupons for goods of this kind. */
export const usableCoupons = (club: Club, member: Member, goodsType: number) =>
  heldBy(club, member)
    .filter(({ offer, isUsed }) => !isUsed && (offer.goodsTypes ?? [goodsType]).includes(goodsType))
    .map(({ offer, id, startTime, endTime }) => ({ ...offer, id, startTime, endTime }))
