import type * as api from '@/api/memberLists'
import dayjs from 'dayjs'
import { membersOf } from '../account/login'
import { soldGoods, soldKinds } from '../analysis/soldGoods'
import { lessonsOf } from '../classes/classes'
import type { Club, Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { needs, needsQuery, ok, paged, wrongCall } from '../shared/answers'
import { now } from '../shared/days'
import { isCalled, memberOf, staffName } from '../shared/people'
import { COACH, SALES } from '../shared/staff'
import { heldBy, type Holding, isBought, leftOf } from './holdings'
import { lastThere, membersByKind, membersOfType, recentOf } from './memberLists'
import { hasCourse, homeKinds, type Member, memberStatus } from './members'
import { findMembers } from './memberSearch'

const daysSince = (time?: string) => (time ? dayjs().startOf('day').diff(dayjs(time).startOf('day'), 'day') : undefined)

const newest = (times: (string | undefined)[]) => times.filter(Boolean).sort().at(-1)

const visitsOf = ({ visits }: Member) => visits.filter(({ type }) => type === 1).map(({ time }) => time)

/** When a card or course was used up: its last visit or lesson. */
function usedUpAt(club: Club, { id, memberId, goodsType, left, endTime }: Holding) {
  if (left !== 0) return undefined
  if (goodsType === kinds.card) return visitsOf(memberOf(club, memberId)).findLast((time) => time <= endTime) ?? endTime
  return lessonsOf(club, memberId).find(({ holdingId }) => holdingId === id)?.lesson.startTime ?? endTime
}

/** When the last card or course ends. Among those whose cards or courses are over, only these count. */
function endOf(club: Club, member: Member, types = '') {
  const over = [
    { type: '3', kind: kinds.card },
    { type: '4', kind: kinds.course },
  ].filter(({ type }) => types.includes(type) && membersOfType(club, [member], type).length)
  const counted = over.length ? over.map(({ kind }) => kind) : [kinds.card, kinds.course]
  const ends = heldBy(club, member.id, ...counted).map(({ endTime }) => endTime)
  return ends.sort().at(-1) ?? ''
}

/** The dates in a member's record that the filters of salespeople and coaches use, with the filters' names. */
function momentsOf(club: Club, member: Member, job: number) {
  const lastLesson = lessonsOf(club, member.id)[0]?.lesson.startTime
  const held = heldBy(club, member.id, job === SALES ? kinds.card : kinds.course)
  const end = newest(held.filter(isBought).map(({ endTime }) => endTime))
  return {
    experience: held.find(({ isTrial }) => isTrial)?.boughtAt,
    expClass: lastLesson,
    register: member.registDate,
    join: member.memberTime,
    inStore: lastThere(club, member),
    class: lastLesson,
    expire: end,
    last: end,
    ex: newest(held.filter(isBought).map((one) => usedUpAt(club, one))),
    belong: job === SALES ? member.fSaleTime : member.fCoachTime,
  }
}
type Moments = ReturnType<typeof momentsOf>

const bound = /^(\w+)(Start|End)Time$/
const moment = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/
/** Fields that the app sends although they do not filter anything. */
const idle = /^(saleName|coachName|(experience|expClass|register|join|inStore|class|expire|last|ex)TimeIndex)$/

function passes(member: Member, moments: Moments, field: string, value: unknown) {
  const [, name, side] = bound.exec(field) ?? []
  if (name && name in moments) {
    if (!moment.test(String(value))) wrongCall(`params.${field} is no moment`)
    const own = moments[name as keyof Moments]
    return Boolean(own) && (side === 'Start' ? own! >= String(value) : own! <= String(value))
  }
  if (!value && field !== 'sex') wrongCall(`params.${field} is empty`)
  if (idle.test(field)) return true
  const own: Record<string, unknown> = {
    source: String(member.source),
    sex: member.sex,
    fsaleId: member.fsaleId,
    fcoachId: member.fcoachId,
  }
  if (field === 'tab') return member.tabs.some((id) => String(id) === value)
  return field in own ? own[field] === value : wrongCall(`params holds ${field}`)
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

  side.post('/member/MemberController/mainPage', async (c) => {
    const { page, limit, keyword, type } = await needs<typeof api.homeMemberList>(c, 'page', 'limit', 'keyword', 'type')
    // type 0 means that the page was opened without a type
    const rule = type === 0 ? () => false : (homeKinds[type] ?? wrongCall(`no home list ${type}`))
    const found = membersOf(club, c.var.login).filter((member) => rule(club, member) && isCalled(member, keyword))
    const rows = found.map((member): api.HomeMember => ({
      ...faceOf(club, member),
      id: member.id,
      memberType: memberStatus(club, member),
      birthday: member.birthday,
      fSaleTime: member.fSaleTime,
      fCoachTime: member.fCoachTime,
      lastInStoreTime: visitsOf(member).at(-1),
    }))
    return ok<typeof api.homeMemberList>(paged(rows, page, limit))
  })

  side.post('/member/MemberController/detailPage', async (c) => {
    const sent = await needs<typeof api.newMemberList>(c, 'page', 'limit', 'type', 'params')
    const { page, limit, type = 0, params, position } = sent
    // the list behind the figures of a salesperson or a coach
    const isOfPerson = position !== undefined
    if (isOfPerson && type === soldKinds[position])
      return ok<typeof api.newMemberList<api.SoldGoods>>(
        paged(soldGoods(club, c.var.login, position, sent), page, limit),
      )
    const keyword = isOfPerson ? '' : (sent.keyword ?? wrongCall('missing: keyword'))
    const job = Number(isOfPerson ? position : c.var.login.jobId)
    const follower = job === SALES ? 'fsaleId' : 'fcoachId'
    const members = membersOf(club, c.var.login).filter(
      (member) => !isOfPerson || member[follower] === Number(sent.sysUserId),
    )
    const rows = membersByKind(
      club,
      members,
      job,
    )(type)
      .map((member) => ({ member, moments: momentsOf(club, member, job) }))
      .filter(
        ({ member, moments }) =>
          isCalled(member, keyword) &&
          Object.entries(params).every(([field, value]) => passes(member, moments, field, value)),
      )
      .map(({ member, moments }): api.RoleMember => ({
        ...faceOf(club, member),
        memberId: member.id,
        mType: memberStatus(club, member),
        expGetTime: moments.experience,
        registerTime: moments.register,
        memberTime: moments.join,
        lastInStoreTime: moments.inStore,
        lastClassTime: moments.class,
        lastInStoreDayNum: daysSince(moments.inStore),
        lastClassDayNum: daysSince(moments.class),
        ...(job === SALES ? cardFacts(club, member, moments) : courseFacts(club, member, moments, type)),
      }))
    return ok<typeof api.newMemberList<api.RoleMember>>(paged(rows, page, limit))
  })
}

function faceOf(club: Club, member: Member) {
  const { fullName, nickName, mobile, faceUrl, headImage, sex, fsaleId, fcoachId } = member
  return {
    fullName,
    nickName,
    mobile,
    faceUrl,
    headImage,
    sex,
    isBuyPrivateCourse: hasCourse(club, member),
    fSaleName: staffName(club, fsaleId),
    fCoachName: staffName(club, fcoachId),
  }
}

function cardFacts(club: Club, member: Member, { expire, ex, belong }: Moments) {
  const days = daysSince(expire)
  return {
    fSaleTime: belong,
    day30Num: recentOf(club, member, SALES),
    ...(expire && (expire < now() ? { timeOutDays: days } : { toTimeOutDays: -days! })),
    expendedDays: daysSince(ex),
    lastClassNums: leftOf(club, member.id, kinds.course),
    lastMemberShipsNums: leftOf(club, member.id, kinds.card),
  }
}

function courseFacts(club: Club, member: Member, { expire, ex, belong }: Moments, kind: number) {
  const days = Number(daysSince(expire) ?? 0)
  const courses = heldBy(club, member.id, kinds.course).filter(isBought)
  return {
    fCoachTime: belong,
    day30ClassNum: recentOf(club, member, COACH),
    // the days until the end in the list of what ends soon, and since the end in all others
    endTimeDayNum: kind === 11 ? -days : expire && expire < now() ? days : undefined,
    expendedDayNum: daysSince(ex),
    lastClasNum: leftOf(club, member.id, kinds.course),
    timeOutList: courses
      .filter(({ endTime, left }) => endTime < now() && left !== 0)
      .map(({ endTime, name }) => ({ endDayNum: daysSince(endTime), name })),
    useAllList: courses
      .filter(({ left }) => left === 0)
      .map((one) => ({ expDayNum: daysSince(usedUpAt(club, one)), name: one.name })),
    buyCourseTimes: courses.length,
  }
}
