import type { Context } from 'hono'
import { checkStore } from '../account/login'
import type { Club, Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { memberAddress } from '../shared/memberCodes.endpoints'
import { memberOf } from '../shared/people'
import { brand } from '../shared/stores'
import { yuan } from './orders'
import { askFor, isVoucher, isWaiting, type Received, secondsLeft, split } from './received'

const rows = (...names: string[]) => names.map((name, n) => ({ id: n + 1, name }))
export const offlineWays = rows('现金', '刷卡', '银行转账', '对公转账').map(({ id, name }) => ({ id: id + 10, name }))
export const dealWays = rows('新购', '续费', '老会员推荐', '企业合作')
/** Douyin's vouchers are not among them. */
const onlineWays = [...rows('微信支付', '支付宝'), { id: 100, name: '美团核销' }]

// an order of collected money has one payment
const orderIdOf = ({ id }: Received) => id + 100_000
const paymentIdOf = ({ id }: Received) => id + 200_000

const cents = (sent: unknown) => {
  if (!/^\d+(\.\d{1,2})?$/.test(String(sent)) || !(Number(sent) > 0)) wrongCall(`${String(sent)} is no amount`)
  return Math.round(Number(sent) * 100)
}

const orderStates = { awaited: 1, cancelled: 3, refunded: 4 }

const payTextOf = (c: Context, club: Club, { id }: Received) =>
  memberAddress(c, club, { page: 'pages/global/quickPay', scene: String(id) })

/** What the app draws for the payer, and how it asks whether the money has come. */
export const paymentCodeOf = (c: Context, club: Club, record: Received, isXcxPay?: 1) => ({
  qRcode: isXcxPay ? String(record.id) : payTextOf(c, club, record),
  orderInfo: { id: orderIdOf(record) },
  orderPayDetail: { id: paymentIdOf(record) },
  difference: secondsLeft(record),
})

function rowOf(c: Context, club: Club, record: Received) {
  const { id, memberId, missing, total, memberContractId } = record
  const isThere = !missing && !total
  return {
    id,
    orderId: orderIdOf(record),
    orderPayDetailId: paymentIdOf(record),
    orderInfo: {
      id: orderIdOf(record),
      orderSn: `SK${record.payTime.slice(0, 10).replaceAll('-', '')}${id}`,
      goodsName: record.goodsName,
      goodsType: 8,
      totalPrice: yuan(total ?? record.price),
      payPrice: yuan(record.price),
      payTime: record.payTime,
      orderStatus: missing ? orderStates[missing] : total ? 1 : 2,
      payStatus: total ? 3 : missing === 'awaited' ? 1 : 2,
    },
    memberName: club.members.find((member) => member.id === memberId)?.fullName ?? '',
    payWay: record.payWay,
    payWayName: record.payWayName,
    remark: record.remark,
    ...(isThere && { historicalPaidAmount: yuan(record.price), bindStatus: memberContractId ? 1 : 0 }),
    ...(isVoucher(record) && { canSplit: false }),
    ...(secondsLeft(record) && { difference: secondsLeft(record), payQrCode: payTextOf(c, club, record) }),
    ...(memberContractId && {
      memberContractId,
      approvalStatus: club.contracts.find((one) => one.id === memberContractId)?.approvalStatus,
    }),
  }
}

export const behindLogin: Endpoints = (side, club) => {
  const recordOf = (id: unknown) => club.received.find((record) => record.id === Number(id)) ?? refuse('收款记录不存在')

  side.post('/staff/sysUserInvoicing/list', async (c) => {
    const sent = await needs<{
      brandId: unknown
      page: number
      limit: number
      keyword: string
      isBind?: boolean | null
      startTime?: string
      endTime?: string
    }>(c, 'brandId', 'page', 'limit', 'keyword')
    if (Number(sent.brandId) !== brand.id) wrongCall('brandId is not the brand of this login')
    const { keyword, isBind, startTime = '', endTime = '9' } = sent
    const found = club.received
      .filter((record) => !isBind || isWaiting(record))
      .filter(({ remark, goodsName }) => remark.includes(keyword) || goodsName.includes(keyword))
      .filter(({ payTime }) => payTime >= startTime && payTime.slice(0, endTime.length) <= endTime)
      .sort((a, b) => b.payTime.localeCompare(a.payTime) || b.id - a.id)
    const { list, totalCount } = paged(found, sent.page, sent.limit)
    return ok(null, { page: { list: list.map((record) => rowOf(c, club, record)), totalCount } })
  })

  side.post('/staff/sysUserInvoicing/splitHistoryOrder', async (c) => {
    const sent = await needs<{ invoicingLogId: unknown; splitAmounts: string[] }>(c, 'invoicingLogId', 'splitAmounts')
    split(
      club,
      recordOf(sent.invoicingLogId),
      sent.splitAmounts.map((price) => Math.round(Number(price) * 100)),
    )
    return ok()
  })

  side.get('/staff/pcApi/orderPayWayList/:page/:limit', (c) =>
    ok(paged(offlineWays, c.req.param('page'), c.req.param('limit'))),
  )
  side.get('/staff/pcApi/dealWayList/:page/:limit', (c) =>
    ok(paged(dealWays, c.req.param('page'), c.req.param('limit'))),
  )
  side.post('/common/openManagementOnlinePaymentGet', async (c) => {
    await needs(c, 'brandId')
    return ok(1, { onlineList: onlineWays })
  })

  side.post('/common/getQuickPayQr', async (c) => {
    const sent = await needs<{
      storeId: unknown
      payWay: number
      payPrice: string
      remark: string
      goodsName?: string
      isXcxPay?: 1
    }>(c, 'storeId', 'payWay', 'paySource' as never, 'payPrice', 'remark')
    checkStore(c.var.login, sent.storeId)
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
    return ok(null, { mapQr: paymentCodeOf(c, club, record, sent.isXcxPay) })
  })

  side.post('/common/checkOrder', async (c) => {
    const { orderId, orderDetailId } = await needs(c, 'orderId', 'orderDetailId', 'isCancel')
    const record =
      club.received.find((one) => orderIdOf(one) === Number(orderId) && paymentIdOf(one) === Number(orderDetailId)) ??
      refuse('订单不存在')
    const { memberContractId, memberId } = record
    return ok(null, {
      orderPayDetail: { id: paymentIdOf(record), detailStatus: record.missing ? 1 : 2 },
      ...(memberContractId && { memberContractId, memberName: memberOf(club, memberId).fullName }),
    })
  })
}
