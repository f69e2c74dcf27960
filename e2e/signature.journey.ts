import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newComputer, newPhone, signIn } from './browser'

/** Whether the name that has been saved is the L that was written. */
async function expectAnL(page: Page) {
  const isInk = await page.locator('.mine img').evaluate(async (picture: HTMLImageElement) => {
    await picture.decode()
    const { naturalWidth: width, naturalHeight: height } = picture
    const brush = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
    brush.drawImage(picture, 0, 0)
    const corners = { upperLeft: [24, 24], lowerRight: [width - 24, height - 24], upperRight: [width - 24, 24] }
    return Object.fromEntries(
      Object.entries(corners).map(([name, [x, y]]) => [name, brush.getImageData(x, y, 1, 1).data[0] < 128]),
    )
  })
  expect(isInk).toEqual({ upperLeft: true, lowerRight: true, upperRight: false })
}

test('a name written across an upright browser arrives upright', async () => {
  const page = await newPhone()
  await signIn(page, 'sales')
  await page.evaluate(() => location.assign('#/pages/Contract/index'))
  await page.getByText('立即手写').tap()

  // while the page slides in it takes no stroke
  await page.getByText('保存').tap({ trial: true })
  // an L, as it is read with the phone turned to the left, and in full swing to its end
  const pad = (await page.getByLabel('签名', { exact: true }).boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove', x: number, y: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: pad.x + pad.width - y, y: pad.y + x }] })
  await touch('touchStart', 100, 50)
  for (let y = 70; y <= 150; y += 20) await touch('touchMove', 100, y)
  for (let x = 130; x <= 400; x += 30) await touch('touchMove', x, 150)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  // the first tap saves
  await page.getByText('保存').tap()
  await expectAnL(page)
})

const size = (width: number, height: number) => ({ width, height })

test.each([
  ['with the mouse', {}],
  ['in a narrow window', { viewport: size(390, 844), screen: size(1920, 1080) }],
  ['on a tablet that stands upright', { viewport: size(768, 1024), isMobile: true, hasTouch: true }],
  ['along a phone that takes its finger for a mouse', { viewport: size(390, 844) }, true],
])('and so does one that is written %s', async (_, device, isTurned = false) => {
  const page = await newComputer('sales', '#/pages/Contract/index', device)
  await page.getByText('立即手写').click()
  await page.getByText('保存').click({ trial: true })
  const pad = (await page.getByLabel('签名', { exact: true }).boundingBox())!
  const moveTo = (x: number, y: number) =>
    isTurned
      ? page.mouse.move(pad.x + pad.width - y, pad.y + x, { steps: 10 })
      : page.mouse.move(pad.x + x, pad.y + y, { steps: 10 })
  await moveTo(100, 50)
  await page.mouse.down()
  await moveTo(100, 150)
  await moveTo(250, 150)
  await page.mouse.up()
  await page.getByText('保存').click()
  await expectAnL(page)
})
