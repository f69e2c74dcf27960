import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('two cameras play side by side, until one of them fills the screen', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.getByRole('button', { name: '智慧监控' }).tap()
  await page.getByRole('button', { name: '力量区' }).tap()
  const cards = page.locator('article')
  const [first, second] = [cards.nth(0), cards.nth(1)]
  const plays = (card: typeof first) =>
    expect.poll(() =>
      card.locator('video').evaluate((video: HTMLVideoElement) => !video.paused && video.readyState > 2),
    )

  await first.getByRole('button', { name: '播放' }).tap()
  await second.getByRole('button', { name: '播放' }).tap()
  await plays(first).toBe(true)
  await plays(second).toBe(true)

  await second.getByRole('button', { name: '放大查看' }).tap()
  await expect.poll(() => page.evaluate(() => document.fullscreenElement?.id)).toBe('video-content-7004')
  await plays(first).toBe(false)
  await first.getByRole('button', { name: '播放' }).waitFor({ state: 'attached' })

  await page.evaluate(() => document.exitFullscreen())
  await plays(second).toBe(true)
  await second.locator('.field').tap()
  // the button comes to the same spot, where a faster tap would be the second one of a double tap
  await page.waitForTimeout(750)
  await second.getByRole('button', { name: '暂停' }).tap()
  await plays(second).toBe(false)

  await page.goBack()
  await page.getByText('一楼大厅').waitFor()
  await expect.poll(() => page.locator('video').count()).toBe(0)
})
