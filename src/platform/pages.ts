import { getCurrentScope, inject, onScopeDispose, shallowRef, watch, type Component } from 'vue'
import { loadChunk } from './chunks'
import { onBackground, onForeground } from './device'
import { emit, type EventName, type News } from './events'
import { beginAt, followPages, goBelow, pagesBelow, putBelow, readTarget, startHistory, type Target } from './history'
import { closeAllLayers, closeTopLayer, layers } from './layers'
import {
  askFrom,
  dismissQuestion,
  endOldToast,
  heedTap,
  isMasked,
  loading,
  questionInFront,
  type Question,
  type Saying,
  toastAndWaitFrom,
  toastFrom,
} from './overlays'
import {
  change,
  isGone,
  makePage,
  pageKey,
  refuseSecondTap,
  refuseTaps,
  setForeground,
  stack,
  topPage,
  type Moment,
  type Moments,
  type PageOnStack,
} from './stack'

/**
 * Every page's address and the keys of its query. The feature that owns a page declares it here by merging. Both stay as
 * they have always been, for whoever keeps a link: also where no page opens the address or reads the key.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Routes {}
export type Route = keyof Routes & string

/** A row of the page registry. */
export interface PageRow {
  title: string
  load: () => Promise<{ default: Component }>
  /** Pulling the page down past its top asks it to load again. */
  pullDown?: true
  /** The bar that the container draws, with the title or a text of its own. */
  nativeBar?: true | string
  swipeBack?: false
  /** Takes the whole screen where the others keep to one column. */
  isWide?: true
  /** The row of buttons above the phone's keyboard. */
  keyboardBar?: false
  /** Going back from here leaves the app. */
  quitOnBack?: true
  needsNoLogin?: true
}

export type Query = Record<string, string>
/** For a page that reads no query, and for one whose keys are still to be written down. */
export type NoQuery = Record<never, string>
export type AnyQuery = Partial<Record<string, string>>
type Written<Q> = { [K in keyof Q]: Q[K] | number | boolean | (undefined extends Q[K] ? null : never) }
/** `{}` would take any query, so a route without keys takes none. */
export type QueryOf<R extends Route> = [keyof Routes[R]] extends [never]
  ? []
  : Partial<Routes[R]> extends Routes[R]
    ? [query?: Written<Routes[R]>]
    : [query: Written<Routes[R]>]

/** What a page is opened with. It hears `tell` as soon as it listens. */
export type Opening<R extends Route, N extends EventName> = QueryOf<R> | [query: QueryOf<R>[0], tell: News<N>]

interface Setup {
  pages: Record<string, PageRow>
  entry: Route
  home: Route
  isSignedIn: () => boolean
  /** The id of whoever is signed in, or nothing. */
  person: () => string
  leaveApp: () => void
}
let setup: Setup

/** The opening that is under way, and how to end it. */
const opening = shallowRef<AbortController>()
/** The last relaunch, while it is under way, and how to end it: nothing but a newer one overtakes it. */
let relaunching: AbortController | undefined
/** The move that the browser is about to report is the app's own: no popup or form may take it for the back key. */
let isUnasked = false
/** Called when the browser has reported a move. */
let visited: (() => void) | undefined

const isRegistered = (route: string): route is Route => Object.hasOwn(setup.pages, route)

type Placing = (page: PageOnStack) => PageOnStack[] | undefined

/** Ends when the page that was asked for last has been made, or does not come. */
let arrival: Promise<unknown> | undefined

/** For whatever opens a page without a tap: `open` does nothing while another page is on its way. */
export async function pagesArrived() {
  for (let seen: typeof arrival; seen !== arrival;) await (seen = arrival)
}

function arrive(...page: Parameters<typeof bring>) {
  endOldToast()
  return (arrival = bring(...page))
}

/** Loads a page's chunk and puts the page where `place` says, or nowhere when that place has gone meanwhile. */
async function bring(
  route: Route,
  query: Query,
  overtaken: AbortSignal | undefined,
  place: Placing,
  { isDrawn = false, isLink = false } = {},
) {
  const row = setup.pages[route]
  if (!row.needsNoLogin && !setup.isSignedIn()) return relaunch(setup.entry as never)
  const component = await loadChunk(row, { route, query, isLink }, overtaken)
  if (!component || overtaken?.aborted) return undefined
  const { page, made } = makePage(route, query, row, component, isLink)
  const pages = place(page)
  if (!pages) return undefined
  change(pages, isDrawn)
  return made
}

