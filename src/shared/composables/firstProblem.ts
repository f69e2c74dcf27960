import type { ComponentPublicInstance, Ref } from 'vue'

type Row = Element | ComponentPublicInstance

function elementOf(row: Row): Element | null {
  if (row instanceof Element) return row
  // a row with a popup of its own begins with an empty text
  const first = row.$el as Element | Text
  return first instanceof Element ? first : first.nextElementSibling
}

/**
 * What to tell about a form: the text beside the first thing that is wrong. Its row comes into sight, where the check
 * names it: `const rows = { name: ref() }`, `<FormRow :ref="rows.name">`.
 */
export function firstProblem(checks: [isWrong: unknown, text: string, row?: Readonly<Ref<Row | null | undefined>>][]) {
  const [, text, row] = checks.find(([isWrong]) => isWrong) ?? []
  if (row?.value) elementOf(row.value)?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
  return text
}
