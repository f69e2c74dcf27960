import type { CodeTable } from '@/shared/lib/labelOf'

// Members and the coaches of small groups give 2 and 3 opposite meanings.

/** Those of a member's booking that the app itself brings about. */
export const CANCELLED = 3
export const ABSENT = 4
export const ON_LEAVE = 5

/** A booking of a private or a group class, as class details and the schedule word it. */
export const signStatus: CodeTable = {
  0: { text: '未签到', tone: 'red' },
  1: { text: '已签到', tone: 'green' },
  2: { text: '补签到', tone: 'green' },
  [CANCELLED]: { text: '已取消', tone: 'red' },
}

/** A member's booking, as small groups and class data word it. */
export const signStatusMap: CodeTable = {
  ...signStatus,
  [CANCELLED]: { text: '取消签到', tone: 'red' },
  [ABSENT]: { text: '旷课', tone: 'red' },
  [ON_LEAVE]: { text: '请假', tone: 'red' },
}

/** The coach of a small-group class. */
export const coachIsSigned: CodeTable = {
  0: { text: '未签到', tone: 'red' },
  1: { text: '已签到', tone: 'green' },
  2: { text: '已取消', tone: 'red' },
  3: { text: '已补签', tone: 'green' },
}

export const isCoachSigned = (lesson?: { coachIsSigned: number | string } | null) =>
  [1, 3].includes(Number(lesson?.coachIsSigned))

/** Where a private or a group class was booked. */
export const appointmentType: CodeTable = {
  1: { text: '会员端APP' },
  2: { text: '管理端APP' },
  3: { text: 'PC后台' },
}

/** Where a small-group class was booked: 2 and 3 have changed places. */
export const groupingSource: CodeTable = {
  1: { text: '会员端APP' },
  2: { text: 'PC后台' },
  3: { text: '管理端APP' },
}
