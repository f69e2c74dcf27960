import { onScopeDispose, readonly, ref } from 'vue'
import { LoginExpired, shownWhile } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import { endOldToast, loading, toast } from '@/platform/overlays'
import { ownPage, stack, type PageOnStack } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { refreshPages } from './pageLoaders'

const isGone = (page?: PageOnStack) => page !== undefined && !stack.value.includes(page)

interface Options {
  /** For a page with fields to fill in: they are locked while this sends, and the page never refreshes itself. */
  isForm?: boolean
  /** `false` when nothing changes at the club: no page asks again after a failure, and a refusal after the page was left is not shown. */
  writes?: boolean
}

interface RunOptions {
  /** What the person reads when nobody answered; `null` when the caller says so itself. */
  noAnswer?: string | null
  /** Words over the page meanwhile. */
  waiting?: string
  /** Begins when the run before it has ended. Without this a run that comes too early is dropped, with all it was to do. */
  inTurn?: boolean
}

/**
 * Keeps a second tap on the same button away: one run at a time, which lasts until its work has ended and, if that leads
 * to another page, until that one has come. When a write fails, or ends after its page was left, the pages ask the club
 * again for what they show, since it may have been carried out.
 */
export function useBusy({ isForm = false, writes = true }: Options = {}) {
  const isBusy = ref(false)
  const page = ownPage()
  if (isForm && page) {
    page.forms++
    onScopeDispose(() => page.forms--)
  }
  /** Ends with the last run that has begun so far. */
  let last: Promise<unknown> = Promise.resolve()

  async function start(work: () => Promise<unknown>, { noAnswer = '网络异常，请重试', waiting }: RunOptions) {
    endOldToast()
    const showWaiting = () => (waiting === undefined ? undefined : loading(waiting, page))
    let endWaiting = showWaiting()
    if (isBusy.value) {
      await last
      // a toast of the run before has taken these words away
      endWaiting?.()
      endWaiting = showWaiting()
    }
    isBusy.value = true
    if (isForm && page) page.formsUnderWay.value++
    let hasFailed = false
    try {
      await (writes ? work() : shownWhile(() => !isGone(page), work))
      await page?.leaving
    } catch (error) {
      // every other trouble of a request has been shown already
      if (error instanceof NoAnswer && noAnswer !== null && (writes || !isGone(page))) {
        const words = error instanceof StillUnderWay ? '上次提交仍在处理中，请稍候' : noAnswer
        // over another page nobody would know what is meant
        toast(isGone(page) ? `“${page!.row.title || '上一页'}”的提交没有回音，请核对结果` : words)
      }
      hasFailed = !(error instanceof LoginExpired)
      logMistake(error)
    } finally {
      endWaiting?.()
      if (isForm && page) page.formsUnderWay.value--
      isBusy.value = isGone(page)
    }
    if (writes && page && (hasFailed || (isGone(page) && !page.hasMovedOn))) void refreshPages()
  }

  async function run(work: () => Promise<unknown>, options: RunOptions = {}) {
    if (isBusy.value && !options.inTurn) return
    const run = start(work, options)
    last = Promise.all([last, run])
    await run
  }

  return { isBusy: readonly(isBusy), run }
}
