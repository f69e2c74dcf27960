import { expect, it } from 'vitest'
import type { CollectionOrder } from '@/api/received'
import { orderTag, paidAmount, payWayLabel } from './received'

const order = (fields: object) => ({ orderInfo: fields as CollectionOrder })

it('a record counts what it received, else what its order did', () => {
  const amounts = [
    { historicalPaidAmount: 0, ...order({ payPrice: 50 }) },
    { historicalPaidAmount: null, ...order({ payPrice: '50.5' }) },
    order({ payPrice: 7 }),
    {},
  ]
  expect(amounts.map(paidAmount)).toEqual([0, '50.5', 7, 0])
})

it.each([
  [{ payWay: 100, payWayName: '' }, '美团核销'],
  [{ payWay: 200, payWayName: '抖音代金券' }, '抖音代金券'],
  [{ payWay: 1, payWayName: '微信支付' }, '微信二维码'],
  [{ payWay: 1, payWayName: '礼品卡预收', cardSnapshot: {} }, '礼品卡预收'],
  [{ payWay: 2, cardSnapshot: {} }, '支付宝二维码'],
  [{ payWay: 9, payWayName: '银联' }, '银联'],
  [{}, '线上收款'],
])('%j was paid by %s', (record, text) => expect(payWayLabel(record)).toBe(text))

it('an order paid in part says so, and one without a known state says nothing', () => {
  const states = [order({ orderStatus: 1, payStatus: 3 }), order({ orderStatus: 1, payStatus: 1 }), order({}), {}]
  expect(states.map((record) => orderTag(record).text)).toEqual(['部分支付', '待支付', '', ''])
})
