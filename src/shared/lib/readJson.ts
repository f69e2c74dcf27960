/** What a JSON text holds; undefined when it cannot be read. */
export function readJson(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}

/** Reads a value that may come as it is, as JSON, or as JSON encoded for an address; null if it cannot be read. */
export function parseJsonSafely(value: unknown): unknown {
  if (!value) return null
  if (typeof value !== 'string') return value
  const read = readJson(value)
  if (read !== undefined) return read
  try {
    return readJson(decodeURIComponent(value)) ?? null
  } catch {
    return null
  }
}
