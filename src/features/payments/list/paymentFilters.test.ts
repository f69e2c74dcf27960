/*
 * Checks which filters reach the service, in what form, and how they are counted.
 */
import { expect, test } from 'vitest'
import { emptyFilters, filterCount, filterQuery } from './paymentFilters'

test('only conditions that are set are asked for', () => {
  // The text "false" is a condition too, so three are set here: status, lateness and store.
  const filters = { ...emptyFilters(), overdue: 'false', orderStatus: '1', store: { id: 101, name: '滨江店' } }
  expect(filterQuery(emptyFilters())).toEqual({})
  expect(filterQuery(filters)).toEqual({ orderStatus: 1, overdue: false, storeId: '101' })
  expect(filterCount(filters)).toBe(3)
  const reversed = { ...filters, submitDateFrom: '2026-03-02', submitDateTo: '2026-03-01' }
  expect(() => filterCount(reversed)).toThrow('提单开始日期不能晚于结束日期')
})
