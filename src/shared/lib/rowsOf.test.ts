/*
 * Checks that `rowsOf` finds the same rows in each place an answer may hold them.
 */
import { expect, it } from 'vitest'
import { rowsOf } from './rowsOf'

it.each([
  { info: ['陈'] },
  { info: { list: ['陈'] } },
  { info: { records: ['陈'] } },
  { info: { result: ['陈'] } },
  { info: { result: { records: ['陈'] } } },
  { info: null, page: { list: ['陈'] } },
  { info: '', page: { records: ['陈'] } },
  { info: { page: { list: ['陈'] } } },
])('finds the rows in %j', (answer) => expect(rowsOf(answer)).toEqual(['陈']))

// A null in place of the list or its parent must not throw.
it.each([{}, { info: null, page: null }, { info: { list: null } }])('takes %j for an empty list', (answer) =>
  expect(rowsOf(answer)).toEqual([]),
)
