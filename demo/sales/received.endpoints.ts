/*
 * Lists the amounts received, and splits one of them into several. The list is filtered and sorted
 * on the stored records, cut to a page, and only then turned into rows by `rowOf`, which converts
 * cents to yuan and derives the order and payment ids.
 */
import type * as api from '@/api/received'
import type { Context } from 'hono'
import type { Club, Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { brand } from '../shared/stores'
import { yuan } from './orders'
import { orderIdOf, paymentIdOf, payTextOf } from './paymentCodes'
import { isVoucher, type Received, secondsLeft, split } from './received'

/**
 * The order status by the reason why money is missing. A record with no such reason gets 1 if it
 * has a `total`, else 2.
 */
const orderStates = { awaited: 1, cancelled: 3, refunded: 4 } as const

/**
 * With a `total` of 20000 and a price of 5000 cents, the row shows 200 yuan in all, 50 yuan paid
 * and pay status 3. Optional fields are spread in, so a false condition leaves them out
 * altogether; once no seconds are left, both the countdown and the code disappear.
 */
function rowOf(c: Context, club: Club, record: Received): api.CollectionRecord {
  const { id, memberId, missing, total, memberContractId } = record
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
    ...(!missing && !total && { historicalPaidAmount: yuan(record.price) }),
    // also where no money has come, or where it has gone back
    ...(!total && { bindStatus: memberContractId ? 1 : 0 }),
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
    const sent = await needs<typeof api.openOrderHistory>(c, 'brandId', 'page', 'limit', 'keyword')
    if (Number(sent.brandId) !== brand.id) wrongCall('brandId is not the brand of this login')
    // Times are compared as text. Cutting `payTime` to the length of `endTime` makes the end
    // inclusive: a bare day covers all its hours. The default '9' is compared with the first digit
    // of the year alone.
    const { keyword, isBind, startTime = '', endTime = '9' } = sent
    // With `isBind` set, only records without a total and without a contract remain. Filtering
    // makes a new array, so the sorting leaves the order of `club.received` alone.
    const found = club.received
      .filter((record) => !isBind || !(record.total || record.memberContractId))
      .filter(({ remark, goodsName }) => remark.includes(keyword) || goodsName.includes(keyword))
      .filter(({ payTime }) => payTime >= startTime && payTime.slice(0, endTime.length) <= endTime)
      .sort((a, b) => b.payTime.localeCompare(a.payTime) || b.id - a.id)
    // The count covers all matches, not just this page.
    const { list, totalCount } = paged(found, sent.page, sent.limit)
    return ok<typeof api.openOrderHistory>(null, {
      page: { list: list.map((record) => rowOf(c, club, record)), totalCount },
    })
  })

  side.post('/staff/sysUserInvoicing/splitHistoryOrder', async (c) => {
    const sent = await needs<typeof api.splitHistoryOrder>(c, 'invoicingLogId', 'splitAmounts')
    // The record is looked up before the amounts are converted from yuan, so an unknown id is
    // refused first.
    split(
      club,
      recordOf(sent.invoicingLogId),
      sent.splitAmounts.map((price) => Math.round(Number(price) * 100)),
    )
    return ok()
  })
}
