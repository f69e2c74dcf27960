/**
 * Writes into a field what its text stands for, for its `@input` and `@compositionend`. False where nothing has been typed,
 * since keyboards also let go of a word that a finger only came to, and while one still composes something else: it would
 * write its whole word once more behind that.
 */
export function putRight(event: Event, text: string) {
  const field = event.target as HTMLInputElement
  if (field.value === text) return event.type === 'input'
  if ((event as InputEvent).isComposing) return false
  field.value = text
  return true
}
