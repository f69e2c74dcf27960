import type { ManagerSignature } from '@/api/contracts'
import type { Id } from '@/api/session'
import { getDate } from '@/shared/lib/dates'
import type { ContractRecord } from './records'

/** What an approval sends: the signature, and the whole record as text in the field of its kind. */
export function approvalOf(
  record: ContractRecord,
  approval: Pick<ManagerSignature, 'memberContractId' | 'managerSignUrl' | 'username'>,
): ManagerSignature {
  const form = JSON.stringify({
    ...approval,
    managerSignDate: getDate(),
    ...record,
    openType: record.openWay,
    dealMoney: record.dealPrice,
    payedMoney: record.payPrice,
    saleId: record.salesId,
  })
  if (record.goodsType == 24) return { ...approval, memberBuyGroupingQo: form, id: record.courseInfo?.id as Id }
  if (record.cardInfo) return { ...approval, memberBuyCardQo: form }
  return record.courseInfo ? { ...approval, memberBuyCourseQo: form } : approval
}
