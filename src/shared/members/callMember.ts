import { fallbackDialNumber } from '@/api/settings'
import { dial } from '@/platform/device'
import { toast } from '@/platform/overlays'

export function callMember(number?: string | number | null) {
  const dialled = number || fallbackDialNumber
  if (dialled) dial(dialled)
  else toast('该会员暂无手机号')
}
