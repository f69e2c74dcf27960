import type { LoginAnswer } from '@/api/login'
import { keepLogin } from '@/features/account/login/keepLogin'
import { store } from '@/platform/storage'
import { createPinia } from 'pinia'
import { afterEach, beforeEach, expect, vi } from 'vitest'
import { type App, createApp } from 'vue'
import { loginAnswer, postOf } from '../demo/account/login'
import { type ReachableClub, useClub } from './transport'

// A person in front of the whole app, with a club of their own behind it:
//
//   club.answer('/auth/storeList', { code: 500, msg: '系统繁忙' })
//   await openApp({ as: 'manager', at: '/pages/index/index' })
//   await tap('意见反馈')
//   await type('请输入反馈内容', '减脂50%&塑形+')
//   await see('提交成功')
//
// The clock is a fake one that runs only while the person waits, so seconds cost nothing and rules about them can be
// checked with `vi.advanceTimersByTimeAsync`.

// the first test of a file also waits for the app's chunks, as does what follows each test, and many files run at once
vi.setConfig({ testTimeout: 120_000, hookTimeout: 120_000 })

// an app still busy when its test ends must not reach a real network
globalThis.fetch = () => new Promise(() => {})

/** Fresh for every test; a test can change it before it opens the app. */
export let club: ReachableClub

let app: App | undefined
/** Counts the times that the app was closed. */
let closings = 0
let errors: { mock: { calls: unknown[][] } } | undefined
let hearing: { target: EventTarget; calls: Parameters<EventTarget['addEventListener']>[] }[] = []

beforeEach(() => {
  vi.useFakeTimers()
  club = useClub()
})

afterEach(async () => {
  // a page on its way would write itself into the next test's history
  await vi.dynamicImportSettled()
  closeApp()
  club.leave()
  await vi.advanceTimersByTimeAsync(0)
  history.replaceState(null, '', '#')
  const told = errors?.mock.calls ?? []
  errors = undefined
  expect(told).toEqual([])
})

/** Nothing that it was doing goes on. */
function closeApp() {
  app?.unmount()
  const now = Date.now()
  vi.clearAllTimers()
  // that has put the clock right too
  vi.setSystemTime(now)
  club.cutOff()
  app = undefined
  closings++
  for (const { target, calls } of hearing) for (const call of calls) target.removeEventListener(...call)
  hearing = []
}

/** What the login and the home screen leave on a phone. */
async function keepSignedIn(account: string) {
  const login = club.signIn(account)
  const { user } = (await loginAnswer(club, login).json()) as LoginAnswer
  const { permissions, dataAuthority, storeId } = postOf(login)
  keepLogin(login.token, user!.user!, account)
  store('ConsentAgreement', true)
  store('permissions', permissions)
  store('dataAuthority', dataAuthority)
  store('storeId', storeId)
  store('storeName', club.stores.find(({ id }) => id === storeId)!.name)
  store('jobList', login.person.job)
}

/** As another tab of the same browser does it. */
export async function signInElsewhere(account: string) {
  await keepSignedIn(account)
  dispatchEvent(new StorageEvent('storage', { key: 'token' }))
}

interface Opening {
  /** Signed in to this account of the demo club. */
  as?: string
  /** Where the app opens instead of the splash: `/pages/setting/setting?x=1`. */
  at?: string
}

/**
 * Starts the app as a phone does, with nothing left in memory. Called again without `at` it is a reload.
 * What it writes to `console.error` fails the test, unless the test watches that itself.
 */
export async function openApp({ as, at }: Opening = {}) {
  closeApp()
  if (as) await keepSignedIn(as)
  if (at) history.replaceState(null, '', `#${at}`)
  // the app does it itself when a login ends
  vi.spyOn(location, 'reload').mockImplementation(() => queueMicrotask(() => void openApp()))
  if (!vi.isMockFunction(console.error)) errors = vi.spyOn(console, 'error')
  vi.spyOn(console, 'info').mockImplementation(() => {})
  // its listeners end with the app, or the next one would have company
  hearing = [globalThis, document].map((target) => ({
    target,
    calls: vi.spyOn(target, 'addEventListener').mock.calls as never,
  }))
  vi.resetModules()
  const mine = closings
  const [{ default: root }, { start }] = await Promise.all([import('@/app/App.vue'), import('@/app/start')])
  if (mine !== closings) return
  app = createApp(root).use(createPinia())
  app.mount(document.body.appendChild(document.createElement('div')))
  await start()
}

const HIDDEN = '.is-below, [hidden], [inert]:not([inert=false]), [style*="display: none"], script, style'
const FIELD = 'input, textarea, select'

