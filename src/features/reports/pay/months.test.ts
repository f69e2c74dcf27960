/*
 * Drives the pay pages through a simulated app: a test opens a page in a role, taps its words and
 * reads the screen. `club` stands for the back end, and its answers can be held back, failed or
 * replaced. These must be set up before the tap or opening that sends the request, as the page
 * reacts to whatever comes first.
 */
import { expect, test, vi } from 'vitest'
import { club, openApp, see, sees, tap, until } from '@tools/screen'

/** Turns the wheels from one month to the other, and confirms. */
async function chooseMonth(shown: string, wanted: string) {
  await tap(shown)
  const [year, month] = wanted.split('-')
  await tap(`${Number(month)}月`)
  // Only the month wheel is turned, so a wanted month must lie in the year already shown;
  // '2027-05' to '2026-04' would stop here.
  expect(year).toBe(shown.slice(0, 4))
  await tap('确定')
}

test('pay of another month fades while the chosen one comes, and gives its month back when none comes', async () => {
  vi.setSystemTime('2027-05-12T12:00:00')
  await openApp({ as: 'manager', at: '/pages/mine/SalaryReport/SalaryReport' })
  await tap('林可心')
  await see('提成金额：')
  const isFaded = () => document.querySelector('.outdated') !== null
  const release = club.delay('/staff/salary/salaryReport')
  await chooseMonth('2027-05', '2027-04')
  await until(isFaded)
  release()
  await until(() => !isFaded())
  // The new month closes the opened person as well, so the commission line is gone although the
  // answer arrived.
  expect([sees('2027-04'), sees('提成金额：')]).toEqual([true, false])

  club.fail('/staff/salary/salaryReport')
  await chooseMonth('2027-04', '2027-03')
  await see('网络异常，请重试')
  // The lost request was for 2027-03, so the page must show 2027-04 again and must not stay faded.
  expect([sees('2027-04'), isFaded()]).toEqual([true, false])
})

test('opened pay stays open when the figures come again by themselves, and a commission of 0 was counted', async () => {
  const item = { type: 5, title: '销售提成', achieve: 0, achieveUnit: '业绩¥', rule: 4, ruleUnit: '%', money: 0 }
  club.answer('/staff/salary/salaryReport', {
    code: 0,
    info: { page: { list: [{ name: '林可心', detailList: [item] }] } },
  })
  await openApp({ as: 'manager', at: '/pages/mine/SalaryReport/SalaryReport' })
  await tap('林可心')
  await see('提成金额：¥0')
  const { refreshPages } = await import('@/shared/composables/pageLoaders')
  await refreshPages()
  // An achievement and money of 0 are real figures, so the line has to read ¥0 and outlive the
  // refresh.
  expect(sees('提成金额：¥0')).toBe(true)
})

test('only sums of own pay have a sign, not what they consist of', async () => {
  const stores = [{ storeId: 101, storeName: 'Tessaro 滨江店', moneyList: [{ name: '岗位补贴', money: 3000 }] }]
  club.answer('/staff/salary/mySalaryList', { code: 0, info: { list: stores } })
  await openApp({ as: 'coach', at: '/pages/home/MySalaryReport/index' })
  await see('岗位补贴:')
  expect(document.querySelector('dl')!.textContent).toBe('岗位补贴:3000')
})

test('a refusal of the older report’s commissions leaves the expenses standing', async () => {
  club.answer('/staff/salary/reportList', { code: 500, msg: '薪酬模板未设置' })
  await openApp({ as: 'manager', at: '/pages/mine/SalaryReport/SalaryReportOld' })
  await see('支出项目(共')
  // Both texts must be on screen together: the expenses from their own answer, and the retry in
  // place of the refused commissions.
  await see('加载失败，点击重试')
})
