import { shallowRef } from 'vue'
import { usePage } from '@/platform/pages'
import { pick } from '@/platform/pick'
import { useBusy } from '@/shared/composables/useBusy'
import { getDate } from '@/shared/lib/dates'
import { lastSignature } from './signatures'

export interface Signature {
  url: string
  /** The day on which this paper was signed. */
  date: string
}

export const signedToday = (url: string): Signature => ({ url, date: getDate() })

/** The signature of a staff member under a paper. `noneStored` is the toast for people who have no earlier one. */
export function useSignature(noneStored: string) {
  const page = usePage()
  const signature = shallowRef<Signature>()
  const { run } = useBusy({ writes: false })

  const takeLast = () =>
    run(async () => {
      const before = signature.value
      const url = await lastSignature()
      if (url === '' && page.isInFront()) page.toast(noneStored)
      // a signature that was written meanwhile is the newer choice
      if (url && signature.value === before) signature.value = signedToday(url)
    })

  async function write() {
    const url = await pick('SignViewBackImg', '/pages/Contract/sign', { timestamp: Date.now() })
    if (url) signature.value = signedToday(url)
  }

  return { signature, takeLast, write }
}
