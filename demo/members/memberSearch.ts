import type { MemberSearch } from '@/api/memberLists'
import { type Login, membersOf } from '../account/login'
import type { Club } from '../club'
import { kinds } from '../goods/goods'
import type { AsQuery } from '../shared/answers'
import { isCalled } from '../shared/people'
import { heldBy, leftOf } from './holdings'
import { membersOfType } from './memberLists'
import type { Member } from './members'

export type Search = AsQuery<MemberSearch>

/** Whether one of these times lies between the two. The app itself sends the last day up to its end. */
const isWithin = (start: string | undefined, end: string | undefined, times: string[]) =>
  (!start && !end) || times.some((time) => time !== '' && time >= (start ?? '') && time <= (end ?? '9'))

const isFound = (club: Club, search: Search) => (member: Member) =>
  isCalled(member, search.keyWord ?? '') &&
  isWithin(search.regStartTime, search.regEndTime, [member.registDate]) &&
  isWithin(search.joinStartTime, search.joinEndTime, [member.memberTime]) &&
  isWithin(search.distributionStartTime, search.distributionEndTime, [member.fSaleTime, member.fCoachTime]) &&
  isWithin(
    search.memberCardExpStartTime,
    search.memberCardExpEndTime,
    heldBy(club, member.id, kinds.card).map(({ endTime }) => endTime),
  ) &&
  (!search.minNum || leftOf(club, member.id, kinds.course) >= Number(search.minNum)) &&
  (!search.maxNum || leftOf(club, member.id, kinds.course) <= Number(search.maxNum)) &&
  (!search.membershipUserId || String(member.fsaleId) === search.membershipUserId) &&
  (!search.coachUserId || String(member.fcoachId) === search.coachUserId)

/** The members in the store's whole list that match a search, as far as the signed-in person sees them. */
export function findMembers(club: Club, login: Login, search: Search) {
  const seen = membersOf(club, login)
  return (search.memberType ? membersOfType(club, seen, search.memberType) : seen).filter(isFound(club, search))
}
