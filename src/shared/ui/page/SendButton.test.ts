/*
 * Mounts a send button beside the form that it submits by id, and taps it with two fields missing,
 * then one, then none. The checks are built anew from reactive state at each render, and each tap
 * reports the toast, the focused id and the number of submits so far.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h, reactive } from 'vue'
import { overlays } from '@/platform/overlays'
import type { Check } from '@/shared/composables/firstProblem'
import SendButton from './SendButton.vue'

it('is pale while something is missing, says the first of it and leads there, and only then sends', async () => {
  const send = vi.fn((event: Event) => event.preventDefault())
  const typed = reactive({ name: '', coach: '' })
  const checks = (): Check[] => [
    [!typed.coach, '请选择教练', '教练'],
    [!typed.name, '请输入姓名', '姓名'],
  ]
  // Elements outside the document can neither take focus nor be tied to a form by its id.
  const screen = document.body.appendChild(document.createElement('main'))
  const app = createApp(() => [
    h('form', { id: 'person', onSubmit: send }, [
      h('label', { 'data-row': '教练' }, h('input', { role: 'combobox' })),
      h('label', { 'data-row': '姓名' }, h('input', { id: 'name' })),
    ]),
    h(SendButton, { form: 'person', checks: checks() }, () => '保存'),
  ])
  app.mount(screen)
  const button = screen.querySelector('button')!
  const tap = () => {
    button.click()
    return [overlays.toast.value?.text, document.activeElement?.id, send.mock.calls.length]
  }
  expect(button.className).toContain('pale')
  expect(tap()).toEqual(['请选择教练', '', 0])
  typed.coach = '林可心'
  // Vue redraws in a microtask; before that the button still holds the old checks.
  await Promise.resolve()
  expect(tap()).toEqual(['请输入姓名', 'name', 0])
  typed.name = '李思远'
  await Promise.resolve()
  expect(button.className).not.toContain('pale')
  expect(tap()[2]).toBe(1)
  app.unmount()
  screen.remove()
})
