/*
 * Taps through chart tabs of the performance page and reads the canvas pixels until something is
 * drawn, then goes to a tab where no canvas may be left.
 */
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('charts are drawn where they stand, and leave nothing behind', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => location.assign('#/pages/home/performanceAnalysis/index'))
  const chart = page.locator('canvas').first()
  const inked = () =>
    chart.evaluate((canvas: HTMLCanvasElement) => {
      const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
      // An untouched canvas is transparent black, zeros throughout, so one part above 0 proves
      // ink.
      return data.some((part) => part > 0)
    })
  // The first tab comes again at the end, since a chart has to be redrawn on return too.
  for (const tab of ['会员分析', '场馆分析', '会员分析']) {
    await page.getByRole('tab', { name: tab }).tap()
    await expect.poll(inked).toBe(true)
  }

  await page.getByRole('tab', { name: '业绩分析' }).tap()
  await page.getByText('按成交方式').waitFor()
  expect(await page.locator('canvas').count()).toBe(0)

  // a tile's amount in full: the button must lie on top
  await page.getByRole('button', { name: '万' }).first().tap()
  await page.getByText(/^\d+\.\d\d元$/).waitFor()
})
