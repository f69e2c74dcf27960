/** Reads the query of a scanned code without decoding it. A key without "=" has an empty value. */
export function readScannedText(text: string): Record<string, string> {
  const query = text.includes('?') ? text.split('?')[1] : text
  const pairs = query.split('&').map((pair) => pair.split('='))
  return Object.fromEntries(pairs.map(([key, value = '']) => [key, value]))
}
