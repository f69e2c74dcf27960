import { ref, type Ref } from 'vue'
import { cancelGiftGrantDraft, giveGiftCard, prepareGiftGrant } from '@/api/applications'
import { done, infoOf, isRefused, quietly, TOLD } from '@/api/request'
import type { Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { storageSafe, store, stored } from '@/platform/storage'
import { pause } from '@/shared/lib/pause'
import { setFields } from '@/shared/lib/setFields'
import { type CardOrder, orderData } from './cardOrder'

interface Draft {
  id: Id
  form: CardOrder['form']
  startDate: string
  endDate: string
  /** The back end was told to give it or to drop it, and has perhaps not answered. */
  isSent?: boolean
  isGivenUp?: boolean
}
declare module '@/platform/storage' {
  interface StoredValues {
    /** A present that was prepared and perhaps not given: by store, login and card. */
    [draft: `staffGiftGrant:${string}`]: Draft
  }
}

/** Gives cards away in two steps. What was prepared is kept on the phone, so that nothing is ever given twice. */
export function useGrant(order: CardOrder, contractId: Ref<Id | null>) {
  const page = usePage()
  const key = `staffGiftGrant:${stored('storeId') ?? ''}:${stored('loginName') ?? ''}:${order.form.id}` as const
  const isGiven = ref(false)

  /** Shows what was prepared before; false when there is nothing. */
  function resume() {
    const draft = stored(key)
    if (!draft?.id) return false
    setFields(order.form, draft.form)
    order.startDate = draft.startDate
    order.endDate = draft.endDate
    contractId.value = draft.id
    return true
  }
  if (order.isGrant) resume()

  async function prepare() {
    const info = await infoOf(prepareGiftGrant({ ...orderData(order), signUrl: null }))
    if (!info) throw new NoAnswer()
    return info
  }

  async function keep(draft: Partial<Draft>) {
    try {
      store(key, { ...stored(key)!, ...draft })
      await storageSafe()
    } catch {
      toast('手机存储空间不足，请清理后重试')
      throw TOLD
    }
  }

  async function finish() {
    isGiven.value = true
    store(key, undefined)
    toast('赠送成功', { duration: 1200, mark: 'done' })
    await pause(1200)
    await page.relaunch('/pages/index/index')
  }

  async function give() {
    // this form may have been left with a present under way, and opened anew before that was kept
    if (contractId.value === null && resume()) throw new NoAnswer()
    const memberContractId = (contractId.value ??= await prepare())
    const { form, startDate, endDate } = order
    const isUnsure = stored(key)?.isSent
    await keep({ id: memberContractId, form, startDate, endDate, isSent: true })
    const send = () => giveGiftCard({ memberContractId })
    const answer = await (isUnsure ? quietly(send) : send())
    if (!isRefused(answer)) return done(answer).then(finish)
    if (!isUnsure) return keep({ isSent: false })
    // an earlier try may have given it, which is told to whoever drops the draft
    await abandon()
    if (!isGiven.value) toast(answer.msg ?? '')
  }

  async function abandon() {
    const draft = stored(key)
    await keep({ isGivenUp: true })
    const answer = await cancelGiftGrantDraft({ memberContractId: contractId.value! })
    if (isRefused(answer)) store(key, draft)
    // refused after a try without an answer: that one had arrived, and there is no such draft any more
    if (!isRefused(answer) || !draft?.isGivenUp) await done(answer)
    if (answer.info?.orderId) return finish()
    store(key, undefined)
    contractId.value = null
  }

  return { isGiven, give, abandon }
}
