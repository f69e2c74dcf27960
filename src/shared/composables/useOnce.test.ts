import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { NoAnswer } from '@/platform/http'
import { useOnce } from './useOnce'

/** A club that keeps names, and may lose its answer. */
let club: { id: number; name: string }[]
let isLost: 'before' | 'after' | undefined
/** Whether it can be asked what it has. */
let isReachable: boolean

const reach = () => (isReachable ? Promise.resolve() : Promise.reject(new NoAnswer()))
async function add(name: string) {
  if (isLost === 'before') throw new NoAnswer()
  club.push({ id: club.length + 1, name })
  if (isLost === 'after') throw new NoAnswer()
  return { code: 0, info: club.length }
}

const openForm = () => effectScope().run(useOnce)!
const save = (once: ReturnType<typeof openForm>, name: string, change?: (made: { info: number }) => Promise<never>) =>
  once({
    content: { name },
    known: async () => new Set(club.map(({ id }) => id)),
    send: () => add(name),
    async find(known) {
      await reach()
      const made = club.find((one) => one.name === name && !known.has(one.id))
      return made && { info: made.id }
    },
    change,
  })
const names = () => club.map(({ name }) => name).join()

beforeEach(() => {
  vi.useFakeTimers()
  club = [{ id: 1, name: '腿' }]
  isLost = undefined
  isReachable = true
})

it('what was carried out without an answer is found, and not what was there before', async () => {
  const once = openForm()
  isLost = 'after'
  expect(await save(once, '腿')).toMatchObject({ info: 2 })
  isLost = 'before'
  await expect(save(once, '腿')).rejects.toBeInstanceOf(NoAnswer)
  isLost = undefined
  expect(await save(once, '腿')).toMatchObject({ info: 3 })
  expect(names()).toBe('腿,腿,腿')
})

it('while nobody can tell, nothing is sent a second time', async () => {
  const once = openForm()
  isLost = 'after'
  isReachable = false
  await expect(save(once, '胸')).rejects.toBeInstanceOf(NoAnswer)
  await expect(save(once, '胸')).rejects.toBeInstanceOf(NoAnswer)
  isReachable = true
  expect(await save(once, '胸')).toMatchObject({ info: 2 })
  expect(names()).toBe('腿,胸')
})

it('what was filled in since changes the record that was made', async () => {
  const once = openForm()
  const change = vi.fn(() => Promise.resolve({ code: 0 } as never))
  isLost = 'after'
  isReachable = false
  await expect(save(once, '胸', change)).rejects.toBeInstanceOf(NoAnswer)
  isReachable = true
  await save(once, '胸肌', change)
  expect(change).toHaveBeenCalledWith({ info: 2 })
  expect(names()).toBe('腿,胸')
})

it('the same form filled in anew is another try for some minutes, and then another record', async () => {
  isLost = 'after'
  isReachable = false
  await expect(save(openForm(), '胸')).rejects.toBeInstanceOf(NoAnswer)
  isReachable = true
  isLost = undefined
  expect(await save(openForm(), '胸')).toMatchObject({ info: 2 })
  isLost = 'after'
  isReachable = false
  await expect(save(openForm(), '背')).rejects.toBeInstanceOf(NoAnswer)
  isReachable = true
  isLost = undefined
  await vi.advanceTimersByTimeAsync(600_000)
  expect(await save(openForm(), '背')).toMatchObject({ info: 4 })
})
