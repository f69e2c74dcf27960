import type { Club } from '../club'
import { kinds } from '../goods/goods'
import type { SoldLine } from '../sales/orders'

/** The reports' own kinds of goods; 泳池 is whatever is taught in small classes, and 400 all that has no other. */
export const reportKinds = { card: 1, course: 200, pool: 300, court: 6, smallGroup: 24, bar: 5, other: 400 }

const reportKindOf: Record<number, number> = {
  [kinds.card]: reportKinds.card,
  [kinds.course]: reportKinds.course,
  [kinds.monthlyCourse]: reportKinds.course,
  [kinds.swimming]: reportKinds.pool,
  [kinds.court]: reportKinds.court,
  [kinds.smallGroup]: reportKinds.smallGroup,
  [kinds.drink]: reportKinds.bar,
}
export const reportKind = ({ goodsType }: SoldLine) => reportKindOf[goodsType] ?? reportKinds.other

/** What was sold without a salesperson is nobody's. */
export const NOBODY = -1

/** Somebody's part in money that came in or went back. */
export interface Part {
  line: SoldLine
  sysUserId: number
  /** In percent. */
  proportion: number
  time: string
  /** In cents; the parts of a line add up to all of it. */
  amount: number
  whole: number
}

/** Times as text, both included; without a store, kinds or people all of them are meant. */
export interface Asked {
  startTime: string
  endTime: string
  storeId?: number
  /** The reports' kinds, or those of an order: where both have a number, it is the same thing. */
  kinds?: number[]
  sysUserIds?: number[]
}

/** In whole cents; the last one takes what is left over. */
export function divide(amount: number, weights: number[]) {
  const whole = weights.reduce((sum, weight) => sum + weight, 0)
  let left = amount
  return weights.map((weight, n) => {
    const part = n === weights.length - 1 ? left : Math.round((amount * weight) / whole)
    left -= part
    return part
  })
}

function partsOf(line: SoldLine, amount: number, time: string): Part[] {
  const shares = line.shares.length ? line.shares : [{ sysUserId: NOBODY, proportion: 100 }]
  const amounts = divide(
    amount,
    shares.map(({ proportion }) => proportion),
  )
  return shares.map((share, n) => ({ line, ...share, time, amount: amounts[n], whole: amount }))
}

const linesIn = ({ orders }: Club, { storeId, kinds }: Asked) =>
  orders.filter(
    (line) =>
      (!storeId || line.storeId === storeId) &&
      (!kinds || kinds.includes(reportKind(line)) || kinds.includes(line.goodsType)),
  )

const isAsked = ({ startTime, endTime }: Asked, time: string) => time >= startTime && time <= endTime

const newestFirst = (parts: Part[], { sysUserIds }: Asked) =>
  parts.filter((part) => !sysUserIds || sysUserIds.includes(part.sysUserId)).sort((a, b) => (a.time > b.time ? -1 : 1))

/** What was paid in that time, by line and person. */
export function incomeOf(club: Club, asked: Asked) {
  const parts = linesIn(club, asked).flatMap((line) => {
    const paid = line.payments.filter(({ time }) => isAsked(asked, time))
    const sum = paid.reduce((all, { price }) => all + price, 0)
    return paid.length ? partsOf(line, sum, paid.at(-1)!.time) : []
  })
  return newestFirst(parts, asked)
}

/** What went back in that time, whenever it had been paid. */
export function refundsOf(club: Club, asked: Asked) {
  const parts = linesIn(club, asked).flatMap((line) =>
    line.refund && isAsked(asked, line.refund.time) ? partsOf(line, line.refund.price, line.refund.time) : [],
  )
  return newestFirst(parts, asked)
}

export const sumOf = (parts: Part[]) => parts.reduce((sum, { amount }) => sum + amount, 0)

/** Shared lines count once. */
export const countOf = (parts: Part[]) => new Set(parts.map(({ line }) => line)).size