/** Everything in sight and the words that a person would call it by; what lies inside comes first. */
function readScreen() {
  const names = new Map<HTMLElement, string[]>()
  const read = (element: HTMLElement): string => {
    if (element.matches(HIDDEN)) return ''
    const texts = [...element.childNodes].map((node) => {
      if (node.nodeType === Node.ELEMENT_NODE) return read(node as HTMLElement)
      return node.nodeType === Node.TEXT_NODE ? node.textContent! : ''
    })
    const own = element.matches(FIELD) ? (element as HTMLInputElement).value : texts.join('')
    const labels = ['aria-label', 'placeholder', 'alt'].map((name) => element.getAttribute(name) ?? '')
    const all = [own, ...labels].map((text) => text.trim())
    names.set(element, all)
    // a notice does not go on with what stands before it
    return element.matches('[role=status]') ? ` ${own}` : own
  }
  read(document.body)
  return names
}

/** The smallest thing in sight that is called so, or else one whose text holds the words. */
function find(words: string, within?: string) {
  const group = within && document.querySelector(`[role="group"][aria-label="${within}"]`)
  const all = [...readScreen()].filter(([element]) => !within || (group && group.contains(element)))
  const [found] =
    all.find(([, names]) => names.includes(words)) ??
    all.find(([, names]) => names.some((name) => name.includes(words))) ??
    []
  return found
}

/** Whether it is in sight at this moment. */
export const sees = (words: string) => find(words) !== undefined

const PATIENCE = 10_000

/** Lets the app go on until something holds. */
export async function until<T>(
  look: () => T | null | undefined | false,
  missing = 'It did not come about',
): Promise<T> {
  // at first he looks often: what he does in one go must stay one
  for (let waited = 0, step = 10; waited < PATIENCE; waited += step, step = Math.min(step + 10, 50)) {
    const found = look()
    if (found) return found
    await vi.dynamicImportSettled()
    await vi.advanceTimersByTimeAsync(step)
  }
  throw new Error(`${missing}. In sight: ${readScreen().get(document.body)?.[0] || 'nothing'}`)
}

/** Waits for a text, a label or a placeholder. */
export const see = (words: string) => until(() => find(words), `“${words}” did not appear`)
export const gone = (words: string) => until(() => !find(words), `“${words}” did not go away`)

/** Not while pages move; while something is being waited for, only the way back. */
const takesTaps = (element: HTMLElement) =>
  !document.querySelector('.is-refusing-taps') &&
  !element.closest('[aria-disabled=true]') &&
  (!element.closest('.is-masking') || element.matches('[aria-label="返回"]'))

/** As soon as the app takes it. `times: 2` is a double tap, `within` names the group of choices that is meant. */
export async function tap(words: string, { times = 1, within }: { times?: number; within?: string } = {}) {
  // Vue takes no event for a button that was drawn in the same millisecond
  await vi.advanceTimersByTimeAsync(10)
  const found = await until(() => {
    const target = find(words, within)
    return target && takesTaps(target) && target
  }, `“${words}” could not be tapped`)
  const target = found.closest<HTMLElement>('button, a, label, [role=button]') ?? found
  for (let i = 0; i < times; i++) target.click()
}

/** Opens a form's row and takes what it offers; several choices one after the other. */
export async function choose(row: string, ...choices: string[]) {
  for (const words of [row, ...choices]) await tap(words)
}

/** Into the field with this placeholder or label. */
export async function type(where: string, text: string) {
  const found = await see(where)
  const field = found.matches(FIELD) ? found : found.closest('label')?.control
  if (!field) throw new Error(`“${where}” is no field`)
  await until(() => !(field as HTMLInputElement).readOnly, `“${where}” takes no typing`)
  ;(field as HTMLInputElement).value = text
  for (const event of ['input', 'change']) field.dispatchEvent(new Event(event, { bubbles: true }))
}

/** What the person takes when the app next lets him choose pictures; none: he leaves without one. */
export function givePictures(...files: File[]) {
  const click = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    if (this.type !== 'file') return void this.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    click.mockRestore()
    Object.defineProperty(this, 'files', { value: files })
    this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  })
}

/** Whoever reads a list on has always reached its end: all its pages come. */
export const readOn = () =>
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private tell: (seen: object[]) => void) {}
      observe = () => void setTimeout(() => this.tell([{ isIntersecting: true }]))
      disconnect = () => {}
    },
  )

/** The page in sight, and what it was opened with. */
export const place = () => history.state as { route: string; query: object }

/** The phone's back key. */
export async function pressBack() {
  const pages = await import('@/platform/pages')
  pages.pressBack()
}

/** The person looks at another app until the given function is called. */
export function lookAway() {
  const sight = vi.spyOn(document, 'visibilityState', 'get')
  const turn = (state: DocumentVisibilityState) => {
    sight.mockReturnValue(state)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  turn('hidden')
  return () => turn('visible')
}
export const leaveAndReturn = () => lookAway()()
