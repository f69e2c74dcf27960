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

/** Holds back all that looks for what the club has. */
let lookup: Promise<unknown> | undefined

async function reach() {
  await lookup
  if (!isReachable) throw new NoAnswer()
}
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
  isLost = hang = lookup = undefined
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
  expect(change).toHaveBeenCalledWith({ info: 2 }, expect.anything(), true)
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

/** Holds back the next answer until the given function is called. */
function holdBack() {
  let answer = () => {}
  hang = new Promise<void>((resolve) => (answer = resolve))
  return answer
}
const isToldToWait = async (again: Promise<unknown>) => {
  const told = expect(again).rejects.toBeInstanceOf(StillUnderWay)
  await vi.advanceTimersByTimeAsync(5000)
  await told
}

it.each([
  ['in another tab', () => startApp()],
  ['in another form', async () => {}],
])('who was told to wait %s has not done it twice, though it was read there how it ended', async (_, goThere) => {
  const answer = holdBack()
  const first = save(openForm(), '胸')
  await vi.advanceTimersByTimeAsync(0)
  await goThere()
  await isToldToWait(save(openForm(), '胸'))
  answer()
  await first
  const next = openForm()
  expect(await save(next, '胸')).toMatchObject({ info: 2 })
  expect(names()).toBe('腿,胸')
  // from then on it is meant anew
  await save(next, '胸')
  expect(names()).toBe('腿,胸,胸')
})

it('another tab waits also while a write is still being prepared, and then looks for it', async () => {
  let prepare = () => {}
  const ready = new Promise<void>((resolve) => (prepare = resolve))
  const mark = () => ready.then(() => ({ name: '胸', before: [1] }))
  const first = openForm()({ deed: ['name', '胸'], mark, send: () => add('胸') })
  await vi.advanceTimersByTimeAsync(60_000)
  await startApp()
  const next = openForm()
  await expect(save(next, '胸')).rejects.toBeInstanceOf(StillUnderWay)
  prepare()
  await first
  expect(await save(next, '胸')).toMatchObject({ info: 2 })
  expect(names()).toBe('腿,胸')
})

it('of two tries that wait one after the other each looks for what the one before has found', async () => {
  await lose()
  lookup = new Promise<void>((resolve) => setTimeout(resolve, 3000))
  const tries = [save(openForm(), '胸'), save(openForm(), '胸')]
  await vi.advanceTimersByTimeAsync(4000)
  expect(await Promise.all(tries)).toMatchObject([{ info: 2 }, { info: 2 }])
  expect(names()).toBe('腿,胸')
})

it('a write that hung while the phone slept is still remembered', async () => {
  holdBack()
  void save(openForm(), '胸')
  await vi.advanceTimersByTimeAsync(0)
  club.push({ id: 2, name: '胸' })
  isReachable = false
  vi.setSystemTime(Date.now() + 600_000)
  await vi.advanceTimersByTimeAsync(15_000)
  await startApp()
  isReachable = true
  expect(await save(openForm(), '胸')).toMatchObject({ info: 2 })
  expect(names()).toBe('腿,胸')
})

it('a look that hangs is followed by another', async () => {
  holdBack()
  const made = save(openForm(), '胸')
  await vi.advanceTimersByTimeAsync(0)
  club.push({ id: 2, name: '胸' })
  lookup = new Promise(() => {})
  await vi.advanceTimersByTimeAsync(15_000)
  lookup = undefined
  await vi.advanceTimersByTimeAsync(35_000)
  expect(await made).toMatchObject({ info: 2 })
})

it('what costs money is forgotten only when the words about it have been read', async () => {
  const tell = () => new Promise<void>(() => {})
  void openForm()({ deed: ['pay', 7], send: () => add('500元'), tell })
  await vi.advanceTimersByTimeAsync(0)
  await startApp()
  const again = await openForm()({
    deed: ['pay', 7],
    send: () => add('500元'),
    find: async () => club.find(({ name }) => name === '500元'),
  })
  expect([again, names()]).toEqual([{ id: 2, name: '500元' }, '腿,500元'])
})

it('a corrected choice waits for its forerunner, also where their lists only overlap', async () => {
  const followers = new Map<number, string>()
  const assign = (members: number[], coach: string) =>
    openForm()({
      deed: ['assign'],
      each: members,
      content: coach,
      async send() {
        const late = hang
        hang = undefined
        await late
        for (const member of members) followers.set(member, coach)
        return { code: 0 }
      },
      find: async () => (members.every((one) => followers.get(one) === coach) ? {} : undefined),
    })
  const answer = holdBack()
  void assign([1, 2], '陈教练')
  await vi.advanceTimersByTimeAsync(0)
  await assign([4], '李教练')
  const corrected = ['李教练', '王教练'].map((coach) => assign([2, 3], coach))
  await vi.advanceTimersByTimeAsync(50_000)
  answer()
  await Promise.all(corrected)
  expect([...followers]).toEqual([
    [4, '李教练'],
    [1, '陈教练'],
    [2, '王教练'],
    [3, '王教练'],
  ])
})

it('the same once more is not sent while the first still runs, however long that takes', async () => {
  holdBack()
  void save(openForm(), '胸')
  await vi.advanceTimersByTimeAsync(61_000)
  await isToldToWait(save(openForm(), '胸'))
  expect(names()).toBe('腿')
})

it('who was told to wait for a try that then found an earlier one has not done it twice', async () => {
  await lose()
  lookup = new Promise<void>((resolve) => setTimeout(resolve, 8000))
  const first = save(openForm(), '胸')
  await vi.advanceTimersByTimeAsync(0)
  await isToldToWait(save(openForm(), '胸'))
  await vi.advanceTimersByTimeAsync(3000)
  await first
  await save(openForm(), '胸')
  expect(names()).toBe('腿,胸')
})

/** Each takes the place of the one before. */
const choose = (name: string) =>
  openForm()({
    deed: ['choice'],
    content: name,
    send: () => add(name),
    find: () => reach().then(() => club.find((one) => one.name === name)),
  })

it('the last choice is looked for also while the one before still runs', async () => {
  holdBack()
  void choose('胸')
  await vi.advanceTimersByTimeAsync(0)
  isLost = 'after'
  isReachable = false
  const unanswered = expect(choose('背')).rejects.toBeInstanceOf(NoAnswer)
  await vi.advanceTimersByTimeAsync(80_000)
  await unanswered
  isLost = undefined
  isReachable = true
  await choose('背')
  expect(names()).toBe('腿,背')
})

it('once its end has been read the same is meant anew, though the first request still hangs', async () => {
  holdBack()
  const first = save(openForm(), '胸')
  await vi.advanceTimersByTimeAsync(0)
  club.push({ id: 2, name: '胸' })
  await vi.advanceTimersByTimeAsync(15_000)
  await first
  await save(openForm(), '胸')
  expect(names()).toBe('腿,胸,胸')
})

it('what waited while another store was chosen is remembered where it was sent', async () => {
  holdBack()
  void choose('胸')
  await vi.advanceTimersByTimeAsync(0)
  const unanswered = expect(choose('背')).rejects.toBeInstanceOf(NoAnswer)
  store('storeId', 102)
  isLost = 'after'
  isReachable = false
  await vi.advanceTimersByTimeAsync(80_000)
  await unanswered
  isLost = undefined
  isReachable = true
  await choose('背')
  expect(names()).toBe('腿,背')
})
