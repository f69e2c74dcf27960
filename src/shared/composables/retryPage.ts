import { getCurrentScope, hasInjectionContext, inject, onScopeDispose } from 'vue'
import { pageKey, type PageOnStack } from '@/platform/stack'

interface Loader {
  hasFailed: () => boolean
  load: () => Promise<unknown>
}

const loaders = new WeakMap<PageOnStack, Set<Loader>>()

/** What "重试" does: it asks again for everything on the page that did not come, wherever it was tapped. */
export function retryWithPage(own: Loader) {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const all = (page && loaders.get(page)) ?? new Set()
  if (page) loaders.set(page, all)
  all.add(own)
  if (getCurrentScope()) onScopeDispose(() => all.delete(own))
  return async () => {
    await Promise.all([...all].filter((one) => one.hasFailed()).map((one) => one.load()))
  }
}
