/*
 * Turns transfers and holdings into the rows that the staff pages read, without changing any of
 * them. `rowOf` is the base: `detailOf` adds the application, the snapshots and the signatures to
 * it, and `contractRowOf` picks some of its fields for the contract lists. `goodsRow` stands apart
 * and describes a holding before any transfer exists. Names of goods and members come from the
 * snapshots of the transfer, while staff and store names are looked up at each call.
 */
import type { ListedContract } from '@/api/contracts'
import type { TransferableGoods, TransferDetail, TransferRow } from '@/api/memberTransfer'
import type { Login } from '../account/login'
import type { Club } from '../club'
import { templateOf } from '../contracts/templates'
import { kindNames } from '../goods/goods'
import { type Holding, holdingStatus } from '../members/holdings'
import { memberOf, staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import { blockOf, clubTime, isApprover, type Party, quotaOf, quotaText, type Transfer } from './memberTransfer'

/**
 * The numbers by which a row's `rejectRole` names the party.
 */
const roles = { source: 1, target: 2, manager: 3 }

/**
 * 9 means that no signature is needed, 2 rejected, 1 signed and 0 still open. The order counts: a
 * party that signed and then rejected is shown as rejecting.
 */
function signStatus({ isDirect, signatures, rejection }: Transfer, party: Party) {
  if (isDirect) return 9
  if (rejection?.party === party) return 2
  return signatures[party] ? 1 : 0
}

export function rowOf(club: Club, transfer: Transfer, { person }: Login): TransferRow {
  const { id, status, application, signatures, rejection, sourceSnapshot, targetSnapshot, submitTime } = transfer
  // One name for each party, so that the rejecter can be picked by key. The manager's entry also
  // serves as `managerName`.
  const rejecters = {
    source: sourceSnapshot.memberName,
    target: targetSnapshot.memberName,
    manager: staffName(club, Number(application.managerId)),
  }
  // The day of submission as eight digits, followed by the id. Application and contract share it
  // and differ only in their prefix, and as the id is part of it, two transfers of one day never
  // get the same number.
  const number = `${submitTime.slice(0, 10).replaceAll('-', '')}${id}`
  return {
    id,
    status,
    submitTime,
    transferMode: transfer.isDirect ? 2 : 1,
    memberContractId: transfer.memberContractId,
    applySn: `ZK${number}`,
    contractSn: `HT${number}`,
    signedCount: Object.keys(signatures).length,
    expireTime: transfer.expireTime,
    goodsType: sourceSnapshot.goodsType,
    goodsName: sourceSnapshot.goodsName,
    remainQuotaText: sourceSnapshot.remainQuotaText,
    sourceMemberName: sourceSnapshot.memberName,
    sourceMobile: sourceSnapshot.mobile,
    sourceSignStatus: signStatus(transfer, 'source'),
    targetMemberName: targetSnapshot.memberName,
    targetMobile: targetSnapshot.mobile,
    targetTrumpetName: targetSnapshot.trumpetName,
    targetSignStatus: signStatus(transfer, 'target'),
    managerName: rejecters.manager,
    managerSignStatus: signStatus(transfer, 'manager'),
    operatorName: staffName(club, transfer.operatorId),
    canManagerSign: isApprover(transfer, person.id),
    feeSource: application.feeSource,
    feeAmount: application.feeAmount,
    payWayName: transfer.payWayName,
    rejectRole: rejection && roles[rejection.party],
    rejectByName: rejection && rejecters[rejection.party],
    rejectReason: rejection?.reason,
  }
}

export function detailOf(club: Club, transfer: Transfer, login: Login): TransferDetail {
  const { application, signatures, storeId, sourceSnapshot, targetSnapshot, finishTime } = transfer
  const { sourceMemberId, targetMemberId, targetTrumpetId, managerId, sourceGoodsId } = application
  const { payWayId, payVoucherUrl, templateId, remark } = application
  const row = rowOf(club, transfer, login)
  // The party that rejected gets the time of the rejection, even if it had signed before. Others
  // get the time of their signature, or undefined.
  const timeOf = (party: Party) =>
    transfer.rejection?.party === party ? transfer.rejection.time : signatures[party]?.time
  return {
    ...row,
    sourceMemberId,
    targetMemberId,
    targetTrumpetId,
    managerId,
    sourceGoodsId,
    payWayId,
    payVoucherUrl,
    templateId,
    remark,
    finishTime,
    sourceSnapshot,
    targetSnapshot,
    serverTime: clubTime(club),
    sourceSignTime: timeOf('source'),
    sourceSignUrl: signatures.source?.url,
    targetSignTime: timeOf('target'),
    targetSignUrl: signatures.target?.url,
    managerSignTime: timeOf('manager'),
    managerSignUrl: signatures.manager?.url,
    canCurrentUserSign: row.canManagerSign,
    storeName: storeName(club, storeId),
    submitPayloadJson: JSON.stringify(application),
    contractTemplate: templateOf(storeId, templateId),
  }
}

/**
 * Goods that cannot be passed on are still listed, with the reason. `needTrumpet` tells the form
 * to ask for a child, which `problemOf` demands for goods held for one.
 */
export function goodsRow(club: Club, held: Holding): TransferableGoods {
  // With status 0 both dates are left out.
  const status = holdingStatus(held)
  // Covers only what is known without a new member. `problemOf` can still refuse the application
  // later, for example because of a booked lesson.
  const blockReason = blockOf(club, held)
  const { children } = memberOf(club, held.memberId)
  return {
    sourceGoodsId: held.id,
    goodsType: held.goodsType,
    goodsTypeName: kindNames[held.goodsType],
    goodsName: held.name,
    canTransfer: !blockReason,
    blockReason,
    remainQuota: quotaOf(held),
    remainQuotaText: quotaText(held),
    ctype: held.total ? 2 : 1,
    status,
    startDay: status ? held.startTime : undefined,
    endDay: status ? held.endTime : undefined,
    storeName: storeName(club, held.storeId),
    sourceTrumpetName: children.find(({ id }) => id === held.childId)?.name,
    needTrumpet: held.childId !== undefined,
  }
}

/** A transfer as a row of the contract centres. Older ones only have an `approvalStatus`. */
export function contractRowOf(club: Club, transfer: Transfer, login: Login): ListedContract {
  // The row's `id` is that of the contract, and the transfer's own goes into `transferApplyId`.
  const { id, memberContractId, status, application, signatures, submitTime, sourceSnapshot } = transfer
  // The names and the count are taken out of `rowOf`, so both kinds of list agree on them. From
  // `row` only the manager's two fields are used.
  const { signedCount, sourceMemberName, targetMemberName, managerName, operatorName, ...row } = rowOf(
    club,
    transfer,
    login,
  )
  // Every third transfer lacks `transferStatus`, as older rows do: id 9 has only `approvalStatus`,
  // id 10 has both. The two count differently, with 10 becoming 2, 30 becoming 1, 40 becoming 0
  // and 50 becoming 3.
  return {
    id: memberContractId,
    transferApplyId: id,
    contractType: 3,
    ...(id % 3 ? { transferStatus: status } : {}),
    approvalStatus: { 10: 2, 30: 1, 40: 0, 50: 3 }[status],
    signedCount,
    canManagerSign: row.canManagerSign,
    managerSignStatus: row.managerSignStatus,
    managerIsSign: signatures.manager ? 1 : 0,
    goodsName: sourceSnapshot.goodsName ?? '',
    goodsType: sourceSnapshot.goodsType ?? null,
    memberName: null,
    sourceMemberName,
    targetMemberName,
    manager: null,
    managerName,
    operatorName,
    feeAmount: application.feeAmount,
    payVoucherUrl: application.payVoucherUrl,
    submitTime,
    payTime: submitTime,
  }
}
