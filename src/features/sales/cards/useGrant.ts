import { onScopeDispose, ref } from 'vue'
import { cancelGiftGrantDraft, giveGiftCard, prepareGiftGrant } from '@/api/applications'
import { done, infoOf, isRefused, quietly, TOLD } from '@/api/request'
import type { Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { store, stored, storedKeys, storeSafely } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'
import { pause } from '@/shared/lib/pause'
import { setFields } from '@/shared/lib/setFields'
import { useFileOnce } from '@/shared/sales/fileOnce'
import { type CardOrder, orderData } from './cardOrder'
import type { useCardOrder } from './useCardOrder'

interface Draft {
  id: Id
  form: CardOrder['form']
  startDate: string
  endDate: string
  /** Whoever prepared it, under whichever of his login names. */
  writer?: Id
  /** The back end was told to give it or to drop it, and has perhaps not answered. */
  isSent?: boolean
  isGivenUp?: boolean
}
type DraftKey = `staffGiftGrant:${string}`
declare module '@/platform/storage' {
  interface StoredValues {
    /** A present that was prepared and perhaps not given: by store, login and card, and a further one by its id too. */
    [draft: DraftKey]: Draft
  }
}

/** Gives cards away in two steps. What was prepared is kept on the phone, so that nothing is ever given twice. */
export function useGrant({ order, product, contractId }: ReturnType<typeof useCardOrder>) {
  const page = usePage()
  const ofStore = `staffGiftGrant:${stored('storeId') ?? ''}:` as const
  const ownKey: DraftKey = `${ofStore}${stored('loginName') ?? ''}:${order.form.id}`
  const isGiven = ref(false)
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  /** The signed-in person's presents of this card that were prepared and perhaps not given. */
  const draftKeys = () =>
    storedKeys(ofStore).filter((key) => {
      const { form, writer } = stored(key) ?? {}
      return isSame(form?.id, order.form.id) && (key === ownKey || isSame(writer, stored('userId')))
    })

  /** Where the present that the form holds is kept. */
  let key = ownKey
  function resume(from: DraftKey) {
    const { id, form, startDate, endDate } = stored(from)!
    key = from
    setFields(order.form, form)
    setFields(order, { startDate, endDate })
    contractId.value = id
  }
  const [left] = order.isGrant ? draftKeys() : []
  if (left) resume(left)

  async function keep(at: DraftKey, draft: Draft) {
    try {
      await storeSafely(at, draft)
    } catch (error) {
      toast((error as Error).message)
      throw TOLD
    }
  }

  async function prepare() {
    if (contractId.value === null) {
      const id = await infoOf(prepareGiftGrant({ ...orderData(order), signUrl: null }))
      if (!id) throw new NoAnswer()
      contractId.value = id
      if (stored(ownKey)) key = `${ownKey}:${id}`
    }
    if (stored(key)) return
    const { form, startDate, endDate } = order
    await keep(key, { id: contractId.value, form, startDate, endDate, writer: stored('userId') })
  }

  /** Gives up a present that was prepared; true when it had been given already. */
  async function drop(at: DraftKey) {
    const draft = stored(at)!
    await keep(at, { ...draft, isGivenUp: true })
    const answer = await cancelGiftGrantDraft({ memberContractId: draft.id })
    if (isRefused(answer)) store(at, draft)
    // refused after a try without an answer: that one had arrived, and there is no such draft any more
    if (!isRefused(answer) || !draft.isGivenUp) await done(answer)
    store(at, undefined)
    return Boolean(answer.info?.orderId)
  }

  /** Gives a present that was prepared. */
  async function giveDraft(at: DraftKey) {
    const draft = stored(at)!
    await keep(at, { ...draft, isSent: true })
    const send = () => giveGiftCard({ memberContractId: draft.id })
    const answer = await (draft.isSent ? quietly(send) : send())
    if (!isRefused(answer)) await done(answer)
    else if (!draft.isSent) store(at, draft)
    else {
      // an earlier try may have given it, which is told to whoever drops the draft
      const wasGiven = await drop(at)
      if (at === key) contractId.value = null
      if (wasGiven) return { code: 0, info: draft.id }
      toast(answer.msg ?? '')
    }
    return { code: answer.code, info: draft.id }
  }

  async function finish(memberName: string) {
    store(key, undefined)
    // over another page nobody would know who is meant
    if (isLeft) return toast(`已赠送给${memberName}`)
    isGiven.value = true
    toast('赠送成功', { duration: 1200, mark: 'done' })
    await pause(1200)
    await page.relaunch('/pages/index/index')
  }

  /** Another present was prepared by a form that has been left since: true when this form's own can go on. */
  async function settleOther() {
    const filledIn = JSON.stringify(order.form)
    const keys = draftKeys()
    const same = keys.find((at) => JSON.stringify(stored(at)!.form) === filledIn)
    if (same) resume(same)
    if (same || !keys.length) return true
    const { memberName, num } = stored(keys[0])!.form
    const text = `给${memberName}的${num}张礼品卡还没有赠送完成。现在完成吗？本页填写的内容会保留。`
    const isWanted = await page.ask({ title: '提示', text, yes: '完成赠送', no: '以后再说' })
    if (!isWanted) return isWanted === false
    await done(giveDraft(keys[0]))
    store(keys[0], undefined)
    toast(`已赠送给${memberName}`)
    return false
  }

  const fileOnce = useFileOnce({ hasTime: false, kind: 'gift' })
  async function give() {
    if (contractId.value === null && !(await settleOther())) return
    const { category, form } = order
    const { id, memberId, memberName } = form
    const goods = { goodsType: category, id, name: product.info!.name }
    try {
      await fileOnce({ memberId: memberId!, memberName, goods, price: 0, form: { ...form } }, async () => {
        await prepare()
        return giveDraft(key)
      })
    } catch (error) {
      if (!isLeft || !(error instanceof NoAnswer)) throw error
      toast(`给${memberName}的赠送未完成，可重新打开赠送页面继续`)
      throw TOLD
    }
    await finish(memberName)
  }

  async function abandon() {
    const { memberName } = order.form
    if (await drop(key)) return finish(memberName)
    contractId.value = null
  }

  return { isGiven, give, abandon }
}
