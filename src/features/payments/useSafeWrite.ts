import { computed, shallowRef } from 'vue'
import { type PaymentError, paymentImportState } from '@/api/paymentImport'
import { storageSafe, type StorageKey, store, stored, type StoredValues } from '@/platform/storage'
import { useBusy } from '@/shared/composables/useBusy'
import { report } from './payment'

/**
 * How a write ended. 'changed': refused, since something is no longer as it was; 'open': it may or may not have been
 * booked, or cannot be booked now, and is kept to be sent again; 'failed': the next one is a new one.
 */
export type WriteEnd<Answer> =
  { state: 'done'; answer: Answer } | { state: 'changed' | 'open' | 'failed'; error: PaymentError }

interface SafeWrite<Key extends StorageKey, Answer> {
  key: () => Key
  send: (kept: StoredValues[Key]) => Promise<Answer>
  settled: (end: WriteEnd<Answer>) => unknown
}

/** Keeps a write on the phone before it leaves, and sends it again unchanged until its outcome is known. */
export function useSafeWrite<Key extends StorageKey, Answer>({ key, send, settled }: SafeWrite<Key, Answer>) {
  const { isBusy, run } = useBusy({ isForm: true })
  const pending = shallowRef<StoredValues[Key]>()

  async function attempt(build: () => StoredValues[Key]) {
    const isRetry = pending.value !== undefined
    let kept: StoredValues[Key]
    let place: Key
    try {
      kept = pending.value ?? build()
      place = key()
      store(place, kept)
      await storageSafe()
    } catch (error) {
      return report(error)
    }
    const forget = () => {
      store(place, undefined)
      pending.value = undefined
    }
    let answer: Answer
    try {
      answer = await send(kept)
    } catch (reason) {
      const error = reason as PaymentError
      const isOpen = error.code === 423 || (error.code !== 409 && error.code !== 400 && (error.unknown || isRetry))
      if (isOpen) pending.value = kept
      else forget()
      const isChanged = error.code === 409 || error.code === 400
      return settled({ state: isOpen ? 'open' : isChanged ? 'changed' : 'failed', error })
    }
    forget()
    return settled({ state: 'done', answer })
  }

  return {
    isBusy,
    /** Sent, and its outcome is not known. */
    pending: computed(() => pending.value),
    /** Nothing in it can be changed. */
    isLocked: computed(() => isBusy.value || pending.value !== undefined || paymentImportState.readOnly),
    /** Takes up what an earlier visit has left open. */
    resume: () => (pending.value = stored(key())),
    forget: () => {
      store(key(), undefined)
      pending.value = undefined
    },
    /** `build` makes a new write, unless one is open; what it throws is shown. */
    submit: (build: () => StoredValues[Key]) =>
      paymentImportState.readOnly ? undefined : run(() => attempt(build), { noAnswer: null }),
  }
}
