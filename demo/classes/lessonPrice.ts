import dayjs from 'dayjs'
import type { Club } from '../club'
import { goods, goodsOf, kinds } from '../goods/goods'
import type { Holding } from '../members/holdings'
import type { Booking, Class } from './classes'

const LESSONS_A_MONTH = 10

/** How many lessons a course counts as. One that runs for a time has ten a month. */
function lessonsIn({ total, boughtAt, startTime = boughtAt, endTime }: Holding) {
  return total ?? LESSONS_A_MONTH * Math.max(Math.round(dayjs(endTime).diff(startTime, 'day') / 30), 1)
}

/** What one lesson costs in the catalogue. */
function usualPrice({ goodsType, goodsId, total }: Holding) {
  if (goodsType === kinds.smallGroup) return goods.smallGroup.price
  if (total === undefined) return goods.monthOfCoaching.price / LESSONS_A_MONTH
  return (goodsOf(goodsId) ?? goods.course).price
}

/** What was paid for one lesson of a course or small group, in cents. What was passed on has no sale of its own. */
export function lessonPrice({ orders }: Club, held: Holding) {
  const line = orders.find(({ id }) => id === held.orderDetailId)
  if (line) return Math.round(line.price / lessonsIn(held))
  return held.isTrial ? 0 : usualPrice(held)
}

/** What was paid for a place in a class, in cents. Some come to group classes with a ticket. */
export function placePrice(club: Club, { kind }: Class, { id, holdingId }: Booking) {
  if (kind === 2) return id % 3 ? goods.classTicket.price : 0
  const held = club.holdings.find((one) => one.id === holdingId)
  return held ? lessonPrice(club, held) : 0
}
