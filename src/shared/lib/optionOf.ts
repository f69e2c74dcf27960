import type { Named } from '@/api/types'

/** A record as something to choose: told apart by its id, read by its name. */
export const optionOf = ({ id, name }: Named) => ({ value: id, text: name })
