/*
 * Reports the income, expenses and divided balance of stores over a period. Both requests turn the
 * period into months with monthsIn, and resultsOf has storeMonth compute each one afresh, dropping
 * months without income. optionReport adds the months up per store, beside an earlier period if
 * asked, and optionDetail breaks down one store's figures by type. Only stores that storesOf
 * returns for the login can be seen.
 */
import type * as api from '@/api/profits'
import dayjs from 'dayjs'
import { storesOf } from '../account/login'
import type { Club, Endpoints } from '../club'
import { yuan } from '../sales/orders'
import { needs, ok, wrongCall } from '../shared/answers'
import { YOUNGEST } from '../shared/stores'
import { incomeOf, reportKinds, sumOf } from './performance'
import { storeMonth, type StoreMonth } from './salaries'

/**
 * Each sum is made in cents and converted once at the end. In a month with a loss storeMonth puts
 * the whole negative balance into companyRetained, so the three parts still add up to
 * balanceAmount.
 */
const amountsOf = (months: StoreMonth[]) => {
  const sum = (of: (month: StoreMonth) => number) => yuan(months.reduce((all, month) => all + of(month), 0))
  return {
    income: sum(({ income }) => income),
    expense: sum(({ income, balance }) => income - balance),
    balanceAmount: sum(({ balance }) => balance),
    companyRetained: sum(({ companyRetained }) => companyRetained),
    storeRetained: sum(({ storeRetained }) => storeRetained),
    bonusTotal: sum(({ bonusTotal }) => bonusTotal),
  }
}

/** The months between two days, as "2026-03", without future ones. */
function monthsIn(start: string, end: string) {
  // The earlier of the end's month and the present one; text like "2026-03" sorts by time.
  const last = [end.slice(0, 7), dayjs().format('YYYY-MM')].sort()[0]
  // At most 24 months are looked at, so a longer period is cut off at its end. Adding to the start
  // each time skips no month, as dayjs falls back to a month's last day: January 31 plus one month
  // is still in February.
  const months = Array.from({ length: 24 }, (_, n) => dayjs(start).add(n, 'month').format('YYYY-MM'))
  return months.filter((month) => month <= last)
}

/** The results of a store's months, without those that have no sales or come before its first books. */
function resultsOf(club: Club, storeId: number, months: string[]) {
  // The youngest store's books start five months before the present one. The empty text sorts
  // before every month, so other stores lose none.
  const first = storeId === YOUNGEST ? dayjs().subtract(5, 'month').format('YYYY-MM') : ''
  return months
    .filter((month) => month >= first)
    .map((month) => storeMonth(club, storeId, month))
    .filter(({ income }) => income)
}

/**
 * The fields of the answer with the kind of goods that each one counts. They cover every code that
 * reportKind can return, so for whole months they add up to the income.
 */
const incomeFields: Record<string, number> = {
  cardInCome: reportKinds.card,
  courseInCome: reportKinds.course,
  swimCome: reportKinds.pool,
  groupingInCome: reportKinds.smallGroup,
  courtInCome: reportKinds.court,
  waterBarInCome: reportKinds.bar,
  otherInCome: reportKinds.other,
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/salary/optionReport', async (c) => {
    const { startMonth, endMonth, compareType } = await needs<typeof api.optionReport>(
      c,
      'startMonth',
      'endMonth',
      'compareType',
    )
    // Results exist for whole months only, so the period has to start on a first day at midnight
    // and end with a day's last second.
    if (!/-01 00:00:00$/.test(startMonth) || !/ 23:59:59$/.test(endMonth)) wrongCall('the period has no whole months')
    // Any other compareType gives undefined, and then lastSumList stays empty.
    const unit = ({ 2: 'month', 3: 'year' } as const)[compareType]
    const stores = storesOf(club, c.var.login)
    const results = (start: string, end: string) =>
      stores.map((store) => ({ store, months: resultsOf(club, store.id, monthsIn(start, end)) }))
    // A store without results is left out instead of being sent with zeros, so the present and the
    // earlier list can differ in length.
    const sums = (found: ReturnType<typeof results>) =>
      found
        .filter(({ months }) => months.length)
        .map(({ store, months }) => ({ storeId: store.id, storeName: store.name, ...amountsOf(months) }))
    const now = results(startMonth, endMonth)
    // Both ends move by one unit, not by the length of the period: January to March is compared
    // with December to February. March 31 becomes the last day of February, which is still the
    // right month.
    const before = (time: string) => dayjs(time).subtract(1, unit).format('YYYY-MM-DD')
    return ok<typeof api.optionReport>({
      sumList: sums(now),
      lastSumList: unit ? sums(results(before(startMonth), before(endMonth))) : [],
      allList: now.flatMap(({ store, months }) =>
        months.map((month) => ({
          storeId: store.id,
          storeName: store.name,
          month: `${month.month}-01`,
          ...amountsOf([month]),
        })),
      ),
    })
  })

  side.post('/staff/salary/optionDetail', async (c) => {
    const { storeId, type, startDay, endDay } = await needs<typeof api.optionDetail>(
      c,
      'storeId',
      'type',
      'startDay',
      'endDay',
    )
    const store = storesOf(club, c.var.login).find(({ id }) => id === Number(storeId))
    if (!store) return wrongCall('not a store of this person')
    const months = resultsOf(club, store.id, monthsIn(startDay, endDay))
    // This type goes by the given times, not by whole months. They are compared as text, so endDay
    // needs its time of day: a bare "2026-03-31" sorts before every payment made on that day.
    if (Number(type) === 1) {
      const asked = { storeId: store.id, startTime: startDay, endTime: endDay }
      return ok<typeof api.optionDetail>(
        Object.fromEntries(
          Object.entries(incomeFields).map(([field, kind]) => [
            field,
            yuan(sumOf(incomeOf(club, { ...asked, kinds: [kind] }))),
          ]),
        ),
      )
    }
    if (Number(type) === 2)
      return ok<typeof api.optionDetail>({
        // expenses are only listed for a single month
        expenseList:
          months.length === 1 ? months[0].expenses.map(({ title, money }) => ({ title, totalMoney: yuan(money) })) : [],
      })
    // Months with a loss, or with nothing retained by the store, are not listed.
    if (Number(type) === 3)
      return ok<typeof api.optionDetail>({
        retainedList: months
          .filter(({ storeRetained }) => storeRetained)
          .map(({ month, storeRetained }) => ({ month: `${month}-01`, storeRetained: yuan(storeRetained) })),
      })
    // Every other type gets the bonuses. A person has one entry for each month with a bonus.
    const bonuses = months.flatMap(({ staff }) => staff).filter(({ bonus }) => bonus)
    const total = bonuses.reduce((sum, { bonus }) => sum + bonus, 0)
    // storeMonth passes on the club's own staff objects, so the Set merges a person's months by
    // identity. Shares are rounded one by one: three equal bonuses show 33 each. Without bonuses
    // the list is empty, and nothing is divided by a total of 0.
    return ok<typeof api.optionDetail>({
      presentList: [...new Set(bonuses.map(({ person }) => person))].map((person) => {
        const money = bonuses.reduce((sum, one) => (one.person === person ? sum + one.bonus : sum), 0)
        return { name: person.fullName, precent: Math.round((money / total) * 100), money: yuan(money) }
      }),
    })
  })
}
