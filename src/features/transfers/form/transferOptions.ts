/*
 * Fetches the lists that a transfer is filled in from: contract templates, ways to pay and gift
 * rules. Templates and gift rules belong to one store, the current one if none is given. Templates
 * and ways to pay also come as option lists.
 */
import { selectContract } from '@/api/contracts'
import { giftDayRuleList, orderPayWayList } from '@/api/orderOptions'
import type { Id } from '@/api/types'
import { useOptions } from '@/shared/composables/useOptions'
import { isSame } from '@/shared/lib/isSame'
import { optionOf } from '@/shared/lib/optionOf'
import { rowsOf } from '@/shared/lib/rowsOf'
import { currentStoreId } from '@/shared/session/current'
import { CONTRACT_TYPE_TRANSFER } from '@/shared/transfers/memberTransfer'

export async function selectTransferTemplates(storeId?: Id) {
  const answer = await selectContract({ storeId: storeId || currentStoreId(), contractType: CONTRACT_TYPE_TRANSFER })
  // The type is compared again on each row, so a row of another type in the answer does not become
  // an option.
  const templates = rowsOf(answer).filter(({ contractType }) => isSame(contractType, CONTRACT_TYPE_TRANSFER))
  return { ...answer, info: templates }
}

export const transferPayWayList = () => orderPayWayList(1, -1, {})
export const transferGiftRuleList = (storeId?: Id) => giftDayRuleList({ storeId: storeId || currentStoreId() })

export const useTransferTemplates = () =>
  useOptions(selectTransferTemplates, ({ id = '', title, name }) => ({
    value: id,
    text: title || name || '转让合同模板',
  }))
export const useTransferPayWays = () => useOptions(transferPayWayList, optionOf)
