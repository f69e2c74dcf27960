import type { Id } from '@/api/types'
import { open } from '@/platform/pages'
import { isSame } from '@/shared/lib/isSame'

export const buyerName = (line: { memberFullName?: string | null; memberNickName?: string | null }) =>
  line.memberFullName || line.memberNickName || '--'

export const openOrder = ({ orderDetailId }: { orderDetailId?: Id | null }) =>
  orderDetailId ? open('/pages/order/orderDetail', { id: String(orderDetailId) }) : undefined

/** False for the row that stands for all sales without a salesperson. */
export const isSomebody = ({ sysUserId }: { sysUserId: Id }) => !isSame(sysUserId, -1)
