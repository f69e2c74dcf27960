/*
 * Opens the totals page in a simulated app, once as a manager and once as a coach, and reads both
 * the screen and the requests that were sent. The manager narrows the totals to one coach, widens
 * them again and follows a row to that coach's summaries. The coach gets the choice of days but no
 * totals. The expected ranges rest on the clock, which is set to 12 May 2027 before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, sees, tap, until } from '@tools/screen'

const [AT, PEOPLE, TOTALS] = ['/pages/home/trainingPlan/logTableData', '/logListSysUserCount', '/logListCount']
const lastOf = (path: string) => club.sentTo(path).at(-1)!.body as Record<string, unknown>

beforeEach(() => void vi.setSystemTime('2027-05-12T12:00:00'))

test('a manager counts the summaries of the month, of everybody or of one coach, and opens those of a coach', async () => {
  await openApp({ as: 'manager', at: AT })
  await see('课后总结数据')
  await tap('本月')
  await tap('自定义')
  await see('选择销售')
  await tap('林可心')
  const month = { storeId: 101, startTime: '2027-05-01', endTime: '2027-05-31 23:59:59', page: 1, limit: 9999 }
  await until(() => lastOf(TOTALS).sysUserIds)
  for (const path of [PEOPLE, TOTALS])
    expect(lastOf(path)).toEqual(expect.objectContaining({ ...month, sysUserIds: [1003] }))
  await gone('吴昊')
  await tap('全部')
  await see('吴昊')
  // For everybody the key has to be absent, not sent as an empty list.
  for (const path of [PEOPLE, TOTALS]) expect(lastOf(path)).not.toHaveProperty('sysUserIds')

  await tap('林可心')
  await see('搜索会员姓名或手机号')
  expect(place()).toMatchObject({
    route: '/pages/home/trainingPlan/logListAfter',
    query: {
      source: 'after',
      type: '2',
      isManage: 'true',
      sysUserIds: '1003',
      startTime: '2027-05-01',
      endTime: '2027-05-31',
    },
  })
})

test('whoever sees only own data finds the days alone, and nothing is asked', async () => {
  await openApp({ as: 'coach', at: AT })
  await tap('本年')
  // A second of simulated time lets a request that is merely late show up before the empty list is
  // checked.
  await vi.advanceTimersByTimeAsync(1000)
  expect([sees('2027-12-31'), sees('员工：'), sees('合计')]).toEqual([true, false, false])
  expect(club.requests.filter(({ path }) => path.includes('/training/'))).toEqual([])
})
