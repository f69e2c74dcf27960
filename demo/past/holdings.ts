/*
 * Builds what members hold from the entries that toldOf gives, with days counted from today. Each
 * entry becomes one holding; courses also get coaches, and small groups a place. asItBegan lays
 * the result over the club by way of the prototype: its own holdings hide the live ones, and
 * everything else is still read from the club.
 */
import type { Club } from '../club'
import { moment, past } from '../days'
import { goods, groupsOf, kinds } from '../goods'
import type { Holding } from '../holdings'
import { toldOf } from '../memberRecords'
import type { Member } from '../members'
import { staffIn } from '../people'
import type { Taken } from './lives'

/** Of two places one after the other one is the child's. */
function placeOf({ id, storeId, children }: Member, n: number) {
  // For member 1004 entry 0 is a child's place and entry 1 is not. A child's place needs a child
  // on record.
  const groups = groupsOf(storeId).filter(({ isForChildren }) => isForChildren === ((id + n) % 2 === 0))
  const group = groups[id % groups.length]
  return { goodsId: group.id, name: group.name, childId: group.isForChildren ? children[0].id : undefined }
}

function coachesOf(club: Club, { storeId, fcoachId }: Member) {
  const coaches = staffIn(club, storeId, [3]).map(({ id }) => id)
  // The member's own coach stands first, because a trial course keeps just the first of the two.
  const own = fcoachId ?? coaches[0]
  return [own, ...coaches.filter((id) => id !== own).slice(0, 1)]
}

function holdingOf(club: Club, member: Member, { is, from, to, left, of, ...more }: Taken, n: number): Holding {
  const { id: goodsId, goodsType, name, price, peopleNum } = goods[is]
  // Leaves room for ten holdings a member: 1004 has 10041 to 10050, and 1005 starts at 10051. A
  // bought holding gives its order the same number.
  const id = member.id * 10 + 1 + n
  // What was bought at most two days ago and is still unused gets no startTime.
  const boughtAt = past(from, '15:30')
  return {
    ...{ id, memberId: member.id, storeId: member.storeId, goodsType, goodsId, name, boughtAt, ...more },
    startTime: from > -3 && left === of ? undefined : boughtAt,
    endTime: moment(to, '23:59'),
    ...(of && { total: of, left }),
    ...(price ? { orderDetailId: id } : { isTrial: true }),
    ...(goodsType === kinds.course && { peopleNum, coachIds: coachesOf(club, member).slice(0, price ? 2 : 1) }),
    ...(goodsType === kinds.smallGroup && placeOf(member, n)),
  }
}

export const pastHoldings = (club: Club): Holding[] =>
  club.members.flatMap((member) => (toldOf(member)?.has ?? []).map((taken, n) => holdingOf(club, member, taken, n)))

/** A book may be dealt late. What was sold and used up meanwhile has no past. */
export const asItBegan = (club: Club) => Object.create(club, { holdings: { value: pastHoldings(club) } }) as Club
