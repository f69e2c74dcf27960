import type { Club } from '../club'
import { now } from '../shared/days'
import { nextId } from '../shared/rows'

/** A card, a course, a place in a small group or a gift card. */
export interface Holding {
  id: number
  memberId: number
  storeId: number
  goodsType: number
  /** What was chosen from the club's goods; of a place in a small group it is the group. */
  goodsId: number
  name: string
  isTrial?: boolean
  boughtAt: string
  /** Until there is one the first visit or lesson opens it. */
  startTime?: string
  endTime: string
  /** Visits or lessons; what only runs for a time has none. */
  total?: number
  left?: number
  /** Who take a lesson of the course together at most. */
  peopleNum?: number
  /** Those who may teach the course. */
  coachIds?: number[]
  childId?: number
  /** The line that sold it; what was given has none. */
  orderDetailId?: number
  /** 2 stopped, 4 given back, 5 passed on, 6 exchanged. Else its days and its rest tell. */
  status?: 2 | 4 | 5 | 6
  /** Of a gift card: 0 to be given, 1 being given, 2 given, 3 used, 4 over. */
  giftStatus?: number
}

/** In the order in which they came. */
export const heldBy = ({ holdings }: Club, memberId: number, ...goodsTypes: number[]) =>
  holdings.filter((held) => held.memberId === memberId && goodsTypes.includes(held.goodsType))

/** Neither on trial nor given back. */
export const isBought = ({ isTrial, status }: Holding) => !isTrial && status !== 4

export const isValid = ({ endTime, left, status }: Holding) => status === undefined && left !== 0 && endTime >= now()

/** Visits or lessons that he has bought and can still use. */
export const leftOf = (club: Club, memberId: number, goodsType: number) =>
  heldBy(club, memberId, goodsType)
    .filter((held) => isBought(held) && isValid(held))
    .reduce((sum, { left = 0 }) => sum + left, 0)

/** Of cards, courses and small groups: 0 not begun, 1 in use, 3 over, 7 used up, and what else became of them. */
export function holdingStatus({ startTime, endTime, left, status }: Holding) {
  if (status !== undefined) return status
  if (left === 0) return 7
  if (endTime < now()) return 3
  return startTime && startTime <= now() ? 1 : 0
}

export type Given = Omit<Holding, 'id' | 'boughtAt'>

export function give({ holdings }: Club, given: Given) {
  const held = { ...given, id: nextId(holdings), boughtAt: now() }
  holdings.push(held)
  return held
}

/** The lessons that he had booked with it are cancelled. */
export function take({ classes }: Club, held: Holding, status: Holding['status']) {
  held.status = status
  const coming = classes.filter(({ startTime }) => startTime > now()).flatMap(({ bookings }) => bookings)
  for (const booking of coming) if (booking.holdingId === held.id) booking.signStatus = 3
}
