import type { Figure } from '@/api/types'

/** Something for sale, as the catalogue and the head of its order form show it. */
export interface Sold {
  name?: string | null
  /** Some goods have none of their own. */
  price?: Figure | null
  /** What follows the price: of what quantity it is, for instance. */
  after?: string[]
  /** What else is to be known. A text of several parts breaks between them. */
  facts: [name: string, text: string | string[]][]
  /** Texts that may be long: one line of each shows, a tap opens the whole. */
  texts?: [name: string, text: string][]
}
