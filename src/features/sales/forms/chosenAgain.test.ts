/*
 * Checks what a form keeps and what it works out anew when a choice is made again in a rejected
 * application. `correct` patches the stored contract in the demo club before the app opens,
 * because the form loads that text. The tests then tap through the page and read days or names
 * from the screen.
 */
import { expect, test, vi } from 'vitest'
import { getDate, getFutureDate } from '@/shared/lib/dates'
import { choose, club, leaveAndReturn, openApp, see, sees } from '@tools/screen'

interface Text {
  cardInfo?: object
  courseInfo?: object
}

/** Opens a rejected application to be corrected. `more` stands in its text, `goods` in what that says of the goods. */
async function correct(form: string, name: string, more: object, goods?: object, query = '') {
  const contract = club.contracts.find(({ approvalStatus, sale }) => !approvalStatus && sale.goodsName === name)!
  const { cardInfo, courseInfo, ...text } = JSON.parse(contract.json) as Text
  // The nested goods are merged on their own, so the keys that `goods` does not name survive;
  // `more` is spread last and wins.
  const info = cardInfo ? { cardInfo: { ...cardInfo, ...goods } } : { courseInfo: { ...courseInfo, ...goods } }
  contract.json = JSON.stringify({ ...text, ...info, ...more })
  await openApp({ as: 'sales', at: `/pages/openOrder/${form}/open?memberContractId=${contract.id}${query}` })
  await see('购买会员')
}

const visits = { ctype: 2 }
const chosenDays = { openWay: 2, startTime: '2031-05-01', endTime: '2031-05-12' }
const placeDays = { startDay: '2031-05-01', endDay: '2031-05-12' }
const lastClass = { openClassDayEnd: '2031-05-30 00:00:00' }

test.each([
  ['a card', 'Membership', '年卡', chosenDays, visits, ['指定日期生效']],
  ['a course', 'Private', '一对三私教', chosenDays, {}, ['指定日期生效']],
  ['a place in a small group', 'TeamPrivate', '普拉提小班', placeDays, lastClass, ['开始时间', '确定']],
] as const)('%s keeps its days when what is chosen is chosen again', async (_, form, name, days, goods, taps) => {
  await correct(form, name, days, goods)
  for (const words of taps) await choose(words)
  // Gives a late change of the days time to show before the screen is read.
  await vi.advanceTimersByTimeAsync(100)
  expect([sees('2031-05-01'), sees('2031-05-12')]).toEqual([true, true])
})

test('what was to begin at once begins today when that is chosen again some days later, and ends as before', async () => {
  await correct('Membership', '年卡', { startTime: '2026-01-05', endTime: '2031-05-12' }, visits)
  await choose('立即生效')
  await see(getDate())
  expect(sees('2031-05-12')).toBe(true)
})

test.each([
  ['is to be filed', '', true],
  ['is only paid further', '&isSupplement=true', false],
])('a form that lay open overnight begins on the new day if it %s', async (_, query, moves) => {
  const [today, tomorrow] = [getDate(), getFutureDate(getDate(), 1)]
  // The end is exactly 365 days after the start, so a start that moves by one day has to take the
  // end along.
  const days = { openWay: 1, startTime: today, endTime: getFutureDate(today, 365) }
  await correct('Membership', '年卡', days, { ctype: 1, days: 365 }, query)
  // This first return happens on the same day and must leave the days alone; only the second one
  // follows the change of date.
  leaveAndReturn()
  await see(days.endTime)
  vi.setSystemTime(`${tomorrow} 07:00`)
  leaveAndReturn()
  await vi.advanceTimersByTimeAsync(100)
  expect([sees(tomorrow), sees(getFutureDate(tomorrow, 365))]).toEqual([moves, moves])
})

test('a place in a small group that ends too early can last until the last class again', async () => {
  await correct('TeamPrivate', '普拉提小班', placeDays, lastClass)
  // The place ends on the 12th and the last class is on the 30th, so the picker has to reach
  // beyond the stored end.
  await choose('结束时间', '30日', '确定')
  await see('2031-05-30')
})

test('whoever has chosen a colleague by mistake gets the division of the sale back with the right one', async () => {
  const shareList = [
    { sysUserId: 1002, fullName: '陈晓雨', proportion: 70, price: 0, isSale: true },
    { sysUserId: 1011, fullName: '罗杰', proportion: 30, price: 0 },
  ]
  await correct('Membership', '年卡', { shareList })
  await choose('销售人员', '手机号：13800001011')
  // The colleague already has 30% and now gets everything, yet the parts of 70 and 30 must not be
  // forgotten.
  await see('罗杰：100%')
  await choose('销售人员', '手机号：13800001002')
  await see('陈晓雨：70%，罗杰：30%')
})
