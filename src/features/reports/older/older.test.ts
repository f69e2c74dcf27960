/*
 * Checks the older report pages and the filter helpers they use: how periods and kinds are put
 * into a query, when a changed filter takes effect, and whose data is asked for. The page tests
 * read the queries that reached `club`, mostly the last one to a path.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { idsSent, periodSent, toggled } from '@/shared/reports/olderFilter'
import { club, openApp, see, sees, tap, type, until } from '@tools/screen'
import { everything } from './businessFilter'

const SALES = '/pages/mine/businessData/userSellDetail'
const lastOf = (path: string) => club.sentTo(path).at(-1)!.query

// A fixed Wednesday, so that the current week runs from 10 to 16 May in the queries below.
beforeEach(() => void vi.setSystemTime('2027-05-12T12:00:00'))

test('months are sent as days, and kinds as the codes behind them', () => {
  // The last day has to follow the calendar: February 2024 ends on the 29th. An entry such as
  // '3,4,5' is one choice that stands for three codes, and an empty choice gives undefined instead
  // of an empty text.
  const months = { ...everything(''), fields: 'month' as const, startTime: '2024-01', endTime: '2024-02' }
  expect(periodSent(months)).toEqual({ startTime: '2024-01-01', endTime: '2024-02-29 23:59:59' })
  expect([idsSent([1, '3,4,5']), idsSent([])]).toEqual(['1,3,4,5', undefined])
})

// 0 stands for all and empties the choice. The last one chosen cannot be tapped away, so [2] stays
// [2].
test.each([
  [[], 1, [1]],
  [[1], 2, [1, 2]],
  [[1, 2], 1, [2]],
  [[2], 2, [2]],
  [[1, 2], 0, []],
])('with %o chosen a tap on %o leaves %o', (chosen, tapped, left) => {
  expect(toggled(chosen, tapped)).toEqual(left)
})

test('the team opens its people, and what the filter shows counts from its green button on', async () => {
  await openApp({ as: 'manager', at: SALES })
  await see('林可心')
  expect(lastOf('/querySalesInfo')).toMatchObject({ startTime: '2027-05-10', endTime: '2027-05-16 23:59:59' })

  await tap('筛选')
  await tap('会籍卡')
  await tap('其他')
  await tap('吴昊', { within: '按员工' })
  // Counted before confirming, so that the wait below ends only with a new request and not with
  // one from the opening of the page.
  const asked = club.sentTo('/querySalesInfo').length
  expect(lastOf('/querySalesInfo')).not.toHaveProperty('goodTypes')
  await tap('确定')
  await until(() => club.sentTo('/querySalesInfo').length > asked)
  expect(lastOf('/querySalesInfo')).toMatchObject({ goodTypes: '1,3,4,5,6,7,8,9', sysUserIds: '1006' })

  await tap('(私教部)')
  await see('吴昊销售详情')
  await see('购买门店：')
  expect(lastOf('/querySalesInfoList')).toMatchObject({ isIndividual: '1', sysUserIds: '1006' })
})

test.each(['/pages/mine/teamStaff', '/pages/mine/businessData/department', SALES])(
  'whoever sees only own data finds no others on %s',
  async (at) => {
    await openApp({ as: 'coach', at })
    await until(() => club.requests.some(({ path }) => /queryTeammateRecord|querySalesInfoList/.test(path)))
    const sent = club.requests.filter(({ path }) => path.includes('/StaffController/query'))
    // Each query must carry the coach's own id; one without it would ask for other people's data.
    expect(sent.map(({ query }) => query.sysUserIds)).toEqual(sent.map(() => '1003'))
    expect([sees('团队'), sees('吴昊')]).toEqual([at.endsWith('teamStaff'), false])
  },
)

test('colleagues are searched at once, under both names of the field', async () => {
  await openApp({ as: 'manager', at: '/pages/mine/teamStaff' })
  await see('吴昊')
  // An empty search still sends `keyWork` but leaves `keyWord` out; once something is typed both
  // carry it.
  expect(lastOf('/queryTeammateRecord')).toMatchObject({ keyWork: '' })
  expect(lastOf('/queryTeammateRecord')).not.toHaveProperty('keyWord')
  await type('请输入员工姓名/手机号', '林')
  await until(() => !sees('吴昊'))
  expect(lastOf('/queryTeammateRecord')).toMatchObject({ keyWork: '林', keyWord: '林' })
})
