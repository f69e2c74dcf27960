/*
 * Drives the performance dashboard through its screen and checks both what it shows and what it
 * asks the back end for. Tests set answers, failures or delays on `club` where they need them,
 * open the page as a manager, tap, and then count or read the requests. They wait for a text or a
 * number of requests before going on, because answers arrive asynchronously.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '@/platform/storage'
import { club, gone, openApp, pressBack, see, sees, tap, until } from '@tools/screen'

/**
 * Hoisted because vi.mock is moved above the imports, and its factory needs drawLines to exist by
 * then.
 */
const { drawLines } = vi.hoisted(() => ({
  drawLines: vi.fn<(...drawn: unknown[]) => object>(() => ({ destroy() {} })),
}))
vi.mock('@/shared/ui/figures/drawLines', () => ({ drawLines }))

const PAGE = '/pages/home/performanceAnalysis/index'
const sources = (...names: string[]) => ({
  code: 0,
  info: names.map((goodsTypeName) => ({ goodsTypeName, payPrice: 12345.678, proportion: 20, qoq: -3.456, yoy: null })),
})
/**
 * The bodies come in the order of sending, so an index tells which request is meant: [0] is the
 * one on opening.
 */
const asked = (path: string) => club.sentTo(path).map(({ body }) => body as Record<string, unknown>)

// The expected month, 2027-02-01 to 2027-02-28, and the first chart label hang on this date.
beforeEach(() => vi.setSystemTime('2027-02-10T12:00:00'))

test('the dashboard opens on this month, and each return to a tab goes back to it with the same store', async () => {
  store('storeList', [{ id: 102, name: 'Tessaro 湖畔店' }])
  // where two charts load their code at once, one of them gets the real one, not the mock
  club.answer('admissionTime', { code: 0, info: [] })
  await openApp({ as: 'manager', at: PAGE })
  await see('当月累计交易金额')
  expect(club.requests.filter(({ path }) => path.includes('dataAnalysis'))).toHaveLength(3)
  expect(asked('overview')).toEqual([
    expect.objectContaining({
      storeId: '',
      dateType: 2,
      startTime: '2027-02-01 00:00:00',
      endTime: '2027-02-28 23:59:59',
      brandId: 7,
      sysUserId: 1001,
      sysUserIdList: [],
    }),
  ])

  await tap('全部', { within: '筛选' })
  await tap('Tessaro 湖畔店')
  await until(() => asked('overview').length === 2)
  await tap('2027-02 ~ 2027-02')
  await tap('年')
  await tap('确定')
  await see('2027')
  expect(asked('overview')[2]).toMatchObject({ storeId: 102, dateType: 3, endTime: '2027-12-31 23:59:59' })

  await tap('场馆分析')
  await see('入场时段趋势')
  await tap('业绩分析', { times: 2 })
  await see('2027-02 ~ 2027-02')
  expect(sees('Tessaro 湖畔店')).toBe(true)
  // Coming back resets the period but not the scope, so the one new request has store 102 with
  // dateType 2 again.
  expect(asked('overview').slice(3)).toEqual([expect.objectContaining({ storeId: 102, dateType: 2 })])
})

test('people become the scope of the tab that asked for them, once they are chosen', async () => {
  await openApp({ as: 'manager', at: PAGE })
  await tap('全部', { within: '筛选' })
  await tap('按员工')
  await tap('自定义')
  const { emit } = await import('@/platform/events')
  const { topPage } = await import('@/platform/stack')
  await until(() => topPage()?.route.endsWith('staffMember'))
  await pressBack()
  await see('业绩概况')
  await tap('自定义', { within: '筛选' })
  // Leaving the picker without a choice changes the filter's label to 自定义 but asks for nothing.
  expect(asked('overview')).toHaveLength(1)

  await vi.advanceTimersByTimeAsync(400)
  // The filter itself reads 自定义 too by now, so the option is taken by its place, the second.
  const [, own] = document.querySelectorAll<HTMLElement>('[role=option]')
  own.click()
  await until(() => topPage()?.route.endsWith('staffMember'))
  emit('performManceStaff', { fromPage: 'performance', staffList: [1002, 1003] })
  await pressBack()
  await until(() => asked('overview').length === 2)
  expect(asked('overview')[1]).toMatchObject({ storeId: '', sysUserIdList: [1002, 1003] })
})

test('sources unfold, and what is lost on the way leaves them as they were', async () => {
  club.answer('sourcePerformance', sources('甲', '乙', '丙', '丁', '戊'))
  await openApp({ as: 'manager', at: PAGE })
  await see('丙')
  expect(sees('丁')).toBe(false)
  expect([sees('¥1.23万'), sees('-3.46%')]).toEqual([true, true])
  await tap('¥1.23万')
  await see('12345.67元')

  // Rows are already shown, so the failure comes as a toast and the button still says 展开; the next
  // tap tries again.
  const restore = club.fail('sourcePerformance')
  await tap('展开')
  await see('网络异常，请重试')
  expect(sees('丙')).toBe(true)
  restore()
  await tap('展开')
  await see('戊')
  await tap('收起')
  await gone('戊')
  // Opening, the failed unfolding, the second try and the folding make four.
  expect(asked('sourcePerformance')).toHaveLength(4)

  club.answer('sourcePerformance', sources())
  await tap('按用户来源')
  await see('暂无内容')
  expect(asked('sourcePerformance').at(-1)).toMatchObject({ typeWay: 2 })
})

