/*
 * Runs tables of typed text through the cleaning of counts and amounts. `amountTyped` works during
 * typing and may leave "1." as it is, while `tidyAmount` settles what such a text finally stands
 * for.
 */
import { expect, it } from 'vitest'
import { amountTyped, replaceCount, replaceIntCount, tidyAmount } from './typedNumbers'

// Only the count folds wide digits: "１２张" gives 12 there, but an empty amount. A leading point is
// cut off first, so ".5" becomes the number 5.
it.each([
  ['12a3', '123', 123],
  ['abc', '', ''],
  ['007', '007', 7],
  [12, '12', 12],
  ['0.129', '0129', '0.12'],
  ['1.5', '15', '1.5'],
  ['1.', '1', '1.'],
  ['.5', '5', 5],
  ['1.2.3', '123', '1.23'],
  ['1..2', '12', '1.2'],
  ['１２张', '12', ''],
])('of a typed %j it keeps the count %j and the amount %j', (typed, count, amount) =>
  expect([replaceIntCount(typed), replaceCount(typed)]).toEqual([count, amount]),
)

it.each([
  ['-12a.50', undefined, '12.50'],
  ['1.2.3', undefined, '1.23'],
  ['.5', undefined, '.5'],
  ['1。5', undefined, '1.5'],
  ['１２．５', undefined, '12.5'],
  ['12.345', 2, '12.34'],
  ['12.345', undefined, '12.345'],
  ['007', 2, '007'],
])('of a typed %j with %j decimals the amount %j stays as it was typed', (typed, decimals, amount) =>
  expect(amountTyped(typed, decimals)).toBe(amount),
)

// A dash counts only before the first digit or point.
it.each([
  ['-2', '-2'],
  ['－２', '-2'],
  ['−2.5分', '-2.5'],
  ['扣 ——2', '-2'],
  ['—', '-'],
  ['8-2', '82'],
  ['2-', '2'],
])('of a typed %j the score %j is kept', (typed, score) => expect(amountTyped(typed, undefined, true)).toBe(score))

it.each([
  ['0600.', '600'],
  ['.5', '0.5'],
  ['00.50', '0.50'],
  ['000', '0'],
  ['10', '10'],
  ['.', ''],
  ['-02.50', '-2.50'],
  ['-.5', '-0.5'],
  ['-', ''],
  ['-.', ''],
])('a typed %j stands for %j', (typed, amount) => expect(tidyAmount(typed)).toBe(amount))
