/*
 * Turns a listed contract into what its card shows and offers: a label, lines of text and a set of
 * buttons. Each public function first asks whether the row is a transfer, except `formKindOf`,
 * because transfers and sales read the same fields differently. Sales are judged by their approval
 * status and signature codes, transfers by the state that `transferStateOf` derives from the row.
 * The functions keep no state and leave the row unchanged.
 */
import type { ListedContract } from '@/api/contracts'
import type { Figure } from '@/api/types'
import { filedForm } from '@/shared/contracts/filedForm'
import type { Label } from '@/shared/lib/labelOf'
import { labelOf } from '@/shared/lib/labelOf'
import {
  isTransferContractItem,
  SIGN_STATUS,
  TRANSFER_STATUS,
  transferStateOf,
} from '@/shared/transfers/memberTransfer'

type Row = ListedContract

/**
 * 0, false and the empty string count as set, so a count of 0 is still shown and a false flag
 * still decides.
 */
const isSet = <Value>(value: Value | null | undefined): value is Value => value !== undefined && value !== null
/** Compares codes. Unlike `isSame` it takes `null` for 0. */
const isCode = (value: unknown, code: number) => Number(value) === code

/**
 * 0 and 3 look alike but don't offer the same buttons: `isRejected` holds for 0 and not for 3.
 */
const approvals = {
  0: { text: '已拒绝', tone: 'red', sign: 'ended' },
  1: { text: '通　过', tone: 'green', sign: 'done' },
  2: { text: '待审批', tone: 'grey', sign: 'waits' },
  3: { text: '已拒绝', tone: 'red', sign: 'ended' },
} as const

/**
 * Only the final states stand here. A state missing from this table is shown by `transferLabel` as
 * still being signed.
 */
const transfers = {
  [TRANSFER_STATUS.SUCCESS]: { text: '转让 · 已完成', tone: 'green', sign: 'done' },
  [TRANSFER_STATUS.REJECTED]: { text: '转让 · 已拒绝', tone: 'red', sign: 'ended' },
  [TRANSFER_STATUS.EXPIRED]: { text: '转让 · 超时取消', tone: 'grey', sign: 'ended' },
} as const

function transferLabel(row: Row): Label {
  const state = transferStateOf(row)
  if (state in transfers) return transfers[state as keyof typeof transfers]
  // A count of 0 gives " 0/3", while a missing count leaves the fraction out.
  const count = isSet(row.signedCount) ? ` ${row.signedCount}/3` : ''
  return { text: `转让 · 签署中${count}`, tone: state === TRANSFER_STATUS.PENDING ? 'amber' : 'grey', sign: 'waits' }
}

export function contractLabel(row: Row): Label {
  // This has to come before the approval table: a status of 3 means a timed-out transfer here, but
  // a rejected sale below.
  if (isTransferContractItem(row)) return transferLabel(row)
  const label = labelOf(approvals, row.approvalStatus)
  if (!row.isGive) return label
  // a present needs no approval, but the label's sign is still the one of its approval status
  return { ...label, text: `免审批 · ${isCode(row.memberIsSign, 1) ? '已签署' : '待会员签署'}`, tone: 'green' }
}

export interface ContractLines {
  people: [label: string, names: string][]
  sum: [label: string, amount: Figure | null | undefined]
  time: string
}

/** The lines of a contract's card. Approvers also see who handled a transfer. */
export function contractLines(row: Row, isForApprover: boolean): ContractLines {
  // An empty approver's name becomes "--" because of `||`, while `??` leaves an empty member name
  // as it is. A missing price is 0 for approvers and stays undefined for salespeople.
  if (!isTransferContractItem(row)) {
    return {
      people: [
        ['购买人：', row.memberName ?? ''],
        ['审批人：', row.manager || '--'],
      ],
      sum: ['开单金额：', isForApprover ? row.orderPrice || 0 : row.orderPrice],
      time: row.payTime,
    }
  }
  const operator: [string, string] = ['经办人：', row.operatorName || row.salesName || '--']
  // The fee uses `??`, so a transfer that costs 0 shows 0 and not the order price. The names use
  // `||`, so empty ones fall back as well.
  return {
    people: [
      ['转卡双方：', `${row.sourceMemberName || row.memberName || '--'} → ${row.targetMemberName || '--'}`],
      ...(isForApprover ? [operator] : []),
      ['审批人：', row.managerName || row.manager || '--'],
    ],
    sum: ['转卡手续费：', row.feeAmount ?? row.orderPrice ?? 0],
    time: row.submitTime || row.payTime || '--',
  }
}

/**
 * Takes the first field that is set, from the most direct to the least. A row with none of the
 * three may be signed, since an undefined `managerIsSign` is not 1. A transfer that is not pending
 * is refused before any flag is read.
 */
export function canManagerSignTransfer(row: Row) {
  if (!isTransferContractItem(row) || transferStateOf(row) !== TRANSFER_STATUS.PENDING) return false
  if (isSet(row.canManagerSign)) return row.canManagerSign
  if (isSet(row.managerSignStatus)) return isCode(row.managerSignStatus, SIGN_STATUS.WAIT)
  return !isCode(row.managerIsSign, 1)
}

/**
 * Through `isCode` a null status counts as rejected too, whereas undefined becomes NaN and matches
 * no code.
 */
const isRejected = (row: Row) => isCode(row.approvalStatus, 0)
const memberHasSigned = (row: Row) => isCode(row.memberIsSign, 1)

/** What salespeople can do with a contract, in the order of the buttons. */
const saleActions = {
  // The approver's turn comes after the member's: the member must have signed, the approver must
  // not have, and presents need no approver.
  转发给审批人: (row: Row) => !row.isGive && isCode(row.managerIsSign, 0) && memberHasSigned(row) && !isRejected(row),
  重新申请: isRejected,
  去签名: (row: Row) => !row.isGive && isCode(row.salesIsSign, 0) && isCode(row.salesIsYou, 1),
  // The salesperson signs before the member, so a sale with `salesIsSign` 0 offers no code. A
  // present skips that step.
  生成合同签订码: (row: Row) =>
    !isRejected(row) && isCode(row.memberIsSign, 0) && (isCode(row.salesIsSign, 1) || !!row.isGive),
  上传支付凭证: (row: Row) => !row.isGive && !isRejected(row),
}
const transferActions = {
  生成会员签署码: (row: Row) => transferStateOf(row) === TRANSFER_STATUS.PENDING,
  // Needs the flag itself. Unlike `canManagerSignTransfer` it has no fallback, so a pending
  // transfer without `canManagerSign` doesn't offer this button.
  去审批签署: (row: Row) => transferStateOf(row) === TRANSFER_STATUS.PENDING && !!row.canManagerSign,
  // A finished transfer can be started again only with the id of its application; a row without
  // one offers nothing.
  重新发起: (row: Row) =>
    [TRANSFER_STATUS.REJECTED, TRANSFER_STATUS.EXPIRED].some((state) => state === transferStateOf(row)) &&
    !!row.transferApplyId,
}
export type ContractAction = keyof typeof saleActions | keyof typeof transferActions

export function contractActions(row: Row) {
  const rules: Partial<Record<ContractAction, (row: Row) => boolean>> = isTransferContractItem(row)
    ? transferActions
    : saleActions
  // `Object.keys` keeps the order in which the rules are written. The `!` holds because each
  // action was taken from the keys of the same object.
  return (Object.keys(rules) as ContractAction[]).filter((action) => rules[action]!(row))
}

/** The kind of goods whose order form filed the contract. */
export const formKindOf = (row: Row) => Number(filedForm(row).goodsType ?? row.goodsType)
