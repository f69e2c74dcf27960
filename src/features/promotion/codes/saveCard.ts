import { nextTick } from 'vue'
import { loading, toast } from '@/platform/overlays'
import type { MemberCode } from '@/shared/codes/useMemberCode'
import { savePicture } from '@/shared/pictures/savePicture'

/** A card is worth nothing without its code: one on its way is waited for, and without one nothing is saved. */
export async function saveCard(
  card: HTMLElement,
  code: MemberCode,
  words: { saving: string; saved: string; failed: string; width?: number },
) {
  const endWaiting = loading(words.saving)
  const isThere = await code.ready()
  await nextTick()
  endWaiting()
  if (isThere) await savePicture(card, words)
  else toast(words.failed)
}
