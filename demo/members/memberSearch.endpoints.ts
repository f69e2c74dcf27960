import type * as api from '@/api/memberLists'
import type { Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { needs, ok, paged } from '../shared/answers'
import { staffName } from '../shared/people'
import { heldBy } from './holdings'
import { hasCourse, memberStatus } from './members'
import { findMembers, type Search } from './memberSearch'

export const behindLogin: Endpoints = (side, club) => {
  side.get('/member/MemberController/queryMemberList/:page/:limit', async (c) => {
    const found = findMembers(club, c.var.login, await needs<Search>(c))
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
