/*
 * Answers the paged member search. findMembers applies the filters and the limits of the signed-in
 * person, then the page is cut, and only its members are turned into rows. The end date in a row
 * depends on the member types that were searched for.
 */
import type * as api from '@/api/memberLists'
import type { Club, Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { needsQuery, ok, paged } from '../shared/answers'
import { staffName } from '../shared/people'
import { heldBy } from './holdings'
import { membersOfType } from './memberLists'
import { hasCourse, type Member, memberStatus } from './members'
import { findMembers } from './memberSearch'

/** When the last card or course ends. Among those whose cards or courses are over, only these count. */
function endOf(club: Club, member: Member, types = '') {
  // With '3,4' and a member whose card is over but whose course runs on, only the card is left
  // here, so the course's later end is not shown.
  const over = [
    { type: '3', kind: kinds.card },
    { type: '4', kind: kinds.course },
  ].filter(({ type }) => types.includes(type) && membersOfType(club, [member], type).length)
  const counted = over.length ? over.map(({ kind }) => kind) : [kinds.card, kinds.course]
  const ends = heldBy(club, member.id, ...counted).map(({ endTime }) => endTime)
  // The ends are sorted as text and the last one is taken; a member who holds nothing gets an
  // empty string.
  return ends.sort().at(-1) ?? ''
}

export const behindLogin: Endpoints = (side, club) => {
  side.get('/member/MemberController/queryMemberList/:page/:limit', (c) => {
    const search = needsQuery<typeof api.memberList>(c)
    const found = findMembers(club, c.var.login, search)
    const { page, limit } = c.req.param()
    const result = paged(found, page, limit).list.map((member): api.Member => ({
      memberId: member.id,
      username: member.fullName,
      phone: member.mobile,
      faceUrl: member.faceUrl,
      headImg: member.headImage,
      sex: member.sex,
      memberType: memberStatus(club, member),
      isBuyPrivateCourse: hasCourse(club, member),
      memberTime: member.memberTime,
      expirationTime: endOf(club, member, search.memberType),
      registDate: member.registDate,
      fSaleName: staffName(club, member.fsaleId),
      fCoachName: staffName(club, member.fcoachId),
    }))
    return ok<typeof api.memberList>({ result })
  })
}
