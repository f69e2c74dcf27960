import { type Class, isTaken } from '../classes/classes'
import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { type Holding, isBought, isValid } from '../members/holdings'
import type { Member } from '../members/members'
import { type Part, sumOf } from '../reports/performance'
import { yuan } from '../sales/orders'
import { daysTo } from '../shared/days'
import { memberOf, sourceName } from '../shared/people'
import { type Asked, paidIn, percent, type Span, splitOf, sums, trendOf } from './analysis'

/** The kinds of goods that the analysis counts as cards, and as courses. */
export const cards = [kinds.card]
export const courses = [kinds.course, kinds.monthlyCourse]

type Spans = Pick<Asked, 'now' | 'before' | 'yearBefore'>

/** A rate with its changes, in the form of all figures in percent. */
export function rateOf(spans: Spans, part: (span: Span) => number, whole: (span: Span) => number) {
  const { value, ...trend } = trendOf(spans, (span) => percent(part(span), whole(span)))
  return { proportion: value, ...trend }
}

/** The members whom the given staff look after. */
export const membersIn = ({ members }: Club, { storeIds, sysUserIds }: Asked, follower: 'fsaleId' | 'fcoachId') =>
  members.filter(
    (member) => storeIds.includes(member.storeId) && (!sysUserIds || sysUserIds.includes(member[follower] ?? 0)),
  )

export const heldOf = ({ holdings }: Club, members: Member[], goodsTypes: number[]) => {
  const ids = new Set(members.map(({ id }) => id))
  return holdings.filter((held) => ids.has(held.memberId) && goodsTypes.includes(held.goodsType) && isBought(held))
}
export const holdersOf = (held: Holding[]) => new Set(held.map(({ memberId }) => memberId)).size

/** The members who had bought goods of these kinds before a moment. */
const buyersBefore = ({ orders }: Club, time: string, goodsTypes: number[]) =>
  new Set(
    orders
      .filter(({ goodsType, createTime }) => goodsTypes.includes(goodsType) && createTime < time)
      .map(({ memberId }) => memberId),
  )

/** Buyers of a span: new ones and those who had bought before, each with the number of members who could have. */
function conversion(club: Club, asked: Asked, members: Member[], goodsTypes: number[]) {
  const measured = new Map<Span, ReturnType<typeof measure>>()
  const measure = (span: Span) => {
    const known = buyersBefore(club, span.startTime, goodsTypes)
    const here = members.filter(({ registDate }) => registDate <= span.endTime)
    const bought = new Set(paidIn(club, asked, span, goodsTypes).map(({ line }) => line.memberId))
    const buyers = here.map(({ id }) => id).filter((id) => bought.has(id))
    return {
      first: buyers.filter((id) => !known.has(id)).length,
      again: buyers.filter((id) => known.has(id)).length,
      prospects: here.filter(({ id }) => !known.has(id)).length,
      known: here.filter(({ id }) => known.has(id)).length,
    }
  }
  const of = (span: Span) => {
    const found = measured.get(span) ?? measure(span)
    measured.set(span, found)
    return found
  }
  return {
    first: rateOf(
      asked,
      (span) => of(span).first,
      (span) => of(span).prospects,
    ),
    again: rateOf(
      asked,
      (span) => of(span).again,
      (span) => of(span).known,
    ),
  }
}

const buyersOf = (parts: Part[]) => new Set(parts.map(({ line }) => line.memberId)).size

/** How much a buyer pays on average, how many buy for the first time, and how many again. */
export function portraitOf(club: Club, asked: Asked, members: Member[], goodsTypes: number[]) {
  const { value, ...trend } = trendOf(asked, (span) => {
    const parts = paidIn(club, asked, span, goodsTypes)
    return Math.round(sumOf(parts) / (buyersOf(parts) || 1))
  })
  return { customerUnitPrice: { payPrice: yuan(value), ...trend }, ...conversion(club, asked, members, goodsTypes) }
}

/** Sales by their buyers' source, the way of the deal, or the name of the goods. */
export function sourcesOf(club: Club, asked: Asked, goodsTypes: number[], sourceType: number) {
  const bySource = ({ line }: Part) => sourceName(memberOf(club, line.memberId)) || '其他'
  const nameOf =
    { 3: ({ line }: Part) => line.dealTypeName, 4: ({ line }: Part) => line.goodsName }[sourceType] ?? bySource
  const parts = (span: Span) => paidIn(club, asked, span, goodsTypes)
  const money = (span: Span) => sums(parts(span), nameOf, ({ amount }) => amount)
  const people = (span: Span) => {
    const all = parts(span)
    const once = all.filter(({ line }, n) => all.findIndex((one) => one.line.memberId === line.memberId) === n)
    return sums(once, nameOf)
  }
  const [paid, bought] = [money(asked.now), people(asked.now)]
  return splitOf(asked, sourceType === 2 ? people : money).map(({ name, proportion, qoq, yoy }) => ({
    sourceName: name,
    proportion,
    qoq,
    yoy,
    payPrice: yuan(paid.get(name) ?? 0),
    num: bought.get(name) ?? 0,
  }))
}

/** What was paid for the days, visits or lessons that are still left, in cents. */
export function worthLeft({ orders }: Club, held: Holding[]) {
  const prices = new Map(orders.map(({ id, price }) => [id, price]))
  return held.filter(isValid).reduce((sum, { orderDetailId = 0, total, left = 0, boughtAt, endTime }) => {
    const part = total ? left / total : daysTo(endTime) / (daysTo(endTime) - daysTo(boughtAt) || 1)
    return sum + Math.round((prices.get(orderDetailId) ?? 0) * Math.min(part, 1))
  }, 0)
}

/** The private lessons given within a span. */
const lessonsIn = ({ classes }: Club, { storeIds, sysUserIds }: Asked, { startTime, endTime }: Span): Class[] =>
  classes.filter(
    (lesson) =>
      lesson.kind === 1 &&
      storeIds.includes(lesson.storeId) &&
      (!sysUserIds || sysUserIds.includes(lesson.sysUserId)) &&
      lesson.startTime >= startTime &&
      lesson.startTime <= endTime,
  )

/** The number of lessons for each coach who gave some, and how many bookings were cancelled. */
export function lessonPortrait(club: Club, asked: Asked) {
  const given = (span: Span) =>
    lessonsIn(club, asked, span).filter(({ bookings }) => bookings.some(({ signStatus }) => isTaken(signStatus)))
  const { value, ...trend } = trendOf(asked, (span) => {
    const lessons = given(span)
    return Math.round((lessons.length / (new Set(lessons.map(({ sysUserId }) => sysUserId)).size || 1)) * 100) / 100
  })
  const bookings = (span: Span) => lessonsIn(club, asked, span).flatMap((lesson) => lesson.bookings)
  return {
    lessons: (span: Span) => given(span).length,
    average: { proportion: value, ...trend },
    missed: rateOf(
      asked,
      (span) => bookings(span).filter(({ signStatus }) => signStatus === 3 || signStatus === 4).length,
      (span) => bookings(span).length,
    ),
  }
}
