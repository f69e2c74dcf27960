import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

/** Sets of four figures take two lines, so a card is far higher than it seems before it has been in sight. */
const set = { unit: 'kg,次,秒,米', value: '40,12,30,5' }
const movementsList = Array.from({ length: 32 }, (_, n) => ({
  type: 1 + Math.floor(n / 8),
  movementsId: n + 1,
  movementsName: `深蹲${n + 1}`,
  groupList: [set, set, set, set],
}))

test('a stage’s tab leads to that stage, however long the log is', async () => {
  const page = await newPhone()
  await signIn(page, 'coach')
  const info = { baseInfo: {}, trainingInfo: { id: 1, num: 1, isEnd: 0, movementsList } }
  await page.route(/trainingLogByNum/, (route) => route.fulfill({ json: { code: 0, info } }))
  await page.evaluate(() => (location.hash = '#/pages/home/trainingPlan/logEdit?logId=1&num=1&mCourseId=1'))
  await page.getByRole('button', { name: '编辑', exact: true }).tap()

  /** How far below the tabs the stage begins. */
  const distance = (name: string) =>
    page.evaluate((name) => {
      const title = [...document.querySelectorAll('h2')].find((one) => one.textContent === name)!
      const tabs = document.querySelector('[role=tablist]')!
      return title.closest('section')!.getBoundingClientRect().top - tabs.getBoundingClientRect().bottom
    }, name)
  for (const name of ['冷身', '力量训练', '有氧运动']) {
    const tab = page.getByRole('tab', { name })
    await tab.tap()
    await expect.poll(() => distance(name)).toBeCloseTo(4, 0)
    expect(await tab.getAttribute('aria-selected')).toBe('true')
  }
})

test('and ends on its way when the page is left', async () => {
  const page = await newPhone()
  await signIn(page, 'coach')
  await page.evaluate(() => (location.hash = '#/pages/home/trainingPlan/templateAdd?id=3001&fileId=301'))
  const tab = page.getByRole('tab').nth(2)
  await tab.tap({ trial: true })
  await tab.evaluate((tab: HTMLElement) => {
    tab.click()
    setTimeout(() => history.back(), 50)
  })
  await page.getByText('常用功能').waitFor()
  await page.waitForTimeout(300)
})
