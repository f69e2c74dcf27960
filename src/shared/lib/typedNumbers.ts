/** Keeps the digits of what was typed, as text. */
export const replaceIntCount = (value: unknown) => String(value).replace(/\D/g, '')

/** The same for what is typed into a field just now: in a browser no number keyboard keeps the letters out. */
export function typedDigits({ target }: Event) {
  const field = target as HTMLInputElement
  return (field.value = replaceIntCount(field.value))
}

/** Keeps an amount with two decimals at most. Without a point it is a number, else the text, so that typing can go on. */
export function replaceCount(value: unknown) {
  const [whole = '', ...decimals] = String(value)
    .replace(/^\./, '')
    .replace(/[^\d.]/g, '')
    .split('.')
  if (!decimals.length) return whole && Number(whole)
  const rest = decimals.join('')
  return `${whole}.${whole ? rest.slice(0, 2) : rest}`
}
