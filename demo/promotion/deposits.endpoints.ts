/*
 * Answers three staff calls: the deposit offers of the login's store, the totals of one offer, and
 * its buyers grouped by member or by seller. The last two take their payments from `paidFor`, so
 * for the same offer and time span their sums agree. Prices are added in cents and pass through
 * `yuan` only afterwards. The handlers read the club's deposits and change none.
 */
import type * as api from '@/api/deposits'
import type { ById, TimeSpan } from '@/api/types'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { yuan } from '../sales/orders'
import { needs, ok, paged } from '../shared/answers'
import { memberOf } from '../shared/people'
import { type DepositPaid, offerStatus } from './deposits'

/** The sum of all deposits that were not refunded. */
const received = (paid: DepositPaid[]) =>
  yuan(paid.reduce((total, { price, state }) => (state === 'refunded' ? total : total + price), 0))

/** Deposits that members can pay by a code, and those who have. */
export const behindLogin: Endpoints = (side, club) => {
  // Times are compared as text, so the bounds need the same format as `time`. Without an end the
  // span stays open, because '9' sorts after any time that begins with a year such as 2026.
  const paidFor = ({ id, startTime = '', endTime = '9' }: ById & Partial<TimeSpan>) =>
    club.deposits.paid.filter(({ offerId, time }) => offerId === Number(id) && time >= startTime && time <= endTime)

  side.post('/staff/prepay/list', async (c) => {
    const { storeId, page, limit } = await needs<typeof api.prepayList>(c, 'storeId', 'page', 'limit')
    checkStore(c.var.login, storeId)
    const offers = club.deposits.offers.filter((offer) => offer.storeId === c.var.login.storeId)
    const { list, totalCount } = paged(offers, page, limit)
    // An offer without a price gets type 2 and null, as staff choose its amount. The test is for
    // undefined, so a price of 0 would still count as fixed.
    const rows = list.map((offer) => ({
      id: offer.id,
      name: offer.name,
      status: offerStatus(offer),
      type: offer.price === undefined ? 2 : 1,
      price: offer.price === undefined ? null : yuan(offer.price),
      endTime: offer.ends,
    }))
    return ok<typeof api.prepayList>(null, { page: { list: rows, totalCount } })
  })

  side.post('/staff/prepay/statistics', async (c) => {
    const sent = await needs<typeof api.prepayStatistics>(c, 'id', 'brandId', 'storeId')
    const paid = paidFor(sent)
    const count = (state: DepositPaid['state']) => paid.filter((one) => one.state === state).length
    // `purchased` includes refunded deposits, but `payPrice` leaves them out. With three payments
    // of 20,000 cents, one of them refunded, it is 3 purchased and 40,000 cents received.
    return ok<typeof api.prepayStatistics>({
      payPrice: received(paid),
      purchased: paid.length,
      used: count('used'),
      refunded: count('refunded'),
    })
  })

  side.post('/staff/prepay/prepayJoinMemberList', async (c) => {
    const sent = await needs<typeof api.prepayJoinMemberList>(
      c,
      ...(['id', 'brandId', 'storeId', 'type', 'page', 'limit'] as const),
    )
    // Type 1 groups by the seller, any other type by the paying member.
    const who = sent.type === 1 ? 'sysUserId' : 'memberId'
    const buyers = new Map<number, DepositPaid[]>()
    // A Map keeps the order of first insertion, so buyers appear in the order of their first
    // matching payment.
    for (const one of paidFor(sent)) buyers.set(one[who], [...(buyers.get(one[who]) ?? []), one])
    const rows = [...buyers].map(([id, paid]): api.DepositBuyer => ({
      ...(sent.type === 1
        ? { sysUserName: club.staff.find((person) => person.id === id)?.fullName }
        : { memberName: memberOf(club, id).fullName }),
      count: paid.length,
      used: paid.filter(({ state }) => state === 'used').length,
      prepayPrice: received(paid),
    }))
    // Pages are cut after grouping, so a buyer with several payments takes up one row and isn't
    // split across pages.
    return ok<typeof api.prepayJoinMemberList>(null, { page: paged(rows, sent.page, sent.limit) })
  })
}
