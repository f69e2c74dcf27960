/*
 * Checks that sums in whole cents, exact shares and displayed amounts keep their digits and signs.
 */
import { expect, it } from 'vitest'
import { exact, toCents, yen, yuanText } from './money'

// Rounding matters here: 1.15 * 100 is slightly below 115 in floating point.
it.each([
  [['0.1', 0.2], '0.30'],
  [[1.15, '', null, undefined], '1.15'],
  [['6400.00', -0.01], '6399.99'],
  [[-0.5], '-0.50'],
])('%j are %s yuan', (amounts, text) =>
  expect(yuanText(amounts.reduce<number>((sum, amount) => sum + toCents(amount), 0))).toBe(text),
)

it('a share of an amount loses no cent on its way', () => {
  // The division is not finite, so only `toFixed(2)` brings the product back to 115.00.
  expect(exact('1.15').times(100).div(3).times(3).toFixed(2)).toBe('115.00')
  expect([exact('').toFixed(), exact(null).toFixed()]).toEqual(['0', '0'])
  expect(() => exact('三元')).toThrow()
})

it('a minus stands before the sign', () => {
  expect([-793.87, '-1,980', 0, '699.70', '', null].map((amount) => yen(amount))).toEqual([
    '-¥793.87',
    '-¥1,980',
    '¥0',
    '¥699.70',
    '¥--',
    '¥--',
  ])
})
