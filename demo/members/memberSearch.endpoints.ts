import type * as api from '@/api/memberLists'
import type { Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { needsQuery, ok, paged } from '../shared/answers'
import { staffName } from '../shared/people'
import { heldBy } from './holdings'
import { hasCourse, memberStatus } from './members'
import { findMembers } from './memberSearch'

export const behindLogin: Endpoints = (side, club) => {
  side.get('/member/MemberController/queryMemberList/:page/:limit', (c) => {
    const found = findMembers(club, c.var.login, needsQuery<typeof api.memberList>(c))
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
