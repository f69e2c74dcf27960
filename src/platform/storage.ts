/** Every key that the app keeps on the phone and the type of its value. Whoever owns a key declares it here by merging. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface StoredValues {}
export type StorageKey = keyof StoredValues & string

/** Where the keys lie. On a phone this is a copy in memory of a durable store, loaded before the app starts. */
export interface Disk {
  read(key: string): string | null
  write(key: string, text: string): void
  remove(key: string): void
  loaded(): Promise<void>
  safe(): Promise<void>
}

const browserDisk: Disk = {
  read: (key) => localStorage.getItem(key),
  write: (key, text) => localStorage.setItem(key, text),
  remove: (key) => localStorage.removeItem(key),
  loaded: () => Promise.resolve(),
  safe: () => Promise.resolve(),
}

const disk = browserDisk

/** Resolves when the keys can be read; the app starts after it. */
export const storageLoaded = () => disk.loaded()

/** Resolves when everything written so far would survive the end of the app. */
export const storageSafe = () => disk.safe()

export function stored<K extends StorageKey>(key: K): StoredValues[K] | undefined {
  let text: string | null
  try {
    text = disk.read(key)
  } catch {
    return undefined
  }
  if (text === null) return undefined
  try {
    return (JSON.parse(text) as StoredValues[K] | null) ?? undefined
  } catch {
    disk.remove(key)
    return undefined
  }
}

/** Writes a value, or removes the key when there is none. Throws when the store is full. */
export function store<K extends StorageKey>(key: K, value: StoredValues[K] | null | undefined) {
  if (value === undefined || value === null) disk.remove(key)
  else disk.write(key, JSON.stringify(value))
}
