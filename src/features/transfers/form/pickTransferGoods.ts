import type { TransferableGoods } from '@/api/memberTransfer'
import type { QueryOf } from '@/platform/pages'
import { pick } from '@/platform/pick'

declare module '@/platform/events' {
  interface Events {
    TransferSelectSourceGoods: TransferableGoods
  }
}

const event = 'TransferSelectSourceGoods'

/** Lets one of a member's cards, courses or small group places be chosen; undefined when the page was left. */
export const pickTransferGoods = (query: QueryOf<'/pages/memberTransfer/selectGoods'>[0]) =>
  pick(event, '/pages/memberTransfer/selectGoods', { ...query, emitName: event })
