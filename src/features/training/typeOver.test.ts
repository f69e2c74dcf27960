import { expect, test, vi } from 'vitest'
import { typeOver } from './typeOver'

test('a tap on a field selects what it holds, though Safari then sets a caret, and the next one sets the caret', () => {
  vi.useFakeTimers()
  const draw = (value: string) => {
    const field = document.body.appendChild(document.createElement('input'))
    field.value = value
    field.addEventListener('focus', typeOver)
    return field
  }
  const [weight, count] = [draw('20'), draw('12')]
  const tap = (field: HTMLInputElement) => {
    field.dispatchEvent(new Event('pointerdown'))
    field.focus()
    field.setSelectionRange(1, 1)
    field.click()
  }
  const selected = () => {
    vi.runAllTimers()
    const { value, selectionStart, selectionEnd } = document.activeElement as HTMLInputElement
    return value.slice(selectionStart!, selectionEnd!)
  }
  tap(weight)
  expect(selected()).toBe('20')
  tap(weight)
  expect(selected()).toBe('')
  // from field to field, faster than the first one's timer
  const takeBack = vi.spyOn(weight, 'select')
  weight.blur()
  tap(weight)
  tap(count)
  expect(selected()).toBe('12')
  expect(takeBack).toHaveBeenCalledOnce()
  // by the keyboard's next key, and then a tap
  weight.focus()
  expect(selected()).toBe('20')
  tap(weight)
  expect(selected()).toBe('')
  // what was typed at once stays
  tap(count)
  count.value = '5'
  count.setSelectionRange(1, 1)
  expect(selected()).toBe('')
})
