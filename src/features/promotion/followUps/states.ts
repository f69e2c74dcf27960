import { type CodeTable } from '@/shared/lib/labelOf'

export const WAITS = 1
export const FOLLOWED = 2
export const NOT_BOUGHT = 3
const BOUGHT = 4

/** In the order of the tabs. "全部" has no code, since it stands for all. */
export const followStates = [
  { text: '全部', code: undefined },
  { text: '待跟进', code: WAITS },
  { text: '已跟进', code: FOLLOWED },
  { text: '已购课', code: BOUGHT },
  { text: '未购课', code: NOT_BOUGHT },
]

/** Codes of a follow-up's `memberType`. A member's own record has other codes. */
export const followKinds: CodeTable = {
  1: { text: '会籍会员', tone: 'indigo' },
  2: { text: '私教会员', tone: 'green' },
  3: { text: '潜在会员', tone: 'amber' },
  4: { text: '过期会员', tone: 'grey' },
}
/** The place of each choice is its code; 0 stands for everybody. */
export const kindChoices = ['全部', ...Object.values(followKinds).map(({ text }) => text)].map((text, value) => ({
  value,
  text,
}))
