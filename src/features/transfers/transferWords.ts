import type { TransferableGoods, TransferRow } from '@/api/memberTransfer'
import { forwardToApprover } from '@/shared/contracts/forwardToApprover'
import { dayOf } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { toCents, yuanText } from '@/shared/lib/money'
import { rejectRoleLabel, SIGN_STATUS, TRANSFER_STATUS } from '@/shared/transfers/memberTransfer'

/** "200.00", and "0.00" for what is no number. */
export const moneyText = (amount?: number | string | null) => yuanText(toCents(amount) || 0)

/** "2025-01-22 ~ 2026-01-22"; `unopened` is the text for a right that does not have both days yet. */
export function daysText({ startDay, endDay }: { startDay?: string; endDay?: string }, unopened?: string | false) {
  const days = [startDay, endDay].map(dayOf).filter(Boolean)
  return (days.length < 2 && unopened) || days.join(' ~ ') || '--'
}

/** The back end may also write `null` for 0. */
export const isUnopened = ({ status }: TransferableGoods) => Number(status) === 0

/** Whether the approver has still to sign. A status of `null` means that he has not. */
export const waitsForApprover = ({ status, managerSignStatus }: TransferRow) =>
  isSame(status, TRANSFER_STATUS.PENDING) && Number(managerSignStatus) === SIGN_STATUS.WAIT

/** Who rejected the transfer, as "新会员（沈亦舟）". */
export const rejecterOf = ({ rejectRole, rejectByName }: TransferRow) =>
  rejectRoleLabel(rejectRole) + (rejectByName ? `（${rejectByName}）` : '')

export const forwardTransfer = ({ id, memberContractId, sourceMemberName, targetMemberName }: TransferRow) =>
  forwardToApprover(memberContractId ? { memberContractId } : { transferApplyId: id }, {
    title: '你有一份转卡/转课合同需审批签署',
    text: `${sourceMemberName || '会员'}转让给${targetMemberName || '新会员'}，请点击审批签署`,
  })
