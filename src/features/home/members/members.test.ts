/*
 * Drives the members tab through the whole app, with `club` standing on the server's side: a test
 * sets, delays or fails an answer, taps by visible words, then reads rows, the route or the
 * requests sent. Sales and coach get a numbered menu, and the manager gets cards and a bar of
 * unattended members. Request counts run from the opening of the app, so a test that looks for a
 * new request first notes how many there were.
 */
import { expect, test, vi } from 'vitest'
import { stored } from '@/platform/storage'
import { getDate } from '@/shared/lib/dates'
import { club, gone, openApp, place, see, sees, tap, until } from '@tools/screen'

const open = (as: string, index = 3) => openApp({ as, at: `/pages/index/index?index=${index}` })
const answer = (path: string, info: unknown) => club.answer(path, { code: 0, info })
/** The texts of the row or cell that holds these words. */
const row = async (words: string) =>
  [...(await see(words)).closest('button')!.querySelectorAll('span:not(:has(*)), em, b')].map(
    (part) => part.textContent,
  )
/**
 * Waits for the route first, because the query read straight after a tap could still be that of
 * the page being left.
 */
const queryOf = async (route: string) => {
  await until(() => place().route === route)
  return place().query
}
const sentTo = (path: string) => club.sentTo(path).length

// The kinds follow from the menus' running number: sales has 3 + 4 + 2 + 3 = 12 entries and coach
// 5 + 4 + 3 + 3 = 15, so the last title has that kind. 沉默会员 ends the second group, at 3 + 4 = 7
// and 5 + 4 = 9. `m9Add` is sent as 2 too, but the coach's activity group has no badges, so its
// row must leave it out.
test.each([
  ['sales', '2', '12', '购买两次以上会籍卡', ['沉默会员', '今日新增 +2', '7']],
  ['coach', '3', '15', '购买两次以上课程', ['沉默会员', '9']],
])('%s: every list with its count, and with the badge where there is one', async (as, jobId, type, title, silent) => {
  answer('/memberCountDetail', { m1Add: 0, m7: 7, m7Add: 2, m9: 9, m9Add: 2, [`m${type}`]: 40, [`m${type}Add`]: 3 })
  await open(as)
  await until(async () => (await row(title))[2] === '40')
  expect(await row(title)).toEqual([title, '今日新增 +3', '40'])
  expect(await row('沉默会员')).toEqual(silent)
  expect(sees('更新时间:--')).toBe(true)
  await tap(title)
  expect(await queryOf('/pages/member/newMemberList/list')).toEqual({ type, jobId, title })
})

test('the tips tell the thresholds that the club has set', async () => {
  // One threshold comes as text, and the silent ones are left out, which the tip has to tell as 0.
  answer('/staffMemberType/info', { cardNormailDay1: 30, cardNormailDay2: '4', cardNormailDay3: 9 })
  await open('sales')
  await tap('活跃会员说明')
  await see('最近30天出勤数处于4-9天')
  await see('最近0天出勤数低于0天')
  await tap('关闭')
  await gone('最近30天出勤数处于4-9天')
})

test('late figures of the job before a switch are dropped', async () => {
  await open('allround', 1)
  await until(() => sentTo('/changePosition'))
  answer('/memberCountDetail', { m1: 93 })
  // Holds back the coach's counts. Entry 1 exists in both menus, so a late `m1` taken over by
  // mistake would show up in the sales row, which must stay at 92.
  const release = club.delay('/memberCountDetail')
  await tap('会员')
  await see('领过体验课')
  answer('/memberCountDetail', { m1: 92 })
  await tap('私人教练')
  await tap('会籍')
  await until(async () => (await row('领过一次体验卡')).includes('92'))
  release()
  await vi.advanceTimersByTimeAsync(500)
  expect([await row('领过一次体验卡'), sentTo('/memberCountDetail')]).toEqual([['领过一次体验卡', '92'], 2])
})

test('the first tap on the tab asks for each figure once', async () => {
  await open('manager', 1)
  await see('交易开单')
  // Requests set off by opening the app get time to go out before the tap, so the totals below
  // also catch a figure asked for once before it and once after.
  await vi.advanceTimersByTimeAsync(1000)
  await tap('会员')
  await until(() => sees('有 13 名'))
  await vi.advanceTimersByTimeAsync(1000)
  expect([sentTo('/memberIndexData'), sentTo('/getAssignMemberCount')]).toEqual([1, 1])
})

test('every other job reads three cards, which open the member list', async () => {
  await open('manager')
  answer('/memberIndexData', { potentialMember: 8, todayAddPotentialMember: 3 })
  await until(async () => (await row('总人数')).includes('8'))
  await tap('今日新增')
  const today = getDate()
  const route = '/pages/member/memberList/memberList'
  expect(await queryOf(route)).toEqual({ title: '潜在会员', type: '5', regStartTime: today, regEndTime: today })
  await tap('返回')
  await tap('正式会员')
  expect(await queryOf(route)).toEqual({ title: '正式会员', type: '1,2' })
})

test('the bar of members without staff follows the store and its data scope', async () => {
  await open('manager')
  await see('名会员存在没有跟进人员')
  await until(() => sees('有 13 名'))
  expect(club.sentTo('/getAssignMemberCount')[0].body).toMatchObject({
    storeId: 101,
    dataAuthority: 3,
    positionType: [5],
  })
  await tap('Tessaro 滨江店')
  await tap('Tessaro 城西店')
  await gone('名会员存在没有跟进人员')
  // The number of requests so far is also the index of the next one, which is how the body is
  // picked below.
  const before = sentTo('/getAssignMemberCount')
  await tap('首页')
  await tap('Tessaro 城西店')
  await tap('Tessaro 湖畔店')
  await see('Tessaro 湖畔店')
  // The request carries the data scope, so the new store's scope has to be in storage before the
  // tab is opened.
  await until(() => stored('dataAuthority') === 2)
  await tap('会员')
  await until(() => sentTo('/getAssignMemberCount') > before)
  expect(club.sentTo('/getAssignMemberCount')[before].body).toMatchObject({ storeId: 102, dataAuthority: 2 })
})

test('a store switched on another tab is told to the server once more, and then its members are counted', async () => {
  await open('manager')
  await see('正式会员')
  await tap('首页')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  await see('Tessaro 湖畔店')
  // From here on telling the server of the store fails, and the figures must be asked for all the
  // same.
  const recover = club.fail('/auth/change')
  const before = sentTo('/memberIndexData')
  await tap('会员')
  await until(() => sentTo('/memberIndexData') > before)
  recover()
  expect(club.sentTo('/auth/change').map(({ path }) => path.split('/').at(-1))).toEqual(['102', '102'])
})

test('figures that did not come say so and can be asked for again', async () => {
  const recover = club.fail('/memberCountDetail')
  await open('coach')
  await see('加载失败，点击重试')
  expect([await row('购过私教课'), sees('更新时间:--')]).toEqual([['购过私教课', '--'], true])
  recover()
  await tap('加载失败，点击重试')
  await gone('加载失败，点击重试')
  await gone('更新时间:--')
})
