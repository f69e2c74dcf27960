import { nextTick } from 'vue'
import { loading, toast } from '@/platform/overlays'
import type { MemberCode } from '@/shared/codes/useMemberCode'
import { whenIdle } from '@/platform/programs'
import { fetchDrawing } from '@/platform/snapshot'
import { savePicture } from '@/shared/pictures/savePicture'

/** Ahead of the tap that needs it. */
export const prepareSaving = () => whenIdle(() => void fetchDrawing().catch(() => undefined))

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
