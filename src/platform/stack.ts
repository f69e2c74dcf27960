import {
  hasInjectionContext,
  inject,
  nextTick,
  ref,
  shallowReactive,
  shallowRef,
  type Component,
  type InjectionKey,
  type Ref,
} from 'vue'
import { followPages } from './history'
import type { PageRow, Query, Route } from './pages'

export interface Moments {
  show: []
  hide: []
  unload: []
  bottom: []
  /** The pull's waiting mark stays until the promise settles. */
  pull: []
  scroll: [top: number]
  resize: []
}
export type Moment = keyof Moments

export interface PageOnStack {
  readonly id: number
  readonly route: Route
  readonly query: Query
  /** Opened by an address that anybody may have written, not by the app itself. */
  readonly isLink: boolean
  readonly row: PageRow
  readonly component: Component
  readonly hooks: { [M in Moment]: Set<(...args: Moments[M]) => unknown> }
  readonly backQuestions: Set<() => boolean | void>
  /** Those of them that close a popup. */
  readonly popups: Set<() => boolean | void>
  /** Its setup has run. */
  isMade: boolean
  isShown: boolean
  canSwipeBack: boolean
  /** How many forms stand on it. */
  forms: number
  /** How many of them are being sent: until they are, nothing on the page can be changed. */
  readonly formsUnderWay: Ref<number>
  /** Its own move away, while that is still under way. */
  leaving?: Promise<unknown>
  /** The app has moved on from it, as after saving; the person has not left it. */
  hasMovedOn?: true
  /** A customer's name, where the page is about one. */
  owner: () => string | undefined
  /** How much has been begun on it for one of several people or things, from the question on. */
  deeds: number
  /** That was more than one at a time, so whatever is said has to say for whom. */
  hasManyDeeds: boolean
  scrollTo: (top: number, isSmooth: boolean) => void
  /** Ends the waiting of whoever opened it. */
  settle: (page: PageOnStack | undefined) => void
}

export const pageKey: InjectionKey<PageOnStack> = Symbol('page')
/** Bottom to top; every page on it stays alive. */
export const stack = shallowRef<PageOnStack[]>([])
/** Just after a move a second tap would stack two pages, close two or answer a question that nobody has read. */
export const isRefusingTaps = ref(false)
export const topPage = () => stack.value.at(-1)
export const isGone = (page?: PageOnStack) => page !== undefined && !stack.value.includes(page)
/** The page that a part stands in, for what it calls in its setup. What lies over the pages has none. */
export const ownPage = () => (hasInjectionContext() ? inject(pageKey, undefined) : undefined)

/** Just after a move a button that spends or deletes something takes no tap, for longer than others: an impatient one was not meant for it. */
export const isUnread = ref(false)

const REFUSED_AFTER_MOVE = 350
const TIME_TO_READ = 1000

// history outlives a reload, so ids must not start again
let lastId = Date.now()
let isForeground = true
let refusalTimer: ReturnType<typeof setTimeout> | undefined
let readTimer: ReturnType<typeof setTimeout> | undefined

export function makePage(route: Route, query: Query, row: PageRow, component: Component, isLink = false) {
  let settle!: PageOnStack['settle']
  const made = new Promise<PageOnStack | undefined>((resolve) => (settle = resolve))
  const moments: Moment[] = ['show', 'hide', 'unload', 'bottom', 'pull', 'scroll', 'resize']
  const page: PageOnStack = {
    id: ++lastId,
    route,
    query,
    isLink,
    row,
    component,
    hooks: Object.fromEntries(moments.map((moment) => [moment, new Set()])) as unknown as PageOnStack['hooks'],
    backQuestions: shallowReactive(new Set()),
    popups: new Set(),
    isMade: false,
    isShown: false,
    canSwipeBack: row.swipeBack !== false,
    forms: 0,
    formsUnderWay: ref(0),
    owner: () => undefined,
    deeds: 0,
    hasManyDeeds: false,
    scrollTo: () => {},
    settle,
  }
  return { page, made }
}

export function fire<M extends Moment>(page: PageOnStack, moment: M, ...args: Moments[M]) {
  return [...page.hooks[moment]].map((run) => {
    try {
      return run(...args)
    } catch (error) {
      console.error(`${page.route}: ${moment}`, error)
    }
  })
}

