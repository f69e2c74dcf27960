/*
 * Runs whole pages of the app against a simulated club and a clock set by hand, to see what a
 * chosen period does when somebody comes back on a later day. `lookOn` makes that return, `asked`
 * tells which days were requested since the start of the test, and the texts on the screen tell
 * which period is shown.
 */
import { expect, test, vi } from 'vitest'
import { choose, club, leaveAndReturn, openApp, see, sees, until } from '@tools/screen'

const asked = () =>
  club.sentTo('/queryAttendClass').map(({ body }) => (body as { startTime: string }).startTime.slice(0, 10))
/**
 * The clock has to be set before the return, so that the page finds the new day when it comes to
 * the front.
 */
async function lookOn(day: string) {
  vi.setSystemTime(`${day}T07:00:00`)
  leaveAndReturn()
  await vi.advanceTimersByTimeAsync(500)
}

test('a lit name means the days that it has today, asked for until they come; days from the calendar stay under it', async () => {
  vi.setSystemTime('2027-05-12T20:00:00')
  await openApp({ as: 'coach', at: '/pages/mine/classData/selfClassData' })
  await see('2027-05-12 ~')
  await lookOn('2027-05-12')
  expect(asked()).toEqual(['2027-05-12'])

  // a phone wakes before its network does
  const recover = club.fail('/queryAttendClass')
  await lookOn('2027-05-13')
  // A failed request on return keeps the old period and shows no message, unlike the failed choice
  // from the calendar further down.
  expect([sees('2027-05-12 ~'), sees('网络异常，请重试')]).toEqual([true, false])
  recover()
  await lookOn('2027-05-13')
  await see('2027-05-13 ~')
  await lookOn('2027-05-13')
  // The 13th stands here twice, for the failed request and its repeat. The third return on that
  // day asks for nothing.
  expect(asked()).toEqual(['2027-05-12', '2027-05-13', '2027-05-13'])

  await choose('2027-05-13 ~', '10', '11', '确定')
  await see('2027-05-10 ~')
  const recoverAgain = club.fail('/queryAttendClass')
  await choose('2027-05-10 ~', '4', '5', '确定')
  await see('网络异常，请重试')
  recoverAgain()
  await lookOn('2027-05-14')
  expect(sees('2027-05-10 ~')).toBe(true)
  await choose('今天')
  await see('2027-05-14 ~')
  await lookOn('2027-05-15')
  await see('2027-05-15 ~')
})

test.each([
  ['/pages/mine/classData/classData', '/queryAttendClass'],
  ['/pages/home/trainingPlan/logTableData', '/logListCount'],
])('in the morning the old figures of %s are pale until the new ones come', async (at, path) => {
  vi.setSystemTime('2027-05-12T20:00:00')
  await openApp({ as: 'manager', at })
  const isPale = () => document.querySelector('table')?.closest('.outdated')
  await until(() => document.querySelector('tfoot'))
  // Null also proves that the table is there, since without one the result would be undefined.
  expect(isPale()).toBeNull()
  // Holds the answer back, so that the new period and the old, pale figures can be seen together.
  const answer = club.delay(path)
  await lookOn('2027-05-13')
  expect([sees('2027-05-13 ~'), !!isPale()]).toEqual([true, true])
  answer()
  await until(() => !isPale())
})
