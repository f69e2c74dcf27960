/*
 * Fails a face picture with an error event, then checks that its address stays replaced on the
 * next page and is restored on return.
 */
import { expect, test } from 'vitest'
import { openApp, see, tap, until } from '@tools/screen'

test('a face that did not come is tried again on return to its page', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await see('周敏')
  const face = document.querySelector<HTMLImageElement>('img.face')!
  const { src } = face
  face.dispatchEvent(new Event('error'))
  await until(() => face.src !== src)
  await tap('设置')
  expect(face.src).not.toBe(src)
  await tap('返回')
  await until(() => face.src === src)
})
