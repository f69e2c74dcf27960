/*
 * Checks the period popup without a screen: wheels, boxes and pages are worked through the
 * functions usePeriodChoice returns, and the period that counts is read back after confirm. A
 * fresh choice is made and opened before every test, so each starts on the 月 page with 2025-05 as
 * first month and no last one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { overlays } from '@/platform/overlays'
import { type PeriodChoice, periodText, usePeriodChoice } from './usePeriodChoice'

let choice: PeriodChoice
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2025-05-31T12:00:00') })
  choice = usePeriodChoice()
  choice.open()
})

const text = () => periodText(choice.period.value)
const said = () => overlays.toast.value?.text

test('months chosen in reverse change places, in their boxes too', () => {
  expect([text(), choice.boxes.月]).toEqual(['2025-05 ~ 2025-05', { start: '2025-05', end: '' }])
  expect(choice.confirm()).toBe(false)
  expect(said()).toBe('请选择结束月份')

  choice.turnWheel(1, '06')
  choice.tapBox('月', 'end')
  choice.turnWheel(1, '03')
  // Reversed months are sorted only by confirm; until then the boxes keep the order of choosing.
  expect(choice.boxes.月).toEqual({ start: '2025-06', end: '2025-03' })
  expect(choice.confirm()).toBe(true)
  expect(choice.period.value).toEqual({ start: '2025-03-01', end: '2025-06-30', dateType: 2 })
  choice.open()
  expect(choice.boxes.月).toEqual({ start: '2025-03', end: '2025-06' })
})

test('the wheels end with their month, and after a confirmation move once in vain', () => {
  choice.turnTo('自定义')
  choice.tapBox('自定义', 'start')
  choice.turnWheel(1, '04')
  expect([choice.picked.value, choice.boxes.自定义.start]).toEqual(['2025-04-30', '2025-04-30'])
  choice.tapBox('自定义', 'end')
  expect(choice.confirm()).toBe(true)
  expect(text()).toBe('2025-04-30 ~ 2025-04-30')

  choice.open()
  // Confirming has set isStill, so this turn moves the wheels but not the box; the next one, to
  // 13, writes to both.
  choice.turnWheel(2, '12')
  expect(choice.boxes.自定义.end).toBe('2025-04-30')
  choice.turnWheel(2, '13')
  expect(choice.boxes.自定义.end).toBe('2025-04-13')
})

// Thirty days apart is still accepted, though chosen in reverse; 31 days, from 1 May to 1 June, is
// refused and the old period stays.
test.each([
  ['2025-05-31', '2025-05-01', '2025-05-01 ~ 2025-05-31', undefined],
  ['2025-05-01', '2025-06-01', '2025-05 ~ 2025-05', '选择的时间范围超过30天,请缩小范围后重试'],
  ['2025-05-01', '', '2025-05 ~ 2025-05', '请选择结束时间'],
  ['', '2025-05-01', '2025-05 ~ 2025-05', '请选择开始时间'],
])('from %s to %s the period is %s', (start, end, wanted, refusal) => {
  // The toast outlives a test, so an earlier refusal could otherwise be read as this one's.
  overlays.toast.value = undefined
  choice.turnTo('自定义')
  choice.boxes.自定义 = { start, end }
  expect(choice.confirm()).toBe(refusal === undefined)
  expect([text(), said()]).toEqual([wanted, refusal])
})

test('a year is the one on the wheel, until the tab comes into sight again', () => {
  choice.turnTo('年')
  choice.turnWheel(0, '2024')
  choice.confirm()
  expect(choice.period.value).toEqual({ start: '2024-01-01', end: '2024-12-31', dateType: 3 })
  expect(text()).toBe('2024')
  choice.reset()
  expect([text(), choice.picked.value]).toEqual(['2025-05 ~ 2025-05', '2025-05-31'])
})

test('the wheels open on the year or month that counts, not on one that was turned to and left', () => {
  choice.turnTo('年')
  choice.turnWheel(0, '2023')
  // Puts the wheels back on the confirmed month with today's day: 2025-05 and -31.
  choice.open()
  expect(choice.picked.value).toBe('2025-05-31')
  choice.turnTo('年')
  choice.turnWheel(0, '2024')
  choice.confirm()
  choice.turnWheel(0, '2023')
  choice.open()
  choice.confirm()
  expect(text()).toBe('2024')
})

test('a month that is lit, or stands in the other box, stays when it is tapped', () => {
  choice.turnWheel(1, '02')
  choice.tapBox('月', 'end')
  choice.turnWheel(1, '04')
  choice.confirm()
  choice.open()
  // Tapping the other box first turns the wheels to its month; otherwise 2025-02 would be written
  // over 2025-04.
  for (const which of ['start', 'end', 'start'] as const) choice.tapBox('月', which)
  expect(choice.boxes.月).toEqual({ start: '2025-02', end: '2025-04' })
  choice.turnTo('自定义')
  choice.tapBox('自定义', 'start')
  expect(choice.boxes.自定义.start).toBe('2025-02-28')
})
