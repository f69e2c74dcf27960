/*
 * Fixes the order of a key's parts: brand, operator, kind, then the order id if there is one. An
 * empty operator id throws instead.
 */
import { expect, test } from 'vitest'
import { store } from '@/platform/storage'
import { storageKey } from './storageKey'

test('each operator of each brand has a place of his own', () => {
  store('staffPaymentIdentity', { brandId: '1', operatorId: '' })
  expect(() => storageKey('selection')).toThrow('请刷新付款单身份')
  store('staffPaymentIdentity', { brandId: '1', operatorId: '7' })
  expect(storageKey('selection')).toBe('staffPayment:1:7:selection')
  expect(storageKey('singlePending', 'a b')).toBe('staffPayment:1:7:singlePending:a b')
})
