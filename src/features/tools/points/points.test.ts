import { expect, test, vi } from 'vitest'
import { earn } from '@demo/tools/points'
import { club, gone, leaveAndReturn, openApp, see, sees, tap, until } from '@tools/screen'
import { currentQuarter, quarterWheels } from './quarters'

const PAGE = '/pages/home/points/index'
const sentTo = (path: string) => club.sentTo(path).map(({ body }) => body)

test('own points and their sum always belong to the quarter that stands above them', async () => {
  vi.setSystemTime('2027-02-10T12:00:00')
  await openApp({ as: 'coach', at: PAGE })
  await see('黎明阳')
  expect(sentTo('seasonRankingList')).toMatchObject([{ year: 2027, season: 1, page: 1, limit: 20 }])

  const entries = (...nums: unknown[]) => ({ code: 0, info: { list: nums.map((num, id) => ({ id, num })) } })
  let restore = club.answer('sysUserPointsDetail', entries('2', 3, null, '0.5'))
  await tap('我的积分')
  await see('5.5')
  expect(sentTo('sysUserPointsDetail')).toMatchObject([{ year: 2027, season: 1, limit: 99999, sysUserId: 1003 }])

  // coming back loads the list again, but the answer only comes when another quarter has been chosen
  const late = club.delay('sysUserPointsDetail')
  leaveAndReturn()
  await until(() => sentTo('sysUserPointsDetail').length === 2)
  restore()
  restore = club.answer('sysUserPointsDetail', entries(777))
  await tap('统计时间')
  await tap('第二季度（4月-6月）')
  await tap('确定')
  await see('2027年 第二季度（4月-6月）')
  await until(() => sentTo('sysUserPointsDetail').length === 3)
  expect(sentTo('sysUserPointsDetail')[2]).toMatchObject({ year: 2027, season: '2' })
  late()
  await gone('5.5')
  await see('777')
  restore()

  club.fail('sysUserPointsDetail')
  await tap('统计时间')
  await tap('第三季度（7月-9月）')
  await tap('确定')
  await see('加载失败，点击重试')
  expect(sees('777')).toBe(false)
  await tap('积分排行')
  await see('2027年 第一季度（1月-3月）')
})

test('points earned meanwhile are there on return', async () => {
  vi.setSystemTime('2027-02-10T12:00:00')
  await openApp({ as: 'coach', at: PAGE })
  await tap('我的积分')
  await see('积分总和:')
  earn(club, 1003, '新员工培训', 10)
  leaveAndReturn()
  await see('新员工培训')
})

test('a quarter by its month, and four years to choose from', () => {
  expect([1, 2, 3, 4, 12].map((month) => currentQuarter(new Date(2027, month - 1, 1)).season)).toEqual([1, 1, 1, 2, 4])
  expect(quarterWheels(2027).map(({ text }) => text)).toEqual(['2024年', '2025年', '2026年', '2027年'])
})
