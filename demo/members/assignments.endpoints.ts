/*
 * Counts and lists the members for whom lacksStaff holds, lists the staff to choose from, and
 * writes the choice into the members. Each request is checked for its fields and its store before
 * any data is read or changed. The two assigning routes share one handler and differ only in the
 * fields that they set.
 */
import type * as api from '@/api/assignments'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { now } from '../shared/days'
import { isCalled, memberOf, staffIn, staffName } from '../shared/people'
import { hasCourse, lacksStaff, type Member, memberStatus } from './members'

/** Members without a salesperson or a coach, and giving them one. */
export const behindLogin: Endpoints = (side, club) => {
  side.post('/member/MemberController/getAssignMemberCount', async (c) => {
    const { login } = c.var
    const sent = await needs<typeof api.getAssignMemberCount>(c, 'storeId', 'dataAuthority', 'positionType')
    checkStore(login, sent.storeId)
    if (!Array.isArray(sent.positionType)) wrongCall('positionType is no list of jobs')
    // Uses the same lacksStaff test as the list below, so that the number and the unsearched list
    // agree for a store.
    return ok<typeof api.getAssignMemberCount>(
      club.members.filter((member) => member.storeId === login.storeId && lacksStaff(member)).length,
    )
  })

  side.post('/member/MemberController/assignMembersList', async (c) => {
    const sent = await needs<typeof api.assignMembersList>(
      c,
      'page',
      'limit',
      'storeId',
      'dataAuthority',
      'positionType',
    )
    checkStore(c.var.login, sent.storeId)
    // null and undefined differ here: null means that nothing is searched and becomes an empty
    // text below, while a field that was not sent counts as a wrong call.
    if (sent.keyWord === undefined) wrongCall('missing: keyWord, which is null before a search')
    const rows = club.members
      .filter((member) => member.storeId === Number(sent.storeId) && lacksStaff(member))
      .filter((member) => isCalled(member, sent.keyWord ?? ''))
      .map((member) => {
        const { id, fullName, nickName, mobile, faceUrl, headImage, sex, registDate, fsaleId, fcoachId } = member
        return {
          memberId: id,
          fullName,
          nickName,
          mobile,
          faceUrl,
          headImage,
          sex,
          registDate,
          fsaleName: staffName(club, fsaleId),
          fcoachName: staffName(club, fcoachId),
          mType: memberStatus(club, member),
          isBuyPrivateCourse: hasCourse(club, member),
        }
      })
    return ok<typeof api.assignMembersList>(null, { page: paged(rows, sent.page, sent.limit) })
  })

  side.post('/member/MemberController/sysUserList', async (c) => {
    const sent = await needs<typeof api.assignSysUserList>(c, 'page', 'limit', 'storeId', 'keyword', 'type')
    checkStore(c.var.login, sent.storeId)
    // Compared as text, so the number 1 is turned down as well.
    if (sent.type !== '1' && sent.type !== '2') wrongCall('type is neither "1" nor "2"')
    // Type "1" asks for staff with code 2 and type "2" for code 3, the code by which the catalogue
    // finds coaches.
    const rows = staffIn(club, c.var.login.storeId, [sent.type === '1' ? 2 : 3])
      .filter((person) => isCalled(person, sent.keyword))
      .map(({ id, fullName, nickName, mobile, headImg }) => ({ id, fullName, nickName, mobile, faceUrl: headImg }))
    return ok<typeof api.assignSysUserList>(null, { page: paged(rows, sent.page, sent.limit) })
  })

  // Registers a route that gives one person to several members. follow changes the member in place
  // and its result is dropped, so memberOf has to hand out the club's own object, not a copy.
  const assign = (path: string, follow: (member: Member, staffId: number) => void) =>
    side.post(path, async (c) => {
      const sent = await needs<typeof api.distributionFsale>(c, 'storeId', 'sysUserId', 'memberIds')
      checkStore(c.var.login, sent.storeId)
      // An empty list is turned down too, and ids must be sent as texts, not numbers.
      if (!sent.memberIds.length || sent.memberIds.some((id) => typeof id !== 'string'))
        wrongCall('memberIds is no list of texts')
      // map looks up all members before the loop changes the first one. If a lookup throws, nobody
      // has been assigned yet. The staff id is stored as a number.
      for (const member of sent.memberIds.map((id) => memberOf(club, id))) follow(member, Number(sent.sysUserId))
      return ok()
    })

  // The time is set together with the id, also when an earlier choice is replaced.
  assign('/member/MemberController/distributionFsale', (member, fsaleId) =>
    Object.assign(member, { fsaleId, fSaleTime: now() }),
  )
  assign('/member/MemberController/distributionFcoach', (member, fcoachId) =>
    Object.assign(member, { fcoachId, fCoachTime: now() }),
  )
}
