/*
 * Searches the members that a login may see, and lists staff by job. The member route narrows
 * `membersOf` by member type, then by the test that `isFound` builds from the query, and turns
 * just the requested page into rows. Everything in the query is text, so numbers and ids are
 * converted before they are compared.
 */
import { needs, ok, paged } from '../answers'
import type { Endpoints } from '../club'
import { membersOf } from '../logins'
import { isValid, memberStatus, type Member } from '../members'
import { isCalled, staffIn, staffName } from '../people'
import { membersOfType } from '../roleLists'
import type { Job } from '../staff'

interface Search {
  keyWord?: string
  memberType?: string
  minNum?: string
  maxNum?: string
  membershipUserId?: string
  coachUserId?: string
  /**
   * Covers the start and end of each date range, such as `regStartTime`, by their common ending.
   */
  [bound: `${string}Time`]: string | undefined
}

/**
 * Lessons left on valid courses, trials aside: 4 and 3 on two paid courses and 2 on a trial make
 * 7.
 */
const lessonsLeft = ({ courses }: Member) =>
  courses.filter(isValid).reduce((sum, { left = 0, isTrial }) => sum + (isTrial ? 0 : left), 0)

/** A range that reaches to a day means the whole day; the app says so itself. */
const isWithin = (start: string | undefined, end: string | undefined, times: string[]) =>
  (!start && !end) || times.some((time) => time !== '' && time >= (start ?? '') && time <= (end ?? '9'))

/**
 * All conditions must hold, and a condition that was not sent lets everyone through. Within a
 * range, one matching time is enough, so either a sales or a coach assignment satisfies the
 * distribution dates. A missing start counts as '' and a missing end as '9', which sorts after any
 * date of this millennium. An empty time never matches, so a member without cards drops out as
 * soon as an expiry bound is set.
 */
const isFound = (search: Search) => (member: Member) =>
  isCalled(member, search.keyWord ?? '') &&
  isWithin(search.regStartTime, search.regEndTime, [member.registDate]) &&
  isWithin(search.joinStartTime, search.joinEndTime, [member.memberTime]) &&
  isWithin(search.distributionStartTime, search.distributionEndTime, [member.fSaleTime, member.fCoachTime]) &&
  isWithin(
    search.memberCardExpStartTime,
    search.memberCardExpEndTime,
    member.cards.map(({ endTime }) => endTime),
  ) &&
  (!search.minNum || lessonsLeft(member) >= Number(search.minNum)) &&
  (!search.maxNum || lessonsLeft(member) <= Number(search.maxNum)) &&
  (!search.membershipUserId || String(member.fsaleId) === search.membershipUserId) &&
  (!search.coachUserId || String(member.fcoachId) === search.coachUserId)

export const behindLogin: Endpoints = (side, club) => {
  side.get('/member/MemberController/queryMemberList/:page/:limit', async (c) => {
    const search = await needs<Search>(c)
    const seen = membersOf(club, c.var.login)
    // `membersOfType` gets just the members that this login sees, so a type cannot widen the
    // result.
    const found = (search.memberType ? membersOfType(seen, search.memberType) : seen).filter(isFound(search))
    const { page, limit } = c.req.param()
    // `expirationTime` is the latest end among cards and courses, found by sorting the texts; a
    // member with neither gets an empty one.
    const result = paged(found, page, limit).list.map((member) => ({
      memberId: member.id,
      username: member.fullName,
      phone: member.mobile,
      faceUrl: member.faceUrl,
      headImg: member.headImage,
      sex: member.sex,
      memberType: memberStatus(member),
      isBuyPrivateCourse: member.courses.some(({ isTrial }) => !isTrial),
      memberTime: member.memberTime,
      expirationTime:
        [...member.cards, ...member.courses]
          .map(({ endTime }) => endTime)
          .sort()
          .at(-1) ?? '',
      registDate: member.registDate,
      fSaleName: staffName(club, member.fsaleId),
      fCoachName: staffName(club, member.fcoachId),
    }))
    return ok({ result })
  })

  side.get('/staff/StaffController/classDataScreenSysUserByJobType/:page/:limit', async (c) => {
    const { jobTypes } = await needs<{ jobTypes: string }>(c, 'jobTypes')
    // `jobTypes` is a list with commas, so '1,3' becomes [1, 3]. The store comes from the login
    // and not from the query.
    const staff = staffIn(club, c.var.login.storeId, jobTypes.split(',').map(Number) as Job[])
    const { page, limit } = c.req.param()
    const records = paged(staff, page, limit).list.map(({ id, fullName, mobile, headImg }) => ({
      id,
      sysUserId: id,
      fullName,
      mobile,
      faceUrl: headImg,
      headImage: headImg,
    }))
    return ok({ result: { records } })
  })
}
