import { ALREADY_SHOWN, isAskedQuietly } from '@/api/request'
import { usePage } from '@/platform/pages'

export function useErrorToast() {
  const page = usePage()
  let newest = 0
  const toastError = (error?: unknown) => page.toast((error as Error | undefined)?.message || '操作失败，请重试')
  return {
    toastError,
    /**
     * Shows the failure of a request as a toast, and throws `ALREADY_SHOWN` in its place. There is no toast when a
     * newer request has begun, when another page is in front, and when the app asked by itself.
     */
    toastingErrors<Answer>(call: Promise<Answer>): Promise<Answer> {
      const mine = ++newest
      const isUnasked = isAskedQuietly()
      return call.catch((error) => {
        if (error !== ALREADY_SHOWN && mine === newest && !isUnasked && page.isInFront()) toastError(error)
        throw ALREADY_SHOWN
      })
    },
  }
}
