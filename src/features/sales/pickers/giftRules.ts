import type { ChosenGiftRule } from '@/api/applications'
import type { GiftDayRule } from '@/api/orderOptions'
import { isSame } from '@/shared/lib/isSame'

export const PERIODIC = 1
const FIXED = 2
export const TYPED = 3
export const REFERRAL = 4

/** The rule as a form will keep it. */
export const chosenRule = (rule: GiftDayRule, index: number): ChosenGiftRule => ({
  ...rule,
  index,
  giftDayRuleId: rule.id,
  giftDayRuleType: rule.ruleType,
  giftDayRuleDays: { [FIXED]: rule.fixedDays, [REFERRAL]: rule.fixedDays, [TYPED]: '' }[rule.ruleType],
})

/** What keeps the chosen rules from being saved; of several problems the last one. */
export function giftProblem(chosen: readonly ChosenGiftRule[]) {
  if (!chosen.length) return '请先选择规则！'
  let problem = ''
  chosen.forEach(({ ruleType, giftDayRuleDays, maxEditDays, referralMemberInfo }, index) => {
    const days = Number(giftDayRuleDays)
    const place = `第${index + 1}个规则的`
    if (isSame(ruleType, TYPED) && maxEditDays && days > maxEditDays)
      problem = `${place}赠送天数不能大于${maxEditDays}天`
    else if (isSame(ruleType, TYPED) && !(days >= 1)) problem = `${place}赠送天数不能小于1天`
    if (isSame(ruleType, REFERRAL) && !referralMemberInfo) problem = `请选择${place}转介绍会员`
  })
  return problem
}
