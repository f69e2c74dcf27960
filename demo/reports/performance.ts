import type { Club } from '../club'
import { kinds } from '../goods/goods'
import type { SoldLine } from '../sales/orders'

/** The reports' codes for kinds of goods. 泳池 is everything taught in small classes, and 400 is all other goods. */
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

/** The id under which sales without a salesperson are counted. */
export const NOBODY = -1

/** A person's share in money that was paid or refunded. */
export interface Part {
  line: SoldLine
  sysUserId: number
  /** In percent. */
  proportion: number
  time: string
  /** In cents. The shares of a line add up to its whole amount. */
  amount: number
  whole: number
}

/** Two moments as text, both included. Without a store, kinds or people, all of them count. */
export interface Asked {
  startTime: string
  endTime: string
  storeId?: number
  /** Codes of the reports or of orders: the same number never means two things. */
  kinds?: number[]
  sysUserIds?: number[]
}

/** Divides an amount into whole cents. The last part gets what is left over. */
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

/** Everybody's shares in what was paid within a time. */
export function incomeOf(club: Club, asked: Asked) {
  const parts = linesIn(club, asked).flatMap((line) => {
    const paid = line.payments.filter(({ time }) => isAsked(asked, time))
    const sum = paid.reduce((all, { price }) => all + price, 0)
    return paid.length ? partsOf(line, sum, paid.at(-1)!.time) : []
  })
  return newestFirst(parts, asked)
}

/** Everybody's shares in what was refunded within a time, no matter when it had been paid. */
export function refundsOf(club: Club, asked: Asked) {
  const parts = linesIn(club, asked).flatMap((line) =>
    line.refund && isAsked(asked, line.refund.time) ? partsOf(line, line.refund.price, line.refund.time) : [],
  )
  return newestFirst(parts, asked)
}

export const sumOf = (parts: Part[]) => parts.reduce((sum, { amount }) => sum + amount, 0)

/** The number of lines. A line with several shares counts once. */
export const countOf = (parts: Part[]) => new Set(parts.map(({ line }) => line)).size
