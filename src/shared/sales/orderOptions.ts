import { selectContract } from '@/api/contracts'
import { dealWayList, orderPayWayList } from '@/api/orderOptions'
import type { Id } from '@/api/types'
import { useOptions } from '@/shared/composables/useOptions'
import { optionOf } from '@/shared/lib/optionOf'

/** The ways to pay at the counter. */
export const useOfflinePayWays = () => useOptions(() => orderPayWayList(1, -1, {}), optionOf)
/** How a sale came about. */
export const useDealWays = () => useOptions(() => dealWayList(1, -1, {}), optionOf)
/** A store's contract templates. */
export const useTemplates = (storeId: Id) =>
  useOptions(
    () => selectContract({ storeId }),
    ({ id = '', title }) => ({ value: id, text: title }),
  )
