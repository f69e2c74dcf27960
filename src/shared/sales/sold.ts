import type { Figure } from '@/api/types'

/** Something for sale, as the catalogue and the head of its order form show it. */
export interface Sold {
  name?: string | null
  price?: Figure | null
  /** What follows the price: of what quantity it is, for instance. */
  after?: string[]
  /** Lines of details; each detail keeps together. */
  lines: string[][]
  /** Texts that may be long: one line of each shows, a tap opens the whole. */
  texts?: [name: string, text: string][]
}
