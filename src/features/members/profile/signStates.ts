import type { CodeTable, Label } from '@/shared/lib/labelOf'

const open: Label = { text: '未签到', tone: 'red' }
const signed: Label = { text: '已签到', tone: 'green' }
const cancelled: Label = { text: '已取消', tone: 'grey' }

/** Of a private or a group class. */
export const classSignState = (code: number | string) =>
  code == 0 ? open : code == 1 || code == 2 ? signed : cancelled

/** Of a lesson in a small group. */
export const groupSignStates: CodeTable = {
  0: open,
  1: signed,
  2: { text: '补签到', tone: 'green' },
  3: cancelled,
  4: { text: '旷课', tone: 'red' },
  5: { text: '请假', tone: 'amber' },
}
