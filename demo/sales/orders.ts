import type { Club } from '../club'
import { give, type Given, take } from '../members/holdings'
import { refuse } from '../shared/answers'
import { now } from '../shared/days'
import { nextId } from '../shared/rows'

// All amounts are in whole cents. The endpoints convert them to yuan.

export interface Payment {
  time: string
  price: number
  payWayName: string
}

/** What was agreed with a member. */
interface Deal {
  storeId: number
  memberId: number
  goodsType: number
  goodsName: string
  /** How the deal came about, such as 新购 or 续费. */
  dealTypeName: string
  /** What has to be paid, after the deductions. */
  price: number
  /** 1 for a large purchase, 2 a coupon, 3 a deposit. */
  deductions: { sourceType: 1 | 2 | 3; price: number; couponId?: number }[]
  /** Their sum is less than the price while something is still owed. */
  payments: Payment[]
  /** The staff who share the sale, in percent. */
  shares: { sysUserId: number; proportion: number }[]
  buyMsg: string
  memberContractId?: number
}

export interface Sale extends Deal {
  /** What the member holds after the sale. Nothing for a drink, for instance. */
  gives: Omit<Given, 'memberId' | 'storeId' | 'orderDetailId'>[]
}

interface Refund {
  detailSn: string
  time: string
  price: number
  /** The part that is not refunded. */
  serviceCharge: number
  payWayName: string
  remark: string
}

export interface SoldLine extends Deal {
  id: number
  detailSn: string
  createTime: string
  refund?: Refund
}

export const yuan = (cents: number) => cents / 100

export const flowNumber = (time: string, id: number) => `${time.replace(/\D/g, '')}${id}`

type Money = Pick<Deal, 'price' | 'deductions' | 'payments'>

export const paidFor = ({ payments }: Money) => payments.reduce((sum, { price }) => sum + price, 0)

export const owedFor = (deal: Money) => Math.max(deal.price - paidFor(deal), 0)

export const savedBy = ({ deductions }: Money) => deductions.reduce((sum, { price }) => sum + price, 0)

/** The price before the deductions. */
export const agreedFor = (deal: Money) => deal.price + savedBy(deal)

/** 1 nothing paid yet, 2 done, 4 refunded, 5 something is still owed. */
export function orderStatus(line: SoldLine) {
  if (line.refund) return 4
  if (!owedFor(line)) return 2
  return paidFor(line) ? 5 : 1
}

/** Adds a payment of what is still owed. */
export function payRest(line: SoldLine, payment: Payment) {
  if (orderStatus(line) !== 5) refuse('该订单已付清')
  if (payment.price > owedFor(line)) refuse('补款金额不能大于待付金额')
  line.payments.push(payment)
}

/** The member's sold lines, the newest first. */
export const linesOf = ({ orders }: Club, memberId: number) =>
  orders.filter((line) => line.memberId === memberId).reverse()

export const spentBy = ({ orders }: Club, memberId: number) =>
  orders.reduce((sum, line) => (line.memberId === memberId ? sum + paidFor(line) : sum), 0)

/** Adds a sold line, and gives the member what he has bought. */
export function sell(club: Club, { gives, ...deal }: Sale): SoldLine {
  const [id, createTime] = [nextId(club.orders), now()]
  const line = { ...deal, id, createTime, detailSn: flowNumber(createTime, id) }
  club.orders.push(line)
  const member = club.members.find((one) => one.id === deal.memberId)
  if (member && gives.length) member.memberTime ||= createTime
  for (const one of gives) give(club, { ...one, memberId: deal.memberId, storeId: deal.storeId, orderDetailId: id })
  return line
}

/** Refunds a line, and takes back what it gave. */
export function refund(club: Club, line: SoldLine, back: Omit<Refund, 'time' | 'detailSn'>) {
  const time = now()
  line.refund = { ...back, time, detailSn: flowNumber(time, line.id) }
  for (const held of club.holdings) if (held.orderDetailId === line.id) take(club, held, 4)
}
