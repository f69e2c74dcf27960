/*
 * Checks the pure pay calculations without opening a page: joining figures with units, summing own
 * pay by store, and totalling a team. The inputs mix numbers, numeric strings, null and missing
 * fields, as the calculations have to take all of these.
 */
import { expect, test } from 'vitest'
import { ownSalaries, salaryItemText, teamSalaries } from './salaries'

test('the unit tells where its number stands', () => {
  // '$&' would insert the matched text if it were a plain replacement string, so it proves that
  // the figure is put in literally. An empty unit hides even a rule of 10, while a missing figure
  // with a unit becomes '--'.
  const texts = [
    [{ achieve: 12, achieveUnit: '完成%s节', rule: 45, ruleUnit: '%s元/节' }, '完成12节', '45元/节'],
    [{ achieve: 5000, achieveUnit: '¥', rule: 10, ruleUnit: '%' }, '¥5000', '10%'],
    [{ achieve: '$&', achieveUnit: '%s', rule: 10, ruleUnit: '' }, '$&', ''],
    [{ achieve: 0, achieveUnit: '完成%s节', rule: null, ruleUnit: '%' }, '完成0节', '--%'],
  ] as const
  for (const [item, achieveStr, ruleStr] of texts)
    expect(salaryItemText(item as never)).toEqual({ achieveStr, ruleStr })
})

test('own pay is cut by store and added up uncut', () => {
  const store = (...money: unknown[]) => ({ moneyList: money.map((one) => ({ name: '', money: one })) }) as never
  // The first store has 100.19 and shows 100.1, the second 200.28 and shows 200.2. Adding the
  // shown sums would give 312.8; the uncut ones give 312.97. 'abc' and null count as 0.
  const { total, stores } = ownSalaries([store(100.1, '0.09'), store(200.28), store(12.5, 'abc', null), store()])
  expect(total).toBe('312.97')
  expect(stores.map(({ storePrice }) => storePrice)).toEqual(['100.1', '200.2', '12.5', '0'])
})

test('a team is added up to the cent', () => {
  // Bonuses are rounded down, so -0.001 becomes -0.01 and the sum is 1234.56 - 0.01 = 1234.55. The
  // shares use the figures already cut: 1264.55 / 300.29 gives 421.1%, but the averages 421.51 /
  // 100.09 give 421.13%.
  const { staff, summary } = teamSalaries([
    { name: '甲', achievementNum: 100, salaryNum: 10.005, bonusNum: 1234.567, presentNum: 35.9 },
    { name: '乙', achievementNum: '200', salaryNum: 20, bonusNum: -0.001, presentNum: 0 },
    { name: '丙', achievementNum: 0.29 },
  ])
  expect(staff.map(({ bonusNum, presentNum }) => [bonusNum, presentNum])).toEqual([
    ['1234.56', '35%'],
    ['-0.01', ''],
    ['0.00', ''],
  ])
  expect(summary).toEqual([
    { title: '业绩(元)', total: '300.29', average: '100.09' },
    { title: '薪酬(元)', total: '30', average: '10' },
    { title: '分红(元)', total: '1234.55', average: '411.51' },
    { title: '成本占比(%)', total: '421.1%', average: '421.13%' },
  ])
  // The share of costs is the last summary row. Without achievements it is '0%' if there are no
  // costs either, and '--' if there are, because nothing can be divided by 0.
  const shares = (rows: object[]) => teamSalaries(rows as never).summary.at(-1)
  expect(shares([])).toMatchObject({ total: '0%', average: '0%' })
  expect(shares([{ salaryNum: 5 }])).toMatchObject({ total: '--', average: '--' })
})
