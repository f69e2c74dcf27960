import type { CollectionRecord } from '@/api/received'
import type { Figure } from '@/api/types'
import { isSame } from '@/shared/lib/isSame'
import { type CodeTable, type Label, labelOf } from '@/shared/lib/labelOf'
import { voucherPayWay } from '@/shared/vouchers/platforms'

/** The `payWayId` of a form that is paid with money received before. */
export const PAID_BY_RECORDS = -1

type Of<Field extends keyof CollectionRecord> = Partial<Pick<CollectionRecord, Field>>

/** How much was received. The back end's own figure counts first, even if it is 0. */
export const paidAmount = ({ historicalPaidAmount, orderInfo }: Of<'historicalPaidAmount' | 'orderInfo'>): Figure =>
  historicalPaidAmount ?? orderInfo?.payPrice ?? 0

/** Whether its money has come and is still there: only then can it pay for something. */
export function hasCome({ orderInfo }: Of<'orderInfo'>) {
  const { orderStatus, payStatus } = orderInfo ?? {}
  if (isSame(orderStatus, 1)) return !isSame(payStatus, 1)
  return !isSame(orderStatus, 3) && !isSame(orderStatus, 4)
}

const orderStates: CodeTable = {
  1: { text: '待支付', tone: 'grey' },
  2: { text: '已完成', tone: 'grey' },
  3: { text: '已取消', tone: 'red' },
  4: { text: '已退款', tone: 'red' },
}
const partPaid: Label = { text: '部分支付', tone: 'green' }

/** The tag with the state of a record's order. */
export const orderTag = ({ orderInfo }: Of<'orderInfo'>) =>
  isSame(orderInfo?.orderStatus, 1) && isSame(orderInfo?.payStatus, 3)
    ? partPaid
    : labelOf(orderStates, orderInfo?.orderStatus)

const codes: CodeTable = { 1: { text: '微信二维码' }, 2: { text: '支付宝二维码' } }

/** The way of payment. Vouchers and orders for gift and company cards have the back end's own name for it. */
export function payWayLabel({ payWay, payWayName, cardSnapshot }: Of<'payWay' | 'payWayName' | 'cardSnapshot'>) {
  const voucher = voucherPayWay(payWay)
  if (payWayName && (voucher || cardSnapshot)) return payWayName
  return voucher || labelOf(codes, payWay).text || payWayName || '线上收款'
}
