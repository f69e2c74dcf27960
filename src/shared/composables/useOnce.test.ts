import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { store } from '@/platform/storage'

/** A club that keeps names, and may lose its answer. */
let club: { id: number; name: string }[]
let isLost: 'before' | 'after' | undefined
/** Whether it can be asked what it has. */
let isReachable: boolean
/** Holds back the next answer. */
let hang: Promise<unknown> | undefined

const reach = () => (isReachable ? Promise.resolve() : Promise.reject(new NoAnswer()))
async function add(name: string) {
  const late = hang
  hang = undefined
  await late
  if (isLost === 'before') throw new NoAnswer()
  club.push({ id: club.length + 1, name })
  if (isLost === 'after') throw new NoAnswer()
  return { code: 0, info: club.length }
}

let NoAnswer: new () => Error
let StillUnderWay: typeof NoAnswer
let openForm: () => ReturnType<(typeof import('./useOnce'))['useOnce']>
/** As after a reload: nothing is left in memory. */
async function startApp(userId = 1) {
  vi.resetModules()
  store('token', `${userId}`)
  store('userId', userId)
  const [{ useOnce }, http, { takeLogin }] = await Promise.all([
    import('./useOnce'),
    import('@/platform/http'),
    import('@/api/session'),
  ])
  takeLogin()
  ;({ NoAnswer, StillUnderWay } = http)
  let form = effectScope()
  openForm = () => {
    form.stop()
    form = effectScope()
    return form.run(useOnce)!
  }
}

const save = (once: ReturnType<typeof openForm>, name: string, change?: (made: { info: number }) => Promise<void>) =>
  once({
    deed: ['name', name],
    mark: async () => ({ name, before: club.map(({ id }) => id) }),
    send: () => add(name),
    async find({ name, before }) {
      await reach()
      const made = club.find((one) => one.name === name && !before.includes(one.id))
      return made && { info: made.id }
    },
    change,
  })
const names = () => club.map(({ name }) => name).join()

beforeEach(async () => {
  vi.useFakeTimers()
  localStorage.clear()
  club = [{ id: 1, name: '腿' }]
  isLost = hang = undefined
  isReachable = true
  await startApp()
})

async function lose(once = openForm(), name = '胸') {
  isLost = 'after'
  isReachable = false
  await expect(save(once, name)).rejects.toBeInstanceOf(NoAnswer)
  isLost = undefined
  isReachable = true
}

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
  await lose(once)
  isReachable = false
  await expect(save(once, '胸')).rejects.toBeInstanceOf(NoAnswer)
  isReachable = true
  expect(await save(once, '胸')).toMatchObject({ info: 2 })
  expect(names()).toBe('腿,胸')
})

it('what was filled in since changes the record that was made', async () => {
  const once = openForm()
  const change = vi.fn(async () => {})
  await lose(once)
  await save(once, '胸肌', change)
  expect(change).toHaveBeenCalledWith({ info: 2 })
  expect(names()).toBe('腿,胸')
})

it.each([
  ['the same form filled in anew', async () => {}, 2],
  ['the app loaded anew', () => startApp(), 2],
  ['some minutes later', () => vi.advanceTimersByTimeAsync(600_000), 3],
  ['a clock that was set back', async () => vi.setSystemTime(Date.now() - 60_000), 3],
  ['another person', () => startApp(7), 3],
  ['another store', async () => store('storeId', 102), 3],
])('an unanswered write is remembered for some minutes: %s', async (_, happen, records) => {
  await lose()
  await happen()
  await save(openForm(), '胸')
  expect(club).toHaveLength(records)
})

it('while a write runs only the same deed waits for it, and after a while it is found', async () => {
  let answer = () => {}
  hang = new Promise<void>((resolve) => (answer = resolve))
  const first = save(openForm(), '胸')
  await vi.advanceTimersByTimeAsync(0)
  const next = openForm()
  expect(await save(next, '背')).toMatchObject({ info: 2 })
  const again = expect(save(next, '胸')).rejects.toBeInstanceOf(StillUnderWay)
  await vi.advanceTimersByTimeAsync(5000)
  await again
  // the club has it, and its answer never comes
  club.push({ id: 3, name: '胸' })
  await vi.advanceTimersByTimeAsync(15_000)
  expect(await first).toMatchObject({ info: 3 })
  expect(await save(next, '胸')).toMatchObject({ info: 3 })
  expect(names()).toBe('腿,背,胸')
  answer()
})
