/*
 * Turns a record into an option, with `id` as `value` and `name` as `text`.
 */
import type { Named } from '@/api/types'

export const optionOf = ({ id, name }: Named) => ({ value: id, text: name })
