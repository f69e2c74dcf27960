/*
 * Checks the profit report first through its page and then through the pure functions behind it.
 * The page tests follow the months and the `compareType` sent for each choice, and when details
 * are requested. The last test feeds rows to `profitReport` and passes the months it returns on to
 * `ranking`.
 */
import { expect, test, vi } from 'vitest'
import { club, gone, openApp, see, sees, tap, until } from '@tools/screen'
import { profitReport, ranking } from './profits'

test('a report is asked for by month, and a store tells its details when they are opened', async () => {
  vi.setSystemTime('2027-02-10T12:00:00')
  await openApp({ as: 'manager', at: '/pages/home/profitReport/profitReport' })
  await see('全部门店')
  const asked = () => club.sentTo('optionReport').map(({ body }) => body)
  expect(asked()).toMatchObject([
    { compareType: 2, startMonth: '2027-02-01 00:00:00', endMonth: '2027-02-28 23:59:59' },
  ])
  await tap('本年')
  await until(() => asked().length === 2)
  // The comparison follows the kind of period: 2 for a month, 3 for a whole year.
  expect(asked()[1]).toMatchObject({ compareType: 3, endMonth: '2027-12-31 23:59:59' })
  await see('上年')

  await tap('营业收入')
  await see('2027-01-Tessaro 滨江店')
  expect(club.sentTo('optionDetail')).toEqual([])
  const { refreshPages } = await import('@/shared/composables/pageLoaders')
  await refreshPages()
  // What was unfolded must stay so when the page refreshes its figures.
  expect(sees('2027-01-Tessaro 滨江店')).toBe(true)
  await tap('Tessaro 滨江店')
  const lines = [...document.querySelectorAll<HTMLElement>('[aria-expanded=false]')]
  // Several folded lines can contain this label, so the last one in document order is taken.
  lines.findLast((line) => line.textContent.includes('营业支出'))!.click()
  await until(() => sees('暂无支出数据') || sees('员工薪酬'))
  expect(club.sentTo('optionDetail')).toHaveLength(1)

  await tap('开始月份')
  // A start month chosen by hand ends the comparison with the year before.
  await gone('上年')
})

test('after the whole year, the wheels for one month stand on this one', async () => {
  vi.setSystemTime('2027-05-12T12:00:00')
  await openApp({ as: 'manager', at: '/pages/home/profitReport/profitReport' })
  for (const words of ['本年', '单月', '确定']) await tap(words)
  await until(() => club.sentTo('/optionReport').length === 3)
  // The year's period starts in January, so wheels that took over its start would ask for 2027-01.
  // Opening, 本年 and 单月 make the three requests.
  expect(club.sentTo('/optionReport')[2].body).toMatchObject({ compareType: 2, startMonth: '2027-05-01 00:00:00' })
})

test('all stores together are cut to whole cents and ranked by month', () => {
  const row = (storeId: number, income: unknown, month = '2026-05-01') =>
    ({ storeId, storeName: `店${storeId}`, month, income }) as never
  // All stores come from the monthly rows: 10.5 + 20.25 + 0 + 0.29 + 0.01 = 31.05, with null as 0.
  // Single stores are passed on as sent, which is why 店2 keeps its string '20.25'.
  const { stores, before } = profitReport({
    allList: [row(1, 10.5), row(2, '20.25'), row(2, null, '2026-06-01'), row(3, 0.29), row(3, 0.01)],
    sumList: [row(2, '20.25')],
    lastSumList: [row(2, 8)],
  })
  expect(stores.map(({ storeName, income }) => [storeName, income])).toEqual([
    ['全部门店', 31.05],
    ['店2', '20.25'],
  ])
  // The earlier figures are looked up by store id as a string, and all stores together have the id
  // '-1'.
  expect([before.get('-1')?.income, before.get('2')?.income]).toEqual([8, 8])
  // The order goes by income, highest first, so the row of June with null counts as 0 and comes
  // last.
  expect(ranking(stores[0].months!, 'income').map(({ title }) => title)).toEqual([
    '2026-05-店2',
    '2026-05-店1',
    '2026-05-店3',
    '2026-05-店3',
    '2026-06-店2',
  ])
})
