import { expect, test, vi } from 'vitest'
import { openApp, tap, until } from '@tools/screen'

test('the options lie where the keyboard of an iPhone leaves room, which only `visualViewport` tells', async () => {
  const visible = Object.assign(new EventTarget(), { offsetTop: 0, height: 800 })
  vi.stubGlobal('visualViewport', visible)
  await openApp({ as: 'coach', at: '/pages/home/trainingPlan/templateAddAction' })
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 400, 300, 44))
  await tap('请选择动作分类')
  const list = await until(() => document.querySelector<HTMLElement>('.place [role=listbox]'))
  const place = () => [list.closest('.above') ? 'above' : 'below', list.style.maxHeight]
  expect(place()).toEqual(['below', '200px'])
  for (const [moved, offsetTop, height, ...expected] of [
    ['resize', 0, 450, 'above', '200px'],
    ['scroll', 250, 300, 'above', '150px'],
    ['scroll', 300, 400, 'below', '200px'],
  ] as const) {
    Object.assign(visible, { offsetTop, height })
    visible.dispatchEvent(new Event(moved))
    await Promise.resolve()
    expect(place()).toEqual(expected)
  }
})
