import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { heldBy, isBought, isValid } from '../members/holdings'
import { type Member, memberStatus } from '../members/members'
import { refuse } from '../shared/answers'

/** What the AI wrote about a member's body test, and what staff have done since. */
export interface FollowUp {
  id: number
  memberId: number
  sysUserId: number
  bodyTestId: number
  trainExp: string
  /** The name of a body type, followed by "身材". */
  target: string
  /** The AI's answer as JSON text. */
  aiResult: string
  createTime: string
  /** 1 waits, 2 followed up, 3 did not buy a course, 4 bought one. */
  status: 1 | 2 | 3 | 4
  failReason?: string
}

/** The names of body types. `postureAssessLevel` counts them from 1. */
export const bodyTypes = [
  ...['健壮', '强壮', '壮硕', '肥硕', '娇健', '匀称'],
  ...['肥胖', '严重肥胖', '消廋', '虚弱', '虚胖', '严重虚胖'],
]

/** How many courses a member can use, without trials. */
export const normalCourses = (club: Club, memberId: number) =>
  heldBy(club, memberId, kinds.course).filter((held) => isBought(held) && isValid(held)).length

/** 1 会籍会员, 2 私教会员, 3 潜在会员, 4 过期会员 */
export function followKind(club: Club, member: Member) {
  const status = memberStatus(club, member)
  if (status !== 2) return status === 1 ? 3 : 4
  return normalCourses(club, member.id) ? 2 : 1
}

/** Marks a step of a follow-up. Only the person who looks after the member can do this, and only in the right order. */
export function mark({ followUps }: Club, id: number, by: number, step: 1 | 2, failReason?: string) {
  const record = followUps.find((one) => one.id === id) ?? refuse('跟进记录不存在')
  if (record.sysUserId !== by) refuse('只能跟进自己的会员')
  if (record.status !== step) refuse('该记录的跟进状态已变更，请刷新后重试')
  record.status = step === 1 ? 2 : 3
  record.failReason = failReason
}
