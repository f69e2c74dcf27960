/*
 * Lists the online payments of contracts, each under the number of its contract.
 */
import type { Club } from '../club'
import type { Received } from '../received'

/**
 * Also serves as the filter: a way of paying without a number here, such as cash or card, leaves
 * no entry.
 */
const online: Record<string, number> = { 微信支付: 1, 支付宝: 2 }

/** What was paid online for a contract had been received before it. */
export const pastReceived = ({ contracts }: Club): Received[] =>
  contracts.flatMap(({ id, sale, salesId }) =>
    sale.payments
      .filter(({ payWayName }) => payWayName in online)
      .map(({ time, price, payWayName }) => ({
        id,
        storeId: sale.storeId,
        sysUserId: salesId,
        memberId: sale.memberId,
        goodsName: sale.goodsName,
        price,
        payWay: online[payWayName],
        payWayName,
        payTime: time,
        remark: '',
        memberContractId: id,
      })),
  )
