/*
 * Checks the ranking of members by their training and the month calendar of a single member. The
 * clock stands at 12 May 2027 and the calendar marks are a fixed answer, so dates and totals can
 * be written out. Most checks compare what the page shows with the body of the latest request it
 * sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, openApp, place, see, sees, tap, type, until } from '@tools/screen'

const [RANKING, RECORDS, MARKS] = [
  '/selectMemberSportData',
  '/selectMemberSportDataByMonth',
  '/selectMemberComeStoreData',
]
/**
 * Throws when nothing was sent to the path yet, so wait for the page first.
 */
const lastOf = (path: string) => club.sentTo(path).at(-1)!.body as Record<string, unknown>

const once = (...dates: string[]) => dates.map((date) => ({ date, count: 1 }))

// The days of April and June lie in the calendar of May but not in its totals: classes on the 8th
// and 10th and visits on the 7th and 8th give two of each. A day with only a class or a run is
// still labelled 到店.
beforeEach(() => {
  vi.setSystemTime('2027-05-12T12:00:00')
  club.answer(MARKS, {
    code: 0,
    info: {
      info: {
        classList: once('2027-06-01', '2027-05-10', '2027-05-08'),
        instoreList: once('2027-04-28', '2027-05-07', '2027-05-08'),
      },
      runList: once('2027-05-08', '2027-05-09'),
    },
  })
})

test('members are ranked by three keys both ways, and searched at each change', async () => {
  await openApp({ as: 'manager', at: '/pages/home/motion/list' })
  await see('查看详情')
  expect(lastOf(RANKING)).toMatchObject({ sortType: 1, isDesc: 1, page: 1, limit: 10 })
  expect(lastOf(RANKING)).not.toHaveProperty('keyWord')
  // Tapping the current key turns its direction round; another key starts in descending order.
  for (const [order, sortType, isDesc] of [
    ['最近锻炼', 1, 0],
    ['累计私教', 3, 1],
    ['累计私教', 3, 0],
    ['累计到店', 2, 1],
  ] as const) {
    await tap(order)
    expect(lastOf(RANKING)).toMatchObject({ sortType, isDesc, page: 1 })
  }
  await type('搜索会员姓名或手机号', '胡')
  await until(() => sees('胡俊杰') && !sees('冯建国'))
  expect(lastOf(RANKING)).toMatchObject({ keyWord: '胡', sortType: 2 })
  await tap('取消')
  await see('冯建国')
  expect(lastOf(RANKING)).not.toHaveProperty('keyWord')
})

test('a member shows the figures of the card, and month by month days and records that belong together', async () => {
  await openApp({ as: 'manager' })
  await tap('运动数据')
  await tap('累计到店')
  await tap('胡俊杰')
  await see('运动数据详情')
  const [memberId] = [(place().query as { id: string }).id]
  expect(document.querySelector('dl > div:nth-child(3) > dd')?.textContent).not.toBe('0次')
  for (const day of ['07 到店', '08 私教 到店 跑步', '09 到店 跑步', '10 私教 到店']) await see(`2027-05-${day}`)
  await see('本月已到店2次，已上私教2次')
  expect(lastOf(RECORDS)).toMatchObject({ memberId, startTime: '2027-05-01', endTime: '2027-05-31 23:59:59', page: 1 })
  // The calendar covers whole weeks from Sunday: 25 April to 5 June are 42 days, while the records
  // keep to May itself.
  expect(lastOf(MARKS)).toMatchObject({ memberId, startTime: '2027-04-25', endTime: '2027-06-05 23:59:59' })

  // While the marks are held back, the page has already moved to April but shows no day as chosen.
  const release = club.delay(MARKS)
  await tap('2027-04-28')
  expect([sees('2027-04-28 '), sees('2027-04')]).toEqual([false, true])
  release()
  const chosen = await see('2027-04-28 ')
  expect(chosen.getAttribute('aria-pressed')).toBe('true')
  expect(lastOf(RECORDS)).toMatchObject({ startTime: '2027-04-01', endTime: '2027-04-30 23:59:59', page: 1 })

  // Four steps back from April cross the turn of the year and end in December 2026.
  for (let month = 0; month < 4; month++) await tap('上个月')
  await see('2026-12')
  expect(lastOf(RECORDS)).toMatchObject({ startTime: '2026-12-01', endTime: '2026-12-31 23:59:59' })
})

test('opened by its address a member has no totals, since only the list knows them, and a month that does not come can be asked for again', async () => {
  const recover = club.fail(MARKS)
  await openApp({ as: 'manager', at: '/pages/home/motion/detail?id=20012' })
  await see('本月已到店--次')
  expect(sees('累计到店')).toBe(false)
  recover()
  await tap('加载失败，点击重试')
  await see('2027-05-10 私教 到店')
})
