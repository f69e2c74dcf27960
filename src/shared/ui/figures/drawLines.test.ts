/*
 * Lets Chart.js lay out a real chart on a canvas with a faked context, then reads the labels and
 * their alignment from its x axis.
 */
import { expect, test, vi } from 'vitest'
import { drawLines } from './drawLines'

/** Takes whatever is drawn; every letter is 6 pixels wide. */
const context = (canvas: HTMLCanvasElement) =>
  new Proxy(
    { canvas, measureText: (text: string) => ({ width: text.length * 6 }) },
    {
      // Any method that Chart.js calls and the fake lacks becomes one that does nothing.
      get: (known, name) => Reflect.get(known, name) ?? (() => {}),
    },
  )

// 340 pixels fit 5 labels of 12px, so 4 are wanted, in 3 steps. For 12 months the stride is
// ceil(11 / 3) = 4, counted back from the last: 12, 08, 04. The first tick stays without a text,
// hence the leading bar.
test.each([
  [12, '|04|08|12', 'left center center right'],
  [10, '01|04|07|10', 'left center center right'],
  [1, '01', 'center'],
])('of %i months %s are named below their points', (count, shown, places) => {
  const canvas = document.createElement('canvas')
  vi.spyOn(canvas, 'getContext').mockReturnValue(context(canvas) as never)
  canvas.style.fontSize = '12px'
  const box = document.body.appendChild(document.createElement('div'))
  vi.spyOn(box, 'clientWidth', 'get').mockReturnValue(340)
  box.append(canvas)

  const labels = Array.from({ length: count }, (_, n) => String(n + 1).padStart(2, '0'))
  const chart = drawLines(canvas, { labels, lines: [{ name: '人数', values: labels.map(Number) }] }, 4)
  const items = chart.scales.x.getLabelItems()
  expect(items.map(({ label }) => label).join('|')).toBe(shown)
  expect(items.map(({ options }) => options?.textAlign).join(' ')).toBe(places)
  chart.destroy()
})
