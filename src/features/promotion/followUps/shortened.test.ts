/*
 * Rounding starts at three decimals; '22.0' has one and even stays a string.
 */
import { expect, it } from 'vitest'
import { shortened } from './shortened'

it.each([
  [24.653061224489797, 24.65],
  ['21.999', 22],
  ['22.0', '22.0'],
  [0, 0],
  ['偏高', '偏高'],
  [undefined, undefined],
])('%j is shown as %j', (figure, shown) => expect(shortened(figure)).toBe(shown))
