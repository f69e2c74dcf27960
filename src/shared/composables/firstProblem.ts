/** The uppermost page's row of that label. */
const rowOf = (label: string) =>
  [...document.querySelectorAll<HTMLElement>('[data-row]')].find(
    (row) => row.dataset.row === label && !row.closest('[inert]'),
  )

/** What is wrong, its words, and the row where it is. */
export type Check = [isWrong: unknown, text: string, row?: string]

/** What to tell about a form: the text beside the first thing that is wrong. The row that it names comes into sight. */
export function firstProblem(checks: Check[]) {
  const [, text, row] = checks.find(([isWrong]) => isWrong) ?? []
  if (row) rowOf(row)?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  return text
}
