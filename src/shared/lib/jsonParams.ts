// Nothing in the app calls these; their names are known outside.
/** A record as "key=value&…", without any encoding. */
export const jsonToParams = (record: Record<string, unknown>) =>
  Object.entries(record)
    .map(([key, value]) => `${key}=${String(value)}`)
    .join('&')

/** Reads "key=value&…"; whatever has no key or no "=" is left out. */
export function paramsToJson(text: string) {
  const query = text.indexOf('?') > 0 ? text.split('?')[1] : text
  const pairs = query.split('&').filter((pair) => pair.indexOf('=') > 0)
  return Object.fromEntries(pairs.map((pair) => pair.split('='))) as Record<string, string>
}
