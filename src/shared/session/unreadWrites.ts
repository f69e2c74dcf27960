import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { ownPerson } from '@/api/session'
import { store, stored } from '@/platform/storage'
import { currentStoreId } from './current'

/** Values that are the same after they have been stored on the phone. */
export type Plain = string | number | boolean | null | undefined | readonly Plain[] | { readonly [key: string]: Plain }

/** What is remembered of a write that has been begun within the last minutes. */
export interface UnreadWrite {
  id: string
  /** The kind of write, such as 'booking'. */
  kind: string
  /** Digests of the kind with each person or thing that the write concerns. */
  deeds: string[]
  /** Digest of everything that was filled in. */
  content: string
  /** What the club's record can be recognised by, from the moment on that it leaves the phone. */
  mark?: Plain
  isSent: boolean
  /** When something was last known of it, in milliseconds since 1970. */
  time: number
  /** Whether its page was still at work on it then. */
  isRunning: boolean
  /** The person was told to wait for it elsewhere, and has yet to hear there how it ended. */
  isAwaited?: boolean
  writer: string
  storeId: string
}

declare module '@/platform/storage' {
  interface StoredValues {
    unreadWrites: UnreadWrite[]
  }
}

/** Within this time the same deed counts as another try, and afterwards as a new write. In ms. */
const SAME_DEED = 180_000

// a time in the future means that the clock has been set back
const isRecent = ({ time }: UnreadWrite) => time <= Date.now() && Date.now() - time < SAME_DEED
// a broken note stops nothing; an older version of the app has left others, without `deeds`
const recent = () => [stored('unreadWrites') ?? []].flat().filter((one) => one.deeds && isRecent(one))
const storeAll = (writes: UnreadWrite[]) => store('unreadWrites', writes.length ? writes : undefined)

/** Whether the signed-in person has sent the write, in the present store. */
export const isMineHere = ({ writer, storeId }: UnreadWrite) =>
  writer === ownPerson() && storeId === String(currentStoreId())

/** The person's writes of the last minutes whose end he has not read, even if the app has been restarted since. */
export const unreadWrites = () => recent().filter(isMineHere)

/** Another tab, or the app before it was loaded anew, may still be sending what was last heard of within this time. In ms. */
const LATEST_SIGN = 20_000
export const isStillRunning = ({ isRunning, time }: UnreadWrite) => isRunning && Date.now() - time < LATEST_SIGN

/** A write that has been confirmed. It is kept on the phone from the first news of it on. */
export const newWrite = (write: Pick<UnreadWrite, 'kind' | 'deeds' | 'content'>): UnreadWrite => ({
  ...write,
  isSent: false,
  id: `${Date.now()}-${Math.random()}`,
  time: Date.now(),
  isRunning: true,
  writer: ownPerson(),
  storeId: String(currentStoreId()),
})

/** Notes what has changed about a write, and that it is still known. */
export function heardOf(write: UnreadWrite, news: Partial<UnreadWrite> = {}) {
  const known = recent()
  const place = known.findIndex(({ id }) => id === write.id)
  // another tab may have noted it
  if (place >= 0) write.isAwaited ||= known[place].isAwaited
  Object.assign(write, { time: Date.now(), ...news })
  // it keeps its place: the last one is the choice that counts
  known.splice(place < 0 ? known.length : place, 1, write)
  storeAll(known)
}

/** For a write that somebody was told to wait for: it is not forgotten before he has heard of its end. */
export function setAwaited(write: UnreadWrite) {
  write.isAwaited = true
  storeAll(recent().map((one) => (one.id === write.id ? { ...one, isAwaited: true } : one)))
}

/** For a write whose person knows how it ended, and for one that was never sent. */
export const forgetWrite = ({ id }: UnreadWrite) => storeAll(recent().filter((one) => one.id !== id))

/** A digest of a value, the same for an id as number and as text. What is kept on the phone does not spell out members' data. */
export const digest = (value: unknown) =>
  bytesToHex(
    sha256(utf8ToBytes(JSON.stringify(value, (_, part: unknown) => (typeof part === 'number' ? String(part) : part)))),
  )
