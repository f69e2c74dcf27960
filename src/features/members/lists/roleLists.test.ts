/*
 * Checks the lists by role on two levels. The tables call `kindOf` and `choosePreset` directly for
 * the texts of a row and the dates of a preset; the other tests open the page and compare rows on
 * screen with the bodies sent to `/detailPage`. `asked` returns those bodies from the first search
 * on, so its length also tells that nothing was searched in between.
 */
import { expect, test, vi } from 'vitest'
import type { FilteredDate } from '@/api/memberLists'
import { kindOf, type ListedMember } from '@/shared/members/roleKinds'
import { club, gone, openApp, pressBack, see, sees, tap, type, until } from '@tools/screen'
import { choosePreset } from './roleFilter'

const SEARCH = '请输入姓名/手机'

async function openList(as: string, query: string) {
  await openApp({ as, at: `/pages/member/newMemberList/list?${query}` })
  await see(SEARCH)
}
const asked = () => club.sentTo('/detailPage').map(({ body }) => body as { keyword: string; params: object })

// The same kind reads differently in each list: 3 tells a birthday on the home screen but visits
// and lessons in list 2. A count of 0 is a real value and gives "today" or "0 days", while a
// missing one means never or drops the line.
test.each<[list: number | 'home', kind: number, member: ListedMember, said: string]>([
  ['home', 1, {}, '入场时间：--'],
  ['home', 3, { birthday: '1990-01-02' }, '生日时间：1990-01-02'],
  [2, 3, { lastInStoreDayNum: 0, lastClassDayNum: 0 }, '今日已入场 最近上课 0 天前'],
  [2, 3, { lastInStoreDayNum: 5 }, '最近入场 5 天前 从未上课'],
  [2, 7, {}, '从未入场 最近30天出勤数 0 次'],
  [2, 8, { timeOutDays: 3 }, '已过期 3 天'],
  [2, 8, { timeOutDays: 3, expendedDays: 0 }, '已过期 3 天 已耗尽 0 天'],
  [2, 13, { lastInStoreDayNum: 5 }, ''],
  [3, 5, { lastInStoreDayNum: 1, lastClassDayNum: 0 }, '最近入场 1 天前 今日已上课'],
  [3, 10, { expendedDayNum: 0 }, '已耗尽 0 天'],
  [
    3,
    12,
    { timeOutList: [{ endDayNum: 4, name: '私教' }], useAllList: [{ expDayNum: 2, name: '拉伸' }] },
    '从未入场 已过期 4 天（私教） 已耗尽 2 天（拉伸）',
  ],
])('a row of list %s, kind %i, with %j', (list, kind, member, said) => {
  // A line of one or two parts is joined without a blank, as a label and its value; longer ones
  // get blanks around the number.
  const lines = kindOf(list, kind).lines.flatMap((write) => write(member))
  expect(lines.map((line) => line.join(line.length > 2 ? ' ' : '')).join(' ')).toBe(said)
})

// Index 2 of `inStore` runs from 15 to 11 days ago, hence 5 to 9 March. Index 3 of `expire` ends
// 31 days ago, on 17 February. Index 4 of `class` lies behind the last preset and sets no dates.
test.each<[FilteredDate, index: number, start?: string, end?: string]>([
  ['register', 5, '2025-02-01 00:00:00', '2025-02-28 23:59:59'],
  ['inStore', 2, '2025-03-05 00:00:00', '2025-03-09 23:59:59'],
  ['class', 3, '2018-01-01 00:00:00', '2025-03-04 23:59:59'],
  ['class', 4],
  ['expire', 3, '2018-01-01 00:00:00', '2025-02-17 23:59:59'],
  ['last', 0, '2025-03-21 00:00:00', '2025-03-27 23:59:59'],
])('on 20 March the %s button %i means %s to %s', (block, index, start, end) => {
  // Late in the evening a slip to the neighbouring day, by hours or time zone, is most likely to
  // show.
  vi.setSystemTime(new Date(2025, 2, 20, 23, 30))
  expect(choosePreset(block, index)).toEqual({
    [`${block}StartTime`]: start,
    [`${block}EndTime`]: end,
    [`${block}TimeIndex`]: index,
  })
})

test('a search never shows the members of an older text', async () => {
  await openList('sales', 'type=3&jobId=2')
  await see('刘子涵')
  const release = club.delay('/detailPage')
  await type(SEARCH, '张')
  // The old rows must go while the new search is still held, not only when its answer comes.
  await gone('刘子涵')
  await type(SEARCH, '黄诗')
  await see('黄诗琪')
  release()
  await vi.advanceTimersByTimeAsync(100)
  expect([sees('黄诗琪'), sees("张·O'Neil%&+#")]).toEqual([true, false])
  expect(asked().map(({ keyword }) => keyword)).toEqual(['', '张', '黄诗'])
})

test('a filter narrows the list to what was chosen, and is still there when it opens again', async () => {
  await openList('sales', 'type=4&jobId=2')
  await tap('筛选')
  await vi.advanceTimersByTimeAsync(100)
  // the second tap of a double tap lands on the overlay
  document.querySelector<HTMLElement>('.van-overlay')!.click()
  // The filter must have survived the click on its overlay, which came only 100 ms after it was
  // opened.
  await vi.advanceTimersByTimeAsync(400)
  expect([sees('入场间隔'), sees('上课间隔')]).toEqual([true, false])
  await tap('女', { within: '性别' })
  await tap('美团')
  await tap('减脂')
  // The second tap takes the tag back, so no `tab` is expected below.
  await tap('减脂')
  await tap('跟进会籍')
  await see('选择跟进会籍')
  await tap('吴昊')
  await see('清除跟进会籍')
  await tap('归属时间')
  await see('确定')
  // Going back closes the date picker alone: no date is set, and the filter behind it can still be
  // confirmed.
  await pressBack()
  await gone('确定')
  await tap('确认')
  await gone('重置')
  // `sex` 0 is kept because it means a woman, and the source goes out as text; `paramsOf` does
  // both.
  const chosen = { sex: 0, source: '3', fsaleId: 1006, saleName: '吴昊' }
  await until(() => asked().length === 2)
  expect(asked()[1].params).toEqual(chosen)

  await tap('筛选')
  await see('清除跟进会籍')
  await tap('重置')
  await tap('确认')
  await until(() => asked().length === 3)
  expect(asked()[2].params).toEqual({})
})

test('the buttons of a row tag and dial; the row itself opens the member', async () => {
  await openList('sales', 'type=8&jobId=2')
  await type(SEARCH, '高明轩')
  // With a single row left, the button texts below can only mean this member.
  await gone('陈嘉怡')
  await see('高明轩')
  await tap('打电话')
  await see('该会员暂无手机号')
  await tap('加标签')
  await see('已有标签')
  await tap('关闭')
  // Neither button may pass its tap on to the row, which would have opened the member.
  expect(location.hash).toContain('newMemberList')
  await tap('过期会员')
  await until(() => location.hash.includes('/memberDetail?id=20014'))
})

test('the home screen lists as many members as it counts', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await see('快速开单')
  // Until the number is there the result is NaN, which keeps the wait going; a count of 0 would do
  // so too.
  const count = await until(() => Number(/(\d+)在场会员/.exec(document.body.textContent)?.[1]))
  await tap('在场会员')
  await until(() => document.querySelectorAll('article').length === count)
  expect([sees('筛选'), club.sentTo('/mainPage').length]).toEqual([false, 1])
})

test('whoever neither sells nor coaches has no such list', async () => {
  await openList('staff', 'type=3&jobId=1')
  await see('暂无内容')
  expect(asked()).toEqual([])
})
