import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { ownPerson } from '@/api/session'
import { store, stored } from '@/platform/storage'
import { currentStoreId } from './current'

/** Values that are the same after they have been stored on the phone. */
export type Plain = string | number | boolean | null | undefined | readonly Plain[] | { readonly [key: string]: Plain }

/** A write that has been begun within the last minutes. */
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
  /** Whether its request was still running then. */
  isRunning: boolean
  /** The person has been told how it ended. Another tab may have been made to wait for it, and has yet to look for it. */
  isRead?: boolean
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
export const isRecent = ({ time }: UnreadWrite) => time <= Date.now() && Date.now() - time < SAME_DEED
// an older version of the app has left others, without `deeds`
const recent = () => [stored('unreadWrites') ?? []].flat().filter((one) => one.deeds && isRecent(one))
/** The ids of those that this tab has sent and not forgotten: they count whatever their age, since a phone may sleep. */
const ofThisTab = new Set<string>()
const storeAll = (writes: UnreadWrite[]) => store('unreadWrites', writes.length ? writes : undefined)

/** Whether the signed-in person has sent the write, in the present store. */
export const isMineHere = ({ writer, storeId }: UnreadWrite) =>
  writer === ownPerson() && storeId === String(currentStoreId())

/** The person's writes of the last minutes whose end he has not read, even if the app has been restarted since. */
export const unreadWrites = () => recent().filter((one) => !one.isRead && isMineHere(one))

/** Another tab, or the app before it was loaded anew, may still be sending what was last heard of within this time. In ms. */
const LATEST_SIGN = 20_000
export const isStillRunning = ({ isRunning, time }: UnreadWrite) => isRunning && Date.now() - time < LATEST_SIGN

/** The write as it stands now: another tab may have heard how it ended. */
export const newest = (write: UnreadWrite) =>
  ofThisTab.has(write.id) ? write : (recent().find(({ id }) => id === write.id) ?? { ...write, isRunning: false })

const withoutIt = ({ id }: UnreadWrite) => recent().filter((one) => one.id !== id)

/** Stores a write that has been begun, so that another tab waits for it. */
export function keepWrite(write: Pick<UnreadWrite, 'kind' | 'deeds' | 'content'>) {
  const kept: UnreadWrite = {
    ...write,
    isSent: false,
    id: `${Date.now()}-${Math.random()}`,
    time: Date.now(),
    isRunning: true,
    writer: ownPerson(),
    storeId: String(currentStoreId()),
  }
  ofThisTab.add(kept.id)
  storeAll([...recent(), kept])
  return kept
}

/** Notes what has changed about a write, and that it is still known. A forgotten write is not stored again. */
export function heardOf(write: UnreadWrite, news: Partial<UnreadWrite> = {}) {
  Object.assign(write, { time: Date.now(), ...news })
  if (ofThisTab.has(write.id)) storeAll([...withoutIt(write), write])
}

/** For a write whose person knows how it ended, and for one that was never sent. */
export function forgetWrite(write: UnreadWrite) {
  ofThisTab.delete(write.id)
  storeAll([...withoutIt(write), { ...write, time: Date.now(), isRunning: false, isRead: true }])
}

/** A digest of a value, the same for an id as number and as text. What is kept on the phone does not spell out members' data. */
export const digest = (value: unknown) =>
  bytesToHex(
    sha256(utf8ToBytes(JSON.stringify(value, (_, part: unknown) => (typeof part === 'number' ? String(part) : part)))),
  )
