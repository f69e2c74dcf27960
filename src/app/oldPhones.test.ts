import './oldPhones'
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'

vi.hoisted(() => {
  let owner = HTMLElement.prototype
  while (!Object.hasOwn(owner, 'inert')) owner = Object.getPrototypeOf(owner) as HTMLElement
  Reflect.deleteProperty(owner, 'inert')
})

it('puts parts to sleep and wakes them on a phone that does not know how', () => {
  const host = document.createElement('div')
  createApp(() => [true, false].map((inert) => h('p', { inert }))).mount(host)
  expect(host.innerHTML).toBe('<p inert=""></p><p></p>')
})
