import type { CodeTable } from '@/shared/lib/labelOf'

// Codes 2 and 3 mean the opposite for members and for the coaches of small groups, so there are two tables.

/** States of a member's booking that the app itself can set. */
export const CANCELLED = 3
export const ABSENT = 4
export const ON_LEAVE = 5

/** States of a booking for a private or group class, in the words of class details and the schedule. */
export const signStatus: CodeTable = {
  0: { text: '未签到', tone: 'red' },
  1: { text: '已签到', tone: 'green' },
  2: { text: '补签到', tone: 'green' },
  [CANCELLED]: { text: '已取消', tone: 'red' },
}

/** States of a member's booking, in the words of small groups and of class data. */
export const signStatusMap: CodeTable = {
  ...signStatus,
  [CANCELLED]: { text: '取消签到', tone: 'red' },
  [ABSENT]: { text: '旷课', tone: 'red' },
  [ON_LEAVE]: { text: '请假', tone: 'red' },
}

/** Whether the coach of a small group's class has signed in. */
export const coachIsSigned: CodeTable = {
  0: { text: '未签到', tone: 'red' },
  1: { text: '已签到', tone: 'green' },
  2: { text: '已取消', tone: 'red' },
  3: { text: '已补签', tone: 'green' },
}

export const isCoachSigned = (lesson?: { coachIsSigned: number | string } | null) =>
  [1, 3].includes(Number(lesson?.coachIsSigned))

/** Where a private or group class was booked. */
export const appointmentType: CodeTable = {
  1: { text: '会员端APP' },
  2: { text: '管理端APP' },
  3: { text: 'PC后台' },
}

/** Where a small group's class was booked. Codes 2 and 3 mean the opposite of those in `appointmentType`. */
export const groupingSource: CodeTable = {
  1: { text: '会员端APP' },
  2: { text: 'PC后台' },
  3: { text: '管理端APP' },
}
