import { withPlainSigns } from '@/shared/lib/typedNumbers'

// a mobile number, with its country's or without, and an ID card's, in the groups that people write; then any other one
const NUMBERS =
  /(?:\+86|(?:00)?86(?=[\s)-]))?[\s)-]*(?<mobile>1[3-9]\d[\s-]*\d{4}[\s-]*\d{4})(?!\d)|(?<card>\d{6}[\s-]*\d{8}[\s-]*\d{3}[\dX])(?!\d)|(?:\d{1,3}(?:,\d{3})+(?![\s-]*\d)|\d+)(?:\.\d+)?|\.\d+/gi

/** The one number that a copied text stands for in this field, if it does. */
export function copiedNumber(field: HTMLInputElement, copied: string) {
  // contacts put marks around a number that nobody sees
  let text = withPlainSigns(copied)
    .replace(/\p{Cf}/gu, '')
    .replace(/[‐-―]/g, '-')
  if (field.matches('[autocomplete=one-time-code]')) text = text.replace(/(\d{3})[\s-](\d{3})/, '$1$2')
  const all = [...text.matchAll(NUMBERS)]
  // out of several, the one that the field has the length for
  const fits = ({ groups }: RegExpExecArray) =>
    (groups!.mobile && field.maxLength === 11) || (groups!.card && field.maxLength === 18)
  const [found, another] = all.length > 1 ? all.filter(fits) : all
  if (!found || another) return undefined

  const { mobile, card } = found.groups!
  const number = (mobile ?? card ?? found[0]).replace(/[\s,-]/g, '')
  const isAlone = !/[\p{L}\p{N}]/u.test(text.replace(found[0], ''))
  const isWanted =
    // without a `maxlength` other fields for numbers get the whole text, and some take letters
    field.matches('[type=tel], [autocomplete=one-time-code], [inputmode][maxlength]') ||
    ((mobile || card) && isAlone) ||
    (card && field.maxLength === number.length)
  return isWanted ? number : undefined
}

/**
 * A copied number comes with blanks and signs, which count for the `maxlength` of its field. So it is taken out of them
 * before the browser cuts it, in every field of one line. What is typed comes sign by sign, and stays.
 */
export function takeCopied() {
  addEventListener('beforeinput', (event) => {
    const { target: field, data, inputType } = event
    // what a keyboard still composes cannot be prevented, and what is dropped does not go where the cursor is
    if (!event.cancelable || !/^insert(Text|FromPaste|ReplacementText)$/.test(inputType) || !data?.[1]) return
    if (!(field instanceof HTMLInputElement) || field.type === 'password') return
    const isPastedIntoSearch = inputType === 'insertFromPaste' && field.matches('[enterkeyhint=search]')
    const text = copiedNumber(field, data) ?? ((isPastedIntoSearch && data.trim()) || data)
    if (text === data) return
    event.preventDefault()
    // another `value` would leave the app without its `input`, and the person without a way back
    document.execCommand('insertText', false, text)
  })
}
