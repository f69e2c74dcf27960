import { computed, onScopeDispose, shallowRef } from 'vue'
import { type PaymentError, paymentImportState } from '@/api/paymentImport'
import { type StorageKey, store, stored, type StoredValues, storeSafely } from '@/platform/storage'
import { useBusy } from '@/shared/composables/useBusy'
import { useErrorToast } from '../errorToast'

/**
 * How a write ended. 'changed': refused, because an order has changed; 'open': it may have been booked or cannot be
 * booked now, and is kept to be sent again; 'failed': it was not booked, and the next try is a new write.
 */
export type WriteEnd<Kept, Answer> = { kept: Kept } & (
  { state: 'done'; answer: Answer } | { state: 'changed' | 'open' | 'failed'; error: PaymentError }
)

interface SafeWrite<Key extends StorageKey, Answer> {
  key: () => Key
  /** Another storage key, whose value is no longer needed once the write has been booked. */
  spent?: () => StorageKey
  send: (kept: StoredValues[Key]) => Promise<Answer>
  settled: (end: WriteEnd<StoredValues[Key], Answer>) => unknown
}

/** Open pages by the storage key of the write that they show. They learn how it ends if its own page has been left. */
const successors = new Map<StorageKey, (end: never) => unknown>()

/** Stores a write on the phone before sending it, and sends it again unchanged until its outcome is known. */
export function useSafeWrite<Key extends StorageKey, Answer>({ key, spent, send, settled }: SafeWrite<Key, Answer>) {
  const { isBusy, run } = useBusy({ isForm: true })
  const { toastError } = useErrorToast()
  const pending = shallowRef<StoredValues[Key]>()

  /** The storage keys of this write. They are kept, since somebody else may have signed in when it ends. */
  let places: { own: Key; spent?: StorageKey }
  const locate = () => (places = { own: key(), spent: spent?.() })

  let isLeft = false
  const tell = (end: WriteEnd<StoredValues[Key], Answer>) =>
    ((isLeft && successors.get(places.own)) || settled)(end as never)
  function hear(end: WriteEnd<StoredValues[Key], Answer>) {
    pending.value = end.state === 'open' ? end.kept : undefined
    return settled(end)
  }
  onScopeDispose(() => {
    isLeft = true
    for (const [key, one] of successors) if (one === hear) successors.delete(key)
  })

  function forget() {
    store(places.own, undefined)
    pending.value = undefined
  }
  function forgetBooked() {
    forget()
    if (places.spent) store(places.spent, undefined)
  }

  async function attempt(build: () => StoredValues[Key]) {
    const isRetry = pending.value !== undefined
    let kept: StoredValues[Key]
    try {
      kept = pending.value ?? build()
      if (!isRetry) locate()
    } catch (error) {
      return toastError(error)
    }
    try {
      await storeSafely(places.own, kept)
    } catch (error) {
      // it is not sent, so it must not be found later as an open write
      if (!isRetry) forget()
      return toastError(error)
    }
    let answer: Answer
    try {
      answer = await send(kept)
    } catch (reason) {
      const error = reason as PaymentError
      const isChanged = error.code === 409 || error.code === 400
      const isOpen = error.code === 423 || (!isChanged && (error.unknown || isRetry))
      if (isOpen) pending.value = kept
      else forget()
      return tell({ state: isOpen ? 'open' : isChanged ? 'changed' : 'failed', error, kept })
    }
    forgetBooked()
    return tell({ state: 'done', answer, kept })
  }

  return {
    isBusy,
    /** The write whose outcome is not known, if there is one. */
    pending: computed(() => pending.value),
    /** Returns the write that an earlier visit has left open, if there is one. */
    resume() {
      successors.set(locate().own, hear)
      return (pending.value = stored(places.own))
    },
    /** For an open write that turns out to have been booked. */
    forgetBooked,
    /** Sends the open write again; without one, `build` makes a new one. Its errors are shown. */
    submit: (build: () => StoredValues[Key]) =>
      paymentImportState.readOnly ? undefined : run(() => attempt(build), { noAnswer: null }),
  }
}
