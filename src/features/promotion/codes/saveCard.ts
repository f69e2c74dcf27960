import { nextTick } from 'vue'
import { pageInFront } from '@/platform/pages'
import type { MemberCode } from '@/shared/codes/useMemberCode'
import { savePicture } from '@/shared/pictures/savePicture'

/** Saves a card as a picture. It first waits for the card's code, and saves nothing if that does not come in time. */
export async function saveCard(
  card: HTMLElement,
  code: MemberCode,
  words: { saving: string; saved: string; failed: string; width?: number },
) {
  const page = pageInFront()
  const endWaiting = page.loading(words.saving)
  const isThere = await code.ready()
  await nextTick()
  endWaiting()
  if (isThere && page.isInFront()) await savePicture(card, words)
  else page.toast(words.failed)
}
