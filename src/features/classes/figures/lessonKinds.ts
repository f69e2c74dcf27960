import type { CodeTable } from '@/shared/lib/labelOf'

/** Kinds of lessons in the class data, by codes of their own. */
export const lessonKinds: CodeTable = {
  1: { text: '私教课' },
  2: { text: '包月私教' },
  24: { text: '私教小团体' },
}

/** A filter's choices; the empty one stands for all and is not sent. */
export const kindChoices: readonly { value: number | ''; text: string }[] = [
  { value: '', text: '全部' },
  { value: 1, text: '私教课' },
  { value: 2, text: '包月私教' },
  { value: 24, text: '私教小团体' },
]
export const signChoices: typeof kindChoices = [
  { value: '', text: '全部' },
  { value: 1, text: '已签到' },
  { value: 0, text: '未签到' },
  { value: 2, text: '补签到' },
]

export const codeSent = (chosen: number | '') => (chosen === '' ? undefined : chosen)
