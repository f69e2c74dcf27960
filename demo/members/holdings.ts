import { cancel, isTaken } from '../classes/classes'
import type { Club } from '../club'
import { now } from '../shared/days'
import { nextId } from '../shared/rows'

/** A card, a course, a place in a small group or a gift card. */
export interface Holding {
  id: number
  memberId: number
  storeId: number
  goodsType: number
  /** The id among the club's goods; for a place in a small group, that of the group. */
  goodsId: number
  name: string
  isTrial?: boolean
  boughtAt: string
  /** Undefined until the first visit or lesson opens it. */
  startTime?: string
  endTime: string
  /** The number of visits or lessons. Undefined for what runs for a time. */
  total?: number
  left?: number
  /** How many people can take a lesson of the course together. */
  peopleNum?: number
  /** The coaches who can teach the course. */
  coachIds?: number[]
  childId?: number
  /** The sold line that it comes from. Undefined for a present. */
  orderDetailId?: number
  /** 2 stopped, 4 given back, 5 passed on, 6 exchanged. Otherwise the state follows from its days and what is left. */
  status?: 2 | 4 | 5 | 6
  /** For a gift card: 0 can be given, 1 being given, 2 given, 3 used, 4 over. */
  giftStatus?: number
}

/** What a member holds of these kinds, the oldest first. */
export const heldBy = ({ holdings }: Club, memberId: number, ...goodsTypes: number[]) =>
  holdings.filter((held) => held.memberId === memberId && goodsTypes.includes(held.goodsType))

/** Whether it was paid for and kept: trials and returned goods do not count. */
export const isBought = ({ isTrial, status }: Holding) => !isTrial && status !== 4

export const isValid = ({ endTime, left, status }: Holding) => status === undefined && left !== 0 && endTime >= now()

/**
 * The reason why no lesson at this time can be booked from a course or a small group's place. Booked lessons that are
 * still to be signed count as used; in a class that its coach has signed, there are none.
 */
export function bookingProblem({ classes }: Club, held: Holding, startTime: string) {
  if (!isValid(held)) return '已用完或已过期'
  if (startTime > held.endTime) return '将在上课前到期'
  const open = classes.filter(({ signStatus }) => !isTaken(signStatus)).flatMap(({ bookings }) => bookings)
  const booked = open.filter(({ holdingId, signStatus }) => holdingId === held.id && !signStatus)
  if (booked.length >= (held.left ?? Infinity)) return '剩余课时均已预约'
}

/** The visits or lessons that a member has paid for and can still use. */
export const leftOf = (club: Club, memberId: number, goodsType: number) =>
  heldBy(club, memberId, goodsType)
    .filter((held) => isBought(held) && isValid(held))
    .reduce((sum, { left = 0 }) => sum + left, 0)

/** The state of a card, course or place: 0 not begun, 1 in use, 3 over, 7 used up, or what else became of it. */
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

/** Takes something from a member, and cancels the lessons that he had booked with it. */
export function take(club: Club, held: Holding, status: Holding['status']) {
  held.status = status
  const coming = club.classes.filter(({ startTime }) => startTime > now()).flatMap(({ bookings }) => bookings)
  for (const booking of coming) if (booking.holdingId === held.id) cancel(club, booking)
}
