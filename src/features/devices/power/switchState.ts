import type { PowerSwitch } from '@/api/powerSwitches'
import { isSame } from '@/shared/lib/isSame'

/** As the switch itself said last; the record's own state may be older. The time as "03-08 09:05". */
export function stateOf({ status, lastOperateTime, onlineInfo }: PowerSwitch) {
  const time = onlineInfo?.lastOperateTime || lastOperateTime
  return { isOn: isSame(onlineInfo?.status ?? status, 1), time: time?.slice(5, 16) ?? '' }
}
