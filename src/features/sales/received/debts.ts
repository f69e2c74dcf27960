import { done, type Voice } from '@/api/request'
import { type PartPaidOrder, partPayedOrderList } from '@/api/supplements'
import type { Id } from '@/api/types'
import { findRow } from '@/shared/lib/findRow'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'

declare module '@/platform/events' {
  interface Events {
    /** A further part of an order has been paid. */
    'SupplementPage-Refresh': { id: Id }
  }
}

/** What is still owed for an order, in yuan, without needless decimals. */
export const owed = ({ totalPrice, payPrice }: PartPaidOrder) => (toCents(totalPrice) - toCents(payPrice)) / 100

const EVER = { startTime: '2000-01-01', endTime: '2099-12-31 23:59:59' }

/** What is owed for an order now, in cents; undefined if it is not in the list of part-paid orders. */
export async function owedNow(id: Id, voice?: Voice) {
  const order = await findRow(
    async (asked) => rowsOf(await done(partPayedOrderList({ keyword: '', ...asked, ...EVER }))),
    (row) => isSame(row.id, id),
    { voice },
  )
  return order && toCents(owed(order))
}
