import type { Named } from '@/api/types'

/** A record as an option: its id is the value, its name the text. */
export const optionOf = ({ id, name }: Named) => ({ value: id, text: name })
