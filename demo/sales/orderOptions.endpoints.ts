/*
 * Serves the lists from which an order form is filled in: coupons, gift day rules, ways of payment
 * and kinds of deal. Only the coupons depend on the member; the other lists are constants, two of
 * them cut into pages.
 */
import type * as api from '@/api/orderOptions'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { cards } from '../goods/catalogue'
import { usableCoupons } from '../goods/coupons'
import { giftRules } from '../goods/giftRules'
import { kinds } from '../goods/goods'
import { needs, needsQuery, ok, paged } from '../shared/answers'
import { memberOf } from '../shared/people'
import { yuan } from './orders'
import { dealWays, offlineWays, onlineWays } from './payWays'

/** The choices for the fields of an order form. Those for staff are in `staff.endpoints.ts`. */
export const behindLogin: Endpoints = (side, club) => {
  side.post('/common/memberCanUseCouponList', async (c) => {
    const sent = await needs<typeof api.memberCanUseCouponList>(c, 'goodsType', 'goodsId', 'memberId')
    // Ids may arrive as text, and the strict comparisons below would then match nothing.
    const [goodsType, goodsId] = [Number(sent.goodsType), Number(sent.goodsId)]
    // only cards have a fixed price; that of other goods depends on their quantity
    const most = goodsType === kinds.card ? cards.find(({ id }) => id === goodsId)?.price : undefined
    // A card of 50000 cents leaves the coupons with a `fullPrice` of up to 500 yuan. With no known
    // price all usable ones are offered, and `deductionsOf` tests the threshold against the agreed
    // price when the form is filed.
    const coupons = usableCoupons(club, memberOf(club, sent.memberId), goodsType)
    return ok<typeof api.memberCanUseCouponList>(
      coupons.filter(({ fullPrice }) => most === undefined || fullPrice <= yuan(most)),
    )
  })

  side.get('/staff/order/giftDayRuleList', (c) => {
    // The check comes first, so a store it rejects gets no rules.
    checkStore(c.var.login, needsQuery<typeof api.giftDayRuleList>(c, 'storeId').storeId)
    return ok<typeof api.giftDayRuleList>(giftRules)
  })

  side.get('/staff/pcApi/orderPayWayList/:page/:limit', (c) =>
    ok<typeof api.orderPayWayList>(paged(offlineWays, c.req.param('page'), c.req.param('limit'))),
  )

  side.get('/staff/pcApi/dealWayList/:page/:limit', (c) =>
    ok<typeof api.dealWayList>(paged(dealWays, c.req.param('page'), c.req.param('limit'))),
  )

  side.post('/common/openManagementOnlinePaymentGet', async (c) => {
    await needs<typeof api.openManagementOnlinePaymentGet>(c, 'brandId')
    return ok<typeof api.openManagementOnlinePaymentGet>(1, { onlineList: onlineWays })
  })
}
