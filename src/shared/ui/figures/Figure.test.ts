/*
 * Takes one figure inside a button through its states and reads its text and the clicks that get
 * out.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import Figure from './Figure.vue'

it('is no 0 before somebody has counted, and asks again without opening what it stands in', async () => {
  const status = ref<'loading' | 'there' | 'failed'>('loading')
  const [open, retry] = [vi.fn(), vi.fn()]
  const screen = document.createElement('main')
  const value = ref<string>()
  const app = createApp(() =>
    h('button', { onClick: open }, h(Figure, { value: value.value, status: status.value, unit: '次', onRetry: retry })),
  )
  app.mount(screen)
  const show = async (now: typeof status.value) => {
    status.value = now
    // Vue renders in a microtask, so the text is still the old one before this.
    await Promise.resolve()
    return screen.textContent
  }
  expect([screen.textContent, await show('failed')]).toEqual(['', '--'])
  screen.querySelector<HTMLElement>('[role=button]')!.click()
  // The tap on the figure must not bubble to the button around it.
  expect([retry.mock.calls.length, open.mock.calls.length]).toEqual([1, 0])
  expect(await show('there')).toBe('0次')
  value.value = '-￥12.5'
  // After a failure the currency sign stays, while the minus, the digits and the unit go.
  expect(await show('failed')).toBe('￥--')
  app.unmount()
})
