import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { ownPerson } from '@/api/session'
import { store, stored } from '@/platform/storage'
import { currentStoreId } from './current'

/** What can be kept on the phone and read again as it was. */
export type Plain = string | number | boolean | null | undefined | readonly Plain[] | { readonly [key: string]: Plain }

/** A write that has left the phone, and whose outcome nobody has read yet. */
export interface UnreadWrite {
  id: string
  /** What is done: 'booking'. */
  kind: string
  /** Digest of what is done and whom or what it concerns. */
  deed: string
  /** Digest of the deed and of all else that was filled in. */
  content: string
  /** What the club's own record is known by. */
  mark: Plain
  /** When it was last heard of, in milliseconds since 1970. */
  time: number
  /** Its request had not ended then. */
  isRunning: boolean
  writer: string
  storeId: string
}

declare module '@/platform/storage' {
  interface StoredValues {
    unreadWrites: UnreadWrite[]
  }
}

/** For so long the same deed is taken for another try, and later for another deed. */
const SAME_DEED = 180_000

function recent() {
  const now = Date.now()
  // one from the future tells that the clock was set back since
  return [stored('unreadWrites') ?? []].flat().filter(({ time }) => time <= now && now - time < SAME_DEED)
}
const storeAll = (writes: UnreadWrite[]) => store('unreadWrites', writes.length ? writes : undefined)

/** Sent by whoever is signed in, however he signed in, and for the store that he works in now. */
export const isMineHere = ({ writer, storeId }: UnreadWrite) =>
  writer === ownPerson() && storeId === String(currentStoreId())

/** Those of the last minutes, however often the app has been loaded since. */
export const unreadWrites = () => recent().filter(isMineHere)

/** Keeps a write that is about to leave. */
export function keepWrite(write: Pick<UnreadWrite, 'kind' | 'deed' | 'content' | 'mark'>) {
  const kept: UnreadWrite = {
    ...write,
    id: `${Date.now()}-${Math.random()}`,
    time: Date.now(),
    isRunning: true,
    writer: ownPerson(),
    storeId: String(currentStoreId()),
  }
  storeAll([...recent(), kept])
  return kept
}

/** Notes that a write's request still runs, or has just ended. A write that was forgotten meanwhile stays so. */
export function heardOf(write: UnreadWrite, isRunning = true) {
  Object.assign(write, { time: Date.now(), isRunning })
  storeAll(recent().map((one) => (one.id === write.id ? write : one)))
}

export const forgetWrite = (write: UnreadWrite) => storeAll(recent().filter(({ id }) => id !== write.id))

/** Equal for an id as number and as text. No member's data can be read from it. */
export const digest = (value: unknown) =>
  bytesToHex(
    sha256(utf8ToBytes(JSON.stringify(value, (_, part: unknown) => (typeof part === 'number' ? String(part) : part)))),
  )
