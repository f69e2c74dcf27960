import { expect, test } from 'vitest'
import { store } from '@/platform/storage'
import { emptyFilters, filterCount, filterQuery } from '../list/paymentFilters'
import { storageKey } from '../storageKey'
import { newPayForm, payFields, requestId } from './payForm'

const form = { ...newPayForm(), payDate: '2026-03-01', payClock: '09:05', channel: ' 现金 ' }

test('a payment says when and how it was made', () => {
  expect(payFields({ ...form, remark: ' 定金 ' })).toEqual({
    payTime: '2026-03-01 09:05:00',
    channel: '现金',
    remark: '定金',
  })
  expect(() => payFields({ ...form, channel: ' ' })).toThrow('请填写支付时间和支付渠道')
  expect(() => payFields({ ...form, remark: ' '.repeat(1001) })).toThrow('渠道最多50字，备注最多1000字')
  expect(requestId()).toMatch(/^staff-[0-9a-z]{8}-[0-9a-z]+-[0-9a-z]+$/)
})

test('each operator of each brand has a place of his own', () => {
  store('staffPaymentIdentity', { brandId: '1', operatorId: '' })
  expect(() => storageKey('selection')).toThrow('请刷新付款单身份')
  store('staffPaymentIdentity', { brandId: '1', operatorId: '7' })
  expect(storageKey('selection')).toBe('staffPayment:1:7:selection')
  expect(storageKey('singlePending', 'a b')).toBe('staffPayment:1:7:singlePending:a b')
})

test('only conditions that are set are asked for', () => {
  const filters = { ...emptyFilters(), overdue: 'false', orderStatus: '1', store: { id: 101, name: '滨江店' } }
  expect(filterQuery(emptyFilters())).toEqual({})
  expect(filterQuery(filters)).toEqual({ orderStatus: 1, overdue: false, storeId: '101' })
  expect(filterCount(filters)).toBe(3)
  const reversed = { ...filters, submitDateFrom: '2026-03-02', submitDateTo: '2026-03-01' }
  expect(() => filterCount(reversed)).toThrow('提单开始日期不能晚于结束日期')
})
