import { onScopeDispose, shallowRef } from 'vue'
import { preview, type TransferApplication, type TransferPreview } from '@/api/memberTransfer'
import { infoOf } from '@/api/request'
import { logMistake } from '@/shared/lib/logMistake'

const REST = 260

/** What the back end would make of the transfer. `application` is undefined while too little is known of it. */
export function useTransferPreview(
  application: () => TransferApplication | undefined,
  take: (answer: TransferPreview) => void,
) {
  const previewed = shallowRef<TransferPreview>()
  let newest = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  async function ask(number: number) {
    let info: TransferPreview | undefined
    try {
      info = await infoOf(preview(application()!))
    } catch (error) {
      logMistake(error)
    }
    if (number !== newest) return
    previewed.value = info
    if (info) take(info)
  }

  /** After each change that counts. What is on its way tells of the form as it was and is dropped. */
  function previewAgain() {
    clearTimeout(timer)
    const number = ++newest
    if (application()) timer = setTimeout(() => void ask(number), REST)
    else previewed.value = undefined
  }

  return { previewed, previewAgain }
}
