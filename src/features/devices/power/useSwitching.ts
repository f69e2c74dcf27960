import { getSwitchlist, operateSwitchs, type SwitchAction } from '@/api/powerSwitches'
import { infoOf } from '@/api/request'
import type { Id } from '@/api/types'
import { useOnce } from '@/shared/composables/useOnce'
import { stateOf } from './switchState'

/** Turns switches on or off. Without an answer, the switches' own states tell whether they have turned. */
export function useSwitching() {
  const once = useOnce()
  return (switchIds: Id[], type: SwitchAction) =>
    once({
      deed: ['switch', switchIds],
      send: () => operateSwitchs({ switchIds, type }),
      async find() {
        const info = await infoOf(getSwitchlist({ keyWord: '' }))
        const turned = (info ?? []).filter((one) => stateOf(one).isOn === (type === 1)).map(({ id }) => String(id))
        return switchIds.every((id) => turned.includes(String(id))) ? {} : undefined
      },
    })
}
