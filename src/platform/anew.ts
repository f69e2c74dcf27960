import { loadAnew, takeLeft } from './history'
import { holdBackWhile } from './http'
import { toastFrom } from './overlays'
import { topPage } from './stack'
import { unsaved } from './storage'

interface Left {
  words: string
  unsaved: [key: string, text: string][]
}
const TO_READ = 1200

/** What is said in a tab behind another one is read by nobody. */
export const isInSight = () => document.visibilityState === 'visible'

let isLeaving = false

/**
 * Loads the app anew, so that nothing it was doing goes on; `change` gives the pages that the browser's history then has.
 * The words are read first, and still stand there for a moment afterwards. What awaits this never goes on.
 */
export async function startAnew(change?: Parameters<typeof loadAnew>[0], words = '') {
  if (isLeaving) return new Promise<never>(() => {})
  isLeaving = true
  holdBackWhile(() => true)
  if (words) {
    toastFrom(topPage(), words, { mask: true, duration: 10_000 })
    await new Promise((resolve) => setTimeout(resolve, TO_READ))
  }
  return loadAnew(change, { words, unsaved: [...unsaved] } satisfies Left)
}

/** Takes up what was said, and what no storage would keep, before the app loaded anew. */
export function goOn() {
  const left = takeLeft<Left>()
  for (const [key, text] of left?.unsaved ?? []) unsaved.set(key, text)
  toastFrom(topPage(), left?.words ?? '')
}
