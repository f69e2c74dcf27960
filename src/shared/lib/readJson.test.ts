/*
 * Checks that JSON is read plain, encoded or already parsed, and that unreadable or empty values
 * give null.
 */
import { expect, test } from 'vitest'
import { parseJsonSafely } from './readJson'

/**
 * The bare "%" makes decoding throw, so plain text must be parsed before decoding is tried.
 */
const text = JSON.stringify([{ type: 1, name: '减脂50%&塑形+' }])

test.each([
  [text, JSON.parse(text)],
  [encodeURIComponent(text), JSON.parse(text)],
  ['100%', null],
  ['', null],
  [0, null],
  [{ type: 1 }, { type: 1 }],
])('JSON in any form is read: %j', (value, parsed) => {
  expect(parseJsonSafely(value)).toEqual(parsed)
})
