/** The query of a scanned code, as it stands there: a key without "=" counts, with an empty value. */
export function readScannedText(text: string): Record<string, string> {
  const query = text.includes('?') ? text.split('?')[1] : text
  const pairs = query.split('&').map((pair) => pair.split('='))
  return Object.fromEntries(pairs.map(([key, value = '']) => [key, value]))
}
