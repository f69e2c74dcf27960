/*
 * Draws the recording calendar and the timeline alone, without the app or a server. Each test
 * passes props in, taps or drags, and reads back the emitted events, the text and the inline
 * styles. Nothing feeds an emitted value back into the props, so a component keeps its old month
 * or second until the test calls `change`.
 */
import { expect, onTestFinished, test } from 'vitest'
import { type Component, createApp, h, nextTick, reactive } from 'vue'
import StaffRecordingCalendar from './StaffRecordingCalendar.vue'
import StaffRecordingTimeline from './StaffRecordingTimeline.vue'

/** Draws one component alone, 320 px wide. `told` collects the events that it emits. */
async function draw(part: Component, first: object, event: string) {
  // Reactive, so that `change` redraws the part. The render function spreads the props, and
  // therefore notices keys that are added later too.
  const props = reactive<Record<string, unknown>>({ ...first })
  const told: unknown[] = []
  const screen = document.createElement('main')
  const app = createApp(() => h(part, { ...props, [event]: (value: unknown) => told.push(value) }))
  app.mount(screen)
  onTestFinished(() => app.unmount())
  await nextTick()
  const named = (words: string) =>
    [...screen.querySelectorAll('button')].find(
      (one) => (one.getAttribute('aria-label') ?? one.textContent).trim() === words,
    )!
  // Returns the promise of `nextTick`, so that whoever awaits it sees the redrawn part.
  const change = (now: object) => (Object.assign(props, now), nextTick())
  return { screen, told, named, change, tap: (words: string) => named(words).click() }
}

// Columns count from Monday: 1 May 2026 is a Friday, hence 5. A month that is not written as
// YYYY-MM gives way to the month of today, and without either the calendar shows January 2026.
test.each([
  ['2026-05', '2026-06-18', '2026 年 05 月', 5, 31],
  ['2026-02', '2026-06-18', '2026 年 02 月', 7, 28],
  ['2024-02', '2026-06-18', '2024 年 02 月', 4, 29],
  ['2026-5', '2026-06-18', '2026 年 06 月', 1, 30],
  ['', '', '2026 年 01 月', 4, 31],
])('the month %j on %j is %s and begins in column %i', async (month, today, title, column, length) => {
  const { screen } = await draw(StaffRecordingCalendar, { month, today }, 'onSelect')
  const days = [...screen.querySelectorAll<HTMLElement>('[aria-pressed]')]
  expect(screen.textContent).toContain(title)
  expect([days[0].style.gridColumnStart, days.length]).toEqual([String(column), length])
})

// A day marked true has recordings, one marked false has no mark, and one missing from `days` is
// still to be asked for. The 19th lies after today, so it shows no mark although its entry is
// true, and its tap tells nothing.
test('a day is chosen by its mark, and neither a later day nor a month out of reach', async () => {
  const days = { '2026-06-16': true, '2026-06-17': false, '2026-06-19': true }
  const first = { month: '2026-06', today: '2026-06-18', selected: '2026-06-18', days }
  const { screen, told, named, tap, change } = await draw(StaffRecordingCalendar, first, 'onSelect')
  const markOf = (day: string) => named(day).querySelector('i')?.getAttribute('aria-label')
  expect([16, 17, 18, 19].map((day) => markOf(`2026-06-${day}`))).toEqual(['有录像', undefined, '待查询', undefined])
  for (const day of [16, 17, 18, 19]) tap(`2026-06-${day}`)
  expect(told).toEqual(['2026-06-16', '2026-06-17', '2026-06-18'])
  expect([named('上月').disabled, named('下月').disabled]).toEqual([false, true])
  await change({ loading: true, message: '可选择日期查询当天录像' })
  expect(screen.textContent).toContain('正在查询当月录像分布…')
  // While the month loads, a tap on a day is ignored, so the count stays at the three taps before.
  tap('2026-06-16')
  expect([told.length, named('上月').disabled]).toEqual([3, true])
  await change({ loading: false, month: '2000-01' })
  expect([named('上月').disabled, named('下月').disabled]).toEqual([true, false])
})