test('tables that ask again by themselves stay as far open as they are, and say nothing of a failure', async () => {
  club.answer('sourcePerformance', sources('甲', '乙', '丙', '丁', '戊'))
  await openApp({ as: 'manager', at: PAGE })
  await see('丙')
  await tap('展开')
  await see('戊')
  const before = document.body.textContent
  const { refreshPages } = await import('@/shared/composables/pageLoaders')
  // A quiet reload keeps all rows where the button says 收起; a tap in that same state would fold
  // them to three.
  await refreshPages()
  expect(document.body.textContent).toBe(before)
  club.fail('sourcePerformance')
  await refreshPages()
  expect([sees('戊'), sees('网络异常')]).toEqual([true, false])
})

test('takings that did not come are no zeros', async () => {
  // An answer with code 0 but no info counts as a failure, or amounts would read 0.00.
  club.answer('overview', { code: 0 })
  await openApp({ as: 'manager', at: PAGE })
  await see('加载失败，点击重试')
})

test('a late answer never stands under a newer choice, and a lost one offers a new try', async () => {
  await openApp({ as: 'manager', at: PAGE })
  await see('商品类型')
  const restore = club.fail('sourcePerformance')
  // The new filter clears the rows first, so this failure takes their place instead of being a
  // toast.
  await tap('按成交方式')
  await see('加载失败，点击重试')
  expect(sees('暂无内容')).toBe(false)
  restore()
  const release = club.delay('sourcePerformance')
  await tap('加载失败，点击重试')
  await tap('按商品类型')
  await see('私教包月')
  // The delayed answer to the earlier choice arrives last; 续费 would be a row of it.
  release()
  await vi.advanceTimersByTimeAsync(100)
  expect([sees('私教包月'), sees('续费')]).toEqual([true, false])
})

// Each row gives the number of people, the buttons tapped and the pages asked for. Six people fill
// two pages, yet the second still offers 展开, so page 3 is asked for before 收起 leads back to page
// 1.
test.each([
  [2, ['收起'], [1, 1]],
  [3, [], [1]],
  [6, ['展开', '展开', '收起'], [1, 2, 3, 1]],
  [7, ['展开', '展开', '收起'], [1, 2, 3, 1]],
])('%i people with sales come three at a time', async (count, feet, pages) => {
  const people = Array.from({ length: count }, (_, n) => ({
    userName: `员工${n + 1}号`,
    deptName: '会籍部',
    payPrice: 1,
  }))
  // An empty source table has no button, so the buttons found below are those of the staff table.
  club.answer('sourcePerformance', sources())
  // Page 2 holds the entries 3 to 5 of the array, 员工4号 to 员工6号.
  const turn = (page: number) =>
    club.answer('sysUserPerformanceNew', {
      code: 0,
      page: { list: people.slice(3 * page - 3, 3 * page), totalCount: count },
    })
  turn(1)
  await openApp({ as: 'manager', at: PAGE })
  await see('员工1号')
  if (!feet.length) expect([sees('展开'), sees('收起')]).toEqual([false, false])
  for (const [place, foot] of feet.entries()) {
    await see(foot)
    turn(pages[place + 1])
    await tap(foot)
    await until(() => asked('sysUserPerformanceNew').length === place + 2)
  }
  await vi.advanceTimersByTimeAsync(100)
  expect(asked('sysUserPerformanceNew').map(({ page }) => page)).toEqual(pages)
  expect(sees('员工4号')).toBe(false)
})

test('members are told apart by sex, also where there are none of one', async () => {
  club.answer('memberAnalysis/sex', { code: 0, info: [{ sex: 1, count: 7 }] })
  await openApp({ as: 'manager', at: PAGE })
  await tap('会员分析')
  for (const words of ['女性0人', '男性7人', '未知0人', '累计人数7']) await see(words)
  await until(() => drawLines.mock.calls.length > 0)
  const [, { labels, lines }] = drawLines.mock.calls.at(-1) as [
    unknown,
    { labels: string[]; lines: { name: string }[] },
  ]
  expect([labels[0], lines.map(({ name }) => name)]).toEqual(['02-01', ['女性', '男性', '未知']])
  expect(asked('memberAnalysis/source')[0]).not.toHaveProperty('type')
  await tap('会籍会员')
  await tap('按节数课')
  await until(() => asked('sections').length === 2)
  expect([asked('memberAnalysis/source')[1], asked('sections')[1]]).toMatchObject([
    { type: 2 },
    { indicatorScreening: 1 },
  ])
})

test('each rate of the venue stands under its own name, and a day without visits is no chart', async () => {
  // Rates are cut, not rounded: 33.339 becomes 33.33% and 5.678 becomes +5.67%.
  club.answer('streamPeople', {
    code: 0,
    info: {
      mapAdmission: { count: 1234, qoq: 5.678, yoy: -2.5 },
      mapPotentialCustomerConversionRate: { proportion: 33.339 },
      mapPotentialCustomerConversionRateAccumulate: { proportion: 66.5 },
    },
  })
  club.answer('admissionTime', { code: 0, info: [] })
  await openApp({ as: 'manager', at: PAGE })
  await tap('场馆分析')
  for (const words of ['当前潜客转化率33.33%', '累计潜客转化率66.50%', '+5.67%', '-2.50%', '暂无内容']) await see(words)
  await tap('1234')
  await see('1234人')
  // These two requests go without the sysUserId that the tab's filter() supplies.
  for (const path of ['venueAnalysis/admission', 'admissionTime'])
    expect(asked(path)[0]).not.toHaveProperty('sysUserId')
})
