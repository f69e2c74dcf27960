/*
 * Times four imports of the app's start modules after a module reset, and logs whether Vue was
 * loaded anew.
 */
import { expect, test, vi } from 'vitest'
import * as vue from 'vue'
test('fresh', async () => {
  for (let i = 0; i < 4; i++) {
    const t = performance.now()
    vi.resetModules()
    const a = await import('@/app/start')
    const b = await import('@/app/App.vue')
    const v = await import('vue')
    console.log(performance.now() - t, v.ref === vue.ref, typeof a, typeof b)
  }
  expect(1).toBe(1)
})
