import type { Label } from '@/shared/lib/labelOf'
import { directionOf } from '@/shared/members/codes'

/** Who came in is green, who left is not. */
export const directionLabel = (code: number): Label => ({
  text: `已${directionOf(code)}`,
  tone: code == 1 ? 'green' : 'grey',
})
