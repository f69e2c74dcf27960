import { type CodeTable } from '@/shared/lib/labelOf'

export const WAITS = 1
export const FOLLOWED = 2
export const NOT_BOUGHT = 3
const BOUGHT = 4

/** In the order of the tabs; that of all records has no code. */
export const followStates = [
  { text: '全部', code: undefined },
  { text: '待跟进', code: WAITS },
  { text: '已跟进', code: FOLLOWED },
  { text: '已购课', code: BOUGHT },
  { text: '未购课', code: NOT_BOUGHT },
]

/** `memberType` of a follow-up; the member's own record has other codes. */
export const followKinds: CodeTable = {
  1: { text: '会籍会员', tone: 'indigo' },
  2: { text: '私教会员', tone: 'green' },
  3: { text: '潜在会员', tone: 'amber' },
  4: { text: '过期会员', tone: 'grey' },
}
/** 0 is everybody. */
export const kindNames = ['全部', ...Object.values(followKinds).map(({ text }) => text)]
