import { getCurrentScope, onScopeDispose, watch, type WatchSource } from 'vue'
import { shownWhile, type Voice } from '@/api/request'
import { endOldToast } from '@/platform/overlays'
import { ownPage, stack, topPage, type PageOnStack } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'

/** A part of a page that shows what it has asked the club for: a list, a record, a figure. */
interface Loader {
  hasFailed: () => boolean
  load: () => Promise<unknown>
  /** Asks once more: what is shown stays meanwhile, and also if that fails. */
  reloadQuietly?: () => Promise<unknown>
  /** When it last asked by itself, on the clock of `performance`. */
  askedAt?: () => number
}

const loadersOf = new WeakMap<PageOnStack, Set<Loader>>()

/** Gives what a loader asks through: a refusal is then shown only over its own page, since over another one it would seem to speak of that. */
export function useOwnRefusals() {
  const page = ownPage()
  const isInFront = () => !page || !topPage() || topPage() === page
  return <T>(load: (voice: Voice) => T) => shownWhile(isInFront, load)
}

/** Registers a loader with its page. Gives back what "重试" does: it loads everything on the page that did not come. */
export function registerLoader(own: Loader) {
  const page = ownPage()
  const loaders = (page && loadersOf.get(page)) ?? new Set<Loader>()
  if (page) loadersOf.set(page, loaders)
  loaders.add(own)
  if (getCurrentScope()) onScopeDispose(() => loaders.delete(own))
  return async () => {
    endOldToast()
    await Promise.all([...loaders].filter((one) => one.hasFailed()).map((one) => one.load()))
  }
}

/** Asks again for what the page last asked for before `moment`. A page with a form stays as it is: what was typed would go. */
async function refresh(page: PageOnStack, moment = Infinity) {
  if (page.forms) return
  const old = [...(loadersOf.get(page) ?? [])].filter(({ askedAt }) => askedAt && askedAt() < moment)
  await Promise.all(old.map(async (one) => one.reloadQuietly?.().catch(logMistake)))
}

const toRefresh = new WeakSet<PageOnStack>()
function refreshWhenShown(page: PageOnStack) {
  if (toRefresh.has(page)) return
  toRefresh.add(page)
  const moment = performance.now()
  const { show } = page.hooks
  const refreshNow = () => {
    show.delete(refreshNow)
    toRefresh.delete(page)
    void refresh(page, moment)
  }
  show.add(refreshNow)
}

/**
 * For whatever may have changed at the club without the pages having heard of it: the page in front asks again at once,
 * those below when they come to the front. Rows, ticks and place stay. Ends when the page in front has its answers.
 */
export async function refreshPages() {
  for (const page of stack.value) if (!page.isShown) refreshWhenShown(page)
  await Promise.all(stack.value.filter(({ isShown }) => isShown).map((page) => refresh(page)))
}

/** For a code that members or colleagues follow elsewhere: the pages show what has come of it once it is closed. */
export const refreshWhenClosed = (isOpen: WatchSource<boolean>) => watch(isOpen, (is) => void (is || refreshPages()))
