import type * as api from '@/api/memberLists'
import { membersOf } from '../account/login'
import type { Club, Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { needs, ok, paged } from '../shared/answers'
import { isCalled, staffName } from '../shared/people'
import { heldBy, leftOf } from './holdings'
import { membersOfType } from './memberLists'
import { hasCourse, type Member, memberStatus } from './members'

interface Search {
  keyWord?: string
  memberType?: string
  minNum?: string
  maxNum?: string
  membershipUserId?: string
  coachUserId?: string
  [bound: `${string}Time`]: string | undefined
}

/** A range that reaches to a day means the whole day; the app says so itself. */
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

export const behindLogin: Endpoints = (side, club) => {
  side.get('/member/MemberController/queryMemberList/:page/:limit', async (c) => {
    const search = await needs<Search>(c)
    const seen = membersOf(club, c.var.login)
    const found = (search.memberType ? membersOfType(club, seen, search.memberType) : seen).filter(
      isFound(club, search),
    )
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
      expirationTime:
        heldBy(club, member.id, kinds.card, kinds.course)
          .map(({ endTime }) => endTime)
          .sort()
          .at(-1) ?? '',
      registDate: member.registDate,
      fSaleName: staffName(club, member.fsaleId),
      fCoachName: staffName(club, member.fcoachId),
    }))
    return ok<typeof api.memberList>({ result })
  })
}
