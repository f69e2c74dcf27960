/*
 * Checks the store report on its page and in its calculations. The page tests change the period,
 * let a request fail or move the clock, and compare the headings with the queries sent to `club`.
 * Requests are counted from the opening of the page on, so one that is added or lost shifts the
 * indexes and counts below.
 */
import { expect, test, vi } from 'vitest'
import { choose, club, gone, leaveAndReturn, openApp, see, sees, tap, until } from '@tools/screen'
import { completion, kindFigure, kinds, storeFigures } from './storeReport'

const PAGE = '/pages/mine/storeReport/storeReport'
const asked = () => club.sentTo('shopAchievement').map(({ query }) => query)

test('each choice of a period is asked for, and a lost one leaves the figures under their own', async () => {
  vi.setSystemTime('2027-02-10T12:00:00')
  await openApp({ as: 'manager', at: PAGE })
  await see('全部门店')
  expect(asked().at(-1)).toMatchObject({
    startDate: '2027-02-01 00:00:00',
    endDate: '2027-02-28 23:59:59',
    type: '1',
    compareType: '2',
  })
  await tap('今天')
  await see('当日净业绩（当前合计）')
  expect(asked().at(-1)).toMatchObject({ startDate: '2027-02-10 00:00:00', type: '0', compareType: '1' })
  expect(sees('完成率')).toBe(false)

  // With 本年 lost, the day's figures stay and must keep the day's heading; otherwise they would
  // pass for a year's.
  const restore = club.fail('shopAchievement')
  await tap('本年')
  await see('网络异常，请重试')
  await see('当日净业绩（当前合计）')
  restore()
  await tap('本年')
  await see('本年净业绩（当前合计）')
  expect(asked().at(-1)).toMatchObject({
    startDate: '2027-01-01 00:00:00',
    endDate: '2027-12-31 23:59:59',
    type: '2',
    compareType: '3',
  })
  await tap('开始月份')
  await see('本期净业绩（当前合计）')
  // A range of months has no earlier period to compare with, so the word for last year disappears.
  await gone('去年')

  await tap('确定')
  await choose('结束月份', '1月', '确定')
  // January to January is valid, but a start in February would lie after the end. The choice is
  // refused without a request, so the latest query and the wheel both stay at 2027-01.
  await choose('开始月份', '2月', '确定')
  await see('开始时间不可大于结束时间')
  expect(asked().at(-1)).toMatchObject({ startDate: '2027-01-01 00:00:00', type: '1', compareType: '0' })
  await see('开始月份 2027-01')
})

test('本月 goes on to the new month, and months chosen by hand stay', async () => {
  vi.setSystemTime('2027-02-28T20:00:00')
  await openApp({ as: 'manager', at: PAGE })
  await see('全部门店')
  // The page is left in February and returned to in March; on return it has to notice the new
  // month and ask once more.
  leaveAndReturn()
  vi.setSystemTime('2027-03-01T07:00:00')
  leaveAndReturn()
  await see('开始月份 2027-03')
  await until(() => asked().length === 2)
  expect(asked()[1]).toMatchObject({ startDate: '2027-03-01 00:00:00', endDate: '2027-03-31 23:59:59' })

  await choose('开始月份', '2月', '确定')
  await see('开始月份 2027-02')
  vi.setSystemTime('2027-04-01T07:00:00')
  leaveAndReturn()
  // Leaves time for a reload that must not happen: the third request came from the choice by hand,
  // and April adds none.
  await vi.advanceTimersByTimeAsync(500)
  expect([sees('开始月份 2027-02'), asked().length]).toEqual([true, 3])
})

test('a card keeps its mode when the others reload', async () => {
  await openApp({ as: 'manager', at: PAGE })
  await tap('明细表', { within: 'Tessaro 滨江店' })
  await see('合计')
  await tap('今天')
  await until(() => asked().length === 2)
  await see('当日净业绩（当前合计）')
  // One table means that the switched card kept its mode and no other card took it over.
  expect(document.querySelectorAll('table')).toHaveLength(1)
})

test('stores are added up to the cent, and the water bar reaches no target', () => {
  expect(storeFigures([])).toEqual([])
  // The target 'x' and the null sum count as 0, so all stores together have 20000 and 12345. Only
  // the second store has earlier amounts, so these alone make up the earlier total.
  const [all, first] = storeFigures([
    { storeId: 1, storeName: '甲', totalSum: '12345', waterBarInCome: 345, target: 20000, cardInCome: 0.1 },
    { storeId: 2, storeName: '乙', totalSum: null, cardInCome: '0.2', target: 'x', last: { cardInCome: 15000 } },
  ])
  expect(all).toMatchObject({ storeName: '全部门店', totalSum: 12345, cardInCome: 0.3, target: 20000 })
  expect(all.last).toMatchObject({ cardInCome: 15000, totalSum: 0 })
  expect(first.last).toBeUndefined()
  // 12345 less 345 for the water bar is 12000, which is 60% of 20000. A target of 0 gives '0.0'
  // instead of a division, and a negative sum gives a negative percentage: -10000 of 20000.
  expect(completion(first, first.target)).toBe('60.0')
  expect([completion(first, 0), completion({ ...first, totalSum: -9655 }, 20000)]).toEqual(['0.0', '-50.0'])
  // The arrow describes the earlier amount, so 15000 before against 0.3 now is 'up'. Refunds have
  // no arrow.
  expect(kindFigure(all, kinds[0], 'net')).toEqual({ text: '¥0.3', tone: '', before: '1.5万', trend: 'up' })
  expect(kindFigure({ ...all, refundCardInCome: 12.5 }, kinds[0], 'refund')).toMatchObject({
    text: '-¥12.5',
    tone: 'less',
    trend: undefined,
  })
})
