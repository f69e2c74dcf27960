import { isTaken } from '../classes/classes'
import type { Club } from '../club'
import { now } from '../shared/days'
import type { StaffMember } from '../shared/staff'
import { divide, incomeOf, refundsOf } from './performance'

/** A part of a person's salary, by one rule. Money is in cents. */
export interface SalarySource {
  /** 1 a fixed amount, 2 a share of the profit, 5 a commission on sales, 6 a commission on lessons. */
  type: 1 | 2 | 5 | 6
  title: string
  achieve: number | string
  achieveUnit: string
  rule: number | string
  ruleUnit: string
  money: number
}

export interface Salary {
  person: StaffMember
  /** What the person has sold in the month, less refunds. */
  achievement: number
  sources: SalarySource[]
  /** The salary without the bonus. */
  salary: number
  bonus: number
}

/** The results of a store's month, in cents. */
export interface StoreMonth {
  storeId: number
  month: string
  income: number
  expenses: { title: string; money: number }[]
  /** What is left of the income, and then divided into the next three. */
  balance: number
  bonusTotal: number
  companyRetained: number
  storeRetained: number
  staff: Salary[]
}

const sumOf = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0)
const percentOf = (cents: number, percent: number) => Math.round((cents * percent) / 100)

/** The number of working days in a month, or so far in the present one. */
const workDays = (month: string) => (now().startsWith(month) ? Math.min(Number(now().slice(8, 10)), 22) : 22)

const [SALES_RATE, LESSON_PAY, BONUS_RATE] = [4, 4_500, 40]

function sourcesOf(club: Club, person: StaffMember, storeId: number, month: string, achievement: number) {
  const lessons = club.classes.filter(
    ({ sysUserId, startTime, bookings, ...one }) =>
      sysUserId === person.id &&
      one.storeId === storeId &&
      startTime.startsWith(month) &&
      bookings.some(({ signStatus }) => isTaken(signStatus)),
  ).length
  const isHome = person.posts[0].storeId === storeId
  const allowance = person.approval ? 300_000 : 150_000
  const fixed: SalarySource = {
    type: 1,
    title: '岗位补贴',
    achieve: workDays(month),
    achieveUnit: '出勤%s天',
    rule: allowance / 100,
    ruleUnit: '元/月',
    money: allowance,
  }
  const bySales: SalarySource = {
    type: 5,
    title: '销售提成',
    achieve: achievement / 100,
    achieveUnit: '业绩¥',
    rule: SALES_RATE,
    ruleUnit: '%',
    money: percentOf(achievement, SALES_RATE),
  }
  const byLessons: SalarySource = {
    type: 6,
    title: '上课提成',
    achieve: lessons,
    achieveUnit: '完成%s节',
    rule: LESSON_PAY / 100,
    ruleUnit: '%s元/节',
    money: lessons * LESSON_PAY,
  }
  return [...(isHome ? [fixed] : []), ...(lessons ? [byLessons] : []), ...(achievement > 0 ? [bySales] : [])]
}

const LONG_TITLE = '更衣室淋浴区防滑地面、排水管道与热水循环泵的整体翻新（第二期）'

/** Whether a person is paid through this app, which is not so for the front desk. */
const isPaidHere = ({ job }: StaffMember) => !job.every((one) => one === 1)

export function storeMonth(club: Club, storeId: number, month: string): StoreMonth {
  const asked = { storeId, startTime: `${month}-01`, endTime: `${month}-31 23:59:59` }
  const [paid, back] = [incomeOf(club, asked), refundsOf(club, asked)]
  const income = sumOf(paid.map(({ amount }) => amount))
  const soldBy = (id: number) =>
    sumOf(paid.map((part) => (part.sysUserId === id ? part.amount : 0))) -
    sumOf(back.map((part) => (part.sysUserId === id ? part.amount : 0)))
  const team = club.staff.filter(({ posts }) => posts.some((post) => post.storeId === storeId))
  const staff = team.map((person) => {
    const achievement = soldBy(person.id)
    const sources = isPaidHere(person) ? sourcesOf(club, person, storeId, month, achievement) : []
    return { person, achievement, sources, salary: sumOf(sources.map(({ money }) => money)), bonus: 0 }
  })
  const expenses = [
    { title: '员工薪酬', money: sumOf(staff.map(({ salary }) => salary)) },
    { title: '房租与物业', money: percentOf(income, 18) + 200_000 },
    { title: '水电', money: 68_050 },
    { title: LONG_TITLE, money: month.endsWith('2') ? 182_000 : 0 },
  ].filter(({ money }) => money)
  const balance = income - sumOf(expenses.map(({ money }) => money))
  const bonusTotal = percentOf(Math.max(balance, 0), BONUS_RATE)
  // the person with the highest sales gets what rounding has left over
  const earners = staff
    .filter(({ achievement }) => achievement > 0)
    .sort((one, other) => one.achievement - other.achievement)
  const percents = divide(
    100,
    earners.map(({ achievement }) => achievement),
  )
  const bonuses = divide(bonusTotal, percents)
  for (const [n, one] of earners.entries()) {
    one.bonus = bonuses[n]
    if (!one.bonus) continue
    one.sources.push({
      type: 2,
      title: '合伙人分红',
      achieve: bonusTotal / 100,
      achieveUnit: '门店分红¥',
      rule: percents[n],
      ruleUnit: '%',
      money: one.bonus,
    })
  }
  const companyRetained = balance > 0 ? percentOf(balance, 30) : balance
  return {
    storeId,
    month,
    income,
    expenses,
    balance,
    bonusTotal,
    companyRetained,
    storeRetained: balance > 0 ? balance - bonusTotal - companyRetained : 0,
    staff,
  }
}
