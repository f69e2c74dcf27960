/*
 * Checks which parts of an answer takeRights lets replace the stored rights and store, starting
 * each case from `before`.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import type { Rights } from '@/api/account'
import { store, stored } from '@/platform/storage'
import { takeRights } from './rights'

const full = { permissions: ['new'], dataAuthority: 3, storeId: 102, storeName: '湖畔店' }
const before = { permissions: ['old'], dataAuthority: 1, storeId: 101 }

// An empty permission list replaces the old one, but a scope of 0 does not. With code 0 a lacking
// store clears the stored one; without a code the store changes only if the answer names one.
test.each<[what: string, answer: object | string, kept: object]>([
  ['everything', { code: 0, ...full }, { permissions: ['new'], dataAuthority: 3, storeId: 102 }],
  ['no code', full, { permissions: ['new'], dataAuthority: 3, storeId: 102 }],
  [
    'no rights at all',
    { code: '0', permissions: [], dataAuthority: 0, storeId: 102 },
    { permissions: [], dataAuthority: 1, storeId: 102 },
  ],
  ['no store', { code: 0 }, { ...before, storeId: undefined }],
  ['a refusal', { code: 500, msg: '维护中' }, before],
  ['nothing', {}, before],
  ['the page of some network', '<html>', before],
])('the rights of a login answered with %s', (_, answer, kept) => {
  setActivePinia(createPinia())
  store('token', 'mine')
  for (const [key, value] of Object.entries(before)) store(key as 'storeId', value as number)
  // An ended login must write nothing, or 102 would show up in the refusal case.
  expect(takeRights('older', full as Rights)).toBe(false)
  // True means that the login is still current, even when the answer was a refusal.
  expect(takeRights('mine', answer as Rights)).toBe(true)
  const now = { permissions: stored('permissions'), dataAuthority: stored('dataAuthority'), storeId: stored('storeId') }
  expect(now).toEqual(kept)
})
