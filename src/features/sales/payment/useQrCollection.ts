import { nextTick, onScopeDispose, ref, shallowRef } from 'vue'
import { checkOrder, getQuickPayQr, type PaymentCode } from '@/api/paymentCodes'
import { done, isRefused, LoginExpired, unasked } from '@/api/request'
import type { Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { refuseTaps } from '@/platform/stack'
import { stored } from '@/platform/storage'
import { useMemberCode } from '@/shared/codes/useMemberCode'
import { refreshPages } from '@/shared/composables/pageLoaders'
import { useBusy } from '@/shared/composables/useBusy'
import { getDateAll } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import { currentStoreId } from '@/shared/session/current'
import { toastOf } from './toastOf'

/** Paying on a page of the members' mini program, which uses WeChat as well. */
const MINI_PROGRAM = 3
const WECHAT = 1
export const codeWays = [
  { value: MINI_PROGRAM, text: '微信小程序', about: '进小程序付款' },
  { value: WECHAT, text: '微信', about: '微信扫码' },
  { value: 2, text: '支付宝', about: '支付宝扫码' },
]

export interface PaidOrder {
  orderId: Id
  orderPayDetailId: Id
}

const BETWEEN_CHECKS = 3000
const LONGEST_CHECK = 15_000

/** Whether the text is an amount above 0 with two decimals at most. */
const isAmount = (text: string) => /^\d+(\.\d{1,2})?$/.test(text) && Number(text) > 0

/**
 * Collects money by a code that a member scans. The order exists from the moment its code is made: if the member
 * pays after the code has been closed, the payment is found among the collection records.
 */
export function useQrCollection(onPaid: (paid: PaidOrder) => unknown) {
  const page = usePage()
  const payWay = ref(MINI_PROGRAM)
  const price = ref('')
  const order = shallowRef<
    NonNullable<PaymentCode['mapQr']> & { price: string; isMini: boolean; time: string; payer: string }
  >()
  const { run } = useBusy({ isForm: true })

  const memberCode = useMemberCode(() =>
    order.value?.isMini
      ? { page: 'pages/global/quickPay', width: 320, brandId: stored('brandId'), scene: order.value.qRcode }
      : undefined,
  )

  /** False once the code is no longer wanted, while it is still being made. */
  let isWanted = false

  const create = (about: { remark: string; goodsName?: string }) =>
    run(
      async () => {
        isWanted = true
        const payPrice = price.value.trim()
        const isMini = payWay.value === MINI_PROGRAM
        const { mapQr } = await done(
          getQuickPayQr({
            storeId: currentStoreId(),
            payWay: isMini ? WECHAT : payWay.value,
            paySource: 1,
            payPrice,
            ...about,
            ...(isMini && { isXcxPay: 1 }),
          }),
        )
        // without these ids nobody could find out whether the code has been paid
        if (!mapQr?.orderInfo?.id || !mapQr.orderPayDetail?.id) throw new NoAnswer()
        if (!isWanted) return
        const shown = { price: Number(payPrice).toFixed(2), time: getDateAll(Date.now()), payer: about.remark }
        order.value = { ...mapQr, ...shown, isMini }
        clearInterval(timer)
        timer = setInterval(() => void check(), BETWEEN_CHECKS)
        await nextTick()
        await memberCode.ready()
        // the button that asks for the payment has taken the place of the one that makes the code
        refuseTaps()
      },
      { waiting: '生成中...' },
    )

  let timer: ReturnType<typeof setInterval> | undefined
  let checked: typeof order.value
  let isAsked = false

  /** Asks whether the code has been paid. A tap while this is running gets the answer to the same request. */
  async function check({ byHand = false } = {}) {
    const current = order.value
    isAsked ||= byHand
    if (!current || checked === current) return
    checked = current
    if (memberCode.status === 'failed' && !memberCode.message) void unasked(memberCode.retry)
    const [orderId, orderPayDetailId] = [current.orderInfo.id, current.orderPayDetail.id]
    try {
      const answer = await Promise.race([
        unasked(() => checkOrder({ orderId, orderDetailId: orderPayDetailId, isCancel: 0 })),
        pause(LONGEST_CHECK).then(() => Promise.reject(new NoAnswer())),
      ])
      const isPaid = !isRefused(answer) && isSame(answer.orderPayDetail?.detailStatus, 2)
      if (order.value !== current) {
        // or he would ask for the same money again
        if (isPaid) toastOf(page, current.payer, `¥${current.price}收款成功`)
        return
      }
      if (isPaid) {
        clearInterval(timer)
        onPaid({ orderId, orderPayDetailId })
      } else if (isAsked) page.toast('会员还未付款')
    } catch (error) {
      if (error instanceof LoginExpired) clearInterval(timer)
      if (isAsked && error instanceof NoAnswer && order.value === current) page.toast('网络异常，请重试')
      logMistake(error)
    } finally {
      if (checked === current) {
        checked = undefined
        isAsked = false
      }
    }
  }

  /** Goes back to amount and way of payment. The member may have paid already, or may still do so. */
  function forget() {
    clearInterval(timer)
    if (order.value) void refreshPages()
    order.value = undefined
    isAsked = isWanted = false
  }
  onScopeDispose(forget)

  return {
    payWay,
    price,
    order,
    memberCode,
    isAmountRight: () => isAmount(price.value.trim()),
    wayName: () => codeWays.find(({ value }) => value === payWay.value)?.text,
    create,
    check,
    forget,
  }
}
export type QrCollection = ReturnType<typeof useQrCollection>