/** Tells the pages that are no longer in sight, and the one that has come into sight. */
export function tellSight() {
  const seen = isForeground ? topPage() : undefined
  for (const page of stack.value) {
    if (page === seen || !page.isShown) continue
    page.isShown = false
    fire(page, 'hide')
  }
  if (!seen?.isMade || seen.isShown) return
  seen.isShown = true
  fire(seen, 'show')
}

export function setForeground(is: boolean) {
  isForeground = is
  tellSight()
}

/** For what has just come to a button that spends or deletes it. */
export function letRead() {
  isUnread.value = true
  clearTimeout(readTimer)
  readTimer = setTimeout(() => (isUnread.value = false), TIME_TO_READ)
}

/** For whatever puts something else under the finger: for a moment no tap counts. */
export function refuseTaps() {
  letRead()
  isRefusingTaps.value = true
  clearTimeout(refusalTimer)
  refusalTimer = setTimeout(() => (isRefusingTaps.value = false), REFUSED_AFTER_MOVE)
}

/** A second click may already be on its way when the first one moves the pages. */
export function refuseWhileMoving(event: Event) {
  if (!isRefusingTaps.value) return
  event.stopPropagation()
  event.preventDefault()
}

/** In milliseconds and px: two taps as close as this were one double tap. */
const ONE_TAP = 700
const ONE_SPOT = 20

interface Tap {
  time: number
  x: number
  y: number
  control: Element
  /** Of a button, which may turn into another one where it stands. */
  words?: string | null
}
let lastTap: Tap | undefined

function controlOf(met: Element) {
  // the rows of a wheel move below the finger, and a label's tap goes on to its field
  const control = met.closest('button, a, label, article, .van-picker-column') ?? met
  return (control instanceof HTMLLabelElement && control.control) || control
}
const wordsOf = (control: Element) => (control instanceof HTMLButtonElement ? control.textContent : undefined)

/** Whether it has gone, moved away or become something else since it was tapped. */
function hasChanged({ x, y, control, words }: Tap) {
  const there = document.elementFromPoint(x, y)
  return !there || controlOf(there) !== control || wordsOf(control) !== words
}

/** What is ticked on a page, or chosen there without a tick to be seen, goes with it. */
const CHOSEN = 'input:checked, [data-chosen]'

/** Whoever leaves several pages taps one arrow after the other. All that was typed or chosen takes a tap of its own. */
const leadsFurtherBack = (first: Element, arrow: Element) =>
  [first, arrow].every((control) => control.matches("[aria-label='返回']")) &&
  !topPage()?.forms &&
  !arrow.closest('.page')?.querySelector(CHOSEN)

/**
 * A second tap on the same spot that meets something else was meant for what the first one has moved or closed there. The
 * same control takes every tap. Keys and programs click without `detail`, and mean what they click.
 */
export function refuseSecondTap(event: MouseEvent) {
  if (!event.detail) return
  const { timeStamp: time, clientX: x, clientY: y } = event
  const control = controlOf(event.target as Element)
  const words = wordsOf(control)
  const last = lastTap
  const isSecond = last && time - last.time < ONE_TAP && Math.hypot(x - last.x, y - last.y) < ONE_SPOT
  const isSame = control === last?.control && words === last.words
  if (isSecond && !isSame && hasChanged(last) && !leadsFurtherBack(last.control, control)) {
    event.stopImmediatePropagation()
    event.preventDefault()
    // whoever taps on while a page takes no taps has not met anything yet
  } else if (!isRefusingTaps.value && !control.matches('.page')) lastTap = { time, x, y, control, words }
}

/** Whether the last move is seen: it laid a page over the others or took one off them. */
export let slides = false

/** Puts other pages in place of those on the stack, and tells everybody concerned. */
export function change(pages: PageOnStack[], isDrawn = false) {
  const before = stack.value
  const top = pages.at(-1)
  const [fewer, more] = pages.length < before.length ? [pages, before] : [before, pages]
  slides = !isDrawn && fewer.length > 0 && fewer.every((page, place) => page === more[place])
  if (top !== before.at(-1)) refuseTaps()
  stack.value = pages
  // a page taken off before it was drawn never mounts
  for (const page of before) if (!page.isMade && !pages.includes(page)) page.settle(undefined)
  const isCovering = pages.some((page) => page !== top && page.isShown)
  if (isCovering) tellSight()
  // The page below hears `show` when the calling code and all that awaits it have finished: a picker may go back
  // first and tell its choice then.
  else void nextTick(() => setTimeout(tellSight))
  void followPages()
}
