import { beforeEach, expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, sees, tap, until } from '../../../../tools/screen'

const [PEOPLE, TOTALS, LESSONS] = ['/queryAttendClassList', '/queryAttendClass', '/queryAttendClassDetailList']
const lastOf = (path: string) => club.sentTo(path).at(-1)!.body as Record<string, unknown>
const isChosen = async (words: string) => (await see(words)).closest('[aria-pressed]')?.getAttribute('aria-pressed')

beforeEach(() => void vi.setSystemTime('2027-05-12T12:00:00'))

test('a manager narrows the lessons of everybody and follows one coach down to the single lesson', async () => {
  await openApp({ as: 'manager', at: '/pages/mine/classData/classData' })
  await see('合计')
  const today = { storeId: 101, startTime: '2027-05-12', endTime: '2027-05-12 23:59:59', page: 1, limit: 9999 }
  for (const path of [PEOPLE, TOTALS]) {
    expect(lastOf(path)).toMatchObject(today)
    expect(Object.keys(lastOf(path))).not.toEqual(expect.arrayContaining(['goodType']))
    expect(Object.keys(lastOf(path))).not.toEqual(expect.arrayContaining(['sysUserIds']))
  }

  await tap('本月')
  await tap('私教小团体')
  await tap('自定义')
  await see('选择销售')
  await tap('林可心')
  await until(() => lastOf(TOTALS).sysUserIds)
  const chosen = { startTime: '2027-05-01', endTime: '2027-05-31 23:59:59', goodType: 24 }
  for (const path of [PEOPLE, TOTALS]) expect(lastOf(path)).toMatchObject({ ...chosen, sysUserIds: [1003] })

  await gone('吴昊')
  await tap('私教部')
  await see('统计时间：2027-05-01~2027-05-31')
  expect(place().query).toEqual({ id: '1003', startTime: '2027-05-01', endTime: '2027-05-31', goodType: '24' })
  await see('上课教练：')
  expect(lastOf(PEOPLE)).toMatchObject({ ...chosen, sysUserIds: [1003], limit: -1 })
  expect(lastOf(LESSONS)).toMatchObject({ ...chosen, sysUserIds: ['1003'], page: 1, limit: 10 })

  const asked = club.sentTo(PEOPLE).length
  // the page below has lines of the same names
  await tap('未签到')
  await until(() => lastOf(LESSONS).signStatus === 0)
  expect(club.sentTo(PEOPLE)).toHaveLength(asked)
  await tap('全部')
  await until(() => club.sentTo(PEOPLE).length > asked)
  expect([lastOf(PEOPLE), lastOf(LESSONS)].map((body) => 'goodType' in body)).toEqual([false, false])
})

test('lessons that are nobody’s open nothing, and a day without any has only its sums', async () => {
  club.answer(PEOPLE, { code: 0, info: { list: [{ id: 5, sysUserId: -1, fullName: '无教练' }] } })
  await openApp({ as: 'manager', at: '/pages/mine/classData/classData' })
  await tap('无教练')
  expect(place().route).toBe('/pages/mine/classData/classData')
  for (const path of [PEOPLE, TOTALS]) club.answer(path, { code: 0, info: {} })
  await tap('本年')
  await gone('无教练')
  expect([sees('¥0'), sees('暂无内容')]).toEqual([true, false])
})

test('a coach sees the own lessons, and a choice that nobody answers turns back with all that belongs to it', async () => {
  await openApp({ as: 'coach', at: '/pages/mine/classData/selfClassData' })
  await see('上课教练：林可心')
  for (const path of [TOTALS, LESSONS]) expect(lastOf(path).sysUserIds).toEqual([1003])
  const shown = document.querySelectorAll('.list-card').length

  const recover = club.fail(LESSONS)
  await tap('本年')
  await see('网络异常，请重试')
  expect([await isChosen('今天'), await isChosen('本年')]).toEqual(['true', 'false'])
  expect(document.querySelectorAll('.list-card')).toHaveLength(shown)

  recover()
  await tap('包月私教')
  await until(() => lastOf(TOTALS).goodType === 2 && lastOf(LESSONS).goodType === 2)
  await tap('补签到', { within: '状态：' })
  await until(() => lastOf(LESSONS).signStatus === 2)
  expect(lastOf(TOTALS)).not.toHaveProperty('signStatus')
})

test.each([
  ['coach', '/pages/mine/classData/classData', '类型：'],
  ['manager', '/pages/mine/classData/classSaleDetail', '暂无内容'],
])('as %s %s asks for nobody’s data', async (as, at, words) => {
  await openApp({ as, at })
  await see(words)
  await vi.advanceTimersByTimeAsync(1000)
  expect(club.requests.filter(({ path }) => path.includes('AttendClass'))).toEqual([])
})
