/*
 * Lets staff list the partly paid orders of their store and collect what is still owed. The money
 * is either typed in or taken from a payment received earlier, and both ways end in `payRest`. The
 * checks before it throw when they fail, so a refused request never gets that far.
 */
import type * as api from '@/api/supplements'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { templates } from '../contracts/templates'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { isCalled, memberOf } from '../shared/people'
import { orderStatus, owedFor, paidFor, payRest, yuan } from './orders'
import { bind, isWaiting } from './received'

/** Orders of which a part has not been paid. */
export const behindLogin: Endpoints = (side, club) => {
  // Ids may arrive as text, hence `Number`. `refuse` throws, so callers always get an order.
  const lineOf = (id: unknown) => club.orders.find((line) => line.id === Number(id)) ?? refuse('订单不存在')
  const checkTemplate = (templateId: unknown) =>
    templates.some(({ id }) => id === Number(templateId)) || wrongCall('no such contract template')

  side.post('/staff/order/partPayedOrderList', async (c) => {
    const sent = await needs<typeof api.partPayedOrderList>(c, 'keyword', 'page', 'limit', 'startTime', 'endTime')
    // Times are compared as text, which works while both sides use the same year-first format;
    // both ends are included. An empty keyword matches every order. `filter` has made a new array,
    // so `reverse` leaves `club.orders` as it is.
    const found = club.orders
      .filter((line) => line.storeId === c.var.login.storeId && orderStatus(line) === 5)
      .filter(({ createTime }) => createTime >= sent.startTime && createTime <= sent.endTime)
      .filter(({ shares }) => !sent.sysUserId || shares.some(({ sysUserId }) => sysUserId === Number(sent.sysUserId)))
      .filter((line) => line.goodsName.includes(sent.keyword) || isCalled(memberOf(club, line.memberId), sent.keyword))
      .reverse()
    // Paging comes after all the filters, so `totalCount` counts every match and not just this
    // page.
    const { list, totalCount } = paged(found, sent.page, sent.limit)
    const rows = list.map((line): api.PartPaidOrder => {
      const { fullName, mobile } = memberOf(club, line.memberId)
      return {
        id: line.id,
        uname: fullName,
        mobile,
        goodsName: line.goodsName,
        payTime: line.payments[0].time,
        totalPrice: yuan(line.price),
        payPrice: yuan(paidFor(line)),
        remark: line.buyMsg,
        memberContractId: line.memberContractId,
        approvalStatus: club.contracts.find(({ id }) => id === line.memberContractId)?.approvalStatus,
      }
    })
    return ok<typeof api.partPayedOrderList>({ list: rows, totalCount })
  })

  side.post('/staff/order/collectMoney', async (c) => {
    const sent = await needs<typeof api.collectMoney>(
      c,
      'id',
      'templateId',
      'payPrice',
      'dealTime',
      'payWayId',
      'payWayName',
      'storeId',
    )
    checkStore(c.var.login, sent.storeId)
    checkTemplate(sent.templateId)
    // Yuan become whole cents. Rounding is needed because 19.99 * 100 gives 1998.9999999999998,
    // which has to be 1999.
    const price = Math.round(Number(sent.payPrice) * 100)
    // Written as a negation so that NaN, from text that is no number, is refused too.
    if (!(price > 0)) refuse('支付金额不正确')
    payRest(lineOf(sent.id), { time: sent.dealTime, price, payWayName: sent.payWayName })
    return ok()
  })

  side.post('/staff/order/collectMoneyBySysUserInvoicingLog', async (c) => {
    const sent = await needs<typeof api.collectMoneyBySysUserInvoicingLog>(
      c,
      'id',
      'templateId',
      'orderId',
      'sysUserInvoicingLogId',
    )
    checkTemplate(sent.templateId)
    const line = lineOf(sent.orderId)
    const record = club.received.find(({ id }) => id === Number(sent.sysUserInvoicingLogId)) ?? refuse('收款记录不存在')
    // an earlier try whose answer was lost may have used the record already
    if (!isWaiting(record)) refuse('该收款记录已绑定，请刷新后重试')
    // This has to come before `bind`, which marks the record as used: a refusal afterwards would
    // leave it tied up with nothing paid. A record of exactly the owed amount passes.
    if (record.price > owedFor(line)) refuse('补款金额不能大于待付金额')
    // An order without a contract ties the record to its own id instead. The payment keeps the
    // time at which the record was paid, not the present.
    const [payment] = bind(club, line.memberContractId ?? line.id, [record.id])
    payRest(line, payment)
    return ok()
  })
}
