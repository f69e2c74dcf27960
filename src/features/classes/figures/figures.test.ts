/*
 * Drives the class data pages as a manager and as a coach, and checks what stands on the screen
 * against what was last sent to each path. The cases steer `club`, which keeps the requests it got
 * and can be told how to answer or to fail. Taps only start requests, so a case waits with `see`,
 * `gone` or `until` before it reads a body; read too early, `lastOf` would still give the one
 * before.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, sees, tap, until } from '@tools/screen'

const [PEOPLE, TOTALS, LESSONS] = ['/queryAttendClassList', '/queryAttendClass', '/queryAttendClassDetailList']
/**
 * Throws for a path that nobody has asked yet, so a request has to be awaited first.
 */
const lastOf = (path: string) => club.sentTo(path).at(-1)!.body as Record<string, unknown>
const chosen = () => [...document.querySelectorAll('[aria-pressed=true]')].map(({ textContent }) => textContent.trim())

beforeEach(() => void vi.setSystemTime('2027-05-12T12:00:00'))

test('a manager narrows the lessons of everybody and follows one coach down to the single lesson', async () => {
  await openApp({ as: 'manager' })
  await tap('上课数据')
  await see('合计')
  const today = { storeId: 101, startTime: '2027-05-12', endTime: '2027-05-12 23:59:59', page: 1, limit: 9999 }
  for (const path of [PEOPLE, TOTALS]) {
    expect(lastOf(path)).toMatchObject(today)
    // A filter left on 全部 must not be sent at all. The keys are compared, as a key with an empty
    // value would be wrong too.
    expect(Object.keys(lastOf(path))).not.toEqual(expect.arrayContaining(['goodType']))
    expect(Object.keys(lastOf(path))).not.toEqual(expect.arrayContaining(['sysUserIds']))
  }

  await tap('本月')
  await tap('私教小团体')
  await tap('自定义')
  await see('选择销售')
  await tap('林可心')
  // The taps before this one may send requests of their own; only a body with ids in it has all
  // three choices.
  await until(() => lastOf(TOTALS).sysUserIds)
  const narrowed = { startTime: '2027-05-01', endTime: '2027-05-31 23:59:59', goodType: 24 }
  for (const path of [PEOPLE, TOTALS]) expect(lastOf(path)).toMatchObject({ ...narrowed, sysUserIds: [1003] })

  await gone('吴昊')
  await tap('私教部')
  await see('统计时间：2027-05-01~2027-05-31')
  expect(place().query).toEqual({ id: '1003', startTime: '2027-05-01', endTime: '2027-05-31', goodType: '24' })
  await see('上课教练：')
  expect(lastOf(PEOPLE)).toMatchObject({ ...narrowed, sysUserIds: [1003], limit: -1 })
  // The id comes out of the address as text and `useLessons` passes it on as it is, hence '1003'
  // here and a number in the request above.
  expect(lastOf(LESSONS)).toMatchObject({ ...narrowed, sysUserIds: ['1003'], page: 1, limit: 10 })

  const asked = club.sentTo(PEOPLE).length
  // the page below has lines of the same names
  await tap('未签到')
  await until(() => lastOf(LESSONS).signStatus === 0)
  // Only the sign state is new and the sums do not depend on it, so `useLessons` takes them from
  // its last answer.
  expect(club.sentTo(PEOPLE)).toHaveLength(asked)
  await tap('全部')
  await until(() => club.sentTo(PEOPLE).length > asked)
  expect([lastOf(PEOPLE), lastOf(LESSONS)].map((body) => 'goodType' in body)).toEqual([false, false])

  // An empty list makes `noneTaught` keep the name from the answer before, while the figures fall
  // to 0.
  club.answer(PEOPLE, { code: 0, info: { list: [] } })
  await tap('包月私教')
  await until(() => document.querySelector('.totals')?.textContent?.includes('预约数0'))
  expect(document.querySelector('.totals')?.textContent).toMatch(/^可心/)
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
  await openApp({ as: 'coach' })
  await tap('上课数据')
  await see('上课教练：林可心')
  for (const path of [TOTALS, LESSONS]) expect(lastOf(path).sysUserIds).toEqual([1003])
  const shown = document.querySelectorAll('.list-card').length

  const recover = club.fail(LESSONS)
  await tap('本年')
  await see('网络异常，请重试')
  // The sums can still be read, but `Promise.all` fails with the lessons, so the choice, the sums
  // and the list all stay as they were.
  expect(chosen()).toEqual(['今天', '全部', '全部'])
  expect(document.querySelectorAll('.list-card')).toHaveLength(shown)

  recover()
  await tap('包月私教')
  await until(() => lastOf(TOTALS).goodType === 2 && lastOf(LESSONS).goodType === 2)
  await tap('补签到', { within: '状态：' })
  await until(() => lastOf(LESSONS).signStatus === 2)
  expect(lastOf(TOTALS)).not.toHaveProperty('signStatus')
})

