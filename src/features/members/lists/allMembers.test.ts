/*
 * Opens the list of all members with filters from its address or its filter panel and compares the
 * searches that reach the club. `searches` reduces each request to its page number and filter
 * fields, and the tests mostly look at the last one. Waiting for a count of two separates the
 * search made on opening from the one made on confirming.
 */
import { expect, test, vi } from 'vitest'
import { choose, club, gone, openApp, see, tap, type, until } from '@tools/screen'

const PAGE = '/pages/member/memberList/memberList'
const searches = () =>
  club.requests
    .filter(({ path }) => path.includes('/queryMemberList/'))
    .map(({ path, query }) => {
      // These two travel with each search. They are checked for being there and then taken out, so
      // the tests compare filters only. The page number is the last part but one of the path:
      // `/queryMemberList/1/10` gives "1".
      const { appVerNum, clientType, ...search } = query
      expect(appVerNum && clientType).toBeTruthy()
      return [path.split('/').at(-2), search]
    })

test('dates, lessons and followers narrow the list; what is left open travels with nobody', async () => {
  vi.setSystemTime('2027-03-10T12:00:00')
  await openApp({ as: 'manager', at: `${PAGE}?type=5&title=潜在会员&regStartTime=2027-03-10&regEndTime=2027-03-10` })
  await until(() => searches().length)
  expect(searches().at(-1)).toEqual([
    '1',
    { memberType: '5', regStartTime: '2027-03-10', regEndTime: '2027-03-10 23:59:59' },
  ])

  // Resetting clears the registration dates that came from the address, but the list's own
  // `memberType` stays. The last 7 days include today: 4 to 10 March. "全部" leaves the coach out,
  // and "3x" becomes "3".
  await tap('筛选')
  await tap('重置')
  await tap('近7天', { within: '按分配时间' })
  await tap('陈晓雨')
  await tap('全部', { within: '跟进私教' })
  await type('最少课时', '3x')
  await tap('确认')
  await until(() => searches().length === 2)
  expect(searches().at(-1)).toEqual([
    '1',
    {
      memberType: '5',
      distributionStartTime: '2027-03-04',
      distributionEndTime: '2027-03-10 23:59:59',
      dDateType: '7',
      membershipUserId: '1002',
      minNum: '3',
    },
  ])
})

test('a range that ended long ago is begun from its last day, and never later', async () => {
  await openApp({ as: 'manager', at: `${PAGE}?regEndTime=2025-06-10` })
  await tap('筛选')
  await choose('开始时间', '确定')
  // both boxes show the last day, so the first text found is the start
  await choose('2025-06-10', '2025-06-03', '2025-06-12', '确定')
  // 12 June lies after the last day of the range and is not taken, so 3 June stands. The wait
  // makes sure the date picker has closed before the filter is confirmed.
  await gone('确定')
  await tap('确认')
  await until(() => searches().length === 2)
  expect(searches().at(-1)).toEqual(['1', { regStartTime: '2025-06-03', regEndTime: '2025-06-10 23:59:59' }])
})

test('a woman is drawn as one, also where the server writes her code as text', async () => {
  club.answer('/queryMemberList', { code: 0, info: { result: [{ memberId: 20001, sex: '0' }] } })
  await openApp({ as: 'manager', at: PAGE })
  await see('女')
})

test('a search waits for a rest, begins at the first page and drops older answers', async () => {
  await openApp({ as: 'manager', at: PAGE })
  await see('王雨桐')
  const release = club.delay('/queryMemberList/1/10')
  await type('请输入会员姓名/手机号', '王')
  await vi.advanceTimersByTimeAsync(300)
  await type('请输入会员姓名/手机号', '苏小小')
  await see('苏小小')
  await gone('王雨桐')
  release()
  // The late answer gets time to arrive; if it were still used, the older members would come back.
  await vi.advanceTimersByTimeAsync(100)
  await gone('王雨桐')
  expect(searches().at(-1)).toEqual(['1', { keyWord: '苏小小' }])

  await tap('取消')
  await see('王雨桐')
})

test('a follower without a name can be chosen too, and followers that did not come are asked for again', async () => {
  club.answer('/classDataScreenSysUserByJobType/1/9999', { code: 0, info: { result: { records: [{ id: 1002 }] } } })
  await openApp({ as: 'manager', at: PAGE })
  // Set after the page has opened, so it hits the request for the filter's followers. The first
  // retry fails as well and must leave another one possible.
  const restore = club.fail('/classDataScreenSysUserByJobType/1/9999')
  await tap('筛选')
  await tap('加载失败，点击重试')
  await see('加载失败，点击重试')
  restore()
  await tap('加载失败，点击重试')
  await tap('--', { within: '跟进会籍' })
  await tap('确认')
  await until(() => searches().length === 2)
  expect(searches().at(-1)).toEqual(['1', { membershipUserId: '1002' }])
})

test('with own data only the filter names no followers', async () => {
  await openApp({ as: 'coach', at: PAGE })
  await tap('筛选')
  // Seeing the lessons first proves that the panel is open; otherwise the missing followers would
  // prove nothing.
  await see('私教剩余课时')
  await gone('跟进私教')
})
