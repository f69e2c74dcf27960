import type { PowerSwitch } from '@/api/powerSwitches'
import { isSame } from '@/shared/lib/isSame'

/** The switch's own last word, since the record may be older, with its time as "03-08 09:05". */
export function stateOf({ status, lastOperateTime, onlineInfo }: PowerSwitch) {
  const time = onlineInfo?.lastOperateTime || lastOperateTime
  return { isOn: isSame(onlineInfo?.status ?? status, 1), time: time?.slice(5, 16) ?? '' }
}
