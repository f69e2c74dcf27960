import type { Id } from '@/api/session'
import type { PartPaidOrder } from '@/api/supplements'
import { toCents } from '@/shared/lib/money'

declare module '@/platform/events' {
  interface Events {
    /** The rest of an order was paid; `isUnsure`: nobody answered whether it was. */
    'SupplementPage-Refresh': { id: Id; isUnsure: boolean }
  }
}

/** In yuan, without needless decimals. */
export const owed = ({ totalPrice, payPrice }: PartPaidOrder) => (toCents(totalPrice) - toCents(payPrice)) / 100
