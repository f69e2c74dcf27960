/*
 * Tests camera playback on the monitoring page: once with streams from a foreign host that grants
 * pages no access, and once with two players next to each other. For the first, a small server
 * passes the demo club's streams on under another origin, and the camera list is rewritten to
 * point there.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { newPhone, signIn, startApp } from './browser'

/** Gives the demo club's streams to players, but lets no other host's pages read them. Returns its address. */
async function openMediaServer() {
  const { address } = await startApp()
  const server = createServer((request, response) => {
    // Keeps the path and query of the request and swaps only the host, so a stream has the same
    // path on both servers.
    void fetch(new URL(request.url!, address)).then(async (answer) => {
      // Passes on the type but no CORS header. A video element may still play such a file, while a
      // script's `fetch` of it is refused.
      response.writeHead(answer.status, { 'content-type': answer.headers.get('content-type') ?? 'video/mp4' })
      response.end(Buffer.from(await answer.arrayBuffer()))
    })
  })
  // Port 0 lets the system choose a free one, which `address()` can tell only once the server
  // listens.
  await new Promise<void>((opened) => server.listen(0, '127.0.0.1', opened))
  onTestFinished(() => void server.close())
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`
}

test('a camera plays from a media server whose files no page may read', async ({ skip }) => {
  // The refused reads show up in the console and would otherwise fail the test.
  const page = await newPhone({ expected: /CORS policy|ERR_FAILED/ })
  const type = 'application/vnd.apple.mpegurl'
  const playsItself = await page.evaluate((type) => document.createElement('video').canPlayType(type), type)
  // Without native HLS nothing could play here, as scripts cannot read the stream.
  skip(!playsItself, 'this browser plays no stream by itself')
  const server = await openMediaServer()
  // In place before signing in, so that the first camera list is rewritten too.
  await page.route('**/cameraList*', async (route) => {
    const answer = await (await route.fetch()).text()
    await route.fulfill({ body: answer.replaceAll('/demo/streams', `${server}/demo/streams`) })
  })
  await signIn(page, 'manager')
  await page.getByRole('button', { name: '智慧监控' }).tap()
  await page.getByRole('button', { name: '力量区' }).tap()
  await page.getByRole('button', { name: '播放' }).first().tap()
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 1)
})

test('two cameras play side by side, until one of them fills the screen', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.getByRole('button', { name: '智慧监控' }).tap()
  await page.getByRole('button', { name: '力量区' }).tap()
  const cards = page.locator('article')
  const [first, second] = [cards.nth(0), cards.nth(1)]
  // Returns the poll without awaiting it, so that each caller states what it expects and the check
  // repeats until that holds.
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
  // Enlarging the second camera must pause the first, whose play button then returns beneath the
  // full screen.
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
  // Leaving the area must remove both players, including the one that was paused.
  await expect.poll(() => page.locator('video').count()).toBe(0)
})
