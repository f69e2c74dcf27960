import { computed, onScopeDispose, shallowRef } from 'vue'
import { LoginExpired, NothingCame, shownWhile, type Voice, voiceOf } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import { askFrom, endOldToast, loading, type Question, toastFrom } from '@/platform/overlays'
import { isGone, ownPage, topPage } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { refreshPages } from './pageLoaders'

interface Options {
  /** For a page with fields to fill in: they are locked while this sends, and the page never refreshes itself. */
  isForm?: boolean
  /** `false` when nothing changes at the club: no page asks again after a failure, and a refusal after the page was left is not shown. */
  writes?: boolean
}

/** What it asks for after an `await` goes through `voice`: a refusal is then read as this page's. */
type Work = (voice: Voice) => Promise<unknown>
type Subject = string | number | readonly (string | number)[]

interface RunOptions {
  /** What the person reads when nobody answered; `null` when the caller says so itself. */
  noAnswer?: string | null
  /** Words over the page meanwhile. */
  waiting?: string
  /** Comes before the work, which is only done after a yes. */
  question?: Question
  /**
   * What the work is done to, such as the id of a row: only for the same one it is dropped. Without this and without a
   * question, a run that comes while another one lasts is dropped.
   */
  to?: Subject
  /** `to` is one of several choices for the same thing: the last one counts, also when it was the first one too. */
  isChoice?: boolean
  /** The name of whom or what `to` stands for, for words that would seem to speak of somebody else. */
  owner?: string
}

/** For what is not sent, since an earlier one may still arrive. */
export const STILL_SENDING = '上次提交仍在处理中，请稍后再试'

/**
 * Keeps a second tap on the same button away: a run lasts until its work has ended and, if that leads to another page,
 * until that one has come. When a write fails, or ends after its page was left, the pages ask the club again for what they
 * show, since it may have been carried out.
 */
export function useBusy({ isForm = false, writes = true }: Options = {}) {
  const page = ownPage()
  if (isForm && page) {
    page.forms++
    onScopeDispose(() => page.forms--)
  }
  /** What is being worked on, in the order of the taps. */
  const underWay = shallowRef<{ deed: string }[]>([])
  const isBusy = computed(() => underWay.value.length > 0)

  async function carryOut(work: Work, { noAnswer = '网络异常，请重试', waiting, owner }: RunOptions) {
    endOldToast()
    const endWaiting = waiting === undefined ? undefined : loading(waiting, page)
    const wasLeft = isGone(page)
    if (isForm && page) page.formsUnderWay.value++
    let hasFailed = false
    try {
      await voiceOf(page, owner)((voice) => (writes ? work(voice) : shownWhile(() => !isGone(page), work)))
      await page?.leaving
    } catch (error) {
      // every other trouble of a request has been shown already
      const isUnanswered = error instanceof NoAnswer || error instanceof NothingCame
      if (isUnanswered && noAnswer !== null && (writes || !isGone(page))) {
        const isElsewhere = page !== undefined && page !== topPage()
        const words = isElsewhere && writes ? '提交后未收到回复，请核对结果' : noAnswer
        toastFrom(page, error instanceof StillUnderWay ? STILL_SENDING : words, { owner })
      }
      hasFailed = !(error instanceof LoginExpired)
      logMistake(error)
    } finally {
      endWaiting?.()
      if (isForm && page) page.formsUnderWay.value--
    }
    // a page that the work itself has closed was not left
    if (writes && page && (hasFailed || (isGone(page) && (wasLeft || !page.hasMovedOn)))) void refreshPages()
  }

  const isBusyWith = (to: Subject) => underWay.value.some(({ deed }) => deed === String(to))

  async function run(work: Work, options: RunOptions = {}) {
    const { question, to = question?.text, isChoice } = options
    const deed = String(to)
    const isTaken = () => {
      if (to === undefined) return isBusy.value
      return isChoice ? underWay.value.at(-1)?.deed === deed : isBusyWith(to)
    }
    if (isTaken()) return
    if (page && ++page.deeds > 1) page.hasManyDeeds = true
    try {
      if ((question && !(await askFrom(page, question))) || isTaken()) return
      const mine = { deed }
      underWay.value = [...underWay.value, mine]
      await carryOut(work, options)
      // its button stays as it is while the page slides away
      if (!isGone(page)) underWay.value = underWay.value.filter((one) => one !== mine)
    } finally {
      if (page && !--page.deeds) page.hasManyDeeds = false
    }
  }

  return {
    isBusy,
    run,
    /** Whether work on this one is under way: for the mark of one row. */
    isBusyWith,
  }
}
