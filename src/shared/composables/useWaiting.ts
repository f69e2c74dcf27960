import { isAskedQuietly } from '@/api/request'
import { loading } from '@/platform/overlays'
import { ownPage } from '@/platform/stack'

/** Words over the page for as long as something is on its way that the person has asked for. */
export function useWaiting(words: string) {
  const page = ownPage()
  return async <Answer>(load: () => Promise<Answer>) => {
    if (isAskedQuietly()) return load()
    const end = loading(words, page)
    try {
      return await load()
    } finally {
      end()
    }
  }
}
