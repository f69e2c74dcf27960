import { onScopeDispose } from 'vue'
import { ALREADY_SHOWN, isAskedQuietly } from '@/api/request'
import { toast } from '@/platform/overlays'

export const toastError = (error?: unknown) => toast((error as Error | undefined)?.message || '操作失败，请重试')

/**
 * For loaders: what went wrong becomes a toast and `ALREADY_SHOWN`. There is none for what was asked before the newest
 * call, nor once the page has gone, nor where nobody has asked.
 */
export function useErrorToast() {
  let newest = 0
  onScopeDispose(() => newest++)
  return <Answer>(call: Promise<Answer>, isUnasked = isAskedQuietly()): Promise<Answer> => {
    const mine = ++newest
    return call.catch((error) => {
      if (error !== ALREADY_SHOWN && mine === newest && !isUnasked) toastError(error)
      throw ALREADY_SHOWN
    })
  }
}
