import type { Id } from '@/api/types'
import { CARD, contractGoodsName, COURSE, SMALL_GROUP } from '@/shared/goods/kinds'
import { type DateLike, twoDigits } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'

// The back end writes these codes as numbers or texts, so compare them with `isSame`.

/** `DIRECT` transfers are made in the back office, without a contract. */
export const TRANSFER_MODE = { CONTRACT: 1, DIRECT: 2 } as const
/** `PENDING` is the only state that can still change. */
export const TRANSFER_STATUS = { PENDING: 10, SUCCESS: 30, REJECTED: 40, EXPIRED: 50 } as const
/** `NONE` stands for somebody who need not sign. */
export const SIGN_STATUS = { WAIT: 0, SIGNED: 1, REJECTED: 2, NONE: 9 } as const
export const PARTY_ROLE = { SOURCE_MEMBER: 1, TARGET_MEMBER: 2, MANAGER: 3 } as const
export const FEE_SOURCE = { FREE: 0, ONLINE_HISTORY: 1, OFFLINE: 2 } as const
/** `contractType` of templates and contracts for transfers. */
export const CONTRACT_TYPE_TRANSFER = 3

type Code = number | string | boolean | null | undefined

const worded = (texts: Record<number, string>, other: string) => (code: Code) => texts[Number(code)] ?? other

export const goodsTypeLabel = (goodsType: Code) => contractGoodsName(goodsType) ?? '权益商品'
export const goodsTypeShortLabel = worded({ [CARD]: '会籍卡', [COURSE]: '私教课', [SMALL_GROUP]: '小团体' }, '卡课')
export const partySignLabel = worded({ 1: '已签', 2: '已拒', 9: '免签' }, '待签')
export const partySignDetailLabel = worded({ 1: '已签署', 2: '已拒绝', 9: '免签署' }, '待签署')
export const rejectRoleLabel = worded({ 1: '原会员', 2: '新会员', 3: '审批人' }, '参与方')

export function feeSourceLabel(feeSource: Code, payWayName?: string | null) {
  const texts: Record<number, string> = {
    [FEE_SOURCE.FREE]: '免费转卡',
    [FEE_SOURCE.ONLINE_HISTORY]: payWayName ? `线上支付(${payWayName})` : '线上历史收款单',
    [FEE_SOURCE.OFFLINE]: payWayName ? `线下支付(${payWayName})` : '线下支付',
  }
  return texts[Number(feeSource)] ?? (payWayName || '--')
}

/** The fields that show whether a row of the contract centres is a transfer. */
export interface TransferMark {
  transferApplyId?: Id | null
  contractType?: Code
  transferStatus?: Code
  approvalStatus?: Code
}

export const isTransferContractItem = (row?: TransferMark | null) =>
  !!row && (!!row.transferApplyId || isSame(row.contractType, CONTRACT_TYPE_TRANSFER))

/** The state of a transfer in the contract centres. Older rows only have that of their contract's approval. */
export function transferStateOf({ transferStatus, approvalStatus }: TransferMark): number {
  if (!isMissing(transferStatus)) return Number(transferStatus)
  const states: Record<number, number> = {
    0: TRANSFER_STATUS.REJECTED,
    1: TRANSFER_STATUS.SUCCESS,
    3: TRANSFER_STATUS.EXPIRED,
  }
  return states[Number(approvalStatus)] ?? TRANSFER_STATUS.PENDING
}

/** A time in milliseconds since 1970; 0 if it cannot be read. */
export function parseDateMs(time: DateLike | null | undefined): number {
  if (!time) return 0
  if (time instanceof Date || typeof time === 'number') return Number(time) || 0
  const text = time.trim()
  if (/^\d+$/.test(text)) return Number(text)
  // older web views only read local times written with slashes
  return Date.parse(text.includes('T') ? text : text.replaceAll('-', '/')) || 0
}

/** "剩1小时02分", or "01:02:05" with seconds. Empty if there is no deadline. */
export function formatRemainCountdown(
  expireTime: DateLike | null | undefined,
  nowMs = Date.now(),
  withSeconds = false,
) {
  const end = parseDateMs(expireTime)
  if (!end) return ''
  const left = Math.floor((end - nowMs) / 1000)
  if (left < 1) return '已到期'
  const [hours, minutes, seconds] = [Math.floor(left / 3600), Math.floor((left % 3600) / 60), left % 60]
  if (withSeconds) return [hours, minutes, seconds].map(twoDigits).join(':')
  return hours ? `剩${hours}小时${twoDigits(minutes)}分` : `剩${minutes}分${twoDigits(seconds)}秒`
}
