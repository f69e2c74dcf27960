/*
 * Checks the page of one salesperson or coach: orders, sold cards and courses, members, and who
 * may see them. The page is opened by its route and query, tapped through, and then judged by its
 * texts and by two kinds of requests, the paged order list and /detailPage. The period runs from a
 * year ago to today by the clock, so the expected days are computed.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { club, gone, openApp, see, sees, tap, until } from '@tools/screen'

const consultant = '/pages/home/performanceAnalysis/staffMemberCard/index'
const coach = '/pages/home/performanceAnalysis/staffPrivateCourse/index'
const today = dayjs().format('YYYY-MM-DD')
const aYearAgo = dayjs().subtract(1, 'year').format('YYYY-MM-DD')

const openPerson = (route: string, rest = '') =>
  openApp({
    as: 'manager',
    at: `${route}?sysUserId=${route === coach ? 1003 : 1002}&sysUserName=陈晓雨&startTime=${aYearAgo}&endTime=${today}&storeId2=101${rest}`,
  })
const asked = () => club.sentTo('/detailPage').map(({ body }) => body as Record<string, unknown>)
/**
 * The page number is the last but one segment of the path, not part of a body.
 */
const pages = () => club.sentTo('/querySalesInfoList').map(({ path }) => path.split('/').at(-2))

test('the orders go on where they stood, and tell what each is worth to him', async () => {
  const line = {
    orderDetailId: 5,
    goodName: '年卡',
    goodsType: 1,
    goodsTypeName: '会籍卡',
    payTime: '2025-06-18 09:12:05',
  }
  // His share is price times myProportion in percent: 128.8 × 30% is 38.64, 99.9 × 50% is 49.95.
  // Without a proportion it is 0, whatever the price. The nickname serves where no full name was
  // sent.
  const sold = [
    { ...line, price: 128.8, myProportion: 30, memberFullName: '顾念慈' },
    { ...line, price: 99.9, myProportion: 50, memberNickName: '阿顾' },
    { ...line, price: '6400' },
  ]
  // Ten of 21 orders, so there are further pages to ask for.
  const mend = club.answer('/querySalesInfoList', {
    code: 0,
    info: { totalCount: 21, records: [...sold, ...Array.from({ length: 7 }, () => line)] },
  })
  await openPerson(consultant)
  await see('陈晓雨分析详情')
  await see('订单列表(共21单)')
  for (const words of ['销售业绩：¥38.64', '销售业绩：¥49.95', '购买人：阿顾', '订单金额：¥6400', '销售业绩：¥0'])
    await see(words)
  expect(club.sentTo('/querySalesInfoList')[0].query).toMatchObject({
    isIndividual: '1',
    sysUserIds: '1002',
    startTime: aYearAgo,
    endTime: `${today} 23:59:59`,
  })
  mend()
  await tap('跟进潜客')
  await until(() => asked().length === 1)
  await tap('销售业绩')
  await until(() => pages().length === 2)
  // Coming back asks for page 2; a list that began anew would ask for page 1 twice.
  expect(pages()).toEqual(['1', '2'])
})

test('whoever sees own data only reads his own orders under his own name alone', async () => {
  const at = (id: number, name: string) =>
    `${coach}?sysUserId=${id}&sysUserName=${name}&startTime=${aYearAgo}&endTime=${today}`
  await openApp({ as: 'coach', at: at(1006, '吴昊') })
  await see('暂无权限，请联系管理员')
  // The refusal comes before any order is asked for.
  expect(pages()).toEqual([])
  await openApp({ at: at(1003, '林可心') })
  await see('订单列表(共')
  await until(() => pages().length === 1)
})

test('a consultant has sold cards by time and by visits, and a late answer to the other kind is dropped', async () => {
  await openPerson(consultant, '&navId=1')
  await see('订单数量')
  await tap('年卡')
  await see('剩余有效期')
  // Holds back the answer for 时间卡 until 次数卡 is shown, so that it arrives too late.
  const release = club.delay('/detailPage')
  await tap('时间卡')
  await tap('次数卡')
  await see('十次卡')
  release()
  await see('购买次数')
  expect([sees('十次卡'), sees('年卡')]).toEqual([true, false])
  expect(asked()[0]).toMatchObject({
    page: 1,
    limit: -1,
    params: {},
    ctype: 1,
    sysUserId: '1002',
    position: 2,
    type: 14,
    storeId2: '101',
    startTime: `${aYearAgo} 00:00:00`,
    endTime: `${today} 23:59:59`,
  })
  // The second 1 is the tap on 时间卡 whose answer was dropped.
  expect(asked().map(({ ctype }) => ctype)).toEqual([1, 1, 2])
})

test('a buyer is told apart by the days that are left', async () => {
  // The days left decide: 0 and null count as expired, 3 as expiring soon, 4 gets no mark, and a
  // missing value means the card was not opened.
  const buyers = [{ residue: 0 }, { residue: null }, { residue: 3 }, { residue: 4 }, {}]
  const list = buyers.map((one, n) => ({ ...one, num: 1, memberInfo: { nickName: `会员${n}号` } }))
  club.answer('/detailPage', { code: 0, info: { list: [{ cardName: '季卡', count: 5, list: { list } }] } })
  await openPerson(consultant, '&navId=1')
  await tap('季卡')
  await see('会员4号')
  const states = [...document.querySelectorAll('li')].map((one) => /已过期|即将过期|未开卡/.exec(one.textContent)?.[0])
  expect(states).toEqual(['已过期', '已过期', '即将过期', undefined, '未开卡'])
  expect(document.body.textContent).not.toMatch(/undefined|null|NaN/)
})

// courseType=1 is sent as 1, while 0 and a missing one are both sent as 2. Of these lists type 17
// alone carries the period.
test.each([
  ['&navId=1&courseType=1', { courseType: 1, position: 3, type: 17 }],
  ['&navId=1&courseType=0', { courseType: 2, position: 3, type: 17 }],
  ['&navId=1', { courseType: 2, position: 3, type: 17 }],
  ['&navId=2', { position: 3, type: 16, page: 1, limit: 10, params: {} }],
  ['&navId=3', { position: 3, type: 12, page: 1, limit: 10, params: {} }],
])('a coach opened with %s asks for that list alone', async (query, body) => {
  await openPerson(coach, query)
  await see('陈晓雨数据分析')
  await until(() => asked().length === 1)
  expect(asked()[0]).toMatchObject(body)
  expect([asked()[0].startTime === undefined, pages()]).toEqual([body.type !== 17, []])
})

test('the kind of course stays when one comes back to it; a member can be tagged', async () => {
  await openPerson(coach, '&navId=1')
  await tap('次数课')
  await see('购买节数')
  await tap('有效私教会员')
  await see('跟进教练：林可心')
  await tap('加标签')
  await see('已有标签')
  await tap('关闭')
  await gone('已有标签')
  await tap('已售课程')
  await see('购买节数')
  // The list of members sends no courseType, and 次数课 is still chosen afterwards: 1 again, not the
  // initial 2.
  expect(asked().map(({ courseType }) => courseType)).toEqual([2, 1, undefined, 1])
})
