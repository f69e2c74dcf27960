import type { BoundMember, Redemption, RedemptionDetail } from '@/api/vouchers'
import { isSame } from '@/shared/lib/isSame'
import type { VoucherPlatform } from './platforms'

declare module '@/platform/events' {
  interface Events {
    /** Hands a redemption to the page on which a member is tied to it. */
    SET_BIND_GOODS_INFO: Redemption
    /** Hands a redeemed voucher to the order form of its platform. */
    MEITUAN_GOODS_INFO: HandedVoucher
  }
}

export const VOUCHER_STATUS = { TAKEN_BACK: 1, REDEEMED: 2, ORDERED: 4, IN_REVIEW: 5 } as const

export interface HandedVoucher extends Redemption, RedemptionDetail {}

/** Whether it is a cash voucher: its money pays for a contract, and it has no member or order of its own. */
export const isCashVoucher = ({ verifyType, invoicingLogId }: Pick<Redemption, 'verifyType' | 'invoicingLogId'>) =>
  isSame(verifyType, 2) || Boolean(invoicingLogId)

/** The member's name, or else his number; empty if he has neither. */
export const memberName = (member?: BoundMember | null) =>
  [member?.fullName, member?.nickName, member?.mobile].map((name) => name?.trim()).find(Boolean) ?? ''

/** What tells a voucher from the others at hand, as long as it has no member. */
export const voucherName = (goodsName?: string | null, code?: string | null) =>
  `${goodsName || '团购券'}${code ? `（尾号${String(code).slice(-4)}）` : ''}`

/** Whom words about a voucher speak of. */
export const voucherOwner = (record: Redemption, platform: VoucherPlatform) =>
  memberName(record.bindMemberInfo) || voucherName(record.goodsName, platform.voucherCode(record))

export const redeemingStore = ({ storeName, storeInfo }: Redemption) => storeName || storeInfo?.name

/** A voucher for its order form. If its details were refused, the form shows the voucher, but no goods to sell. */
export function voucherHandOver(detail: RedemptionDetail, record: Redemption): HandedVoucher {
  const { bindMemberId, goodsId, goodsType, goodsName } = detail
  const member = record.bindMemberInfo
  return {
    ...detail,
    ...record,
    storeName: redeemingStore(record),
    bindMemberId,
    goodsId,
    goodsType,
    goodsName,
    fullName: memberName(detail) || memberName(member),
    nickName: detail.nickName || member?.nickName || '',
    mobile: detail.mobile || member?.mobile || '',
  }
}