function written(query: object | undefined): Query {
  const pairs = Object.entries(query ?? {}).filter(([, value]) => value !== undefined && value !== null)
  return Object.fromEntries(pairs.map(([key, value]) => [key, String(value)]))
}

/** True when there was one to stop. */
function stopOpening() {
  const stopped = opening.value
  opening.value = undefined
  stopped?.abort()
  return stopped !== undefined
}

/** `depth` is where a move in the browser's history leads, which the browser may have drawn itself. */
async function openWith(route: Route, query: Query, { depth, isLink }: { depth?: number; isLink?: boolean } = {}) {
  if (opening.value) return undefined
  const mine = (opening.value = new AbortController())
  const place = (page: PageOnStack) => {
    // the guard ends with the page on the stack: a page may open another while it is being made
    opening.value = undefined
    return [...stack.value.slice(0, depth), page]
  }
  try {
    return await arrive(route, query, mine.signal, place, { isDrawn: depth !== undefined, isLink })
  } finally {
    if (opening.value === mine) opening.value = undefined
  }
}

/** A page that did not come is told nothing. */
async function telling<N extends EventName>(opened: Promise<PageOnStack | undefined>, tell?: News<N>) {
  const page = await opened
  if (page && tell) emit(...tell)
  return page
}

/** Opens a page on top. Nothing happens while another is being opened. */
export const open = <R extends Route, N extends EventName = never>(route: R, ...[query, tell]: Opening<R, N>) =>
  telling(openWith(route, written(query)), tell)

/** Opens a page as the only one, whatever is under way. */
export const relaunch = <R extends Route>(route: R, ...[query]: QueryOf<R>) => relaunchWith(route, written(query))

async function relaunchWith(route: Route, query: Query, isLink?: boolean): Promise<PageOnStack | undefined> {
  relaunching?.abort()
  const mine = (relaunching = new AbortController())
  stopOpening()
  closeAllLayers()
  try {
    const place = (page: PageOnStack) => {
      stopOpening()
      relaunching = undefined
      if (stack.value.length) beginAt(0)
      return [page]
    }
    return await arrive(route, query, mine.signal, place, { isLink })
  } finally {
    if (relaunching === mine) relaunching = undefined
  }
}

const shownOrGone = ({ hooks: { show, unload } }: PageOnStack) =>
  new Promise<void>((resolve) => {
    const end = () => {
      for (const moment of [show, unload]) moment.delete(end)
      resolve()
    }
    for (const moment of [show, unload]) moment.add(end)
  })

/** For whatever leads on from a page: opens once that page is in front, at once or on return, and never after it has gone. */
async function openFrom(page: PageOnStack, route: Route, query: Query): Promise<PageOnStack | undefined> {
  // a busy phone hears both taps of a double tap before it masks the page
  if (opening.value && window.event?.type === 'click' && !isMasked(page)) return undefined
  while (!isGone(page)) {
    if (opening.value) await pagesArrived()
    else if (page.isShown) return openWith(route, query)
    else await shownOrGone(page)
  }
}

function readKnownTarget(target: string) {
  const { route, query } = readTarget(target)
  if (!isRegistered(route)) throw new Error(`no page at ${route}`)
  return [route, query] as const
}

/** Opens what the back end, a notice or a scanned code names. */
export const openTarget = async (target: string) => openWith(...readKnownTarget(target))

function takeOut(page: PageOnStack, count: number) {
  const place = stack.value.indexOf(page)
  if (place < 0) return
  endOldToast()
  // counted from the lowest page of all, which after a reload lies below the stack
  const below = pagesBelow()
  const last = below + place
  // that one stays, unless it is the one that leaves
  const first = Math.max(Math.min(last, 1), last - count + 1)
  const rest = stack.value.filter((_, i) => below + i < first || i > place)
  if (rest.length) {
    beginAt(first)
    return change(rest)
  }
  if (!below) {
    page.leaving = relaunch(setup.home as never)
    return
  }
  isUnasked = true
  refuseTaps()
  page.leaving = new Promise<void>((resolve) => (visited = resolve))
  goBelow(last - first + 1)
}

