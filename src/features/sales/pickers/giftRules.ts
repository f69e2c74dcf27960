import type { ChosenGiftRule } from '@/api/applications'
import type { GiftDayRule } from '@/api/orderOptions'
import type { Check } from '@/shared/composables/firstProblem'
import { isSame } from '@/shared/lib/isSame'
import { FIXED, REFERRAL, TYPED } from '@/shared/sales/formParts/giftDays'

/** The rule as an order form stores it. */
export const chosenRule = (rule: GiftDayRule, index: number): ChosenGiftRule => ({
  ...rule,
  index,
  giftDayRuleId: rule.id,
  giftDayRuleType: rule.ruleType,
  giftDayRuleDays: { [FIXED]: rule.fixedDays, [REFERRAL]: rule.fixedDays, [TYPED]: '' }[rule.ruleType],
})

/** What is wrong with the chosen rules. If several are incomplete, the last one is told first. */
export const checksOf = (chosen: readonly ChosenGiftRule[]): Check[] => [
  [!chosen.length, '请先选择规则！'],
  ...chosen
    .flatMap(({ ruleType, giftDayRuleDays, maxEditDays, referralMemberInfo }, index): Check[] => {
      const [isTyped, days] = [isSame(ruleType, TYPED), Number(giftDayRuleDays)]
      const place = `第${index + 1}个规则的`
      const row = `规则${index + 1}`
      return [
        [isTyped && !(days >= 1), `${place}赠送天数不能小于1天`, row],
        [isTyped && maxEditDays && days > maxEditDays, `${place}赠送天数不能大于${maxEditDays}天`, row],
        [isSame(ruleType, REFERRAL) && !referralMemberInfo, `请选择${place}转介绍会员`, row],
      ]
    })
    .reverse(),
]
