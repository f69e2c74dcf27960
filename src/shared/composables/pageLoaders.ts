import { getCurrentScope, hasInjectionContext, inject, onScopeDispose, watch, type WatchSource } from 'vue'
import { type Ask, shownWhile } from '@/api/request'
import { pageKey, stack, topPage, type PageOnStack } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'

interface Loader {
  hasFailed: () => boolean
  load: () => Promise<unknown>
  /** Asks once more for what is shown: that stays meanwhile, and without a word when nothing comes. */
  reloadQuietly?: () => Promise<unknown>
  /** When it last asked by itself, on the clock of `performance`. */
  askedAt?: () => number
}

const loaders = new WeakMap<PageOnStack, Set<Loader>>()
const forms = new WeakMap<PageOnStack, Set<symbol>>()

function joinPage<One>(all: WeakMap<PageOnStack, Set<One>>, one: One) {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const others = (page && all.get(page)) ?? new Set<One>()
  if (page) all.set(page, others)
  others.add(one)
  if (getCurrentScope()) onScopeDispose(() => others.delete(one))
  return others
}

/** For loaders: over another page, a refusal of theirs would seem to speak of that one. */
export function askFromPage() {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const isInFront = () => !page || !topPage() || topPage() === page
  return <T>(load: (ask: Ask) => T) => shownWhile(isInFront, load)
}

/** What "重试" does: it asks again for everything on the page that did not come, wherever it was tapped. */
export function retryWithPage(own: Loader) {
  const all = joinPage(loaders, own)
  return async () => {
    await Promise.all([...all].filter((one) => one.hasFailed()).map((one) => one.load()))
  }
}

/** While the part that calls this stands there, its page is never refreshed: what was typed would go. */
export const keepTyping = () => void joinPage(forms, Symbol('form'))

async function refresh(page: PageOnStack, since = Infinity) {
  if (forms.get(page)?.size) return
  const old = [...(loaders.get(page) ?? [])].filter(({ askedAt }) => askedAt && askedAt() < since)
  await Promise.all(old.map(async (one) => one.reloadQuietly?.().catch(logMistake)))
}

const waiting = new WeakSet<PageOnStack>()
function refreshWhenShown(page: PageOnStack) {
  if (waiting.has(page)) return
  waiting.add(page)
  const since = performance.now()
  const { show } = page.hooks
  const once = () => {
    show.delete(once)
    waiting.delete(page)
    void refresh(page, since)
  }
  show.add(once)
}

/**
 * For whatever may have changed at the club without the pages having heard of it: the page in front asks again at once,
 * those below when they come to the front. Rows, ticks and place stay; forms are left alone. Ends with the one in front.
 */
export async function refreshPages() {
  for (const page of stack.value) if (!page.isShown) refreshWhenShown(page)
  await Promise.all(stack.value.filter(({ isShown }) => isShown).map((page) => refresh(page)))
}

/** For a code that members or colleagues follow elsewhere: the pages show what has come of it once it is closed. */
export const refreshWhenClosed = (isOpen: WatchSource<boolean>) => watch(isOpen, (is) => void (is || refreshPages()))
