/** What one page leaves for the next one: gone when the login ends. Declared like the others. */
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

/** Puts aside what one person keeps under such keys, and gives the next one back what is his. */
export function changeHands(isPersonal: (key: string) => boolean, from: string, to: string) {
  const moves = disk.keys().flatMap((key) => {
    if (isPersonal(key)) return [[key, `${from}/${key}`]]
    return key.startsWith(`${to}/`) ? [[key, key.slice(to.length + 1)]] : []
  })
  const texts = moves.map(([key]) => disk.read(key)!)
  for (const [key] of moves) disk.remove(key)
  for (const [i, [, key]] of moves.entries()) disk.write(key, texts[i])
}
