import { loadAnew } from './history'
import { toast } from './overlays'

const KEY = 'wordsAfterLoad'

/**
 * Loads the app anew, so that nothing it was doing goes on; `change` gives the pages that the browser's history then has.
 * The words stand on the screen until it has loaded, and for a moment after it.
 */
export function startAnew(change?: Parameters<typeof loadAnew>[0], words = '') {
  toast(words, { mask: true, duration: 10_000 })
  try {
    sessionStorage.setItem(KEY, words)
  } catch {
    // a full storage takes only the words
  }
  return loadAnew(change)
}

/** Says what was being said when the app loaded anew. */
export function goOnSaying() {
  try {
    toast(sessionStorage.getItem(KEY) ?? '')
    sessionStorage.removeItem(KEY)
  } catch {
    // a browser that keeps nothing
  }
}
