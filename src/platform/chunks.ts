import { startAnew } from './anew'
import type { Target } from './history'
import { loading, toastFrom } from './overlays'
import type { PageRow } from './pages'
import { topPage } from './stack'

/** In milliseconds. Most pages come sooner, and to mask the one below would cost them a third of their time. */
const MASKED_AFTER = 80

const failedBefore = new Set<string>()

/**
 * After a release the server no longer has the old chunks, and only the new app can open the page. A browser may also
 * remember a failure until it starts anew.
 */
async function startAgainAt(target: Target) {
  const script = document.querySelector<HTMLScriptElement>('script[type=module][src]')?.src.split('/').pop()
  if (!script) return
  try {
    const page = await (await fetch(location.pathname, { cache: 'no-store' })).text()
    if (page.includes(script) && !failedBefore.has(target.route)) return
  } catch {
    return
  }
  await startAnew((pages) => [...pages, { page: 0, ...target }])
}

/** A page's chunk, or nothing and a toast: the next tap tries again. Nobody waits for it once `overtaken` aborts. */
export async function loadChunk(row: Pick<PageRow, 'load'>, target: Target, overtaken?: AbortSignal) {
  const { route } = target
  let stopWaiting: (() => void) | undefined
  const slow = setTimeout(() => (stopWaiting = loading()), MASKED_AFTER)
  const end = new Promise<undefined>((resolve) => overtaken?.addEventListener('abort', () => resolve(undefined)))
  try {
    const chunk = await Promise.race([row.load(), end])
    if (chunk) failedBefore.delete(route)
    return chunk?.default
  } catch (error) {
    console.error(`${route} did not come`, error)
    await startAgainAt(target)
    toastFrom(topPage(), '网络异常，请重试')
    failedBefore.add(route)
  } finally {
    clearTimeout(slow)
    stopWaiting?.()
  }
}

export const whenIdle = (run: () => void) => {
  const wait = window.requestIdleCallback ?? ((later: () => void) => setTimeout(later, 200))
  wait(run)
}

/** Fetches the chunks of pages or their tabs, one after the other while nothing else goes on. */
export function fetchChunks(chunks: readonly Pick<PageRow, 'load'>[]) {
  const rows = [...chunks]
  const fetchNext = () => {
    const row = rows.shift()
    // without a network the rest would fail too; each page is fetched when it is opened
    if (row)
      row.load().then(
        () => whenIdle(fetchNext),
        () => undefined,
      )
  }
  whenIdle(fetchNext)
}
