import { computed, ref, shallowRef } from 'vue'
import type { CardApplication, CardForm } from '@/api/applications'
import {
  type ContractPayment,
  getminiqrCollectionQr,
  getminiqrQr,
  type PaymentState,
  type RestPayment,
} from '@/api/paymentCodes'
import { type CollectionRecord, openOrderHistory } from '@/api/received'
import { done } from '@/api/request'
import { NoAnswer } from '@/platform/http'
import { stored } from '@/platform/storage'
import type { Check } from '@/shared/composables/firstProblem'
import { useNow } from '@/shared/composables/useNow'
import { tellEarlierCounts, useOnce } from '@/shared/composables/useOnce'
import { CARD } from '@/shared/goods/kinds'
import { twoDigits } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'
import { confirmThisToo } from '@/shared/sales/confirmThisToo'
import type { NextStep } from '@/shared/sales/formParts/SigningSteps.vue'
import { currentStoreId } from '@/shared/session/current'
import { digest } from '@/shared/session/unreadWrites'
import type { useMembershipCardForm } from '../useMembershipCardForm'
import type { PaidFiling } from '../usePaidFiling'

const isWeChatOrAlipay = (way: unknown) => isSame(way, 1) || isSame(way, 2)
/** Whether the member pays by a code, which is so until another way is chosen. */
export const isPaidByCode = ({ payWayId }: CardForm) => !payWayId || isWeChatOrAlipay(payWayId)

const newestPayments = async () =>
  rowsOf(await done(openOrderHistory({ brandId: stored('brandId') ?? '', page: 1, limit: 20, keyword: '' })))

interface Asked {
  known: CollectionRecord['id'][]
  payWay: number
  payPrice: CardForm['payPrice']
}

/** The code by which a member pays for a contract. Asking for the code also files the contract. */
export function usePayCode(sale: ReturnType<typeof useMembershipCardForm>, filing: PaidFiling<CardApplication>) {
  const { page, form, shares, memberContractId, isSupplement } = sale
  const once = useOnce()

  const code = shallowRef<{
    payWay: number
    owner: string
    goodsName: string
    payPrice: CardForm['payPrice']
    text: string
    orderId: CollectionRecord['orderId']
    orderDetailId: CollectionRecord['orderPayDetailId']
    /** In milliseconds since 1970. */
    payableUntil?: number
  }>()
  /** The content of the form that the code was made for. */
  let madeFor = ''
  const isShown = ref(false)

  const now = useNow()
  const timeLeft = computed(() => {
    const until = code.value?.payableUntil
    if (until === undefined) return ''
    const seconds = Math.max(Math.round((until - now.value) / 1000), 0)
    return `${twoDigits(Math.floor(seconds / 60) % 60)}:${twoDigits(seconds % 60)}`
  })

  const askForRest = (payWay: number) =>
    getminiqrCollectionQr({
      orderInfoId: page.query.orderInfoId ?? '',
      payPrice: form.payPrice,
      payWay,
      templateId: form.contractTemplateId,
      remark: form.remark,
      salesSignUrl: form.salesSignUrl ?? '',
    } satisfies RestPayment)

  const askForAll = (payWay: number, application: CardApplication) =>
    getminiqrQr({
      ...application,
      giftDayRuleList: undefined,
      sysUserInvoicingLogId: undefined,
      sysUserInvoicingLogIds: undefined,
      category: CARD,
      payWay: isWeChatOrAlipay(payWay) ? payWay : 3,
      paySource: isWeChatOrAlipay(payWay) ? 1 : 2,
      storeId: currentStoreId(),
      payPrice: form.payPrice,
      salaryStaffList: shares.value.length > 1 ? shares.value : undefined,
      saleId: form.salesId,
      goodsName: sale.goods.name,
    } satisfies ContractPayment)

  /** Looks for the code of a try without an answer, by amount, way and goods: colleagues make codes too. */
  async function find({ known, payWay, payPrice }: Asked) {
    const isIt = ({ id, payQrCode, payWay: way, orderInfo }: CollectionRecord) =>
      !known.includes(id) &&
      payQrCode &&
      isSame(way, payWay) &&
      toCents(orderInfo?.payPrice) === toCents(payPrice) &&
      (isSupplement || orderInfo?.goodsName === sale.goods.name)
    const record = (await newestPayments()).find(isIt)
    if (!record) return undefined
    const { payQrCode: qRcode = '', orderId, orderPayDetailId, difference } = record
    return { mapQr: { qRcode, orderInfo: { id: orderId }, orderPayDetail: { id: orderPayDetailId }, difference } }
  }

  const build = () =>
    filing.run(
      async () => {
        const content = JSON.stringify([form, shares.value])
        // the same code is shown again, since a new one would file another contract
        if (content === madeFor && (code.value?.payableUntil ?? Infinity) > Date.now()) return (isShown.value = true)
        const wanted = { payWay: Number(form.payWayId), payPrice: form.payPrice, filled: digest(content) }
        const application = await filing.applicationNow()
        let made = wanted
        const { mapQr } = await once({
          deed: ['payCode', memberContractId, form.memberId, sale.goods.id],
          content,
          mark: async () => ({ ...wanted, known: (await newestPayments()).map(({ id }) => id) }),
          send(asked) {
            made = asked
            return isSupplement ? askForRest(asked.payWay) : askForAll(asked.payWay, application)
          },
          find(asked) {
            made = asked
            return find(asked)
          },
          async change(_, __, isOwn) {
            if (isOwn) return
            const { memberName } = form
            const text = `${memberName}的收款码已生成，可在开单历史中打开。本次未提交，现在再提交一份吗？`
            return confirmThisToo(page, text, `${memberName}的申请未提交`)
          },
          tell: () => page.tellElsewhere('上次的收款码已生成，请在开单历史中打开'),
        })
        if (!mapQr) throw new NoAnswer()
        const isAsTyped = made.filled === wanted.filled
        if (!isAsTyped) await tellEarlierCounts(page, '申请')
        madeFor = isAsTyped ? content : ''
        code.value = {
          payWay: made.payWay,
          owner: form.memberName,
          goodsName: sale.goods.name,
          payPrice: made.payPrice,
          text: mapQr.qRcode,
          orderId: mapQr.orderInfo.id,
          orderDetailId: mapQr.orderPayDetail.id,
          payableUntil: isMissing(mapQr.difference) ? undefined : Date.now() + Number(mapQr.difference) * 1000,
        }
        isShown.value = true
      },
      { waiting: '请稍等...' },
    )

  const isNothing = (): Check => [!(Number(form.payPrice) > 0), '支付金额不能小于0元', '支付金额']
  const toPay = computed((): NextStep => ({
    text: '生成收款码',
    checks: [isNothing(), ...filing.toFile.value],
    go: build,
  }))

  const showPaid = ({ memberContractId = '', memberName = '' }: PaymentState) =>
    page.replace('/pages/openOrder/paySuccess', {
      memberContractId,
      memberName,
      orderDetailId: code.value!.orderDetailId,
      ...(isSupplement && { isSupplement: 1 }),
    })

  return { code, isShown, timeLeft, toPay, showPaid }
}
