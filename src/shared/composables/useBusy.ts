import { getCurrentInstance, hasInjectionContext, inject, readonly, ref } from 'vue'
import { LoginExpired, toldWhile } from '@/api/request'
import { NoAnswer } from '@/platform/http'
import { endOlderWords, loading, toast } from '@/platform/overlays'
import { pageKey, stack, type PageOnStack } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { keepTyping, refreshPages } from './retryPage'

const isGone = (page?: PageOnStack) => page !== undefined && !stack.value.includes(page)
const isSame = (one: PageOnStack, other?: PageOnStack) =>
  one.route === other?.route && JSON.stringify(one.query) === JSON.stringify(other.query)

interface Sent {
  sender: PageOnStack
  /** The part of the page that has sent it. */
  part: unknown
  /** Which of the part's own: it sets them up in the same order each time. */
  place: number
  run: Promise<void>
}
/** What pages have sent and nobody has answered yet; it goes on when its page is left. */
const underWay = new Set<Sent>()

const placesTaken = new WeakMap<object, number>()
function nextPlace(instance: object | null) {
  const place = (instance && placesTaken.get(instance)) ?? 0
  if (instance) placesTaken.set(instance, place + 1)
  return place
}

interface Options {
  /** The page's fields stay as they are sent, and what was typed is never replaced by what the back end has. */
  isForm?: boolean
  /** `false` for loading and choosing, which change nothing at the club. */
  writes?: boolean
}

interface RunOptions {
  noAnswer?: string | null
  waiting?: string
  inTurn?: boolean
}

/**
 * One run at a time for whatever a person sends: a second tap does nothing until the first has ended, and on the same
 * page opened anew meanwhile the person is asked to wait. A write that was refused or got no answer may have been
 * overtaken or carried out, so the pages then ask again for what they show; so does the page in front after a write
 * whose own page was left.
 */
export function useBusy({ isForm = false, writes = true }: Options = {}) {
  const isBusy = ref(false)
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const instance = getCurrentInstance()
  const own = { part: instance?.type, place: nextPlace(instance) }
  if (isForm) keepTyping()

  const isOwn = ({ part, place }: Sent) => part === own.part && place === own.place
  const leftBehind = [...underWay].filter(
    (sent) => writes && isOwn(sent) && isGone(sent.sender) && isSame(sent.sender, page),
  )
  /** Ends with the last run that has begun so far. */
  let earlier: Promise<unknown> = Promise.all(leftBehind.map(({ run }) => run))
  let isHeldBack = leftBehind.length > 0
  if (isHeldBack) {
    isBusy.value = true
    void earlier.then(() => (isBusy.value = isHeldBack = false))
  }

  /**
   * Lasts until the work has ended and, if it leads away, until the page has gone. `noAnswer` is what the person reads
   * when nobody answered; `null` when the caller says so itself. `waiting` are the words over the page meanwhile. With
   * `inTurn` it follows the run before it, where another would do nothing: for what was chosen on the way here.
   */
  async function run(
    work: () => Promise<unknown>,
    { noAnswer = '网络异常，请重试', waiting, inTurn }: RunOptions = {},
  ) {
    if (isBusy.value && !inTurn) return isHeldBack ? toast('上次提交仍在处理中，请稍候') : undefined
    endOlderWords()
    const showWaiting = () => (waiting === undefined ? undefined : loading(waiting, page))
    let endWaiting = showWaiting()
    if (isBusy.value) {
      await earlier
      // what the earlier one said has taken its place
      endWaiting?.()
      endWaiting = showWaiting()
    }
    isBusy.value = true
    if (isForm && page) page.formsUnderWay.value++
    let isUnheard = false
    try {
      await (writes ? work() : toldWhile(() => !isGone(page), work))
      await page?.leaving
    } catch (error) {
      // every other trouble of a request has been shown already
      if (error instanceof NoAnswer && (writes || !isGone(page))) toast(noAnswer ?? '')
      isUnheard = !(error instanceof LoginExpired)
      logMistake(error)
    } finally {
      endWaiting?.()
      if (isForm && page) page.formsUnderWay.value--
      isBusy.value = isGone(page)
    }
    if (writes && page && (isUnheard || (isGone(page) && !page.hasMovedOn))) void refreshPages()
  }

  function send(...args: Parameters<typeof run>) {
    const sent = run(...args)
    earlier = Promise.all([earlier, sent])
    if (!page || !writes) return sent
    const one = { ...own, sender: page, run: sent }
    underWay.add(one)
    return sent.finally(() => underWay.delete(one))
  }

  return { isBusy: readonly(isBusy), run: send }
}
