import { readonly, ref } from 'vue'
import { NoAnswer } from '@/platform/http'
import { loading, toast } from '@/platform/overlays'
import { logMistake } from '@/shared/lib/logMistake'

/** One run at a time for whatever a person sends: a second tap does nothing until the first has ended. */
export function useBusy() {
  const isBusy = ref(false)

  /**
   * `work` answers 'leaving' when it has succeeded and the page is on its way out: then no further run starts.
   * `noAnswer` is what the person reads when nobody answered; `null` when the caller says so itself.
   * With `waiting` these words lie over the screen until the work ends.
   */
  async function run(
    work: () => Promise<'leaving' | void>,
    { noAnswer = '网络异常，请重试', waiting }: { noAnswer?: string | null; waiting?: string } = {},
  ) {
    if (isBusy.value) return
    isBusy.value = true
    let isLeaving = false
    const endWaiting = waiting === undefined ? undefined : loading(waiting)
    try {
      isLeaving = (await work()) === 'leaving'
    } catch (error) {
      // every other trouble of a request has been shown already
      if (error instanceof NoAnswer) toast(noAnswer ?? '')
      logMistake(error)
    } finally {
      endWaiting?.()
      isBusy.value = isLeaving
    }
  }

  return { isBusy: readonly(isBusy), run }
}
