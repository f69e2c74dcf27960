import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { swipeBetween } from './swipeBetween'

test('a swipe turns to the next tab, on iPhones too, where the touch that it began with moves', () => {
  const choose = vi.fn()
  const { touchstart, touchend } = swipeBetween(3, ref(1), choose)
  const touch = { clientX: 300, clientY: 400 } as { clientX: number } & Touch
  const event = { touches: [touch], changedTouches: [touch], target: null, currentTarget: null }
  touchstart(event as unknown as TouchEvent)
  touch.clientX = 100
  touchend(event as unknown as TouchEvent)
  expect(choose.mock.calls).toEqual([[2]])
})
