import { isIphone } from '@/platform/device'
import { pageInFront } from '@/platform/pages'

/** What is wrong, its words, and the row where it is. */
export type Check = [isWrong: unknown, text: string, row?: string]

/** The uppermost page's row of that label. */
const rowOf = (label: string) =>
  [...document.querySelectorAll<HTMLElement>('[data-row]')].find(
    (row) => row.dataset.row === label && !row.closest('[inert]'),
  )

/** What opens a list when it is tapped is chosen from, even if it takes typing. */
const NOT_TYPED = [':disabled', '[readonly]', '[role=combobox]', '[type=checkbox]', '[type=radio]', '[type=file]']
// old phones know no list within `:not`
const others = NOT_TYPED.map((kind) => `:not(${kind})`).join('')
const TYPED_INTO = `input${others}, textarea${others}`

function leadTo(label: string) {
  const row = rowOf(label)
  // an iPhone keeps the field clear of its keyboard, but only without `preventScroll`, which would end a smooth way
  const isAtOnce = isIphone()
  row?.scrollIntoView({ block: 'center', behavior: isAtOnce ? 'auto' : 'smooth' })
  const field = row?.matches(TYPED_INTO) ? row : row?.querySelector<HTMLElement>(TYPED_INTO)
  field?.focus({ preventScroll: !isAtOnce })
}

/** What to tell about a form: the text beside the first thing that is wrong. The row that it names comes into sight. */
export function firstProblem(checks: readonly Check[]) {
  const [, text, row] = checks.find(([isWrong]) => isWrong) ?? []
  if (row) leadTo(row)
  return text
}

/** Tells it, and is true when there is one. A `SendButton` does so for its own checks. */
export function tellProblem(checks: readonly Check[]) {
  const text = firstProblem(checks)
  if (text) pageInFront().toast(text, { duration: 2500 })
  return text !== undefined
}