/** Closes pages from the top, or gives up one on its way. On the only page: what the browser has below, else home. */
export function back(count = 1) {
  const top = topPage()
  if (top && !stopOpening()) takeOut(top, count)
}

/** Of all that lies over a page, what was opened last hears of it first. */
const isTaken = (questions: PageOnStack['backQuestions'] = new Set()) =>
  [...questions].reverse().some((take) => take() === true)

/** An open question, a full-screen view, a page on its way and what the top page opened last come before the move. */
const isBackTaken = () => dismissQuestion() || closeTopLayer() || stopOpening() || isTaken(topPage()?.backQuestions)

/** Closes what lies uppermost, and never a page. */
function pressEsc({ key, isComposing }: KeyboardEvent) {
  // a keyboard that turns letters into characters gives them up by the same key
  if (key !== 'Escape' || isComposing) return
  if (!dismissQuestion() && !closeTopLayer()) isTaken(topPage()?.popups)
}

/** Whether the back key leaves the app from such a page, where no other lies below it. */
const leadsOut = (route: Route) => setup.pages[route].quitOnBack || route === setup.home || !setup.isSignedIn()
const isLast = () => stack.value.length === 1 && leadsOut(stack.value[0].route)

function leavePage() {
  if (isLast()) setup.leaveApp()
  else back()
}

/** The phone's back key or gesture. */
export function pressBack() {
  heedTap()
  if (!isBackTaken()) leavePage()
}

/** What `isBackTaken` may find. */
const hasOpened = () =>
  Boolean(questionInFront.value || layers.length || opening.value || topPage()?.backQuestions.size)

/** A page of whoever was signed in here before: its query may hold what is none of the next one's business. */
const isOthers = ({ person }: Target) => person !== undefined && person !== setup.person()

/** How many moves of the person in the browser's history the pages have yet to follow. */
let visits = 0

/** The person moved in the browser's history: `depth` pages lie below the one asked for. */
async function visit(...place: Parameters<typeof follow>) {
  if (!isUnasked) heedTap()
  visits++
  try {
    await follow(...place)
  } finally {
    visits--
    void followPages()
    visited?.()
  }
}

async function follow(place: Target, id: number | undefined, depth: number, isDrawn: boolean) {
  const { route, query, isLink } = place
  const known = stack.value.findIndex((page) => page.id === id)
  const isBack = known >= 0 || depth < stack.value.length
  const isAsked = isBack && !isUnasked
  isUnasked = false
  if (relaunching || !isRegistered(route) || (isAsked && isBackTaken())) return
  // the browser has left the entry above the only page
  if (topPage()?.id === id) return leavePage()
  if (known >= 0) {
    endOldToast()
    return change(stack.value.slice(0, known + 1), isDrawn)
  }
  stopOpening()
  if (isOthers(place)) await relaunch(setup.home as never)
  else await openWith(route, query, { depth: Math.max(depth, 0), isLink })
}

/** Opens the app at its address; the entry page stands for an address that is none. */
export async function startPages(config: Setup) {
  setup = config
  onForeground(() => setForeground(true))
  onBackground(() => setForeground(false))
  addEventListener('keydown', pressEsc)
  addEventListener('click', heedTap, true)
  document.addEventListener('click', refuseSecondTap, true)
  const place = startHistory(
    () =>
      stack.value.map(({ id, route, query, isLink }) => ({ page: id, route, query, isLink, person: setup.person() })),
    () => !isLast() || hasOpened(),
    (...place) => void visit(...place),
  )
  // during a visit the browser is ahead of the pages, and would be called back
  watch(hasOpened, () => visits || void followPages(), { flush: 'post' })
  const { route, query, isLink } = place
  const isNew = !('at' in place)
  if (isNew && isRegistered(route) && !leadsOut(route))
    putBelow({ route: setup.home, query: {}, person: setup.person() })
  if (isOthers(place)) await relaunch(setup.home as never)
  else await relaunchWith(isRegistered(route) ? route : setup.entry, query, isLink)
  if (!stack.value.length) await relaunch(setup.entry as never)
}

async function tellElsewhere(page: PageOnStack, text: string) {
  if (topPage() !== page) await askFrom(page, { text, yes: '知道了', no: null })
}

