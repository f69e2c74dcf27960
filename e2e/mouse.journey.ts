/*
 * Drags with a mouse on a computer: from the left edge, which must close nothing, and down from
 * marked text, which must still reload the list.
 */
import { expect, test } from 'vitest'
import { newComputer } from './browser'

test('a mouse swipes no page away from the edge, and pulls one by a text that it has marked', async () => {
  const page = await newComputer('manager', '#/pages/mine/heartRate/index')
  const line = page.getByText('设备：').first()
  const { x, y } = (await line.boundingBox())!
  async function drag(from: number, across: number, down: number) {
    await page.mouse.move(from, y + 10)
    await page.mouse.down()
    await page.mouse.move(from + across, y + 10 + down, { steps: 10 })
    await page.mouse.up()
  }
  const edge = (await page.locator('.page').last().boundingBox())!.x
  await drag(edge + 10, 300, 0)
  // A page closing late would still be noticed.
  await page.waitForTimeout(500)
  expect(page.url()).toContain('heartRate')

  // The first drag has marked the text, which the second one needs as its starting point.
  expect(await page.evaluate(() => String(getSelection()))).toContain('设备：')
  const isAskedAgain = page.waitForRequest(/hActivityList/)
  await drag(x + 10, 0, 200)
  await isAskedAgain
})
