import { expect, it } from 'vitest'
import { latest } from './latest'

const later = <T>() => {
  let answer!: (value: T) => void
  let fail!: (error: Error) => void
  const promise = new Promise<T>((resolve, reject) => ([answer, fail] = [resolve, reject]))
  return { promise, answer, fail }
}

it('shows only the newest of overlapping calls, and the older ones end with it', async () => {
  const days = { monday: later<string>(), tuesday: later<string>(), wednesday: later<string>() }
  const shown: string[] = []
  const showDay = latest(
    (day: keyof typeof days) => days[day].promise,
    (answer, day) => shown.push(`${day}: ${answer}`),
  )
  const all = [showDay('monday'), showDay('tuesday'), showDay('wednesday')]
  const ended: number[] = []
  all.forEach((call, i) => void call.then(() => ended.push(i)))

  days.monday.answer('跑步')
  days.tuesday.fail(new Error('lost'))
  await new Promise((resolve) => setTimeout(resolve))
  expect([shown, ended]).toEqual([[], []])

  days.wednesday.answer('瑜伽')
  await Promise.all(all)
  expect(shown).toEqual(['wednesday: 瑜伽'])
})

it('tells the failure of the newest call', async () => {
  const showDay = latest(
    () => Promise.reject(new Error('lost')),
    () => expect.unreachable(),
  )
  await expect(showDay()).rejects.toThrow('lost')
})
