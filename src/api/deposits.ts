import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, Named, PageAnswer, Paged, TimeSpan } from './types'

export interface Deposit extends Named {
  status: number
  type: number
  /** Null where the staff name the amount. */
  price: Figure | null
  endTime: string
}
export const prepayList = (query: Paged & { storeId: Id }) => post<PageAnswer<Deposit>>(at`/staff/prepay/list`, query)

type DepositQuery = Partial<TimeSpan> & { id: Id; brandId: Id; storeId: Id }
export interface DepositTotals {
  payPrice: Figure
  purchased: number
  used: number
  refunded: number
}
export const prepayStatistics = (query: DepositQuery) =>
  post<ApiResponse<DepositTotals>>(at`/staff/prepay/statistics`, query)

export interface DepositBuyer {
  sysUserName?: string
  memberName?: string
  count: number
  used: number
  prepayPrice: Figure
}
/** Type 1 a row for each staff member, 2 for each member. */
export const prepayJoinMemberList = (query: Paged & DepositQuery & { type: 1 | 2 }) =>
  post<PageAnswer<DepositBuyer>>(at`/staff/prepay/prepayJoinMemberList`, query)

// For whoever relies on this name: nothing calls it now.
export const prepayInfo = (query: { id: Id }) => get(at`/staff/prepay/info/${query.id}`, query)
