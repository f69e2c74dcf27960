/*
 * Makes payment codes and tells the app whether they have been paid. Each code stands for a record
 * that `askFor` makes, and `checkOrder` finds that record again by the ids sent along with the
 * code. For an application the contract is filed first, and its payments then follow the state of
 * the record.
 */
import type * as api from '@/api/paymentCodes'
import type { Context } from 'hono'
import { checkStore, type Login } from '../account/login'
import type { Endpoints } from '../club'
import { type Contract, file } from '../contracts/contracts'
import { needs, ok, refuse, wrongCall } from '../shared/answers'
import { memberOf } from '../shared/people'
import { applicationOf } from './applications'
import { orderIdOf, paymentCodeOf, paymentIdOf } from './paymentCodes'
import { onlineWays } from './payWays'
import { askFor } from './received'

/**
 * Takes at most two decimals and nothing below one cent: '12.5' becomes 1250, while '12.345', '-1'
 * and '0.00' are turned down.
 */
const cents = (sent: unknown) => {
  if (!/^\d+(\.\d{1,2})?$/.test(String(sent)) || !(Number(sent) > 0)) wrongCall(`${String(sent)} is no amount`)
  return Math.round(Number(sent) * 100)
}

/** Codes by which a member pays. */
export const behindLogin: Endpoints = (side, club) => {
  side.post('/common/getQuickPayQr', async (c) => {
    const sent = await needs<typeof api.getQuickPayQr>(c, 'storeId', 'payWay', 'paySource', 'payPrice', 'remark')
    checkStore(c.var.login, sent.storeId)
    // The number also serves as a position in `onlineWays`, one higher than the index, so 3 would
    // pick the voucher way.
    if (sent.payWay !== 1 && sent.payWay !== 2) wrongCall(`nobody pays by the way ${sent.payWay}`)
    const record = askFor(club, {
      storeId: c.var.login.storeId,
      sysUserId: c.var.login.person.id,
      goodsName: sent.goodsName || '快速开单收款',
      price: cents(sent.payPrice),
      payWay: sent.payWay,
      payWayName: onlineWays[sent.payWay - 1].name,
      remark: sent.remark,
    })
    return ok<typeof api.getQuickPayQr>(null, { mapQr: paymentCodeOf(c, club, record, sent.isXcxPay) })
  })

  side.post('/common/checkOrder', async (c) => {
    // Both ids derive from the record's own and have to lead to the same one: record 7 answers to
    // order 100007 and payment 200007.
    const { orderId, orderDetailId } = await needs<typeof api.checkOrder>(c, 'orderId', 'orderDetailId', 'isCancel')
    const record =
      club.received.find((one) => orderIdOf(one) === Number(orderId) && paymentIdOf(one) === Number(orderDetailId)) ??
      refuse('订单不存在')
    const { memberContractId, memberId } = record
    return ok<typeof api.checkOrder>(null, {
      orderPayDetail: { detailStatus: record.missing ? 1 : 2 },
      ...(memberContractId && { memberContractId, memberName: memberOf(club, memberId).fullName }),
    })
  })

  /** The code for the payment of an application, or for the rest of an order. */
  const shownCode = (c: Context, login: Login, price: unknown, payWay: number, contract?: Contract) => {
    // The contract's id is kept in the record, which lets `checkOrder` name the contract and its
    // member later.
    const record = askFor(club, {
      storeId: login.storeId,
      sysUserId: login.person.id,
      memberId: contract?.sale.memberId,
      remark: '',
      goodsName: contract?.sale.goodsName ?? '订单补款',
      price: Math.round(Number(price) * 100),
      payWay,
      payWayName: payWay === 2 ? '支付宝' : '微信支付',
      memberContractId: contract?.id,
    })
    const { price: paid, payWayName } = record
    // A function, because `missing` has to be read anew each time: the list is empty until the
    // money has come.
    const payments = () => (record.missing ? [] : [{ time: record.payTime, price: paid, payWayName }])
    // Replaces the list that `applicationOf` made. Being enumerable, it is still included when the
    // sale is spread, as in `sell`, and the copy holds the payments of that moment. Each read
    // builds a new array, so pushing to it has no lasting effect.
    if (contract) Object.defineProperty(contract.sale, 'payments', { get: payments, enumerable: true })
    return ok<typeof api.getminiqrQr>(null, { mapQr: paymentCodeOf(c, club, record) })
  }

  side.post('/common/getminiqrQr', async (c) => {
    const sent = await needs<typeof api.getminiqrQr>(c, 'memberContract', 'payPrice', 'payWay')
    // Runs before `file` and `askFor`, so a refused application leaves neither a contract nor a
    // record behind.
    const application = applicationOf(club, c.var.login, sent)
    return shownCode(c, c.var.login, sent.payPrice, sent.payWay, file(club, application))
  })

  side.post('/common/getminiqrCollectionQr', async (c) => {
    const sent = await needs<typeof api.getminiqrCollectionQr>(c, 'orderInfoId', 'payPrice', 'payWay')
    return shownCode(c, c.var.login, sent.payPrice, sent.payWay)
  })
}
