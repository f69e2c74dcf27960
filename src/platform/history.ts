/** What the browser keeps beside one of its entries: enough to open the page again when it has gone. */
export interface Place {
  page: number
  /** The entry's number in the browser, counted over reloads. */
  at: number
  route: string
  query: Record<string, string>
}

const LONGEST_ADDRESS = 300

let pagesNow: () => Omit<Place, 'at'>[] = () => []
/** Page ids of the browser's entries from `base` on; entries below it come from an earlier load. */
let entries: number[] = []
let base = 0
let current = 0
let arrived: (() => void) | undefined
let isFollowing = false

const statePlace = (state: unknown) =>
  typeof state === 'object' && state && 'at' in state ? (state as Place) : undefined

export const hasEntryBelow = () => base > 0

/** "#/pages/a/b?x=1" as a route and its query. */
export function readAddress(hash = location.hash): { route: string; query: Record<string, string> } {
  const text = hash.replace(/^#/, '')
  const cut = text.indexOf('?')
  if (cut < 0) return { route: text, query: {} }
  return { route: text.slice(0, cut), query: Object.fromEntries(new URLSearchParams(text.slice(cut + 1))) }
}

function address({ route, query }: Omit<Place, 'at'>) {
  const pairs = Object.entries(query).map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
  const search = pairs.join('&')
  return `#${route}${search && search.length <= LONGEST_ADDRESS ? `?${search}` : ''}`
}

/** Where the app was opened or reloaded: an address, or the entry of a page that an earlier load had. */
export function startHistory(
  pages: typeof pagesNow,
  visit: (place: Omit<Place, 'page' | 'at'>, page: number | undefined, depth: number) => void,
) {
  pagesNow = pages
  const here = statePlace(history.state)
  base = here?.at ?? 0
  entries = [-1]
  current = 0
  addEventListener('popstate', (event) => {
    const place = statePlace(event.state)
    if (place) current = place.at - base
    else {
      // an address typed by hand makes an entry of its own
      current += 1
      entries.length = current
      entries.push(-1)
    }
    if (arrived) return arrived()
    if (current < 0) {
      base += current
      current = 0
      entries = [-1]
    }
    visit(place ?? readAddress(), place?.page, current)
  })
  return here ?? readAddress()
}

/** One entry down as a person would go; `visit` hears of it. */
export const goBelow = () => history.back()

// history.go answers a moment later, and a push meanwhile lands in the wrong place: so one step at a time,
// until the browser's entries are the stack's pages.
export async function followPages() {
  if (isFollowing) return
  isFollowing = true
  for (;;) {
    const pages = pagesNow()
    let same = 0
    while (same < pages.length && same <= current && entries[same] === pages[same].page) same++
    const goal = Math.min(same, pages.length - 1)
    if (goal < 0 || (same === pages.length && current === goal)) break
    if (current > goal) {
      await new Promise<void>((resolve) => {
        arrived = resolve
        history.go(goal - current)
      })
      arrived = undefined
      continue
    }
    const place: Place = { ...pages[goal], at: base + goal }
    if (goal > current) {
      history.pushState(place, '', address(place))
      entries.length = goal
    } else history.replaceState(place, '', address(place))
    entries[goal] = place.page
    current = goal
  }
  isFollowing = false
}
