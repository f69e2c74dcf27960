import { selectContract } from '@/api/contracts'
import { dealWayList, orderPayWayList } from '@/api/orderOptions'
import type { Id } from '@/api/types'
import { useOptions } from '@/shared/composables/useOptions'
import { optionOf } from '@/shared/lib/optionOf'

/** How a sale can be paid at the counter. */
export const useOfflinePayWays = () => useOptions(() => orderPayWayList(1, -1, {}), optionOf)
/** What brought a sale about. */
export const useDealWays = () => useOptions(() => dealWayList(1, -1, {}), optionOf)
/** The papers on which a store writes its contracts. */
export const useTemplates = (storeId: Id) =>
  useOptions(
    () => selectContract({ storeId }),
    ({ id = '', title }) => ({ value: id, text: title }),
  )
