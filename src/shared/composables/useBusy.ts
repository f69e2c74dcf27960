import { hasInjectionContext, inject, readonly, ref } from 'vue'
import { LoginExpired, shownWhile } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import { endOlderWords, loading, toast } from '@/platform/overlays'
import { pageKey, stack, type PageOnStack } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { keepTyping, refreshPages } from './pageLoaders'

const isGone = (page?: PageOnStack) => page !== undefined && !stack.value.includes(page)

interface Options {
  /** The page's fields stay as they are sent, and what was typed is never replaced by what the back end has. */
  isForm?: boolean
  /** `false` for loading and choosing, which change nothing at the club. */
  writes?: boolean
}

interface RunOptions {
  /** What the person reads when nobody answered; `null` when the caller says so itself. */
  noAnswer?: string | null
  /** Words over the page meanwhile. */
  waiting?: string
  /** Waits for the run before it, where another would do nothing and what was chosen for it would be lost. */
  inTurn?: boolean
}

/**
 * Keeps a second tap on the same button away: one run at a time, which lasts until its work has ended and, if that leads
 * away, until the page has gone. A write that was refused or got no answer may have been overtaken or carried out, so the
 * pages then ask again for what they show; so does the page in front after a write whose own page was left.
 */
export function useBusy({ isForm = false, writes = true }: Options = {}) {
  const isBusy = ref(false)
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  if (isForm) keepTyping()
  /** Ends with the last run that has begun so far. */
  let last: Promise<unknown> = Promise.resolve()

  async function start(work: () => Promise<unknown>, { noAnswer = '网络异常，请重试', waiting }: RunOptions) {
    endOlderWords()
    const showWaiting = () => (waiting === undefined ? undefined : loading(waiting, page))
    let endWaiting = showWaiting()
    if (isBusy.value) {
      await last
      // the words of the run before have taken the place of these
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
