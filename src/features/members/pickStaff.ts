import type { SysUser } from '@/api/types'
import { pick } from '@/platform/pick'
import { COACH, SALES } from '@/shared/staff/jobs'

declare module '@/platform/events' {
  interface Events {
    'AddMember-SelectMembership': SysUser
    'AddMember-SelectCoach': SysUser
  }
}

/** The two people who look after a member. `job` is the code of the staff to choose from. */
export const followers = {
  sale: { title: '选择跟进会籍', job: SALES, event: 'AddMember-SelectMembership' },
  coach: { title: '选择跟进教练', job: COACH, event: 'AddMember-SelectCoach' },
} as const
export type Follower = keyof typeof followers

/** Opens the staff picker; undefined when it was left without a choice. */
export async function pickStaff(pageType: Follower) {
  const person = await pick(followers[pageType].event, '/pages/member/addMember/selectUser', { pageType })
  return person && { id: person.id, name: person.fullName || person.nickName }
}
