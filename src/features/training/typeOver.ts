/** For a field's `@focus`: what is typed takes the place of what stands in it. A second tap sets the caret. */
export function typeOver({ target }: Event) {
  const field = target as HTMLInputElement
  const { value } = field
  field.select()

  // Safari sets its caret when the tap has ended. A field that is no longer typed in would take the focus back.
  const selectAgain = () =>
    setTimeout(() => {
      const hasCaret = document.activeElement === field && field.selectionStart === field.selectionEnd
      if (hasCaret && field.value === value) field.select()
    })
  field.addEventListener('click', selectAgain, { once: true })
  field.addEventListener('pointerdown', () => field.removeEventListener('click', selectAgain), { once: true })
}
