import { expect, test, vi } from 'vitest'
import { askPushClientId, deliverPush, onPushMessage } from './push'

test('a browser keeps its push id', async () => {
  const id = await askPushClientId()
  expect(id).toMatch(/^[0-9a-f]{32}$/)
  expect(await askPushClientId()).toBe(id)
})

test('a message reaches the open app until nobody listens any more', () => {
  const hear = vi.fn()
  const stop = onPushMessage(hear)
  const message = { title: '约课提醒', payload: '{"page":"memberid","memberId":7}' }
  deliverPush(message)
  stop()
  deliverPush(message)
  expect(hear.mock.calls).toEqual([[message]])
})
