import dayjs from 'dayjs'
import type { Club } from '../club'
import { goods, groupsOf, kinds } from '../goods/goods'
import { daysTo, MOMENT, moment, past } from '../shared/days'
import { staffIn } from '../shared/people'
import { type Holding, isBought, isValid } from './holdings'
import type { Taken } from './lives.past'
import type { Member } from './members'
import { SALE_TIME, toldOf } from './members.past'

/** The small group of a member's place. With two places, one is in the children's group. */
function groupOf({ id, storeId }: Member, n: number) {
  const groups = groupsOf(storeId).filter(({ isForChildren }) => isForChildren === ((id + n) % 2 === 0))
  return groups[id % groups.length]
}

function coachesOf(club: Club, { storeId, fcoachId }: Member) {
  const coaches = staffIn(club, storeId, [3]).map(({ id }) => id)
  const own = fcoachId ?? coaches[0]
  return [own, ...coaches.filter((id) => id !== own).slice(0, 1)]
}

function holdingOf(club: Club, member: Member, taken: Taken, n: number): Holding {
  const { is, from, to, left, of: total } = taken
  const { id: goodsId, goodsType, name, price, peopleNum } = goods[is]
  const id = member.id * 10 + 1 + n
  const boughtAt = past(from, SALE_TIME)
  const group = goodsType === kinds.smallGroup ? groupOf(member, n) : undefined
  const coachIds = goodsType === kinds.course ? coachesOf(club, member).slice(0, price ? 2 : 1) : undefined
  return {
    id,
    memberId: member.id,
    storeId: member.storeId,
    goodsType,
    goodsId: group?.id ?? goodsId,
    name: group?.name ?? name,
    isTrial: !price,
    boughtAt,
    startTime: from > -3 && left === total ? undefined : boughtAt,
    endTime: moment(to, '23:59'),
    total,
    left,
    peopleNum,
    coachIds,
    childId: group?.isForChildren ? member.children[0].id : undefined,
    orderDetailId: price ? id : undefined,
    status: taken.status,
    giftStatus: taken.giftStatus,
  }
}

/** Cards and courses that were passed on: by whom, what, to whom, and how many days ago. These transfers are done. */
export const passings = [
  [20019, kinds.card, 20021, 44],
  [20022, kinds.course, 20035, 66],
  [20015, kinds.smallGroup, 20025, 25],
  [20033, kinds.card, 20034, 52],
] as const

/** Members whose courses were stopped or exchanged before the last lesson. */
const endings = new Map<number, Holding['status']>([
  [20036, 2],
  [20008, 6],
])

function endEarly(all: Holding[]) {
  for (const held of all) {
    const isOver = held.goodsType === kinds.course && held.status === undefined && held.endTime < moment(0, '00:00')
    if (isOver) held.status = endings.get(held.memberId)
  }
  return all
}

const FIRST_MONTH = 590_001
/** How many months of coaching a member can have paid for, as far back as the orders go. */
export const MONTHS = 24

/**
 * Coaching by the month, with any number of lessons: this month's, and that of each one in which the gate remembers the
 * member. Whoever has it pays on the month's first day.
 */
function monthsOfCoaching(club: Club): Holding[] {
  const thisMonth = dayjs().startOf('month')
  const monthly = club.members.filter((member) => member.fcoachId && toldOf(member)?.isCoachedMonthly)
  return monthly.flatMap((member, place) => {
    // none where a test has set the clock back since the members were made
    const earlier = Math.max(thisMonth.diff(dayjs(member.visits[0].time).startOf('month'), 'month'), 0)
    return Array.from({ length: earlier + 1 }, (_, n): Holding => {
      const ago = earlier - n
      const month = thisMonth.subtract(ago, 'month')
      const boughtAt = past(daysTo(month.format(MOMENT)), '09:00')
      const id = FIRST_MONTH + place * MONTHS + ago
      return {
        id,
        memberId: member.id,
        storeId: member.storeId,
        goodsType: kinds.course,
        goodsId: goods.monthOfCoaching.id,
        name: goods.monthOfCoaching.name,
        boughtAt,
        startTime: boughtAt,
        endTime: month.endOf('month').format(MOMENT),
        coachIds: coachesOf(club, member),
        orderDetailId: id,
      }
    })
  })
}

function passOn(all: Holding[]) {
  const passed = passings.flatMap(([from, kind, to, daysAgo]) => {
    const held = all.findLast(
      ({ memberId, goodsType, status, endTime }) =>
        memberId === from && goodsType === kind && status === undefined && endTime < moment(0, '00:00'),
    )
    if (!held) return []
    held.status = 5
    const time = moment(-daysAgo, '19:30')
    return {
      ...held,
      id: to * 10 + 9,
      memberId: to,
      boughtAt: time,
      startTime: time,
      total: held.total && held.left,
      childId: held.childId && to * 10,
      orderDetailId: undefined,
      status: undefined,
    }
  })
  return [...all, ...passed]
}

/** Trials of small groups. In the first store, everybody with a card can try one, or let a child try it. */
function placesToTry({ stores, members }: Club, all: Holding[]): Holding[] {
  const [{ id: storeId }] = stores
  const holders = all.filter(
    (held) => held.storeId === storeId && held.goodsType === kinds.card && isBought(held) && isValid(held),
  )
  return members
    .filter(({ id }) => holders.some(({ memberId }) => memberId === id))
    .map(({ id, children: [child] }) => ({
      id: id * 10,
      memberId: id,
      storeId,
      goodsType: kinds.smallGroup,
      goodsId: groupsOf(storeId)[3].id,
      name: groupsOf(storeId)[3].name,
      isTrial: true,
      boughtAt: moment(-2, '15:30'),
      endTime: moment(28, '23:59'),
      total: 1,
      left: 1,
      childId: child?.id,
    }))
}

export function pastHoldings(club: Club) {
  const taken = club.members.flatMap((member) =>
    (toldOf(member)?.has ?? []).map((taken, n) => holdingOf(club, member, taken, n)),
  )
  const all = passOn(endEarly(taken))
  return [...all, ...monthsOfCoaching(club), ...placesToTry(club, all)]
}
