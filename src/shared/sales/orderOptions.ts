import { selectContract } from '@/api/contracts'
import { dealWayList, orderPayWayList } from '@/api/orderOptions'
import type { Id } from '@/api/types'
import { useOptions } from '@/shared/composables/useOptions'
import { isSame } from '@/shared/lib/isSame'
import { optionOf } from '@/shared/lib/optionOf'
import { rowsOf } from '@/shared/lib/rowsOf'
import { CONTRACT_TYPE_TRANSFER } from '@/shared/transfers/memberTransfer'

/** The ways to pay at the counter. */
export const useOfflinePayWays = () => useOptions(() => orderPayWayList(1, -1, {}), optionOf)
/** How a sale came about. */
export const useDealWays = () => useOptions(() => dealWayList(1, -1, {}), optionOf)
/** A store's contract templates, without those for transfers: on these a sale would have no payment. */
export const useTemplates = (storeId: Id) =>
  useOptions(
    async () => {
      const answer = await selectContract({ storeId })
      return { ...answer, info: rowsOf(answer).filter((one) => !isSame(one.contractType, CONTRACT_TYPE_TRANSFER)) }
    },
    ({ id = '', title }) => ({ value: id, text: title }),
  )
