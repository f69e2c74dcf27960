/*
 * Runs the sales report, a person's sales and the staff picker in the simulated app, and checks
 * both the screen and the queries that reach `club`. Choosing a filter reloads the open tab, so
 * tests wait for a request or a text before they read the latest query. The last test calls
 * `teamTotals` directly, without a page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'
import { teamTotals } from './useSalesReport'

const REPORT = '/pages/home/saleDetail/saleDetail'
const TEAM = '/queryTeammateRecord'
/**
 * Gives the query of the latest request to a path, and throws if there was none, so wait for the
 * request first.
 */
const lastOf = (path: string) => club.sentTo(path).at(-1)!.query

// The expected dates follow from this day: 今天 is 12 May, 本月 starts on 2027-05-01 and 本年 ends on
// 2027-12-31.
beforeEach(() => void vi.setSystemTime('2027-05-12T12:00:00'))

test('a manager narrows the sales by period, goods and person, and opens somebody and his order', async () => {
  await openApp({ as: 'manager', at: REPORT })
  await see('林可心')
  expect(lastOf(TEAM)).toMatchObject({
    startTime: '2027-05-12',
    endTime: '2027-05-12 23:59:59',
    thisWeekEndTime: '2027-05-12 23:59:59',
    storeId: '101',
    isIndividual: '0',
  })
  // A filter that is not set must be left out of the query, not sent empty.
  expect(Object.keys(lastOf(TEAM))).not.toEqual(expect.arrayContaining(['goodTypes']))
  expect(Object.keys(lastOf(TEAM))).not.toEqual(expect.arrayContaining(['sysUserIds']))

  await tap('本年')
  await tap('私教', { within: '商品：' })
  await tap('自定义')
  await see('选择销售')
  await tap('吴昊')
  // Three filters were changed in turn, each with its own request; the one with the person's id is
  // the last and has to carry the other two as well.
  await until(() => lastOf(TEAM).sysUserIds === '1006')
  expect(lastOf(TEAM)).toMatchObject({
    startTime: '2027-01-01',
    endTime: '2027-12-31 23:59:59',
    goodTypes: '200',
  })

  // Waiting for the new row alone is not enough, as the rows of the earlier choice must be gone
  // too.
  await until(() => sees('私教部') && !sees('林可心'))
  await tap('私教部')
  await see('员工销售详情')
  expect(place().query).toMatchObject({ sysUserId: '1006', sysUserName: '吴昊', goodsType: '200', deptName: '私教部' })
  await see('一对一私教')
  expect(lastOf('/querySalesInfo')).toMatchObject({ isIndividual: '1', sysUserIds: '1006', goodTypes: '200' })
  // Unlike the team's query above, the one for a single person is sent without a store.
  expect(lastOf('/querySalesInfo')).not.toHaveProperty('storeId')
  await tap('一对一私教')
  await see('订单详情')
})

test('somebody without a full name is chosen by his nickname and keeps it', async () => {
  const person = club.staff.find(({ id }) => id === 1006)!
  // The name has to be changed before the app opens, so that the page loads the staff with it.
  Object.assign(person, { fullName: '', nickName: '阿昊教练' })
  await openApp({ as: 'manager', at: REPORT })
  await tap('自定义')
  await tap('阿昊教练')
  await see('清除')
  expect(sees('阿昊教练')).toBe(true)
})

test('who sees only own data gets own lines page by page, and never asks for others', async () => {
  await openApp({ as: 'coach', at: REPORT })
  await see('订单列表(共12单，退1笔)')
  // The 12 orders are counted by the sums, while the list holds only its first page of 10.
  expect([sees('员工：'), document.querySelectorAll('.list-card').length]).toEqual([false, 10])
  await tap('退款明细')
  await see('分摊退款（100%）：')
  // Own data needs both the individual flag and the own id in each of the three queries, whichever
  // tab sends it.
  for (const path of ['/querySalesInfo', '/querySalesInfoList', '/queryRefundDetailList'])
    expect(lastOf(path)).toMatchObject({ isIndividual: '1', sysUserIds: '1003' })
})

test('sums and people of one choice never stand under another that nobody answered', async () => {
  await openApp({ as: 'manager', at: REPORT })
  await see('林可心')
  const recover = club.fail(TEAM)
  await tap('本月')
  await see('加载失败，点击重试')
  // A failed reload clears the list, since sums of 今天 must not stand under 本月. The retry below
  // still asks for 本月, so the choice itself survives the failure.
  expect([sees('林可心'), sees('合计汇总（')]).toEqual([false, false])
  recover()
  await tap('加载失败，点击重试')
  await see('林可心')
  expect(lastOf(TEAM).startTime).toBe('2027-05-01')
})

