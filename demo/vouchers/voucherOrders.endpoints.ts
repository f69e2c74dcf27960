/*
 * Turns a redeemed voucher into an order for a trial card or course. One handler serves both
 * platforms and both kinds of goods: it checks the fields sent, finds the voucher, sells the trial
 * at the voucher's price and then marks the voucher with the new order line. Everything that can
 * be refused up front is checked before `sell`, because the order exists from there on.
 */
import type * as api from '@/api/vouchers'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { sell } from '../sales/orders'
import { needs, ok, wrongCall } from '../shared/answers'
import { moment, now } from '../shared/days'
import { memberOf } from '../shared/people'
import { checkOpen, complete } from './vouchers'
import { voucherOfOrder } from './voucherSales'

/**
 * Fields that each of the four endpoints asks for; the two kinds of goods add their own below.
 */
const always = ['goodsType', 'brandId', 'storeId', 'memberId', 'payWayName', 'dealWayName', 'payPrice'] as const
const more = ['dealPrice', 'openWay', 'startTime', 'endTime', 'userName', 'repairTime', 'json'] as const

/** Orders for trials that a voucher has paid for. They need no contract. */
export const behindLogin: Endpoints = (side, club) => {
  const families = { mt: 1, dy: 2 } as const
  const goods = { openOrderCard: kinds.card, openOrderCourse: kinds.course }
  // Two platforms times two kinds of goods make four paths, such as `/member/mt/openOrderCard`.
  for (const [family, checkType] of Object.entries(families))
    for (const [path, goodsType] of Object.entries(goods))
      side.post(`/member/${family}/${path}`, async (c) => {
        const sent =
          goodsType === kinds.card
            ? await needs<typeof api.mtBuyCard>(c, ...always, ...more, 'cardId', 'cardName', 'nums')
            : await needs<typeof api.mtBuyCourse>(c, ...always, ...more, 'courseId', 'classCoachList')
        // The path has already decided the kind of goods, so a body that names another one is a
        // wrong call and is not followed.
        if (sent.goodsType !== goodsType) wrongCall(`goodsType ${sent.goodsType} has another endpoint`)
        if (sent.sex !== 0 && sent.sex !== 1) wrongCall('sex is neither 0 nor 1')
        const goodsId = 'cardId' in sent ? sent.cardId : sent.courseId
        if (typeof goodsId !== 'number') wrongCall('the id of the goods is no number')
        checkStore(c.var.login, sent.storeId)
        const voucher = voucherOfOrder(club, sent, checkType)
        // Comes before the sale, so that a voucher refused here leaves no order behind.
        checkOpen(club, voucher)

        const { deal } = voucher
        const { storeId } = c.var.login
        // A list of shares wins, even an empty one. Without it a single seller gets the full 100,
        // and without a seller nobody gets a share.
        const shares = sent.shareList ?? (sent.salesId ? [{ sysUserId: sent.salesId, proportion: 100 }] : [])
        // Price, name and number of lessons come from the voucher's deal and not from the form. An
        // end day that was sent lasts until 23:59:59; otherwise the end is reckoned from the days
        // of the deal.
        const line = sell(club, {
          storeId,
          memberId: memberOf(club, sent.memberId).id,
          goodsType,
          goodsName: deal.goodsName,
          dealTypeName: sent.dealWayName,
          price: deal.price,
          deductions: [],
          buyMsg: sent.remark,
          payments: [{ time: now(), price: deal.price, payWayName: sent.payWayName }],
          shares: shares.map((one) => ({ sysUserId: Number(one.sysUserId), proportion: Number(one.proportion) })),
          gives: [
            {
              goodsType,
              goodsId,
              name: deal.goodsName,
              isTrial: true,
              total: deal.time,
              left: deal.time,
              startTime: sent.startTime && `${sent.startTime} 00:00:00`,
              endTime: sent.endTime ? `${sent.endTime} 23:59:59` : moment(deal.days ?? 0, '23:59'),
              coachIds:
                'classCoachList' in sent && sent.classCoachList.length ? sent.classCoachList.map(Number) : undefined,
            },
          ],
        })
        // Needs the line that `sell` returned, so it cannot come earlier.
        complete(club, voucher, line)
        return ok()
      })
}
