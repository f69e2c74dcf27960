/** What a JSON text holds; undefined when it cannot be read. */
export function readJson(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}

/** Reads what comes as JSON, as JSON made for an address or as a value; null when it cannot be read. */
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
