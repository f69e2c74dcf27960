import { expect, it } from 'vitest'
import type { SaleForm } from '@/api/applications'
import type { Buyer } from '@/api/buyers'
import { setBuyer } from './pickers'

it.each([
  [1, 1],
  ['0', 0],
  [2, undefined],
  [null, undefined],
])('a buyer whose sex comes as %j has %j in the form', (sex, taken) => {
  const form = { sex: null } as SaleForm
  setBuyer(form, { id: 7, sex } as Buyer)
  expect(form.sex).toBe(taken)
})

it.each([
  ['the same buyer', 7, 0, 0],
  ['another buyer', 8, 0, 1],
  ['the same buyer, whose sex the form lacked,', 7, null, 1],
])('%s chosen next', (_, id, sex, taken) => {
  const form = { memberId: 7, sex } as SaleForm
  setBuyer(form, { id, sex: 1 } as Buyer)
  expect(form.sex).toBe(taken)
})
