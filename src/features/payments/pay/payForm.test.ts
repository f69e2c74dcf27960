/*
 * Checks how typed payment fields are trimmed, joined and refused, and the shape of request ids.
 */
import { expect, test } from 'vitest'
import { newPayForm, payFields, requestId } from './payForm'

const form = { ...newPayForm(), payDate: '2026-03-01', payClock: '09:05', channel: ' 现金 ' }

test('a payment says when and how it was made', () => {
  expect(payFields({ ...form, remark: ' 定金 ' })).toEqual({
    payTime: '2026-03-01 09:05:00',
    channel: '现金',
    remark: '定金',
  })
  expect(() => payFields({ ...form, channel: ' ' })).toThrow('请填写支付时间和支付渠道')
  // The remark is measured before it is trimmed, so 1001 spaces are too long.
  expect(() => payFields({ ...form, remark: ' '.repeat(1001) })).toThrow('渠道最多50字，备注最多1000字')
  expect(requestId()).toMatch(/^staff-[0-9a-z]{8}-[0-9a-z]+-[0-9a-z]+$/)
})
