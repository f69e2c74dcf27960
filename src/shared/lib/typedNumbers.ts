/** Chinese keyboards may write wide signs. */
export const withPlainSigns = (typed: string) =>
  typed.replace(/[！-～]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0))

/** Keeps the digits of what was typed, as text. */
export const replaceIntCount = (value: unknown) => withPlainSigns(String(value)).replace(/\D/g, '')

export const isMobileNumber = (typed: string) => /^1[3-9]\d{9}$/.test(typed)

// Nothing in the app calls this; the name is known outside.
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

/** Keeps the digits and the first point of what was typed, and a minus before them where it counts. */
export function amountTyped(typed: string, decimals?: number, takesMinus?: boolean) {
  // their full stop counts as a point, and their dashes as a minus
  const plain = withPlainSigns(typed).replace(/。/g, '.')
  const minus = takesMinus && /^[^\d.]*[-−–—]/.test(plain) ? '-' : ''
  const [whole, ...rest] = plain.replace(/[^\d.]/g, '').split('.')
  return minus + (rest.length ? `${whole}.${rest.join('').slice(0, decimals)}` : whole)
}

/** The amount that such a text stands for: "0600." is 600, ".5" is 0.5, and a point or a minus alone is none yet. */
export const tidyAmount = (typed: string) =>
  typed
    .replace(/^(-?)0+(?=\d)/, '$1')
    .replace(/^-?(?=\.\d)/, '$&0')
    .replace(/^-?\.?$|\.$/, '')