/**
 * How a page itself speaks, asks and moves, wherever it lies. Over another page its words say whose they are, and lock
 * nothing there; once it has gone it no longer asks or moves.
 */
const actionsOf = (page: PageOnStack) => ({
  /**
   * Waits while another page lies over this one, unless it only has to be read (`no: null`). Undefined when neither answer
   * was taken: it was closed by the back key or a tap beside it, or went with its page.
   */
  ask: (question: Question) => askFrom(page, question),
  isInFront: () => topPage() === page,
  /** For what the person has confirmed before: whoever has left without an answer reads in `otherwise` that it was not done. */
  async askOrTell(question: Question, otherwise: string) {
    const isWanted = await askFrom(page, question)
    if (!isWanted) void tellElsewhere(page, otherwise)
    return isWanted
  },
  toast: (text: string, saying?: Saying) => toastFrom(page, text, saying),
  /** What has been done, for as long as it takes to read it: whoever awaits this then leaves the page. */
  toastAndWait: (text: string, time?: number, owner?: string) => toastAndWaitFrom(page, text, time, owner),
  /** Masks the page, with words over it, until what it gives back is called. */
  loading: (text = '') => loading(text, page),
  /**
   * For what would cost money if it were done once more: where the page itself cannot show that it has been done, as
   * another one lies in front, it is said in words that stay until they are read.
   */
  tellElsewhere: (text: string) => tellElsewhere(page, text),
  /** For whatever follows an answer: a page that was left opens nothing, and a covered one when it is in front again. */
  open: <R extends Route, N extends EventName = never>(route: R, ...[query, tell]: Opening<R, N>) =>
    telling(openFrom(page, route, written(query)), tell),
  openTarget: async <N extends EventName = never>(target: string, tell?: News<N>) =>
    telling(openFrom(page, ...readKnownTarget(target)), tell),
  /** Opens a page as the only one, if this one is still there. */
  async relaunch<N extends Route>(...target: [route: N, ...QueryOf<N>]) {
    if (isGone(page)) return undefined
    page.hasMovedOn = true
    return relaunch(...target)
  },
  /** This page, and with `count` the ones below it. */
  back(count = 1) {
    if (!isGone(page)) page.hasMovedOn = true
    takeOut(page, count)
  },
  replace: <N extends Route>(route: N, ...[query]: QueryOf<N>) =>
    arrive(route, written(query), undefined, (next) => {
      if (isGone(page)) return undefined
      page.hasMovedOn = true
      return stack.value.map((one) => (one === page ? next : one))
    }),
})

/** The page in front at this moment, for what a tap on any page can start. */
export const pageInFront = () => actionsOf(topPage()!)

/** The page that a part stands in, to be called in its setup. */
export function usePage<R extends Route = Route>() {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage outside a page')
  const until = <T>(all: Set<T>, one: T) => {
    all.add(one)
    const stop = () => void all.delete(one)
    if (getCurrentScope()) onScopeDispose(stop)
    return stop
  }
  return {
    /** Every value is text, and any key may be missing. */
    query: page.query as { readonly [K in keyof Routes[R]]?: string },
    /** Somebody else may have written that query: a figure in it is no fact. A reload changes nothing about it. */
    isLink: page.isLink,
    route: page.route,
    row: page.row,
    /** Whom it is about, for words that are read over another page. Without a name they begin with the page's title. */
    belongsTo: (owner: () => string | undefined) => void (page.owner = owner),
    on: <M extends Moment>(moment: M, run: (...args: Moments[M]) => unknown) => until(page.hooks[moment], run),
    /** Answers true when the page keeps the back key for itself. */
    onSystemBack: (take: () => boolean | void) => until(page.backQuestions, take),
    /** For a popup that lies over the page: answers true when it takes the back key. A keyboard's Esc closes it too. */
    onPopupBack(take: () => boolean | void) {
      const stops = [page.backQuestions, page.popups].map((all) => until(all, take))
      return () => stops.forEach((stop) => stop())
    },
    scrollTo: (top: number, isSmooth = true) => page.scrollTo(top, isSmooth),
    keepSwipeBack: () => void (page.canSwipeBack = false),
    /** No page lies below or above. */
    isAlone: () => stack.value.length === 1,
    ...actionsOf(page),
  }
}