test('refunds are loaded when they are first looked at, and again after another choice', async () => {
  // The count of 7 differs from the single record on purpose: the tab must show the count of the
  // answer, not the length of the list. The record lacks most fields, to show that none is printed
  // as "undefined".
  club.answer('/queryRefundDetailList', {
    code: 0,
    info: { refundCount: 7, refundTotalAmount: 50, records: [{ goodName: '年卡', serviceCharge: '0' }] },
  })
  await openApp({ as: 'manager', at: REPORT })
  await see('退2笔')
  // The number of refunds seen so far comes from the sales answer, so the refund list need not be
  // loaded for it.
  expect(club.sentTo('/queryRefundDetailList')).toEqual([])
  await tap('退款明细')
  await see('-¥50')
  await see('无销售')
  expect([sees('手续费'), sees('undefined'), sees('7')]).toEqual([false, false, true])
  await tap('业绩汇总')
  await tap('退款明细')
  // Returning to a loaded tab with unchanged filters uses the list it has.
  expect(club.sentTo('/queryRefundDetailList')).toHaveLength(1)
  await tap('业绩汇总')
  // This choice is made while the sales tab is open, so it only marks the refunds as not loaded;
  // their request goes out when the tab is opened.
  await tap('本月')
  const release = club.delay('/queryRefundDetailList')
  await tap('退款明细')
  await until(() => club.sentTo('/queryRefundDetailList').length === 2)
  // While the second answer is held back, the 7 of the earlier filters must not be shown as the
  // count for the new ones.
  expect(sees('退款明细7')).toBe(false)
  release()
  await see('退款明细7')
})

test('a notice opens the own sales of all years, with the department of the profile', async () => {
  await openApp({
    as: 'sales',
    at: `/pages/home/saleDetail/sysSaleDetail?source=pushList&sysUserId=1002&sysUserName=陈晓雨&startTime=2010-01-01&endTime=2027-05-12`,
  })
  // The address names no department, so this text has to come from elsewhere than the query.
  await see('会籍部')
  await see('购买人：')
  expect(sees('无部门')).toBe(false)
})

test('whoever sees only own data reads no sales under another name', async () => {
  await openApp({ as: 'coach', at: '/pages/home/saleDetail/sysSaleDetail?sysUserId=1002&sysUserName=陈晓雨' })
  await see('陈晓雨')
  await see('暂无权限，请联系管理员')
  // The name from the address may be shown, but no sales or refund query may be sent at all.
  expect(club.requests.filter(({ path }) => /query(Sales|Refund)/.test(path))).toEqual([])
})

test('the staff picker searches once for what was typed quickly', async () => {
  await openApp({ as: 'manager', at: '/pages/home/saleDetail/selectUser?title=选择跟进人' })
  await see('选择跟进人')
  await see('陈晓雨')
  await type('请输入员工姓名/手机号', '林')
  await type('请输入员工姓名/手机号', '林可')
  // After 380 ms the only request is still the one from opening the picker. The search follows
  // later with '林可', and '林' alone is never sent.
  await vi.advanceTimersByTimeAsync(380)
  expect(club.sentTo('/sysUserList')).toHaveLength(1)
  await gone('陈晓雨')
  expect(club.sentTo('/sysUserList').map(({ body }) => body)).toMatchObject([
    { keyword: '', page: 1, positionType: [2, 3] },
    { keyword: '林可', page: 1 },
  ])
})

test('without sums of the back end the people are added up exactly', () => {
  const rows = [
    { actualSum: 10.1, orderCount: 1 },
    { actualSum: '20.2', orderSum: 5, refundSum: null },
    { orderSum: 50 },
  ]
  // The third row has no `actualSum`, so its `orderSum` counts instead: 10.1 + 20.2 + 50 = 80.3.
  // `netSum` adds `orderSum` alone, 5 + 50 = 55, and missing counts are 0.
  expect(teamTotals({ records: rows as never })).toEqual({
    staffCount: 3,
    orderCount: 1,
    refundCount: 0,
    actualSum: 80.3,
    refundSum: 0,
    netSum: 55,
  })
})
