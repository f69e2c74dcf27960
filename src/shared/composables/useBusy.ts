import { hasInjectionContext, inject, readonly, ref } from 'vue'
import { NoAnswer } from '@/platform/http'
import { loading, toast } from '@/platform/overlays'
import { pageKey, stack, type PageOnStack } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'

const isGone = (page?: PageOnStack) => page !== undefined && !stack.value.includes(page)
const isSame = (one: PageOnStack, other?: PageOnStack) =>
  one.route === other?.route && JSON.stringify(one.query) === JSON.stringify(other.query)

/** What pages have sent and nobody has answered yet; it goes on when its page is left. */
const underWay = new Map<Promise<void>, PageOnStack>()

/**
 * One run at a time for whatever a person sends: a second tap does nothing until the first has ended, nor does the same
 * page opened anew meanwhile. With `isForm` the page's fields stay as they are sent.
 */
export function useBusy({ isForm = false } = {}) {
  const isBusy = ref(false)
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined

  const leftBehind = [...underWay].filter(([, sender]) => isGone(sender) && isSame(sender, page))
  if (leftBehind.length) {
    isBusy.value = true
    void Promise.all(leftBehind.map(([run]) => run)).then(() => (isBusy.value = false))
  }

  /**
   * Lasts until the work has ended and, if it leads away, until the page has gone. `noAnswer` is what the person reads
   * when nobody answered; `null` when the caller says so itself. `waiting` are the words over the page meanwhile.
   */
  async function run(
    work: () => Promise<unknown>,
    { noAnswer = '网络异常，请重试', waiting }: { noAnswer?: string | null; waiting?: string } = {},
  ) {
    if (isBusy.value) return
    isBusy.value = true
    const endWaiting = waiting === undefined ? undefined : loading(waiting, page)
    if (isForm && page) page.formsUnderWay.value++
    try {
      await work()
      await page?.leaving
    } catch (error) {
      // every other trouble of a request has been shown already
      if (error instanceof NoAnswer) toast(noAnswer ?? '')
      logMistake(error)
    } finally {
      endWaiting?.()
      if (isForm && page) page.formsUnderWay.value--
      isBusy.value = isGone(page)
    }
  }

  function send(...args: Parameters<typeof run>) {
    const sent = run(...args)
    if (!page) return sent
    underWay.set(sent, page)
    return sent.finally(() => underWay.delete(sent))
  }

  return { isBusy: readonly(isBusy), run: send }
}
