import { isSame } from './isSame'

/** Gives the fields of a form that have been changed. Those that were changed back count too: they may have been sent before. */
export function changesOf<Form extends object>(form: Form) {
  const asCame = { ...form }
  const touched = new Set<keyof Form>()
  return () => {
    for (const field of Object.keys(form) as (keyof Form)[])
      if (!isSame(asCame[field] ?? '', form[field] ?? '')) touched.add(field)
    return Object.fromEntries([...touched].map((field) => [field, form[field]])) as Partial<Form>
  }
}
