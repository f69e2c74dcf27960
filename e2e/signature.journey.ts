import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('a name written across an upright browser arrives upright', async () => {
  const page = await newPhone()
  await signIn(page, 'sales')
  await page.evaluate(() => location.assign('#/pages/Contract/index'))
  await page.getByText('立即手写').tap()

  // while the page slides in it takes no stroke
  await page.getByText('保存').tap({ trial: true })
  // an L, as it is read with the phone turned to the left
  const pad = (await page.getByLabel('签名', { exact: true }).boundingBox())!
  const at = (x: number, y: number) => [pad.x + pad.width - y, pad.y + x] as const
  await page.mouse.move(...at(100, 50))
  await page.mouse.down()
  await page.mouse.move(...at(100, 150), { steps: 5 })
  await page.mouse.move(...at(400, 150), { steps: 5 })
  await page.mouse.up()
  await page.getByText('保存').tap()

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
})
