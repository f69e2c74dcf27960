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

const MOST_KNOWN = 2000
/** What has been split already: labels and names come back on every page. */
const known = new Map<string, string[]>()

/** The pieces between which a line may end; beside punctuation it may as everywhere. */
export function splitWords(text: string) {
  const reader = readyToRead()
  if (!reader) return undefined
  let words = known.get(text)
  if (words) return words
  if (known.size >= MOST_KNOWN) known.clear()
  // no word ends within two characters
  known.set(text, (words = text.length < 3 ? [text] : read(reader, text)))
  return words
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
    leads = isLeading
  }
  return words
}
