import { loadAnew } from './history'
import { holdBackWhile } from './http'
import { toast } from './overlays'

const KEY = 'wordsAfterLoad'
const TO_READ = 1200

/**
 * Loads the app anew, so that nothing it was doing goes on; `change` gives the pages that the browser's history then has.
 * The words are read first, and still stand there for a moment afterwards. What awaits this never goes on.
 */
export async function startAnew(change?: Parameters<typeof loadAnew>[0], words = '') {
  holdBackWhile(() => true)
  if (words) {
    toast(words, { mask: true, duration: 10_000 })
    try {
      sessionStorage.setItem(KEY, words)
    } catch {
      // a full storage: they have been read once
    }
    await new Promise((resolve) => setTimeout(resolve, TO_READ))
  }
  return loadAnew(change)
}

/** Says once more what was said before the app loaded anew. */
export function goOnSaying() {
  try {
    toast(sessionStorage.getItem(KEY) ?? '')
    sessionStorage.removeItem(KEY)
  } catch {
    // a browser that keeps nothing
  }
}
