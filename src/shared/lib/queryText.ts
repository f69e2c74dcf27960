// For whoever relies on these names: nothing calls them now.
/** "key=value&…" for a route; nothing is encoded. */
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
