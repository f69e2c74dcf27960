import { computed, onScopeDispose, shallowRef } from 'vue'
import { type PaymentError, paymentImportState } from '@/api/paymentImport'
import type { Question } from '@/platform/overlays'
import { type StorageKey, store, stored, type StoredValues, storeSafely } from '@/platform/storage'
import { useBusy } from '@/shared/composables/useBusy'
import { useErrorToast } from '../errorToast'
import type { storageKey } from '../storageKey'

/**
 * How a write ended. 'changed': refused, because an order has changed; 'open': it may have been booked or cannot be
 * booked now, and is kept to be sent again; 'failed': it was not booked, and the next try is a new write.
 */
export type WriteEnd<Kept, Answer> = { kept: Kept } & (
  { state: 'done'; answer: Answer } | { state: 'changed' | 'open' | 'failed'; error: PaymentError }
)

type Place = ReturnType<typeof storageKey<'singlePending' | 'batchPending'>>

interface SafeWrite<Key extends Place, Answer> {
  key: () => Key
  /** Another storage key, whose value is no longer needed once the write has been booked. */
  spent?: () => StorageKey
  send: (kept: StoredValues[Key]) => Promise<Answer>
  settled: (end: WriteEnd<StoredValues[Key], Answer>) => unknown
}

/** What a write is known by: the next one is kept in the same place. */
const requestOf = (kept?: StoredValues[Place]) => (kept && 'payload' in kept ? kept.payload : kept)?.requestId

/** Writes that were sent more than once: where one request fails, another one may have been booked. */
const resent = new Set<unknown>()

/** Open pages with the write that each shows as open. They learn how it ends if the page that sent it has been left. */
const pages = new Set<{ pending: { readonly value?: StoredValues[Place] }; hear: (end: never) => unknown }>()

/** Stores a write on the phone before sending it, and sends it again unchanged until its outcome is known. */
export function useSafeWrite<Key extends Place, Answer>({ key, spent, send, settled }: SafeWrite<Key, Answer>) {
  type End = WriteEnd<StoredValues[Key], Answer>
  const { isBusy, run } = useBusy({ isForm: true })
  const { toastError } = useErrorToast()
  const pending = shallowRef<StoredValues[Key]>()

  /** The storage keys of this write. They are kept, since somebody else may have signed in when it ends. */
  let places: { own: Key; spent?: StorageKey }
  const locate = () => (places = { own: key(), spent: spent?.() })

  const page = {
    pending,
    hear(end: End) {
      pending.value = end.state === 'open' ? end.kept : undefined
      return settled(end)
    },
  }
  pages.add(page)
  onScopeDispose(() => pages.delete(page))

  function finish(end: End) {
    const isIt = (kept?: StoredValues[Place]) => requestOf(kept) === requestOf(end.kept)
    const isLeft = !pages.has(page)
    const isKept = isIt(stored(places.own))
    // it was sent again since, and the person knows how that ended
    if (isLeft && !isKept) return undefined
    if (isKept && end.state !== 'open') store(places.own, undefined)
    if (isKept && end.state === 'done' && places.spent) store(places.spent, undefined)
    const successor = isLeft && [...pages].find(({ pending }) => isIt(pending.value))
    return (successor || page).hear(end as never)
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
      if (!isRetry) store(places.own, undefined)
      return toastError(error)
    }
    if (isRetry) resent.add(requestOf(kept))
    const end = await send(kept).then(
      (answer): End => ({ state: 'done', answer, kept }),
      (error: PaymentError): End => {
        const isChanged = error.code === 409 || error.code === 400
        const isOpen = error.code === 423 || (!isChanged && (error.unknown || resent.has(requestOf(kept))))
        return { state: isOpen ? 'open' : isChanged ? 'changed' : 'failed', error, kept }
      },
    )
    return finish(end)
  }

  return {
    isBusy,
    /** The write whose outcome is not known, if there is one. */
    pending: computed(() => pending.value),
    /** Returns the write that an earlier visit has left open, if there is one. */
    resume: () => (pending.value = stored(locate().own)),
    /** For an open write that turns out to have been booked. */
    found: (answer: Answer) => pending.value && finish({ state: 'done', answer, kept: pending.value }),
    /** Sends the open write again; without one, `build` makes a new one. Its errors are shown. A `question` comes first. */
    submit: (build: () => StoredValues[Key], question?: Question) =>
      paymentImportState.readOnly ? undefined : run(() => attempt(build), { noAnswer: null, question }),
  }
}
