import type { CardForm } from '@/api/applications'

// Types of rules that give days.
export const PERIODIC = 1
export const FIXED = 2
export const TYPED = 3
export const REFERRAL = 4

/**
 * The chosen rules and the sum of their days. Periodic rules do not count. The days go with the last rule, which leaves
 * an empty list; where there never was one, they stay as they were filed.
 */
export function giftsOf({ giftDayRuleList: rules, giveDay }: Pick<CardForm, 'giftDayRuleList' | 'giveDay'>) {
  if (!rules?.length) return { giftDayRuleList: undefined, giveDay: rules ? '' : giveDay }
  const counted = rules.filter(({ giftDayRuleType }) => giftDayRuleType !== PERIODIC)
  const days = counted.reduce((sum, { giftDayRuleDays }) => sum + Number(giftDayRuleDays || 0), 0)
  return { giftDayRuleList: rules, giveDay: days }
}
