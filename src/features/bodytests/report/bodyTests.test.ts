/*
 * Checks the list of body tests, the choice of one or two of them, the report on a single test and
 * the names of body shapes. The page tests run the app against the demo club, whose records they
 * read for expected values and sometimes change before opening a page. Refreshes are triggered by
 * hand to show that they disturb neither a choice nor a report.
 */
import { expect, test, vi } from 'vitest'
import { type BodyTest, testsOf } from '@demo/bodytests/bodyTests'
import { club, gone, openApp, place, see, sees, tap } from '@tools/screen'
import { shapeOf } from './shapes'

// a member with a dozen tests, some entered by hand
const MEMBER = 20012
/**
 * The module is loaded at the call, which the tests make once the app is open.
 */
const refresh = async () => (await import('@/shared/composables/pageLoaders')).refreshPages()
const list = `/pages/home/trainingPlan/physical/physicalReport?memberId=${MEMBER}`

// The linked test counts as the first choice, so one more is asked for; after 取消 two are needed. A
// third tap is refused and a refresh keeps the two. The newest is tapped first and still ends up
// as afterId.
test('two tests go to the comparison, the earlier first, and the linked one is one of them until 取消', async () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  const [newest, newer, old] = testsOf(club, MEMBER)
  await openApp({ as: 'coach', at: `${list}&id=${old.id}` })
  await tap(newer.recordTime)
  expect(place().route).toContain('physicalReport')
  await tap('制作对比图')
  await see('请再选择一组数据')
  await tap('取消')
  await tap('制作对比图')
  await see('请选择两组数据')
  await tap(newest.recordTime)
  await tap(old.recordTime)
  await tap(newer.recordTime)
  await see('最多只能选两组数据！')
  await refresh()
  await tap('生成对比数据')
  await gone('生成对比数据')
  expect(place()).toMatchObject({
    route: '/pages/home/trainingPlan/physical/physicalSharePoster',
    query: { memberId: `${MEMBER}`, beforeId: `${old.id}`, afterId: `${newest.id}` },
  })
})

// Tapping the linked test takes it away, and saving then does not finish the choice. Afterwards
// newer replaces newest, is dropped by its second tap and taken again by its third.
test('one test is chosen for a member file, and never two', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await see('首页')
  const { pickBodyTest } = await import('@/features/training/files/pickBodyTest')
  const [newest, newer, old] = testsOf(club, MEMBER)
  const choice = pickBodyTest(MEMBER, old.id)
  await see('选择体测记录')
  await tap(old.recordTime)
  await tap('保存')
  for (const each of [newest, newer, newer, newer]) await tap(each.recordTime)
  await refresh()
  await tap('保存')
  expect(await choice).toMatchObject({
    id: newer.id,
    time: newer.recordTime,
    weight: newer.weight.toFixed(1),
    isSelect: true,
  })
})

/**
 * Changes the demo club's own newest record before the app opens, so the answer of the back end
 * carries the changes.
 */
async function openReport(changes: Partial<BodyTest> = {}) {
  const [newest] = testsOf(club, MEMBER)
  Object.assign(newest, changes)
  await openApp({
    as: 'coach',
    at: `/pages/home/trainingPlan/physical/physicalDetail?memberId=${MEMBER}&id=${newest.id}`,
  })
  return newest
}

// 20 lies below the range of 21 to 25, hence 偏低, but only once the test has come.
test('a report judges nothing before its test has come, and a lost one is asked for again', async () => {
  const recover = club.fail('/memberBodyTestDetail')
  await openReport({ muscleBody: 20, muscleBodyMin: 21, muscleBodyMax: 25, bodyAge: 33 })
  await see('加载失败，点击重试')
  expect([sees('正常'), sees('33')]).toEqual([false, false])
  recover()
  await tap('加载失败，点击重试')
  await see('[21-25]')
  await see('偏低')
  await see('33')
})

test('a refresh that nobody has asked for leaves the report as it stands, without a word', async () => {
  await openReport({ bodyAge: 33 })
  await see('33')
  club.answer('/memberBodyTestDetail', { code: 500, msg: '系统繁忙' })
  await refresh()
  await vi.advanceTimersByTimeAsync(100)
  expect([sees('33'), sees('系统繁忙'), sees('暂无内容')]).toEqual([true, false, false])
})

// Unlike a lost request, a refusal by the back end offers no retry.
test('a test that the back end does not know leaves the page empty', async () => {
  club.answer('/memberBodyTestDetail', { code: 500, msg: '体测记录不存在' })
  await openReport()
  await see('暂无内容')
  expect(sees('肌肉量')).toBe(false)
})

// Types count from 1, so 4 reads the fourth name. Type 7 meets an empty name and a missing type
// becomes NaN; both fall back to the last resort for that sex.
test.each([
  [4, '苹果型身材', '三角形身材'],
  [2, '沙漏型身材', '三角形身材'],
  [6, '匀称型身材', '匀称型身材'],
  [10, '香蕉型身材', '矩形身材'],
  [7, '苹果型身材', '椭圆形身材'],
  [undefined, '苹果型身材', '椭圆形身材'],
])('body type %s is %s for a woman and %s for a man', (type, woman, man) => {
  expect([shapeOf(true, type), shapeOf(false, type)]).toEqual([woman, man])
})
