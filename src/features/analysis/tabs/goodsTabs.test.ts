/*
 * Checks the card and course tabs of the analysis page through the running app. Each test sets the
 * answers or failures of the club before it opens a tab, because opening sends the first requests.
 * What is printed is then compared with the raw numbers, and the bodies sent show which way of
 * dividing was asked for.
 */
import { expect, test } from 'vitest'
import { club, openApp, see, sees, tap, until } from '@tools/screen'

const openTab = async (name: string) => {
  await openApp({ as: 'manager', at: '/pages/home/performanceAnalysis/index' })
  await tap(name)
}
const rowsOf = () => [...document.querySelectorAll('section li')].map((row) => row.textContent)
const bodies = (path: string) => club.sentTo(path).map(({ body }) => body as Record<string, unknown>)

const source = (n: number) => ({
  sourceName: `渠道${n}`,
  num: n,
  payPrice: 12345.678,
  proportion: 33.336,
  qoq: -3.456,
  yoy: 3.456,
})
const cardSources = '/cardAnalysis/distributionTransactionSources'

test('the sources of cards unfold, and can be read by people or by goods', async () => {
  club.answer(cardSources, { code: 0, info: [1, 2, 3, 4, 5].map(source) })
  await openTab('会籍卡分析')
  await see('渠道3')
  expect(rowsOf()).toHaveLength(3)
  // The raw numbers show the rounding: 33.336 becomes 33.34%, while the trends go down to the next
  // hundredth, 3.456 to +3.45% and -3.456 to -3.46%.
  for (const words of ['¥1.23万', '33.34%', '-3.46%', '+3.45%', '分布占比']) await see(words)
  await tap('展开')
  await see('渠道5')
  await tap('收起')
  await until(() => rowsOf().length === 3)
  await tap('按交易人数')
  await see('数量')
  // The cells of a row run together in its text, so 渠道11 is the name 渠道1 followed by its count of
  // 1. It appears only once the amount has given way to the count.
  await until(() => rowsOf()[0]?.startsWith('渠道11'))
  await tap('按商品名称')
  await see('商品名称')
  // Three requests by amount come before the way changes, then one by people (2) and one by goods
  // (4).
  expect(bodies(cardSources).map(({ sourceType }) => sourceType)).toEqual([1, 1, 1, 2, 4])
  expect(bodies(cardSources)[0]).not.toHaveProperty('sysUserId')
})

test('an answer that lacks a group prints it as falling zeros, and a section that is lost leaves the others alone', async () => {
  club.answer('/cardAnalysis/transactionOverview', {
    code: 0,
    info: {
      date: '2025-06-18 23:59:59',
      day: { pay: 12345.67, qoq: null, yoy: 3.456 },
      remainingConsumptionAmount: { payPrice: 9999 },
    },
  })
  const mend = club.fail('/cardAnalysis/tradingPortrait')
  await openTab('会籍卡分析')
  await see('2025-06-18')
  await see('9999.00')
  const tiles = [...document.querySelectorAll('dl > div')].map((tile) => tile.textContent.replace(/\s/g, ''))
  expect(tiles).toEqual([
    '日交易金额1.23万环+0.00%同+3.45%',
    '当月累计交易金额0.00环+0.00%同+0.00%',
    '年度累计交易金额0.00环+0.00%同+0.00%',
    '累计会籍会员',
    '有效会籍会员',
    '剩余消耗金额9999.00',
  ])
  // Month and year are absent and have two trends each, which makes four. The day's null trend
  // also prints +0.00% but is not marked as falling.
  expect(document.querySelectorAll('dl .fall')).toHaveLength(4)
  await see('加载失败')
  mend()
  await tap('加载失败')
  await see('客单价')
})

test('the courses tell of their lessons too, by the way of the deal as well', async () => {
  await openTab('私教课分析')
  for (const words of ['教练平均耗课', '私教占比', '业绩占比', '剩余消耗节数']) await see(words)
  await tap('按成交方式')
  await see('续费')
  expect(sees('undefined') || sees('NaN')).toBe(false)
  const split = bodies('/courseAnalysis/distributionTransactionSources')
  // Unlike the first request for cards, those for courses carry the sysUserId.
  expect(split.map(({ sourceType, sysUserId }) => [sourceType, sysUserId])).toEqual([
    [1, 1001],
    [3, 1001],
  ])
})
