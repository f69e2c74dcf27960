import { afterEach, beforeEach, expect, vi } from 'vitest'

// Browsers have it, happy-dom has not. An error reported so is one that nobody handled: the runner fails on it.
globalThis.reportError ??= (error: unknown) => {
  queueMicrotask(() => {
    throw error
  })
}

// happy-dom's animations run by the real clock, and a fake one overtakes them: a page that slides away would stay.
Reflect.deleteProperty(Element.prototype, 'animate')

// happy-dom loads no pictures, and whoever waits for one would never hear of it.
Object.defineProperty(Image.prototype, 'src', {
  set(this: HTMLImageElement) {
    queueMicrotask(() => this.dispatchEvent(new Event('error')))
  },
})

// Vue only prints its warnings, and swallows what is thrown while it does.
const vueWarnings: string[] = []
const print = console.warn

beforeEach(() => {
  vueWarnings.length = 0
  console.warn = (...words: unknown[]) => {
    if (String(words[0]).startsWith('[Vue warn]')) vueWarnings.push(words.join(' '))
    else print(...words)
  }
})

afterEach(() => {
  vi.useRealTimers()
  localStorage.clear()
  document.body.replaceChildren()
  expect(vueWarnings).toEqual([])
})
