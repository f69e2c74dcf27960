import type { Club } from '../club'
import { type Member, sources } from '../members/members'
import { refuse } from './answers'
import type { Job, StaffMember } from './staff'

export const memberOf = ({ members }: Club, id: unknown) =>
  members.find((member) => member.id === Number(id)) ?? refuse('会员不存在或已被删除')

/** The name of a staff member, or an empty text without an id. */
export const staffName = ({ staff }: Club, id?: number) => staff.find((person) => person.id === id)?.fullName ?? ''

/** The name that colleagues and members use. */
export function nickName({ staff }: Club, id: number) {
  const person = staff.find((one) => one.id === id)
  return person?.nickName || person?.fullName || ''
}

/** The staff of a store who hold one of these jobs. */
export const staffIn = ({ staff }: Club, storeId: number, jobs: Job[]) =>
  staff.filter(
    ({ job, posts }) => job.some((one) => jobs.includes(one)) && posts.some((post) => post.storeId === storeId),
  )

export const isCalled = ({ fullName, nickName, mobile }: Member | StaffMember, text: string) =>
  [fullName, nickName, mobile].some((word) => word.includes(text))

export const sourceName = ({ source }: Member) => sources.find(({ channelNo }) => channelNo === source)?.name ?? ''
