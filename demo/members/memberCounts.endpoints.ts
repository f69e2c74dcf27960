import type * as api from '@/api/memberLists'
import { membersOf } from '../account/login'
import type { Endpoints } from '../club'
import { ok } from '../shared/answers'
import { now } from '../shared/days'
import { activity, ACTIVITY_DAYS, membersByKind, membersOfType } from './memberLists'
import { homeKinds } from './members'

/** The highest list kind that each job's menu counts. The two kinds after it only have lists. */
const countedKinds: Record<number, number> = { 2: 12, 3: 15 }

function thresholds(sort: 'card' | 'course'): [keyof api.ActivityThresholds, number][] {
  const [active, normal, seldom] = activity[sort]
  return [
    [`${sort}ActiveDay1`, ACTIVITY_DAYS],
    [`${sort}ActiveDay2`, active],
    [`${sort}NormailDay1`, ACTIVITY_DAYS],
    [`${sort}NormailDay2`, normal],
    [`${sort}NormailDay3`, active - 1],
    [`${sort}DisActiveDay1`, ACTIVITY_DAYS],
    [`${sort}DisActiveDay2`, seldom],
    [`${sort}DisActiveDay3`, normal - 1],
    [`${sort}SilenceDay1`, ACTIVITY_DAYS],
    [`${sort}SilenceDay2`, seldom],
  ]
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/member/MemberController/memberCountDetail', (c) => {
    const { jobId = 0 } = c.var.login
    if (!(jobId in countedKinds)) return ok<typeof api.memberCountDetail>({ updateTime: now() })
    const seen = membersOf(club, c.var.login)
    const [today, yesterday] = [0, -1].map((day) => membersByKind(club, seen, jobId, day))
    const counts = Array.from({ length: countedKinds[jobId] }, (_, n) => n + 1).flatMap(
      (kind): [keyof api.RoleCounts, number][] => {
        const [members, before] = [today(kind), yesterday(kind)]
        return [
          [`m${kind}`, members.length],
          [`m${kind}Add`, members.filter((member) => !before.includes(member)).length],
        ]
      },
    )
    return ok<typeof api.memberCountDetail>({ ...Object.fromEntries(counts), updateTime: now() })
  })

  side.get('/member/MemberController/staffMemberType/info', () =>
    ok<typeof api.staffMemberTypeInfo>(Object.fromEntries([...thresholds('card'), ...thresholds('course')])),
  )

  side.get('/member/MemberController/memberIndexData', (c) => {
    const seen = membersOf(club, c.var.login)
    const count = (codes: string) => membersOfType(club, seen, codes).length
    const today = now().slice(0, 10)
    return ok<typeof api.memberStatistics>({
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
    const count = (kind: number) => seen.filter((member) => homeKinds[kind](club, member)).length
    return ok<typeof api.homeMemberCountMain>({ m1: count(1), m2: count(2), m3: count(3) })
  })
}
