/*
 * Checks that reports which reach the same month by different ways agree with each other. For each
 * moment it starts a club, signs in a manager, fetches the sales, store, profit and salary
 * reports, and compares their totals for one store. The expected sums come from the other reports
 * and are not written down, so the demo's figures can change as long as they stay consistent.
 * Answers are in yuan and are added up in whole cents.
 */
import dayjs from 'dayjs'
import { afterEach, expect, test, vi } from 'vitest'
import { MOMENT } from '../shared/days'
import { type ReachableClub, useClub } from '../../tools/transport'

let club: ReachableClub
afterEach(() => club.leave())

type Rows = Record<string, number>[]
interface Source {
  type: number
  achieve: number
  rule: number
  money: number
}

// Twenty minutes into a month, early in a month, and the last evening of February: the times at
// which a month is nearly empty or easily mistaken for its neighbour.
test.each(['2027-03-01T00:20:00', '2027-03-02T12:00:00', '2027-02-28T21:00:00'])(
  'on %s all reports of the month agree to the cent, and the store earns something',
  async (at) => {
    // The clock has to be set before the club is made, because demo data is dated back from the
    // present. Without fake timers this replaces only the date, so timers keep running.
    vi.setSystemTime(at)
    club = useClub()
    const headers = { authorization: club.signIn('manager').token, Loginname: '' }
    // A GET request cannot have a body, so its values go into the query.
    async function ask<Answer>(path: string, sent: object, method = 'POST') {
      const query = method === 'GET' ? `?${new URLSearchParams(Object.entries(sent))}` : ''
      const body = method === 'GET' ? undefined : JSON.stringify(sent)
      const response = await fetch(`/saas-staff-api/staff${path}${query}`, { headers, method, body })
      return (await response.json()) as Answer
    }
    const month = at.slice(0, 7)
    // Enough for the months under test, February and March 2027.
    const [first, last] = [`${month}-01`, `${month}-${month.endsWith('2') ? 28 : 31} 23:59:59`]
    const storeId = 101
    // Rounding is needed because 0.29 * 100 is 28.999999999999996.
    const cents = (yuan: number) => Math.round(yuan * 100)
    const sumOf = (rows: Rows, key: string) => rows.reduce((sum, row) => sum + cents(row[key] ?? 0), 0)

    const { info: sales } = await ask<{ info: { records: Rows; summary: Rows[0] } }>(
      '/StaffController/queryTeammateRecord/1/999',
      { startTime: first, endTime: last, isIndividual: 0 },
      'GET',
    )
    const { r1 } = await ask<{ r1: { info: Rows } }>(
      '/StaffController/shopAchievement',
      { startDate: `${first} 00:00:00`, endDate: last, type: 1, compareType: 2 },
      'GET',
    )
    const lastMonth = dayjs(first).subtract(1, 'month')
    // The previous month asked for directly, without a comparison, to be held against the "last"
    // values of the first answer.
    const itself = await ask<{ r1: { info: Rows } }>(
      '/StaffController/shopAchievement',
      {
        startDate: lastMonth.format(MOMENT),
        endDate: lastMonth.endOf('month').format(MOMENT),
        type: 1,
        compareType: 0,
      },
      'GET',
    )
    const { info: profits } = await ask<{ info: { sumList: Rows } }>('/salary/optionReport', {
      startMonth: `${first} 00:00:00`,
      endMonth: last,
      compareType: 2,
    })
    const detail = { storeId, startDay: first, endDay: last }
    const { info: income } = await ask<{ info: Rows[0] }>('/salary/optionDetail', { ...detail, type: 1 })
    const { info: spent } = await ask<{ info: { expenseList: Rows } }>('/salary/optionDetail', { ...detail, type: 2 })
    const { info: pay } = await ask<{ info: { page: { list: (Rows[0] & { detailList: Source[] })[] } } }>(
      '/salary/salaryReport',
      {
        storeId,
        month,
        limit: -1,
        page: 1,
      },
    )

    const { actualSum, refundSum, netSum } = sales.summary
    expect(r1.info.find((row) => row.storeId === storeId)).toMatchObject({
      actualTotalSum: actualSum,
      refundTotalSum: refundSum,
      totalSum: netSum,
    })
    // the month before is compared as it was, in every store
    expect(r1.info).toMatchObject(itself.r1.info.map(({ storeId, totalSum }) => ({ storeId, last: { totalSum } })))
    const store = profits.sumList.find((row) => row.storeId === storeId)!
    // Income is what was paid, before refunds, so it equals the actual sum and not the net sum.
    expect(store.income).toBe(actualSum)
    expect(Object.values(income).reduce((sum, one) => sum + cents(one), 0)).toBe(cents(actualSum))
    // expense is computed as income less balance, while the list has the single items, so this
    // compares two separate results.
    expect(sumOf(spent.expenseList, 'totalMoney')).toBe(cents(store.expense))
    expect(sumOf([store], 'companyRetained') + sumOf([store], 'storeRetained') + sumOf([store], 'bonusTotal')).toBe(
      cents(store.balanceAmount),
    )
    // With a loss there would be no bonuses, and the checks on them below would prove nothing.
    expect(store.balanceAmount).toBeGreaterThan(0)

    // The path climbs out of /staff: fetch resolves the ".." before it sends the request.
    const overviewOf = (storeId: number) =>
      ask<{ info: { month: Rows[0]; year: Rows[0] } }>('/../dataAnalysis/performanceAnalysis/overview', {
        storeId,
        brandId: 7,
        sysUserId: 1001,
        sysUserIdList: [],
        dateType: 2,
        startTime: `${first} 00:00:00`,
        endTime: last,
      })
    expect((await overviewOf(storeId)).info.month.pay).toBe(actualSum)
    // the youngest store sold something a year ago, too
    expect((await overviewOf(103)).info.year.yoy).toEqual(expect.any(Number))

    const staff = pay.page.list
    // storeMonth lists the salaries first among the expenses.
    expect(sumOf(staff, 'salaryNum')).toBe(cents(spent.expenseList[0].totalMoney))
    expect(sumOf(staff, 'bonusNum')).toBe(cents(store.bonusTotal))
    // The name is on both sides so that a failure shows whose sums differ. Somebody without a
    // sales record must have an achievement of 0.
    for (const { name, achievementNum } of staff)
      expect([name, sales.records.find(({ sysUserName }) => sysUserName === name)?.orderSum ?? 0]).toEqual([
        name,
        achievementNum,
      ])
    // a commission or a share of the profit is its achievement multiplied by its rule
    const parts = staff.flatMap(({ detailList }) => detailList).filter(({ type }) => type === 2 || type === 5)
    // Makes sure that the loop below has at least one share of the profit to check.
    expect(parts.some(({ type }) => type === 2)).toBe(true)
    // Differences under 0.05 yuan pass, since amounts are rounded to cents and the last share
    // takes the remainder.
    for (const { achieve, rule, money } of parts) expect((achieve * rule) / 100).toBeCloseTo(money, 1)
    expect(sales.records.some(({ orderCount }) => orderCount > 10)).toBe(true)
  },
)
