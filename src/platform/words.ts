/** Undefined in web views that know no Chinese words. */
function newReader() {
  if (!('Segmenter' in Intl)) return undefined
  const reader = new Intl.Segmenter('zh', { granularity: 'word' })
  return [...reader.segment('合同模板')].length === 2 ? reader : undefined
}
let reader: ReturnType<typeof newReader> | null = null
/** The first one in a phone's web view takes as long as a small page does. */
export const readyToRead = () => (reader = reader === null ? newReader() : reader)

/** Characters that begin a word or a phrase (私教, 会籍, 已被); any other that comes alone ends the one before it. */
const LEADING = '不未已暂仍被把将请在从向与和或及按可会要让去再先还该此私小'

/**
 * What no line may end in: a day or a time, a number before its unit, a count in brackets behind its word, and "卡/课"
 * at the end.
 */
const WHOLE =
  /(\d+(?:[-:]\d+)+|\d+(?:\.\d+)?\s[\p{Script=Han}a-z]|\S[（(]\d{1,5}(?:\/\d+)?\p{Script=Han}?[）)]|\p{Script=Han}\/\p{Script=Han}$)/u

export interface Piece {
  text: string
  /** A line may end before it, and beside its punctuation as everywhere. */
  isWord: boolean
  isWhole: boolean
}
const MOST_KNOWN = 2000
/** What has been split already: labels and names come back on every page. */
const known = new Map<string, Piece[]>()

export function splitWords(text: string) {
  let pieces = known.get(text)
  if (pieces) return pieces
  if (known.size >= MOST_KNOWN) known.clear()
  const reader = readyToRead()
  // no word ends within two characters
  const words = !reader || text.length < 3 ? [text] : read(reader, text)
  pieces = words.flatMap((word, place) =>
    word.split(WHOLE).map((text, part) => ({ text, isWord: place > 0 && part === 0, isWhole: part % 2 === 1 })),
  )
  known.set(text, pieces)
  return pieces
}

function read(reader: Intl.Segmenter, text: string) {
  const words = ['']
  let length = 0
  let leads = false
  for (const { segment, isWordLike } of reader.segment(text)) {
    const isLeading = LEADING.includes(segment)
    const isNew = isWordLike && length > 1 && !leads && (segment.length > 1 || isLeading)
    if (isNew) words.push(segment)
    else words[words.length - 1] += segment
    length = isWordLike ? (isNew ? 0 : length) + segment.length : 0
    // a number goes on with its unit
    leads = isLeading || /\d$/.test(segment)
  }
  return words
}
