/*
 * Runs the app on a simulated screen to check how a signature gets from the pad to the contract's
 * paper and to the order form that asked for it. `openPaper` asks for a signature and waits for
 * the paper, `draw` sends pointer events to the pad, and `club` plays the server, whose answers a
 * test can fail or hold back. The tests cover signing by hand, answers that arrive after the page
 * has changed, and the turning of a phone's screen.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, gone, leaveAndReturn, openApp, place, pressBack, see, tap, until } from '@tools/screen'

// the test's browser draws empty pictures, which no upload would carry
beforeEach(() => {
  vi.spyOn(HTMLCanvasElement.prototype, 'toBlob').mockImplementation((take) => take(new Blob(['drawn'])))
})

/** Draws one stroke on the pad. */
async function draw(way = 40) {
  const pad = await see('签名')
  const touch = (type: string, clientX: number, clientY: number) =>
    pad.dispatchEvent(new PointerEvent(type, { pointerId: 1, clientX, clientY }))
  touch('pointerdown', 20, 20)
  // By default the stroke runs 40 to the right and 20 down; `draw(3)` makes one too short to count
  // as a signature.
  touch('pointermove', 20 + way, 20 + way / 2)
  touch('pointerup', 20 + way, 20 + way / 2)
}

const isOn = (route: string) => until(() => place()?.route === route, `${route} did not open`)

/** Opens the paper as an order form does that needs its salesperson's signature. */
async function openPaper(as = 'sales') {
  await openApp({ as, at: '/pages/index/index' })
  const { askSignature } = await import('@/shared/contracts/signatures')
  const signed = askSignature({ goodsType: 1, goodsName: '年卡' })
  await isOn('/pages/Contract/index')
  // Wrapped in an object because an async function would wait for a bare promise, and this one is
  // still open until the paper is signed.
  return { signed }
}

test('a salesperson signs by hand, and the order form below gets the picture that was stored', async () => {
  const { signed } = await openPaper()
  await tap('确认签名')
  await see('请先签名')
  await tap('立即手写')
  await isOn('/pages/Contract/sign')
  // The first message must be gone, or the `see` after the short stroke could find that one.
  await gone('请先签名')
  await draw(3)
  await tap('保存')
  await see('请先签名')

  await draw()
  await tap('重写')
  await tap('保存')
  expect(club.sentTo('uploadHead')).toHaveLength(0)

  await draw()
  leaveAndReturn()
  const again = club.fail('uploadHead')
  await tap('保存')
  await see('网络异常，请重试')
  again()
  await tap('保存', { times: 2 })
  await isOn('/pages/Contract/index')
  // One upload failed and one was stored; the double tap added no third.
  expect(club.sentTo('uploadHead')).toHaveLength(2)
  await tap('确认签名')
  expect(club.files.has((await signed)!.split('/').at(-1)!)).toBe(true)
})

test('a signature that is stored while a message is read stands on the paper afterwards', async () => {
  await openPaper()
  await tap('立即手写')
  await isOn('/pages/Contract/sign')
  await draw()
  const answerNow = club.delay('uploadHead')
  await tap('保存')
  const { open } = await import('@/platform/pages')
  await open('/pages/setting/setting')
  answerNow()
  await vi.advanceTimersByTimeAsync(1000)
  await pressBack()
  await isOn('/pages/Contract/index')
  await until(() => document.querySelector('.mine img'))
})

test('the last signature comes on a paper that was left while it was on its way, and opened again', async () => {
  const answer = club.delay('sysUserInfo')
  await openPaper()
  await tap('上次签名')
  await pressBack()
  const { open } = await import('@/platform/pages')
  await open('/pages/Contract/index')
  await tap('上次签名')
  // Stands before `answer()`, so the reopened paper must show the picture while an earlier request
  // is still held.
  await until(() => document.querySelector('.mine img'))
  answer()
})

test("a phone's app lies on its side while somebody signs, and stands upright however he leaves", async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('TessaroStaff/android')
  const ways: string[] = []
  const lock = (way: string) => Promise.resolve(void ways.push(way))
  vi.stubGlobal('screen', { orientation: { lock } })
  const sign = async () => {
    const { open } = await import('@/platform/pages')
    await open('/pages/Contract/sign')
    await see('加载中...')
  }
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await see('常用功能')
  // Forgets the turns recorded while the app opened.
  ways.length = 0

  await sign()
  await pressBack()
  await vi.advanceTimersByTimeAsync(2000)
  // Left while still loading, the page must not turn to landscape, not even 2 seconds later.
  expect(ways).toEqual(['portrait-primary'])

  await sign()
  await gone('加载中...')
  await tap('返回')
  await see('常用功能')
  expect(ways).toEqual(['portrait-primary', 'landscape', 'portrait-primary'])
})
