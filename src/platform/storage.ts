/** Keys by which one page hands something to the next one; they go when the login ends. Declared by merging, as below. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface HandedOn {}
/** Every key that the app keeps on the phone and the type of its value. Whoever owns a key declares it here by merging. */
export interface StoredValues extends HandedOn {}
export type StorageKey = keyof StoredValues & string

/** Where the keys lie. On a phone this is a copy in memory of a durable store, loaded before the app starts. */
export interface Disk {
  read(key: string): string | null
  write(key: string, text: string): void
  remove(key: string): void
  keys(): string[]
  loaded(): Promise<void>
  safe(): Promise<void>
}

const browserDisk: Disk = {
  read: (key) => localStorage.getItem(key),
  write: (key, text) => localStorage.setItem(key, text),
  remove: (key) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage),
  loaded: () => Promise.resolve(),
  safe: () => Promise.resolve(),
}

const disk = browserDisk

/** Resolves when the keys can be read; the app starts after it. */
export const storageLoaded = () => disk.loaded()

/** What a full or locked store does not take: the app goes on with it until it ends. */
export const unsaved = new Map<string, string>()

/** Nothing lies in a locked store. */
function attempt<Found>(into: () => Found, nothing: Found) {
  try {
    return into()
  } catch {
    return nothing
  }
}
const read = (key: string) => unsaved.get(key) ?? attempt(() => disk.read(key), null)

function write(key: string, text: string | undefined) {
  unsaved.delete(key)
  try {
    if (text === undefined) disk.remove(key)
    else disk.write(key, text)
  } catch {
    if (text !== undefined) unsaved.set(key, text)
  }
}

export function stored<K extends StorageKey>(key: K): StoredValues[K] | undefined {
  const text = read(key)
  if (text === null) return undefined
  try {
    return (JSON.parse(text) as StoredValues[K] | null) ?? undefined
  } catch {
    store(key, undefined)
    return undefined
  }
}

/** Those in use that begin so. */
export function storedKeys<Start extends string>(start: Start) {
  const keys = new Set([...unsaved.keys(), ...attempt(() => disk.keys(), [])])
  return [...keys].filter((key): key is StorageKey & `${Start}${string}` => key.startsWith(start))
}

/** Writes a value, or removes the key when there is none. */
export const store = <K extends StorageKey>(key: K, value: StoredValues[K] | null | undefined) =>
  write(key, value === undefined || value === null ? undefined : JSON.stringify(value))

/**
 * Resolves when a value would survive the end of the app. Where the phone has no room for it nothing changes, and this
 * rejects with words for the person.
 */
export async function storeSafely<K extends StorageKey>(key: K, value: StoredValues[K]) {
  try {
    disk.write(key, JSON.stringify(value))
  } catch {
    throw new Error('手机存储空间不足，请清理后重试')
  }
  unsaved.delete(key)
  await disk.safe()
}

/** Puts aside what one person keeps under such keys, and gives the next one back what is his. */
export function changeHands(isPersonal: (key: string) => boolean, from: string, to: string) {
  const moves = storedKeys('').flatMap((key) => {
    const next = isPersonal(key) ? `${from}/${key}` : key.startsWith(`${to}/`) && key.slice(to.length + 1)
    return next ? [{ key, next, text: read(key)! }] : []
  })
  for (const { key } of moves) write(key, undefined)
  for (const { next, text } of moves) write(next, text)
}
