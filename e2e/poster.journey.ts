import { readFile } from 'node:fs/promises'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('a poster leaves the smallest phone as large and whole as any other', async () => {
  const page = await newPhone()
  await page.setViewportSize({ width: 320, height: 640 })
  await signIn(page, 'manager')
  const poster = 'memberId=20012&beforeId=20012002&afterId=20012000'
  await page.evaluate(
    (query) => location.assign(`#/pages/home/trainingPlan/physical/physicalSharePoster?${query}`),
    poster,
  )
  await page.getByText('长按识别二维码下载').waitFor()
  const [saved] = await Promise.all([page.waitForEvent('download'), page.getByText('保存图片').tap()])
  expect(saved.suggestedFilename()).toBe('体测对比数据.jpg')

  const picture = (await readFile(await saved.path())).toString('base64')
  const { width, height, seen, edge, foot } = await page.evaluate(async (data) => {
    const drawn = await createImageBitmap(await (await fetch(`data:image/jpeg;base64,${data}`)).blob())
    const { width, height } = drawn
    const brush = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
    brush.drawImage(drawn, 0, 0)
    const isWhite = (x: number, y: number) => brush.getImageData(x, y, 1, 1).data.every((part) => part > 240)
    return {
      width,
      height,
      seen: document.querySelector<HTMLElement>('#share-post')!.offsetHeight,
      // the green of the last column, and the white below the last line
      edge: isWhite(width - 10, Math.round(height * 0.6)),
      foot: isWhite(10, height - 10),
    }
  }, picture)
  expect({ width, edge, foot }).toEqual({ width: 1080, edge: false, foot: true })
  expect(Math.abs(height - seen * 3)).toBeLessThan(4)
})

test('a promotion poster is the same picture from every phone', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => location.assign('#/pages/mine/QRCode/QRCode'))
  await page.getByText('选择类型', { exact: true }).tap()
  await page.getByText('首页', { exact: true }).last().tap()
  await page.getByAltText('小程序码').waitFor()

  const pictures = []
  for (const width of [320, 390, 480]) {
    await page.setViewportSize({ width, height: 800 })
    await page.getByText('保存成功！').waitFor({ state: 'hidden' })
    const [saved] = await Promise.all([page.waitForEvent('download'), page.getByText('保存图片').tap()])
    const data = (await readFile(await saved.path())).toString('base64')
    pictures.push(
      await page.evaluate(async (data) => {
        const drawn = await createImageBitmap(await (await fetch(`data:image/png;base64,${data}`)).blob())
        const brush = Object.assign(document.createElement('canvas'), { width: 12, height: 20 }).getContext('2d')!
        brush.drawImage(drawn, 0, 0, 12, 20)
        return { width: drawn.width, height: drawn.height, colours: [...brush.getImageData(0, 0, 12, 20).data] }
      }, data),
    )
  }
  const [first, ...others] = pictures
  expect(first.width).toBe(720)
  for (const { width, height, colours } of others) {
    expect([width, Math.abs(height - first.height) < 3]).toEqual([first.width, true])
    expect(Math.max(...colours.map((part, place) => Math.abs(part - first.colours[place])))).toBeLessThan(24)
  }
})
