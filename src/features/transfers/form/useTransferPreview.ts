import { onScopeDispose, shallowRef } from 'vue'
import { preview, type TransferApplication, type TransferPreview } from '@/api/memberTransfer'
import { infoOf } from '@/api/request'
import { useOwnRefusals } from '@/shared/composables/pageLoaders'
import { logMistake } from '@/shared/lib/logMistake'

const REST = 260

/** Asks the back end what the transfer would lead to. `application` is undefined while too little is filled in. */
export function useTransferPreview(
  application: () => TransferApplication | undefined,
  take: (answer: TransferPreview) => void,
) {
  const fromPage = useOwnRefusals()
  const previewed = shallowRef<TransferPreview>()
  let newest = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  async function ask(number: number) {
    let info: TransferPreview | undefined
    try {
      info = await fromPage(() => infoOf(preview(application()!)))
    } catch (error) {
      logMistake(error)
    }
    if (number !== newest) return
    previewed.value = info
    if (info) take(info)
  }

  /** To be called after each change. Answers for the form as it was before are dropped. */
  function previewAgain() {
    clearTimeout(timer)
    const number = ++newest
    if (application()) timer = setTimeout(() => void ask(number), REST)
    else previewed.value = undefined
  }

  return { previewed, previewAgain }
}
