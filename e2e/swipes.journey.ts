import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

type Point = readonly [x: number, y: number]

/** Ends in full swing. */
async function swipe(page: Page, [x, y]: Point, [across, down]: Point) {
  const phone = await page.context().newCDPSession(page)
  const [steps, stepTime] = [16, 0.016]
  const began = Date.now() / 1000
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', step: number, at?: Point) =>
    phone.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: at ? [{ x: at[0], y: at[1] }] : [],
      timestamp: began + step * stepTime,
    })
  const moves = Array.from({ length: steps }, (_, n) => (n + 1) / steps)
  await Promise.all([
    touch('touchStart', 0, [x, y]),
    ...moves.map((part, n) => touch('touchMove', n + 1, [x + across * part, y + down * part])),
    touch('touchEnd', steps + 1),
  ])
}

/** In full swing, and straight after it one touch. */
async function swipeAndTap(page: Page, from: Point, way: Point, tapped: Point) {
  await swipe(page, from, way)
  await page.touchscreen.tap(...tapped)
}

test('the first tap after a page was pulled down counts', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/mine/heartRate/index'))
  const button = page.getByRole('button', { name: '开始', exact: true }).first()
  // a page that has just come takes no finger
  await page.getByRole('button', { name: '返回' }).tap({ trial: true })
  const { x, y } = (await button.boundingBox())!
  const list = page.waitForRequest(/hActivityList/)
  await swipeAndTap(page, [200, 250], [0, 260], [x + 20, y + 20])
  await list
  await page.getByText('设备已开始').waitFor()
})

test('and so does the first one after a swipe to the next tab', async () => {
  const page = await newPhone()
  await signIn(page, 'coach')
  await page.evaluate(() => (location.hash = '#/pages/home/kpiManage/kpiSelf'))
  await page.getByText('考核月份').first().waitFor()
  const [first, second] = ['待处理', '已完成'].map((name) => page.getByRole('tab', { name }))
  await first.tap({ trial: true })
  const { x, y } = (await first.boundingBox())!
  const secondList = page.waitForRequest(/selfPerformancePage/)
  await swipeAndTap(page, [330, 600], [-260, 0], [x + 20, y + 20])
  await secondList
  await expect.poll(() => first.getAttribute('aria-selected')).toBe('true')
  expect(await second.getAttribute('aria-selected')).toBe('false')
})

test('and so does the first one after the time of a recording was dragged', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/home/monitor/videoPlayback?cameraId=7001'))
  await page.getByText('录像回放').tap()
  await page.getByText('有录像无录像').waitFor()
  await page.locator('.timeline').evaluate((timeline) => timeline.scrollIntoView({ block: 'center' }))
  const clock = page.getByText('精确选时')
  for (const field of ['.ruler', '.ruler ~ .whole']) {
    await clock.tap({ trial: true })
    const [from, to] = [(await page.locator(field).boundingBox())!, (await clock.boundingBox())!]
    await swipeAndTap(page, [330, from.y + 20], [-260, 0], [to.x + 20, to.y + 10])
    await page.getByRole('button', { name: '取消' }).tap()
  }
})

test('and after a device of a scene was swiped aside', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/home/powerControl/addScene?pageType=updata&id=15&type=1'))
  const [add, device] = [page.getByText('选择设备'), page.getByText('门头招牌')]
  await add.tap({ trial: true })
  const [from, to] = [(await device.boundingBox())!, (await add.boundingBox())!]
  await swipeAndTap(page, [330, from.y + 20], [-260, 0], [to.x + 20, to.y + 10])
  await page.getByPlaceholder('输入设备名称搜索').waitFor()
})

test('and after a flick from the edge has led back', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/setting/AboutUs'))
  await page.getByRole('button', { name: '返回' }).tap({ trial: true })
  await swipe(page, [5, 400], [300, 0])
  await page.getByRole('button', { name: '日程' }).tap()
  await page.locator('[aria-current=page]', { hasText: '日程' }).waitFor({ timeout: 3000 })
})
