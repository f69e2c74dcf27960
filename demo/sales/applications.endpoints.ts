import type { Context } from 'hono'
import type { Login } from '../account/login'
import type { Endpoints } from '../club'
import { checkRejected, type Contract, file, hand } from '../contracts/contracts'
import { needs, ok, refuse, wrongCall } from '../shared/answers'
import { awaitContract, checkOpen } from '../vouchers/vouchers'
import { voucherOfContract } from '../vouchers/voucherSales'
import { applicationOf, type Filed, receivedIds } from './applications'
import { askFor } from './received'
import { paymentCodeOf } from './received.endpoints'

export const behindLogin: Endpoints = (side, club) => {
  for (const path of ['staffAddCardContract', 'staffAddCourseContract', 'staffAddGroupingContract'])
    side.post(`/staff/order/${path}`, async (c) => {
      const filed = await needs<Filed>(c, 'memberContract', 'salesManUrl', 'sex')
      if ('memberContractId' in filed) wrongCall('a new application has no memberContractId')
      const voucher = voucherOfContract(club, filed)
      if (voucher) checkOpen(club, voucher)
      const contract = file(club, applicationOf(club, c.var.login, filed), receivedIds(filed))
      if (voucher) awaitContract(club, voucher, contract)
      c.var.login.person.lastSignUrl = filed.salesManUrl
      return ok(contract.id)
    })

  side.post('/staff/order/updateContractJson', async (c) => {
    const filed = await needs<Filed>(c, 'memberContractId', 'memberContract', 'salesManUrl', 'sex')
    const contract = club.contracts.find(({ id }) => id === Number(filed.memberContractId)) ?? refuse('合同不存在')
    checkRejected(contract)
    const voucher = voucherOfContract(club, filed)
    const isVouchers = club.vouchers.redeemed.some(({ memberContractId }) => memberContractId === contract.id)
    if (isVouchers && !voucher) wrongCall('a voucher has paid for this contract')
    const application = applicationOf(club, c.var.login, filed)
    if (voucher) awaitContract(club, voucher, contract)
    hand(club, contract, application, receivedIds(filed))
    return ok()
  })

  /** An application whose money comes by a code, or the rest of an order's. */
  const shownCode = (c: Context, login: Login, price: unknown, payWay: number, contract?: Contract) => {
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
    const payments = () => (record.missing ? [] : [{ time: record.payTime, price: paid, payWayName }])
    if (contract) Object.defineProperty(contract.sale, 'payments', { get: payments, enumerable: true })
    return ok(null, { mapQr: paymentCodeOf(c, club, record) })
  }
  side.post('/common/getminiqrQr', async (c) => {
    const sent = await needs<Filed & { payPrice: string; payWay: number }>(c, 'memberContract', 'payPrice', 'payWay')
    const application = applicationOf(club, c.var.login, sent)
    return shownCode(c, c.var.login, sent.payPrice, sent.payWay, file(club, application))
  })
  side.post('/common/getminiqrCollectionQr', async (c) => {
    const sent = await needs<{ payPrice: string; payWay: number }>(c, 'orderInfoId' as never, 'payPrice', 'payWay')
    return shownCode(c, c.var.login, sent.payPrice, sent.payWay)
  })
}
