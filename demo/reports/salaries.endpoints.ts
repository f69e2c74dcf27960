/*
 * Answers what people earn and what a store spends in a month. Each handler has storeMonth compute
 * the month afresh, picks the part that the login may see and converts it to yuan. Requests about
 * oneself must carry the login's own sysUserId; those about a store go through checkStore and then
 * use the store of the login. People are found by object identity, which works because storeMonth
 * passes on the club's own staff objects.
 */
import type * as api from '@/api/salaries'
import { checkStore, postOf } from '../account/login'
import type { Endpoints } from '../club'
import { yuan } from '../sales/orders'
import { needs, ok, wrongCall } from '../shared/answers'
import { storeName } from '../shared/stores'
import { type Salary, type SalarySource, storeMonth } from './salaries'

/**
 * Only money is still in cents here; sourcesOf has already put achieve and rule into the units
 * that are shown.
 */
const sent = ({ money, ...source }: SalarySource) => ({ ...source, money: yuan(money) })

/** Everything that a person earns in the month. */
const payOf = ({ sources }: Salary) => sources.reduce((sum, { money }) => sum + money, 0)

/**
 * storeMonth compares times as text and by prefix, so "2026-3" would silently find the wrong
 * records or none. Returning the month lets callers check it in passing.
 */
function checkMonth(month: string) {
  if (!/^\d{4}-\d\d$/.test(month)) wrongCall('month is no month')
  return month
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/salary/mySalaryList', async (c) => {
    const { person } = c.var.login
    const { sysUserId, month } = await needs<typeof api.mySalaryList>(c, 'sysUserId', 'month')
    if (Number(sysUserId) !== person.id) wrongCall('sysUserId is not the one who asks')
    // Somebody with posts in two stores has a salary in each, but the fixed allowance only in the
    // store of the first post.
    const months = person.posts.map(({ storeId }) => storeMonth(club, storeId, checkMonth(month)))
    // The person is certain to be found, because storeMonth includes everybody who has a post in
    // the store.
    const own = months.map(({ storeId, staff }) => ({ storeId, salary: staff.find((one) => one.person === person)! }))
    // The total includes the bonus, which storeMonth adds to the sources as type 2. Stores in
    // which the person earned nothing are left out of the list.
    return ok<typeof api.mySalaryList>({
      mySalary: yuan(own.reduce((sum, { salary }) => sum + payOf(salary), 0)),
      list: own
        .filter(({ salary }) => salary.sources.length)
        .map(({ storeId, salary }) => ({
          storeId,
          storeName: storeName(club, storeId),
          moneyList: salary.sources.map(({ title: name, money }) => ({ name, money: yuan(money) })),
        })),
    })
  })

  side.post('/staff/salary/mySalaryDetail', async (c) => {
    const { person } = c.var.login
    const { storeId, month, sysUserId } = await needs<typeof api.mySalaryDetail>(c, 'storeId', 'month', 'sysUserId')
    if (Number(sysUserId) !== person.id) wrongCall('sysUserId is not the one who asks')
    // Looking among the person's own posts both limits the stores and yields the dataAuthority for
    // that very store, which can differ from post to post.
    const post = person.posts.find((one) => one.storeId === Number(storeId)) ?? wrongCall('not a store of this person')
    const { staff, expenses, ...result } = storeMonth(club, post.storeId, checkMonth(month))
    return ok<typeof api.mySalaryDetail>({
      salaryInfo: staff.find((one) => one.person === person)!.sources.map(sent),
      // expenses and results are only sent to people who can see them
      ...(post.dataAuthority === 3 && {
        expenseList: expenses.map(({ title, money }) => ({ title, totalMoney: yuan(money) })),
        operationReport: {
          income: yuan(result.income),
          expense: yuan(result.income - result.balance),
          balanceAmount: yuan(result.balance),
          bonusTotal: yuan(result.bonusTotal),
          companyRetained: yuan(result.companyRetained),
          storeRetained: yuan(result.storeRetained),
        },
      }),
    })
  })

  side.post('/staff/salary/salaryReport', async (c) => {
    const { login } = c.var
    const { storeId, month } = await needs<typeof api.salaryReport>(c, 'storeId', 'month', 'limit', 'page')
    checkStore(login, storeId)
    const { staff } = storeMonth(club, login.storeId, checkMonth(month))
    const own = staff.find(({ person }) => person === login.person)!
    // An authority of 1 shows only one's own row, any other the whole team. mySalary is the
    // asker's own pay in both cases.
    const seen = postOf(login).dataAuthority === 1 ? [own] : staff
    // presentNum is the pay in percent of the sales: 1,900 yuan of salary and 100 of bonus on
    // sales of 10,000 make 20. If refunds outweigh the sales, or nothing was sold, it is 0 and
    // nothing is divided.
    return ok<typeof api.salaryReport>({
      mySalary: yuan(payOf(own)),
      page: {
        list: seen.map(({ person, achievement, sources, salary, bonus }): api.StaffSalary => ({
          name: person.fullName,
          achievementNum: yuan(achievement),
          salaryNum: yuan(salary),
          bonusNum: yuan(bonus),
          presentNum: achievement > 0 ? ((salary + bonus) / achievement) * 100 : 0,
          detailList: sources.map(sent),
        })),
      },
    })
  })

  side.post('/staff/salary/reportList', async (c) => {
    const { storeId, startTime } = await needs<typeof api.saleReportList>(c, 'storeId', 'startTime', 'endTime')
    checkStore(c.var.login, storeId)
    // The month in which the period starts decides; the end has no influence on the result.
    const { staff } = storeMonth(club, c.var.login.storeId, checkMonth(startTime.slice(0, 7)))
    const own = staff.find(({ person }) => person === c.var.login.person)!
    // A fixed amount has no rate, so its own money is shown as setMoney. The others show their
    // rule: 4 with unit 2 is a commission of 4 percent, and 45 with unit 1 is 45 yuan for a
    // lesson.
    return ok<typeof api.saleReportList>({
      salaryTemplateSetList: own.sources.map(({ title, type, rule, money }) => ({
        typeName: title,
        setMoney: type === 1 ? yuan(money) : rule,
        unit: type === 1 || type === 6 ? 1 : 2,
        money: yuan(money),
      })),
    })
  })

  side.post('/staff/salary/expenseList', async (c) => {
    const { storeId, eStartTime } = await needs<typeof api.saleExpenseList>(c, 'storeId', 'eStartTime', 'eEndTime')
    checkStore(c.var.login, storeId)
    const { expenses } = storeMonth(club, c.var.login.storeId, checkMonth(eStartTime.slice(0, 7)))
    // Items of 0 are already gone from the expenses, so num counts real ones only. The total is
    // added up in cents before it is converted.
    return ok<typeof api.saleExpenseList>({
      page: { list: expenses.map(({ title, money }) => ({ title, totalMoney: yuan(money) })) },
      num: expenses.length,
      totalSum: yuan(expenses.reduce((sum, { money }) => sum + money, 0)),
    })
  })
}
