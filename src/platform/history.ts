import { queryText } from './http'

// The browser's entries follow the stack's pages, and outlive them when the app is loaded anew. In brackets stands what
// only the forward button leads to; it opens those pages afresh.
//
//   move           stack                  entries 0, 1, 2            bottom  current
//   open settings  home, settings         home, settings             0       1
//   open about     home, settings, about  home, settings, about      0       2
//   back           home, settings         home, settings, (about)    0       1
//   reload         settings               home, settings, (about)    1       1
//   back           home                   home, (settings), (about)  0       0
//   open a popup   home                   home, SPARE                0       1

/** What the browser keeps beside one of its entries: enough to open the page again when it has gone. */
export interface Place {
  page: number
  /** The entry's number in the browser, counted over reloads. */
  at: number
  route: string
  query: Record<string, string>
  /** Opened by an address that anybody may have written, not by the app itself. */
  isLink?: boolean
  /** Whose page it is: an id, or empty for nobody who has signed in. */
  person?: string
}
export type Target = Omit<Place, 'page' | 'at'>

const LONGEST_ADDRESS = 300
/** A browser keeps some fifty entries, and never answers a move to one that it has dropped. */
const LONGEST_MOVE = 1000

/** No page: an entry above the only one. At its lowest entry a browser leaves the app by the back key and asks nobody. */
const SPARE = -1

let pagesNow: () => Omit<Place, 'at'>[] = () => []
let needsSpare = () => false
/** Page ids of the browser's entries, by number, as far as this load of the app has written them. */
const entries: number[] = []
/** The lowest page's entry; those below it come from an earlier load. */
let bottom = 0
let current = 0
let shownAddress = ''
let arrived: (() => void) | undefined
let isFollowing = false
let whenFollowed = () => {}

const statePlace = (state: unknown) =>
  typeof state === 'object' && state && 'at' in state ? (state as Place) : undefined

/** How many pages an earlier load has left below the stack. */
export const pagesBelow = () => bottom

/** The stack takes the place of what an earlier load has left from this entry on: nobody goes back to that. */
export const beginAt = (at: number) => void (bottom = Math.min(bottom, at))

function placesNow() {
  const pages = pagesNow()
  const isSpared = pages.length === 1 && !bottom && needsSpare()
  return isSpared ? [...pages, { ...pages[0], page: SPARE }] : pages
}

/** "#/pages/a/b?x=1" as a route and its query. */
function readAddress(hash = location.hash): Target {
  const text = hash.replace(/^#/, '')
  const [route] = text.split('?', 1)
  const search = new URLSearchParams(text.slice(route.length + 1))
  return { route, query: Object.fromEntries(search), isLink: true }
}

/** "route?key=value&…" as others write it: the values are taken as they stand. */
export function readTarget(target: string) {
  const [route] = target.split('?', 1)
  const query: Place['query'] = {}
  for (const pair of target.slice(route.length + 1).split('&')) {
    const [key] = pair.split('=', 1)
    if (pair) query[key] = pair.slice(key.length + 1)
  }
  return { route, query }
}

function address({ route, query }: Target) {
  const search = queryText(query)
  return `#${route}${search && search.length <= LONGEST_ADDRESS ? `?${search}` : ''}`
}

/** What the app has left for itself when it loaded anew. */
export function takeLeft<Left extends object>() {
  const { left, ...place } = (history.state ?? {}) as { left?: Left }
  if (left) history.replaceState(place, '')
  return left
}

/**
 * Where the app was opened or reloaded: an address, or the entry of a page that an earlier load had. `hearsBack` tells
 * whether the back key would do something for the only page, other than to leave the app.
 */
export function startHistory(
  pages: typeof pagesNow,
  hearsBack: () => boolean,
  visit: (place: Target, page: number | undefined, depth: number, isDrawn: boolean) => void,
) {
  pagesNow = pages
  needsSpare = hearsBack
  const here = statePlace(history.state)
  current = here?.at ?? 0
  bottom = here?.page === SPARE ? 0 : current
  addEventListener('popstate', (event) => {
    const place = statePlace(event.state)
    // an address typed by hand makes an entry of its own, but the same one once more only empties its entry
    const isShownAddress = !place && location.hash === shownAddress
    if (place) current = place.at
    else {
      if (!isShownAddress) current += 1
      entries.length = current
    }
    shownAddress = location.hash
    if (arrived) arrived()
    else if (isShownAddress || place?.page === SPARE) void followPages()
    // a browser that does not say whether it has moved the screen itself may have
    else visit(place ?? readAddress(), place?.page, current - bottom, event.hasUAVisualTransition !== false)
  })
  return here ?? readAddress()
}

/** For a page that was opened by its address: the browser now has another one below it, as if the person had come from there. */
export function putBelow(place: Target) {
  const here = readAddress()
  history.replaceState({ ...place, page: 0, at: 0 }, '', address(place))
  history.pushState({ ...here, page: 0, at: 1 }, '', address(here))
  bottom = current = 1
}

/** So many entries down as a person would go; `visit` hears of it. */
export const goBelow = (count: number) => history.go(-count)

/**
 * Loads the app anew with the given pages in the browser's history; what still moves until then stays out of it. What
 * awaits it never goes on. `left` waits there for `takeLeft`, also where the browser stores nothing else.
 */
export function loadAnew(
  change: (pages: Omit<Place, 'at'>[]) => Omit<Place, 'at'>[] = (pages) => pages,
  left: object = {},
) {
  const before = pagesNow()
  const pages = change(before)
  if (before.length && !before.includes(pages[0])) beginAt(0)
  pagesNow = () => pages
  needsSpare = () => false
  whenFollowed = () => {
    isFollowing = true
    history.replaceState({ ...(history.state as Place), left }, '')
    location.reload()
  }
  void followPages()
  return new Promise<never>(() => {})
}

// history.go answers a moment later, and a push meanwhile lands in the wrong place: so one step at a time,
// until the browser's entries are the stack's pages.
export async function followPages() {
  if (isFollowing) return
  isFollowing = true
  // the person has gone below the lowest page, and another has been opened there
  if (entries[bottom] !== placesNow()[0]?.page) beginAt(current)
  for (let pages = placesNow(); pages.length; pages = placesNow()) {
    const wrong = pages.findIndex(({ page }, place) => entries[bottom + place] !== page)
    const goal = bottom + (wrong < 0 ? pages.length - 1 : wrong)
    if (wrong < 0 && current === goal) break
    // pushed from below, an entry cuts off the untrue ones above it
    const start = wrong >= 0 && current !== goal ? Math.max(goal - 1, 0) : goal
    if (current !== start) {
      const hasMoved = await new Promise<boolean>((resolve) => {
        const timer = setTimeout(resolve, LONGEST_MOVE, false)
        arrived = () => {
          clearTimeout(timer)
          resolve(true)
        }
        history.go(start - current)
      })
      arrived = undefined
      if (!hasMoved) {
        bottom = current
        entries.length = current + 1
      }
      continue
    }
    const place: Place = { ...pages[wrong], at: goal }
    if (start < goal) {
      history.pushState(place, '', address(place))
      entries.length = goal
    } else {
      history.replaceState(place, '', address(place))
      // it was that of the page before
      if (entries[goal + 1] === SPARE) entries.length = goal
    }
    entries[goal] = place.page
    current = goal
    shownAddress = location.hash
  }
  isFollowing = false
  whenFollowed()
}
