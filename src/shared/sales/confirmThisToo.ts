import { ALREADY_SHOWN } from '@/api/request'
import type { usePage } from '@/platform/pages'
import { SEND_THIS_TOO } from '@/shared/composables/useOnce'

/**
 * For `change` of `once`: `text` begins with what stands, and asks whether this is to be filed as well. Without a yes the
 * work ends; whoever has left the page reads `notDone`.
 */
export async function confirmThisToo(
  page: Pick<ReturnType<typeof usePage>, 'askOrTell'>,
  text: string,
  notDone: string,
): Promise<typeof SEND_THIS_TOO> {
  const question = { title: '提示', text, yes: '提交', no: '暂不提交' }
  if (!(await page.askOrTell(question, notDone))) throw ALREADY_SHOWN
  return SEND_THIS_TOO
}
