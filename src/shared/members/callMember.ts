/*
 * Dials the given number, else the fallback one; empty text and 0 count as none.
 */
import { fallbackDialNumber } from '@/api/settings'
import { dial } from '@/platform/device'
import { pageInFront } from '@/platform/pages'

export function callMember(number?: string | number | null) {
  const dialled = number || fallbackDialNumber
  if (dialled) dial(dialled)
  else pageInFront().toast('该会员暂无手机号')
}
