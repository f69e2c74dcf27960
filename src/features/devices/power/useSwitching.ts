import { getOperateDevice, getSwitchlist, operateSwitchs, type SwitchAction } from '@/api/powerSwitches'
import { voiceOf, infoOf } from '@/api/request'
import type { Id } from '@/api/types'
import { StillUnderWay } from '@/platform/http'
import { useOnce } from '@/shared/composables/useOnce'
import { pause } from '@/shared/lib/pause'
import { currentStoreId } from '@/shared/session/current'
import { stateOf } from './switchState'

/** Ends when each command so far knows its switches: only then can the next one tell whether it has to wait for them. */
let known: Promise<unknown> = Promise.resolve()
const PATIENCE = 5000

/** Turns switches on or off. Without an answer, the switches' own states tell whether they have turned. */
export function useSwitching() {
  const once = useOnce()
  // of the page: another store may be chosen while a command waits
  const storeId = currentStoreId()

  async function allSwitches() {
    const info = await infoOf(getOperateDevice({ storeId, operateType: 1 }))
    return (info ?? []).map(({ id }) => id)
  }
  const turn = (switchIds: Id[], type: SwitchAction) =>
    once({
      deed: ['switch'],
      each: switchIds,
      content: type,
      mark: () => type,
      send: () => operateSwitchs({ switchIds, type }),
      async find(sent) {
        if (sent !== type) return undefined
        const info = await infoOf(getSwitchlist({ keyWord: '' }))
        const turned = (info ?? []).filter((one) => stateOf(one).isOn === (type === 1)).map(({ id }) => String(id))
        return switchIds.every((id) => turned.includes(String(id))) ? {} : undefined
      },
    })

  return async function turnSwitches(switches: Id[] | 'all', type: SwitchAction) {
    // what is refused after the waiting is refused to whoever asks now
    const voice = voiceOf(undefined)
    const before = known
    async function begin() {
      const isInTurn = await Promise.race([before.then(() => true), pause(PATIENCE)])
      if (!isInTurn) throw new StillUnderWay()
      const switchIds = switches === 'all' ? await voice(allSwitches) : switches
      // in a list, since only its beginning is waited for
      return [voice(() => turn(switchIds, type))]
    }
    const begun = begin()
    known = Promise.allSettled([before, begun])
    await Promise.all(await begun)
  }
}