test('the older page lists a department’s coaches, narrowed by its filter, and the classes of one of them', async () => {
  const [COACHES, CLASSES] = ['/classDataList', '/sysUserClassDataList']
  // These requests carry their fields in the query: codes are text here, and several ids are one
  // string with commas.
  const query = (path: string) => club.sentTo(path).at(-1)!.query
  await openApp({ as: 'manager', at: '/pages/mine/classData/teamClass' })
  await see('林可心')
  const month = { startTime: '2027-05-01', endTime: '2027-05-31 23:59:59', courseType: '1' }
  expect(query(COACHES)).toMatchObject(month)
  expect(query(COACHES)).not.toHaveProperty('sysUserIds')

  await tap('筛选')
  await tap('吴昊', { within: '按员工' })
  await tap('团课')
  // The staff list is read anew for another kind, so the coach ticked above is dropped and 全部 is
  // pressed again.
  await until(() => chosen().join() === '团课,全部')
  expect(query('/queryTeammateRecord').courseType).toBe('2')
  await tap('私教课')
  await until(() => chosen().join() === '私教课,全部' && query('/queryTeammateRecord').courseType === '1')
  for (const name of ['林可心', '吴昊']) await tap(name, { within: '按员工' })
  await tap('确定')
  await until(() => query(COACHES).sysUserIds === '1003,1006')

  // while the list of staff for the new kind fails, nobody chosen for the old kind is sent
  await tap('筛选')
  await tap('林可心', { within: '按员工' })
  const recover = club.fail('/queryTeammateRecord')
  await tap('团课')
  await see('加载失败，点击重试')
  await tap('确定')
  await until(() => query(COACHES).courseType === '2')
  expect(query(COACHES)).not.toHaveProperty('sysUserIds')
  recover()
  await tap('筛选')
  await tap('私教课')
  for (const name of ['林可心', '吴昊']) await tap(name, { within: '按员工' })
  await tap('确定')
  await until(() => query(COACHES).sysUserIds === '1003,1006')

  await tap('耗课总额')
  await see('上课教练：')
  // Either coach's row may come first; what counts is that a single id is sent although the filter
  // holds two.
  expect(query(CLASSES)).toMatchObject({ ...month, sysUserIds: expect.stringMatching(/^100[36]$/) as string })
  await tap('部门')
  await until(() => query(COACHES).sysUserIds === '1003,1006')
})

test.each([
  ['coach', '/pages/mine/classData/classData', '类型：'],
  ['manager', '/pages/mine/classData/classSaleDetail', '暂无内容'],
])('as %s %s asks for nobody’s data', async (as, at, words) => {
  await openApp({ as, at })
  await see(words)
  // Gives a late request time to show up, as its absence proves little right after the page has
  // opened.
  await vi.advanceTimersByTimeAsync(1000)
  expect(club.requests.filter(({ path }) => path.includes('AttendClass'))).toEqual([])
})
