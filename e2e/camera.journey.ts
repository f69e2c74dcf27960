/*
 * Follows one camera from live pictures through full screen to a recording, then leaves the page
 * and checks that the stream is released. Both kinds of playback must really advance, which
 * `plays` decides by the video's own clock.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, shot, signIn } from './browser'

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().tap()
const see = (page: Page, text: string) => page.getByText(text).first().waitFor()
/** Pictures come one after the other, not only the first. */
const plays = (page: Page) =>
  page.waitForFunction(() => {
    const video = document.querySelector('video')
    // A width proves that a picture was decoded, and a time beyond one second that more followed.
    return video !== null && video.videoWidth > 0 && video.currentTime > 1
  })

test('a camera plays live and from its recordings, fills the screen, and ends with the page', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await tap(page, '远端回放')
  await tap(page, /^前台与入口闸机/)
  await see(page, '通道在线')
  await tap(page, '开始实时观看')
  await plays(page)
  await shot(page, 'a camera live')
  await tap(page, '全屏')
  await page.waitForFunction(() => document.fullscreenElement?.tagName === 'VIDEO')
  await page.evaluate(() => document.exitFullscreen())
  await tap(page, '停止播放')
  await see(page, '播放已停止并释放')

  await tap(page, '录像回放')
  await tap(page, '前一天')
  await tap(page, /^23:10:05/)
  await tap(page, '开始录像回放')
  await plays(page)

  // Starts to wait before the tap, or a quick answer to the DELETE could be missed.
  const released = page.waitForResponse((answer) => answer.request().method() === 'DELETE')
  await tap(page, '返回')
  expect((await released).ok()).toBe(true)
  await see(page, '全部区域')
  // Going back must also remove the player itself.
  await page.locator('video').waitFor({ state: 'detached' })
})