test('months turn with their year', async () => {
  const { told, tap, change } = await draw(StaffRecordingCalendar, { month: '2026-01', today: '2026-06-18' }, 'onMonth')
  tap('上月')
  await change({ month: '2025-12' })
  tap('下月')
  expect(told).toEqual(['2025-12', '2026-01'])
})

const point = (target: Element, type: string, clientX: number) =>
  target.dispatchEvent(new PointerEvent(type, { clientX, pointerId: 1, isPrimary: true, bubbles: true }))

// Ticks are 2 minutes, 10 minutes or 20 seconds apart, depending on the zoom, and none lies
// outside the day. 45296 is 12:34:56, so its ticks fall on the 20-second steps around it and show
// seconds.
test.each([
  [32400, '分钟', ['08:54', '08:56', '08:58', '09:00', '09:02', '09:04', '09:06', '09:08', '09:10']],
  [0, '分钟', ['00:00', '00:02', '00:04', '00:06', '00:08', '00:10']],
  [86399, '小时', ['23:20', '23:30', '23:40', '23:50', '24:00']],
  [45296, '秒', ['12:34:20', '12:34:40', '12:35:00', '12:35:20', '12:35:40']],
])('at %i the ruler in %s reads %j', async (seconds, zoom, times) => {
  const { screen, tap } = await draw(StaffRecordingTimeline, { seconds }, 'onUpdate:seconds')
  tap(zoom)
  await nextTick()
  const ticks = [...screen.querySelectorAll('.ruler time')].map((tick) => tick.textContent.trim()).filter(Boolean)
  expect(ticks).toEqual(times)
})

test('the day follows the finger, stops at its ends, and is let go when the page locks it', async () => {
  const { screen, told, tap, change } = await draw(StaffRecordingTimeline, { seconds: 300 }, 'onUpdate:seconds')
  const ruler = screen.querySelector('.ruler')!
  const day = screen.querySelector('.whole')!
  point(ruler, 'pointerdown', 100)
  // The ruler moves with the finger, so a drag to the right goes back in time. Its 320 px show 600
  // seconds: 32 px are 60 seconds, and 300 becomes 240. The 800 px of the next move would pass
  // midnight and stop at 0.
  point(ruler, 'pointermove', 132)
  point(ruler, 'pointermove', 900)
  point(ruler, 'pointerup', 900)
  point(ruler, 'pointermove', 100)
  expect(told.splice(0)).toEqual([240, 0])
  // The bar of the whole day takes the place itself: 160 of 320 px is 43200. The right edge would
  // be 86400 and is held at 86399, the last second.
  for (const x of [-5, 160, 320]) point(day, 'pointerdown', x)
  point(day, 'pointermove', 2000)
  expect(told.splice(0)).toEqual([0, 43200, 86399, 86399])
  // Locking the part in the middle of a drag ends the drag, so the move after unlocking tells
  // nothing.
  await change({ disabled: true })
  await change({ disabled: false, seconds: 86395 })
  point(day, 'pointermove', 10)
  tap('+10秒')
  await change({ seconds: 5 })
  tap('-10秒')
  await change({ seconds: 0 })
  // Already at 0, this step would change nothing and is not told. Only the two steps before it
  // are, cut to 86399 and 0.
  tap('-1秒')
  expect(told).toEqual([86399, 0])
})

test('recordings lie where they were made', async () => {
  const segments = [
    { start: 0, end: 86400 },
    { start: 100, end: 600 },
    { start: 40000, end: 50000 },
  ]
  const props = { seconds: 600, segments, loaded: true }
  const { screen } = await draw(StaffRecordingTimeline, props, 'onUpdate:seconds')
  const bands = (where: string) =>
    [...screen.querySelectorAll<HTMLElement>(where)].map(({ style }) => [style.left, style.width])
  expect(bands('.track i')[0]).toEqual(['0%', '100%'])
  // The ruler shows seconds 300 to 900 around 600. The first recording fills it, the second is cut
  // to 300 to 600 and so takes the left half, and the third lies outside and gets no band.
  expect(bands('.ruler .band')).toEqual([
    ['0%', '100%'],
    ['0%', '50%'],
  ])
  expect(screen.textContent).toContain('无录像')
})
