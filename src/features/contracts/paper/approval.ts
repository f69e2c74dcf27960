import type { ManagerSignature, sysUserForContracts } from '@/api/contracts'
import { done } from '@/api/request'
import type { Id } from '@/api/types'
import { SMALL_GROUP } from '@/shared/goods/kinds'
import { getDate } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'
import type { ContractRecord } from './records'

/** What an approval sends: the signature, and the whole contract as text in the field for its kind of goods. */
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
  if (isSame(record.goodsType, SMALL_GROUP))
    return { ...approval, memberBuyGroupingQo: form, id: record.courseInfo?.id as Id }
  if (record.cardInfo) return { ...approval, memberBuyCardQo: form }
  return record.courseInfo ? { ...approval, memberBuyCourseQo: form } : approval
}

/** The contract's row in the lists: only there stands who has signed and how it was decided. */
export async function findListed(list: typeof sysUserForContracts, id: Id, keyword?: string) {
  const answer = await done(list({ page: 1, limit: 100, keyword: keyword || undefined }))
  return rowsOf(answer).find((row) => isSame(row.id, id))
}
