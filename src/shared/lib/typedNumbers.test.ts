import { expect, it } from 'vitest'
import { replaceCount, replaceIntCount } from './typedNumbers'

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
])('of a typed %j it keeps the count %j and the amount %j', (typed, count, amount) =>
  expect([replaceIntCount(typed), replaceCount(typed)]).toEqual([count, amount]),
)
