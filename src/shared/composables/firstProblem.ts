import { pageInFront } from '@/platform/pages'

/** What is wrong, its words, and the row where it is. */
export type Check = [isWrong: unknown, text: string, row?: string]

/** The uppermost page's row of that label. */
const rowOf = (label: string) =>
  [...document.querySelectorAll<HTMLElement>('[data-row]')].find(
    (row) => row.dataset.row === label && !row.closest('[inert]'),
  )

/** What opens a list when it is tapped is chosen from, even if it takes typing. */
const TYPED_INTO =
  ':is(input, textarea):not(:disabled, [readonly], [role=combobox], [type=checkbox], [type=radio], [type=file])'

function leadTo(label: string) {
  const row = rowOf(label)
  row?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  const field = row?.matches(TYPED_INTO) ? row : row?.querySelector<HTMLElement>(TYPED_INTO)
  field?.focus({ preventScroll: true })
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
