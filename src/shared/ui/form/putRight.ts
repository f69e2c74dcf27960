/**
 * Writes into a field what its text stands for, for its `@input` and `@compositionend`. False while the keyboard still
 * composes something else: it would write its whole word once more behind that.
 */
export function putRight(event: Event, text: string) {
  const field = event.target as HTMLInputElement
  if (field.value === text) return true
  if ((event as InputEvent).isComposing) return false
  field.value = text
  return true
}
