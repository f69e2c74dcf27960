import type { SalaryItem, StaffSalary, StoreSalary } from '@/api/salaries'
import type { Figure } from '@/api/types'
import { amountOf, cut, exact } from '@/shared/lib/money'

/** Joins a number and its unit. Achievements have the unit first, rules have it last. */
function withUnit(number: Figure | null | undefined, unit: string | null | undefined, isUnitFirst: boolean) {
  if (!unit) return ''
  const figure = String(number ?? '--')
  if (unit.includes('%s')) return unit.replace('%s', () => figure)
  return isUnitFirst ? `${unit}${figure}` : `${figure}${unit}`
}
export const salaryItemText = ({ achieve, achieveUnit, rule, ruleUnit }: SalaryItem) => ({
  achieveStr: withUnit(achieve, achieveUnit, true),
  ruleStr: withUnit(rule, ruleUnit, false),
})

const ZERO = exact(0)
const sumOf = (amounts: (typeof ZERO)[]) => amounts.reduce((sum, amount) => sum.plus(amount), ZERO)

/** Each store's sum is cut to one decimal, and the total to two. The total is added up from uncut sums. */
export function ownSalaries(stores: StoreSalary[]) {
  const sums = stores.map(({ moneyList }) => sumOf((moneyList ?? []).map(({ money }) => amountOf(money))))
  return {
    total: cut(sumOf(sums)).toString(),
    stores: stores.map((store, n) => ({ ...store, storePrice: cut(sums[n], 1).toString() })),
  }
}

/** Rounds down to a whole cent, for negative amounts too. */
const floor = (amount: typeof ZERO) => {
  const kept = cut(amount)
  return kept.gt(amount) ? kept.minus('0.01') : kept
}

const sums = { achievementNum: '业绩(元)', salaryNum: '薪酬(元)', bonusNum: '分红(元)' } as const

const shareOf = (part: typeof ZERO, whole: typeof ZERO) => {
  if (whole.eq(0)) return part.eq(0) ? '0%' : '--'
  return `${cut(part.div(whole).times(100)).toString()}%`
}

/** A store's staff with the figures that are shown, and their totals and averages. */
export function teamSalaries(rows: StaffSalary[]) {
  const staff = rows.map((row) => ({
    ...row,
    bonusNum: floor(amountOf(row.bonusNum)).toFixed(2),
    presentNum: Number(row.presentNum) ? `${cut(amountOf(row.presentNum), 0).toString()}%` : '',
  }))
  const figures = (Object.keys(sums) as (keyof typeof sums)[]).map((key) => {
    const total = sumOf(staff.map((row) => cut(amountOf(row[key]))))
    return { title: sums[key], total, average: staff.length ? cut(total.div(staff.length)) : ZERO }
  })
  const [achievement, salary, bonus] = figures
  const cost = (of: 'total' | 'average') => shareOf(salary[of].plus(bonus[of]), achievement[of])
  return {
    staff,
    summary: [
      ...figures.map(({ title, total, average }) => ({ title, total: `${total}`, average: `${average}` })),
      { title: '成本占比(%)', total: cost('total'), average: cost('average') },
    ],
  }
}
