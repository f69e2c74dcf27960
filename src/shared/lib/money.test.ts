import { expect, it } from 'vitest'
import { toCents, yuanText } from './money'

it.each([
  [['0.1', 0.2], '0.30'],
  [[1.15, '', null, undefined], '1.15'],
  [['6400.00', -0.01], '6399.99'],
  [[-0.5], '-0.50'],
])('%j are %s yuan', (amounts, text) =>
  expect(yuanText(amounts.reduce<number>((sum, amount) => sum + toCents(amount), 0))).toBe(text),
)
