import { getOperateDevice, getSwitchlist, operateSwitchs, type SwitchAction } from '@/api/powerSwitches'
import { infoOf } from '@/api/request'
import type { Id } from '@/api/types'
import { useOnce } from '@/shared/composables/useOnce'
import { currentStoreId } from '@/shared/session/current'
import { stateOf } from './switchState'

/**
 * Turns switches on or off, in the order in which that was confirmed. Without an answer, the switches' own states tell
 * whether they have turned.
 */
export function useSwitching() {
  const once = useOnce()
  // of the page: another store may be chosen while a command waits
  const storeId = currentStoreId()

  async function allSwitches() {
    const info = await infoOf(getOperateDevice({ storeId, operateType: 1 }))
    return (info ?? []).map(({ id }) => id)
  }

  return (switches: Id[] | 'all', type: SwitchAction) =>
    once({
      // the same once more does no harm, so no command is ever taken for another try, or refused for an earlier one
      deed: ['switch', Date.now()],
      changes: ['power'],
      mark: () => (switches === 'all' ? allSwitches() : switches),
      send: (switchIds) => operateSwitchs({ switchIds, type }),
      async find(switchIds) {
        const info = await infoOf(getSwitchlist({ keyWord: '' }))
        const turned = (info ?? []).filter((one) => stateOf(one).isOn === (type === 1)).map(({ id }) => String(id))
        return switchIds.every((id) => turned.includes(String(id)))
      },
    })
}
