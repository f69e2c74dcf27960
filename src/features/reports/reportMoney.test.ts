/*
 * Checks the formatters and the exact sum of report amounts, with the edge cases of rounding, sign
 * and missing values.
 */
import { expect, test } from 'vitest'
import {
  addExact,
  formatCompact,
  formatMoney,
  formatRaw,
  formatRefundMoney,
  formatSignedMoney,
  formatSignedPlain,
  getNetValClass,
} from './reportMoney'

// Each row has a formatter, its inputs and their texts joined by spaces. -0.004 rounds to 0 and so
// loses its sign; 19999 keeps one decimal as it is no multiple of 10,000, hence 2.0万.
test.each([
  [
    formatMoney,
    [1500.5, 2000, 0.456, -20, 1234567.891, '12.30', 1.005],
    '1,500.5 2,000 0.46 20 1,234,567.89 12.3 1.01',
  ],
  [formatMoney, [null, undefined, '', 'x', Infinity], '0 0 0 0 0'],
  [formatRaw, [1234.5, 0], '1234.5 0'],
  [formatSignedMoney, [-3.456, 0, 9999.999, -0.004], '-¥3.46 ¥0 ¥10,000 ¥0'],
  [formatSignedPlain, [-80, 80], '-80 80'],
  [formatRefundMoney, [12.5, 0, -5], '-¥12.5 ¥0 ¥0'],
  [formatCompact, [10000, 15000, 19999, 123456, 9999.99, -25000, -80], '1万 1.5万 2.0万 12.3万 9,999.99 -2.5万 -80'],
  [getNetValClass, [-0.01, 0, 5], 'less none net'],
])('%o', (format, amounts, texts) => {
  expect(amounts.map((amount) => format(amount)).join(' ')).toBe(texts)
})

test('sums stay exact to the cent', () => {
  // Each amount is rounded before it is added: 10.1 + 20.2 + 1.01 + 0.
  expect([10.1, '20.2', 1.005, undefined].reduce(addExact, 0)).toBe(31.31)
})
