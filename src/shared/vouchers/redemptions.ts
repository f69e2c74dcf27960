import type { BoundMember, Redemption, RedemptionDetail } from '@/api/vouchers'
import { isSame } from '@/shared/lib/isSame'

declare module '@/platform/events' {
  interface Events {
    /** For the binding page just opened: the redemption that a member is to be tied to. */
    SET_BIND_GOODS_INFO: Redemption
    /** For the order form just opened, of either platform. */
    MEITUAN_GOODS_INFO: HandedVoucher
  }
}

/** What has become of a redeemed voucher. */
export const VOUCHER_STATUS = { TAKEN_BACK: 1, REDEEMED: 2, ORDERED: 4, IN_REVIEW: 5 } as const

/** A redemption with the goods and the member that it stands for. */
export interface HandedVoucher extends Redemption, RedemptionDetail {}

/** Its money is bound to a contract in the order history; it has no member or order of its own. */
export const isCashVoucher = ({ verifyType, invoicingLogId }: Pick<Redemption, 'verifyType' | 'invoicingLogId'>) =>
  isSame(verifyType, 2) || Boolean(invoicingLogId)

/** Empty for who has no name, nor a number. */
export const memberName = (member?: BoundMember | null) =>
  [member?.fullName, member?.nickName, member?.mobile].map((name) => name?.trim()).find(Boolean) ?? ''

export const redeemingStore = ({ storeName, storeInfo }: Redemption) => storeName || storeInfo?.name

/** For the order form. A refused detail is empty: the form then shows the voucher, and no goods to be sold. */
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
