/*
 * Pins how the dashboard's figures are cut, rounded, signed and shortened, by comparing finished
 * texts with the wanted ones. Most of the functions read bad input as 0; shareText and isRise
 * judge it for themselves.
 */
import { expect, test } from 'vitest'
import { addZero, fixed2Unit, isRise, shareText, showPopover, showUnit } from './analysisNumber'

// Positive amounts are floored to two places, so 12.345 gives 12.34, while fixed2Unit floors
// -1.234 down to -1.24 and addZero rounds negatives.
test('each format cuts or rounds by its own rule', () => {
  const table: [shown: string, wanted: string][] = [
    [addZero(12.345), '+12.34'],
    [addZero('12.345'), '+12.34'],
    [addZero(0), '+0.00'],
    [addZero(null), '+0.00'],
    [addZero(undefined), '+0.00'],
    [addZero('暂无'), '+0.00'],
    [addZero(-5.678), '-5.68'],
    [addZero(-2.675), '-2.67'],
    [addZero(12345), '+1.23万'],
    [addZero(-12345), '-12345.00'],
    [addZero(12345.678, false), '1.23'],
    [addZero(9999.5, false), '0.99'],
    [addZero(999.999, false), '999.99'],
    [fixed2Unit(12345.678), '1.23万'],
    [fixed2Unit(123.456), '123.45'],
    [fixed2Unit(10000), '1.00万'],
    [fixed2Unit(9999), '9999.00'],
    [fixed2Unit(-1.234), '-1.24'],
    [fixed2Unit(undefined), '0.00'],
    [showPopover(123456.789), '123456.78'],
    [showPopover(0, true), '+0.00'],
    [showPopover(-3, true), '-3.00'],
    [shareText('12.345'), '12.35%'],
    [shareText(undefined), '--'],
    [shareText(null), '--'],
    [shareText(''), '--'],
  ]
  for (const [shown, wanted] of table) expect(shown).toBe(wanted)
  // The limit is exclusive: 9999 has no unit, 9999.5 has one.
  expect([9999, 9999.5, '10000', null].map(showUnit)).toEqual([false, true, true, false])
})

test('a change that was not counted rises, one that is absent falls', () => {
  expect([0, null, '3.5', -0.001, undefined, '暂无'].map(isRise)).toEqual([true, true, true, false, false, false])
})
