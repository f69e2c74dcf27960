import { ref } from 'vue'
import { cancelGiftGrantDraft, giveGiftCard, prepareGiftGrant } from '@/api/applications'
import { done, infoOf, isRefused, ALREADY_SHOWN } from '@/api/request'
import type { Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { store, stored, storedKeys, storeSafely } from '@/platform/storage'
import { tellEarlierCounts, useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { setFields } from '@/shared/lib/setFields'
import { type CardOrder, orderData } from './cardOrder'
import { sendAgain } from './sendAgain'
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
  /** It was given, and its person has not read so yet. */
  isGiven?: boolean
}
type DraftKey = `staffGiftGrant:${string}`
declare module '@/platform/storage' {
  interface StoredValues {
    /** A prepared present that may not have been given. The key has store, login and card; a second one adds its id. */
    [draft: DraftKey]: Draft
  }
}

export const GIVEN = '赠送成功，礼品卡已发放，会员可稍后签署合同。'

/** Gives cards away: a present is prepared, then given. It is stored in between, and so never given twice. */
export function useGrant({ order, contractId }: ReturnType<typeof useCardOrder>) {
  const page = usePage()
  const once = useOnce()
  const ofStore = `staffGiftGrant:${stored('storeId') ?? ''}:` as const
  const ownKey: DraftKey = `${ofStore}${stored('loginName') ?? ''}:${order.form.id}`
  const isGiven = ref(false)

  /** The signed-in person's stored presents of this card. */
  const drafts = () =>
    storedKeys(ofStore)
      .map((at) => ({ at, ...(stored(at) as Draft) }))
      // stored data may be broken
      .filter(({ id, form }) => id && isSame(form?.id, order.form.id))
      .filter(({ at, writer }) => at === ownKey || isSame(writer, stored('userId')))

  /** The storage key of the present that the form shows. */
  let key = ownKey
  /** From then on it is gone when it is missing: another form has given it or given it up. */
  let wasKept = false
  function resume({ at, id, form, startDate, endDate }: ReturnType<typeof drafts>[number]) {
    key = at
    wasKept = true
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

  async function keep(at: DraftKey, draft: Draft) {
    try {
      await storeSafely(at, draft)
    } catch (error) {
      page.toast((error as Error).message)
      throw ALREADY_SHOWN
    }
  }

  const isKept = (at: DraftKey, id: Id) => isSame(stored(at)?.id, id)
  const note = async (at: DraftKey, draft: Draft) => void (isKept(at, draft.id) && (await keep(at, draft)))
  const forget = (at: DraftKey, id: Id) => void (isKept(at, id) && store(at, undefined))

  async function prepare(): Promise<Draft> {
    const same = contractId.value === null ? sameDraft() : undefined
    if (same) resume(same)
    if (contractId.value === null) {
      const id = await infoOf(prepareGiftGrant({ ...orderData(order), signUrl: null }))
      if (!id) throw new NoAnswer()
      contractId.value = id
      key = stored(ownKey) ? `${ownKey}:${id}` : ownKey
      wasKept = false
    }
    const { form, startDate, endDate } = order
    const draft = { id: contractId.value, form, startDate, endDate, writer: stored('userId') }
    if (!wasKept) await keep(key, draft)
    wasKept = true
    return isKept(key, draft.id) ? stored(key)! : draft
  }

  /** Drops a prepared present. True if it turns out to have been given already. */
  async function drop(at: DraftKey, draft: Draft) {
    await note(at, { ...draft, isGivenUp: true })
    const answer = await cancelGiftGrantDraft({ memberContractId: draft.id })
    if (isRefused(answer)) await note(at, draft)
    // if an earlier try got no answer, a refusal means that it had worked: the present no longer exists
    if (!isRefused(answer) || !draft.isGivenUp) await done(answer)
    forget(at, draft.id)
    return Boolean(answer.info?.orderId)
  }

  async function giveDraft(at: DraftKey, draft: Draft) {
    await note(at, { ...draft, isSent: true })
    const send = () => giveGiftCard({ memberContractId: draft.id })
    const answer = await (draft.isSent ? sendAgain(send) : send())
    if (!isRefused(answer)) await note(at, { ...draft, isGiven: true })
    else if (!draft.isSent) await note(at, draft)
    else {
      // an earlier try may have given it: dropping it tells
      if (isKept(at, draft.id) && (await drop(at, draft))) return { code: 0 }
      if (at === key) contractId.value = null
      page.toast(answer.msg ?? '')
    }
    return answer
  }

  async function tellGiven() {
    isGiven.value = true
    if (page.isInFront()) await page.toastAndWait('赠送成功', 1200)
    else await page.tellElsewhere(GIVEN)
    forget(key, contractId.value!)
  }
  const goHome = async () => void (page.isInFront() && (await page.relaunch('/pages/index/index')))

  /** If another present was prepared but not given, asks whether to give it now. True if this form can go on. */
  async function settleOther() {
    const other = sameDraft() ? undefined : drafts().find((one) => !one.isGiven)
    if (!other) return true
    const { at, ...draft } = other
    const { form } = draft
    const text = `给${form.memberName}的${form.num}张礼品卡还没有赠送完成。现在完成吗？本页填写的内容会保留。`
    const isWanted = await page.ask({ title: '提示', text, yes: '完成赠送', no: '以后再说' })
    if (!isWanted) return isWanted === false
    await done(giveDraft(at, draft))
    forget(at, draft.id)
    page.toast(`已赠送给${form.memberName}`)
    return false
  }

  async function give() {
    if (contractId.value === null && !(await settleOther())) return
    const { id, memberId } = order.form
    try {
      await once({
        deed: ['gift', id, memberId],
        content: contentOf(order),
        async send() {
          const draft = await prepare()
          return giveDraft(key, draft)
        },
        async find() {
          const given = drafts().find(({ isGiven, form }) => isGiven && isSame(form.memberId, memberId))
          if (!given) return undefined
          resume(given)
          return { code: 0 }
        },
        change: async () => void (await tellEarlierCounts(page, '赠送')),
        tell: tellGiven,
      })
    } catch (error) {
      if (page.isInFront() || !(error instanceof NoAnswer)) throw error
      page.toast('赠送未完成，可重新打开赠送页面继续')
      throw ALREADY_SHOWN
    }
    await goHome()
  }

  async function abandon() {
    const draft = stored(key)
    // it may turn out to have been given after its form had been left
    if (draft && (await drop(key, draft))) return tellGiven().then(goHome)
    contractId.value = null
  }

  return { isGiven, give, abandon }
}
