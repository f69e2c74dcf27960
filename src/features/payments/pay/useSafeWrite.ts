import { computed, onScopeDispose, shallowRef } from 'vue'
import { type PaymentError, paymentImportState } from '@/api/paymentImport'
import { type StorageKey, store, stored, type StoredValues, storeSafely } from '@/platform/storage'
import { useBusy } from '@/shared/composables/useBusy'
import { toastError } from '../errorToast'

/**
 * How a write ended. 'changed': refused, since something is no longer as it was; 'open': it may or may not have been
 * booked, or cannot be booked now, and is kept to be sent again; 'failed': the next one is a new one.
 */
export type WriteEnd<Kept, Answer> = { kept: Kept } & (
  { state: 'done'; answer: Answer } | { state: 'changed' | 'open' | 'failed'; error: PaymentError }
)

interface SafeWrite<Key extends StorageKey, Answer> {
  key: () => Key
  /** What nobody needs any more once it is booked. */
  spent?: () => StorageKey
  send: (kept: StoredValues[Key]) => Promise<Answer>
  settled: (end: WriteEnd<StoredValues[Key], Answer>) => unknown
}

/** Pages that show an open write, by where it is kept: they hear how it ends when the page that sent it was left. */
const successors = new Map<StorageKey, (end: never) => unknown>()

/** Keeps a write on the phone before it leaves, and sends it again unchanged until its outcome is known. */
export function useSafeWrite<Key extends StorageKey, Answer>({ key, spent, send, settled }: SafeWrite<Key, Answer>) {
  const { isBusy, run } = useBusy({ isForm: true })
  const pending = shallowRef<StoredValues[Key]>()

  /** Worked out once for each write: when it ends, the phone may be another operator's. */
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
      // it never leaves, so nothing of it may be found later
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
    /** Sent, and its outcome is not known. */
    pending: computed(() => pending.value),
    /** Takes up what an earlier visit has left open. */
    resume() {
      successors.set(locate().own, hear)
      return (pending.value = stored(places.own))
    },
    /** For an open one that turns out to have been booked. */
    forgetBooked,
    /** `build` makes a new write, unless one is open; what it throws is shown. */
    submit: (build: () => StoredValues[Key]) =>
      paymentImportState.readOnly ? undefined : run(() => attempt(build), { noAnswer: null }),
  }
}
