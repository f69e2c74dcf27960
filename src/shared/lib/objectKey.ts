import { toRaw } from 'vue'

const keys = new WeakMap<object, number>()
let lastKey = 0

/** The `key` of a row without an id: it stays with the object, wherever the others put it. */
export function objectKey(row: object) {
  const key = keys.get(toRaw(row)) ?? ++lastKey
  keys.set(toRaw(row), key)
  return key
}
