import type { CodeTable } from '@/shared/lib/labelOf'

// The two codes give 2 and 3 opposite meanings.

/** A private or a group class. */
export const signStatus: CodeTable = {
  0: { text: '未签到', tone: 'red' },
  1: { text: '已签到', tone: 'green' },
  2: { text: '补签到', tone: 'green' },
  3: { text: '已取消', tone: 'red' },
}

/** The coach of a small-group class. */
export const coachIsSigned: CodeTable = {
  0: { text: '未签到', tone: 'red' },
  1: { text: '已签到', tone: 'green' },
  2: { text: '已取消', tone: 'red' },
  3: { text: '已补签', tone: 'green' },
}
