import { computed, shallowReactive } from 'vue'
import { cancelGiftGrantDraft, giveGiftCard, prepareGiftGrant } from '@/api/applications'
import {
  ALREADY_SHOWN,
  type Coded,
  done,
  infoOf,
  isRefused,
  mayRefuse,
  refusalIn,
  shownWhile,
  type Voice,
} from '@/api/request'
import type { Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { store, stored, storedKeys, storeSafely } from '@/platform/storage'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { setFields } from '@/shared/lib/setFields'
import { type CardOrder, orderData } from './cardOrder'
import type { useCardOrder } from './useCardOrder'

interface Draft {
  id: Id
  form: CardOrder['form']
  startDate: string
  endDate: string
  /** The id of the person who prepared it, since one person can have several login names. */
  writer?: Id
  /** The back end has been asked to give it (`isSent`) or to drop it (`isGivenUp`), and may not have answered. */
  isSent?: boolean
  isGivenUp?: boolean
}
type DraftKey = `staffGiftGrant:${string}`
declare module '@/platform/storage' {
  interface StoredValues {
    /** A prepared present that may not have been given. The key has store, login and card; a second one adds its id. */
    [draft: DraftKey]: Draft
  }
}

export const GIVEN = '赠送成功，礼品卡已发放，会员可稍后签署合同。'

/** The presents that this app knows to be given: each form that shows one says so. */
const given = shallowReactive(new Set<Id>())

/**
 * Gives cards away: a present is prepared, then given. It lies on the phone until it is settled, that is given or given
 * up. Of one that lies there no more the club tells what became of it, when it is asked to drop it.
 */
export function useGrant({ order, contractId }: ReturnType<typeof useCardOrder>) {
  const page = usePage()
  const once = useOnce()
  const ofStore = `staffGiftGrant:${stored('storeId') ?? ''}:` as const
  const ownKey: DraftKey = `${ofStore}${stored('loginName') ?? ''}:${order.form.id}`

  /** The signed-in person's stored presents of this card. */
  const drafts = () =>
    storedKeys(ofStore)
      .map((at) => ({ at, ...(stored(at) as Draft) }))
      // stored data may be broken
      .filter(({ id, form }) => id && isSame(form?.id, order.form.id))
      .filter(({ at, writer }) => at === ownKey || isSame(writer, stored('userId')))
  const draftOf = (id: Id | null) => drafts().find((one) => isSame(one.id, id))
  /** What another form has settled is not stored again. */
  function note(id: Id, change: Partial<Draft>) {
    const { at, ...draft } = draftOf(id) ?? {}
    if (at) store(at, { ...(draft as Draft), ...change })
  }
  function forget(id: Id) {
    const { at } = draftOf(id) ?? {}
    if (at) store(at, undefined)
  }

  function resume({ id, form, startDate, endDate }: Draft) {
    setFields(order.form, form)
    setFields(order, { startDate, endDate })
    contractId.value = id
  }
  const [left] = order.isGrant ? drafts() : []
  if (left) resume(left)

  const contentOf = ({ form, startDate, endDate }: Pick<Draft, 'form' | 'startDate' | 'endDate'>) =>
    JSON.stringify([form, startDate, endDate])
  /** A stored present with the same content as this form; it was prepared by a form that has been left. */
  const sameDraft = () => drafts().find((one) => contentOf(one) === contentOf(order))

  /** Gives the id of the present that the form shows. */
  async function prepare() {
    const same = contractId.value === null && sameDraft()
    if (same) resume(same)
    if (contractId.value !== null) return contractId.value
    const id = await infoOf(prepareGiftGrant({ ...orderData(order), signUrl: null }))
    if (!id) throw new NoAnswer()
    const { form, startDate, endDate } = order
    const draft = { id, form, startDate, endDate, writer: stored('userId') }
    try {
      await storeSafely(stored(ownKey) ? `${ownKey}:${id}` : ownKey, draft)
    } catch (error) {
      page.toast((error as Error).message)
      throw ALREADY_SHOWN
    }
    return (contractId.value = id)
  }

  /** Whoever has settled a present in another form has read there how it ended. */
  const isNews = (id: Id | null) => page.isInFront() || id === null || draftOf(id) !== undefined

  /** Has the club give a present or drop it. `isAgain`: that may have been done already, so a refusal is not shown. */
  async function settle<Answer extends Coded>(id: Id, how: 'isSent' | 'isGivenUp', send: () => Promise<Answer>) {
    const kept = draftOf(id)
    const isAgain = !kept || kept[how]
    note(id, { [how]: true })
    const answer = await (isAgain ? mayRefuse(send) : shownWhile(() => isNews(id), send))
    if (isRefused(answer) && !isAgain) note(id, { [how]: false })
    return { answer, isAgain }
  }

  /** True if the present turns out to have been given already. */
  async function drop(id: Id) {
    const { answer, isAgain } = await settle(id, 'isGivenUp', () => cancelGiftGrantDraft({ memberContractId: id }))
    // a refusal of what may have been dropped already means that it no longer exists
    if (!isAgain || !isRefused(answer)) await done(answer)
    if (answer.info?.orderId) return true
    forget(id)
    return false
  }

  async function deliver(id: Id, voice: Voice) {
    const { answer, isAgain } = await voice(() => settle(id, 'isSent', () => giveGiftCard({ memberContractId: id })))
    if (!isAgain || !isRefused(answer)) return answer
    if (await voice(() => drop(id))) return { code: 0 }
    if (isSame(id, contractId.value)) contractId.value = null
    page.toast(refusalIn(answer))
    return answer
  }

  async function tellGiven(words = '赠送成功') {
    const id = contractId.value!
    const isNew = isNews(id)
    given.add(id)
    forget(id)
    if (page.isInFront()) await page.toastAndWait(words, Math.max(1200, words.length * 120))
    else if (isNew) await page.tellElsewhere(`上次${GIVEN}`)
  }
  const goHome = async () => void (page.isInFront() && (await page.relaunch('/pages/index/index')))

  /** If another present was prepared but not given, asks whether to give it now. True if this form can go on. */
  async function settleOther(voice: Voice) {
    const other = sameDraft() ? undefined : drafts()[0]
    if (!other) return true
    const { id, form } = other
    const text = `给${form.memberName}的${form.num}张礼品卡还没有赠送完成。现在完成吗？本页填写的内容会保留。`
    const isWanted = await page.ask({ title: '提示', text, yes: '完成赠送', no: '以后再说' })
    if (!isWanted) return isWanted === false
    await done(deliver(id, voice))
    forget(id)
    page.toast(`已赠送给${form.memberName}`)
    return false
  }

  async function give(voice: Voice) {
    if (contractId.value === null && !(await settleOther(voice))) return
    const { id, memberId, memberName } = order.form
    let words: string | undefined
    try {
      await once({
        deed: ['gift', id, memberId],
        mark: prepare,
        // the present of an earlier try may have been given up since
        send: async (_, voice) => deliver(await prepare(), voice),
        async find(earlier) {
          // as long as it is on the phone, giving it again does no harm, while dropping it might
          if (draftOf(earlier) || !(await drop(earlier))) return undefined
          contractId.value = earlier
          words = `上次给${memberName}的赠送已成功，本次未再赠送`
          return { code: 0 }
        },
        tell: () => tellGiven(words),
      })
    } catch (error) {
      if (page.isInFront() || !(error instanceof NoAnswer)) throw error
      if (isNews(contractId.value)) page.toast('赠送未完成，可重新打开赠送页面继续')
      throw ALREADY_SHOWN
    }
    await goHome()
  }

  async function abandon() {
    if (await drop(contractId.value!)) return tellGiven().then(goHome)
    contractId.value = null
  }

  return { isGiven: computed(() => given.has(contractId.value!)), give, abandon }
}
