import type { Club } from '../club'
import { type Filed, formOf } from '../sales/applications'
import { wrongCall } from '../shared/answers'
import { type CheckType, redemptionOf } from './vouchers'

/** The platforms by their way of payment, with the fields for their records' ids. */
const platforms = {
  100: { checkType: 1, own: 'mtRecordId', other: 'dyRecordId' },
  200: { checkType: 2, own: 'dyRecordId', other: 'mtRecordId' },
} as const

/** The redemption of the voucher that an order was made from. */
export function voucherOfOrder(club: Club, order: object, checkType?: CheckType) {
  const sent = order as Record<string, unknown>
  const platform = platforms[sent.payWayId as keyof typeof platforms] ?? wrongCall('no voucher pays in this way')
  if (checkType && platform.checkType !== checkType) wrongCall('payWayId belongs to the other platform')
  if (platform.other in sent) wrongCall(`${platform.other} belongs to the other platform`)
  return redemptionOf(club, platform.checkType, sent[platform.own] ?? wrongCall(`missing: ${platform.own}`))
}

/** The redemption that pays for a contract; undefined if no voucher does. */
export function voucherOfContract(club: Club, filed: Filed) {
  const form = formOf(filed)
  const parts = [filed, form] as { isMtConsume?: number }[]
  const names = ['isMtConsume', 'mtRecordId', 'dyRecordId']
  if (!platforms[form.payWayId as 100] && !parts.some((part) => names.some((name) => name in part))) return undefined
  if (parts.some(({ isMtConsume }) => isMtConsume !== 1)) wrongCall('isMtConsume does not say that a voucher pays')
  const [voucher, same] = parts.map((part) => voucherOfOrder(club, { ...part, payWayId: form.payWayId }))
  return voucher === same ? voucher : wrongCall('form and application name two vouchers')
}
