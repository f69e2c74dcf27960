import type { Figure } from '@/api/types'

/** Something for sale, as the catalogue and the head of its order form show it. */
export interface Sold {
  name?: string | null
  /** Some goods have no price of their own. */
  price?: Figure | null
  /** Texts behind the price, such as the quantity that it is for. */
  after?: string[]
  /** Further facts. A text in several parts only breaks between them. */
  facts: [name: string, text: string | string[]][]
  /** Texts that may be long: only one line is shown, and a tap opens the rest. */
  texts?: [name: string, text: string][]
}
