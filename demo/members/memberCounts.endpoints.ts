import { membersOf } from '../account/login'
import type { Endpoints } from '../club'
import { ok } from '../shared/answers'
import { now } from '../shared/days'
import { activity, ACTIVITY_DAYS, membersByKind, membersOfType } from './memberLists'
import { homeKinds } from './members'

/** The kinds that a menu counts; the last two of each job are only listed. */
const countedKinds: Record<number, number> = { 2: 12, 3: 15 }

const thresholds = (sort: 'card' | 'course') => {
  const [active, normal, seldom] = activity[sort]
  const bands = {
    Active: [active],
    Normail: [normal, active - 1],
    DisActive: [seldom, normal - 1],
    Silence: [seldom],
  }
  return Object.fromEntries(
    Object.entries(bands).flatMap(([level, numbers]) =>
      [ACTIVITY_DAYS, ...numbers].map((number, n) => [`${sort}${level}Day${n + 1}`, number]),
    ),
  )
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/member/MemberController/memberCountDetail', (c) => {
    const { jobId = 0 } = c.var.login
    if (!(jobId in countedKinds)) return ok({ updateTime: now() })
    const seen = membersOf(club, c.var.login)
    const [today, yesterday] = [0, -1].map((day) => membersByKind(club, seen, jobId, day))
    const counts = Array.from({ length: countedKinds[jobId] }, (_, n) => n + 1).flatMap((kind) => {
      const [members, before] = [today(kind), yesterday(kind)]
      return [
        [`m${kind}`, members.length],
        [`m${kind}Add`, members.filter((member) => !before.includes(member)).length],
      ]
    })
    return ok({ ...Object.fromEntries(counts), updateTime: now() })
  })

  side.get('/member/MemberController/staffMemberType/info', () =>
    ok({ ...thresholds('card'), ...thresholds('course') }),
  )

  side.get('/member/MemberController/memberIndexData', (c) => {
    const seen = membersOf(club, c.var.login)
    const count = (codes: string) => membersOfType(club, seen, codes).length
    const today = now().slice(0, 10)
    return ok({
      memberCardCount: count('1'),
      memberCourseCount: count('2'),
      beOverdueCardCount: count('3'),
      beOverdueCourseCount: count('4'),
      potentialMember: count('5'),
      todayAddPotentialMember: membersOfType(club, seen, '5').filter(({ registDate }) => registDate.startsWith(today))
        .length,
    })
  })

  side.post('/member/MemberController/memberCountMain', (c) => {
    const seen = membersOf(club, c.var.login)
    return ok(
      Object.fromEntries(
        Object.entries(homeKinds).map(([kind, is]) => [`m${kind}`, seen.filter((member) => is(club, member)).length]),
      ),
    )
  })
}
