/*
 * Compares two readers of query text on the same input and checks the writer, which encodes
 * nothing and joins arrays with commas.
 */
import { expect, it } from 'vitest'
import { paramsToJson, jsonToParams } from './jsonParams'
import { readScannedText } from './scannedText'

it.each([
  [{ a: 1, b: 'x y', c: [1, 2] }, 'a=1&b=x y&c=1,2'],
  [{}, ''],
])('writes %j as a query', (record, text) => expect(jsonToParams(record)).toBe(text))

// `paramsToJson` cuts only at a "?" that is not the first character, so "?id" stays a key there.
// Of "name=x=y" both keep just "x".
it.each([
  ['/pages/a?id=1&name=x=y&flag&=2?more=3', { id: '1', name: 'x' }, { id: '1', name: 'x', flag: '', '': '2' }],
  ['?id=1', { '?id': '1' }, { id: '1' }],
  ['id=%41+', { id: '%41+' }, { id: '%41+' }],
])('reads the query in %s', (text, record, scanned) =>
  expect([paramsToJson(text), readScannedText(text)]).toEqual([record, scanned]),
)
