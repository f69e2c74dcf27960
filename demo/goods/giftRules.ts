const rule = (id: number, ruleType: number, ruleTypeName: string, ruleName: string, more: object = {}) => ({
  id,
  ruleType,
  ruleTypeName,
  ruleName,
  fixedDays: 0,
  maxEditDays: 0,
  giftDaysText: '',
  ...more,
})

/** The rules by which a store can add free days to a card. */
export const giftRules = [
  rule(1, 2, '固定天数', '续费赠送', { fixedDays: 15 }),
  rule(2, 3, '可编辑天数', '店长特批', { maxEditDays: 30 }),
  rule(3, 4, '转介绍', '老带新', { fixedDays: 7, maxEditDays: 14 }),
  rule(4, 1, '周期赠送', '生日月赠送', { giftDaysText: '每年生日当月赠送3天' }),
  rule(5, 1, '周期赠送', '周年庆赠送', { giftDaysText: '每满一年赠送10天' }),
]
