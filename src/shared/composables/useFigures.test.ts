import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { infoOf } from '@/api/request'
import { useFigures } from './useFigures'

type Answer = { code: number; info: string }
let answers: Record<string, { resolve: (answer: Answer) => void; reject: () => void }>
const load = vi.fn(
  ({ month }: { month: string; kind: number }) =>
    new Promise<Answer>((resolve, reject) => (answers[month] = { resolve, reject })),
)
const figuresOf = (filter: { month: string; kind: number }) => infoOf(load(filter))
const settled = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(() => void (answers = {}))
afterEach(() => load.mockClear())

test('figures never stand under a choice that is not theirs', async () => {
  const report = useFigures({ month: 'May', kind: 1 }, figuresOf)
  expect(report.status).toBe('loading')
  answers.May.resolve({ code: 0, info: 'of May' })
  await settled()

  // the answer to a choice that has been given up
  void report.choose({ month: 'June' })
  void report.choose({ month: 'July' })
  expect([report.info, report.isOutdated]).toEqual(['of May', true])
  answers.July.resolve({ code: 0, info: 'of July' })
  answers.June.resolve({ code: 0, info: 'of June' })
  await settled()
  expect([report.filter, report.info, report.isOutdated]).toEqual([{ month: 'July', kind: 1 }, 'of July', false])

  // lost, or refused
  for (const end of [() => answers.August.reject(), () => answers.August.resolve({ code: 500, info: '' })]) {
    void report.choose({ month: 'August' })
    expect(report.filter.month).toBe('August')
    end()
    await settled()
    expect([report.filter.month, report.info]).toEqual(['July', 'of July'])
  }
})

test('before the first figures a failure leaves the choice as it is', async () => {
  const report = useFigures({ month: 'May', kind: 1 }, figuresOf)
  answers.May.reject()
  await settled()
  expect([report.status, report.filter.month]).toEqual(['failed', 'May'])
  void report.retry()
  answers.May.resolve({ code: 0, info: 'of May' })
  await settled()
  expect([report.status, report.info]).toEqual(['there', 'of May'])
})
