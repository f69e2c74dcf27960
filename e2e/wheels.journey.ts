import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

/** Flings the wheel and tells the words that it is going to stop at. */
async function fling(page: Page, wheel: Locator, direction: 1 | -1 = 1) {
  const { x, y, width, height } = (await wheel.boundingBox())!
  const phone = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', way = 0) =>
    phone.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: x + width / 2, y: y + height / 2 - way }],
    })
  await touch('touchStart')
  for (const way of [20, 40, 60]) await touch('touchMove', way * direction)
  await touch('touchEnd')
  return wheel.evaluate((column) => {
    const rows = column.querySelector('ul')!
    const top = Number(/, (-?[\d.]+)px/.exec(rows.style.transform)![1])
    const middle = column.clientHeight / 2 - top
    return rows.children[Math.floor(middle / (rows.children[0] as HTMLElement).offsetHeight)].textContent
  })
}

/** At once, while the wheel still turns. */
const press = (page: Page, words: string) =>
  page.evaluate((words) => {
    const buttons = [...document.querySelectorAll('button')].filter((one) => one.textContent.trim() === words)
    buttons.at(-1)!.click()
  }, words)

test('whoever confirms while a wheel turns gets what it comes to', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  const wheels = page.locator('.van-picker-column')

  await page.evaluate(() => (location.hash = '#/pages/home/powerControl/addScene?pageType=add'))
  await page.getByText('定时执行').tap()
  await page.getByText('周一').tap()
  const hour = parseInt(await fling(page, wheels.first()))
  await press(page, '下一步')
  await page.getByText(`定时：${`${hour}`.padStart(2, '0')}:00`).waitFor()

  await page.evaluate(() => (location.hash = '#/pages/home/performanceAnalysis/index'))
  await page.getByRole('group', { name: '筛选' }).getByRole('button').first().tap()
  await page.getByText('年', { exact: true }).last().tap()
  const year = parseInt(await fling(page, wheels.first(), -1))
  expect(year).toBeLessThan(new Date().getFullYear())
  await press(page, '确定')
  await page.getByRole('group', { name: '筛选' }).getByText(`${year}`, { exact: true }).waitFor()
})
