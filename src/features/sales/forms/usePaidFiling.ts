import type { ContractApplication } from '@/api/applications'
import { openManagementOnlinePaymentGet } from '@/api/orderOptions'
import { isRefused, mayRefuse } from '@/api/request'
import type { Named, Row } from '@/api/types'
import { stored } from '@/platform/storage'
import type { Check } from '@/shared/composables/firstProblem'
import { getDateAll } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { toCents, yuanText } from '@/shared/lib/money'
import { useFileOnce } from '@/shared/sales/fileOnce'
import { filledIn, send, settle, type SettledPayment } from '@/shared/sales/formParts/application'
import { useFiling } from '@/shared/sales/formParts/useFiling'
import { PAID_BY_RECORDS } from '@/shared/sales/received'
import type { PaidSale } from './usePaidSale'

interface Rules<Body> {
  /** The checks for the goods' own rows. Those for money and people are the same in all forms, and added here. */
  checks: () => Check[]
  paper: () => Row
  application: (settled: SettledPayment) => Body
  waiting?: string
}

/** Files the contract of a sale that is paid with it. */
export function usePaidFiling<Body extends ContractApplication>(
  sale: PaidSale,
  { checks, paper, application, waiting }: Rules<Body>,
) {
  const { form, goods, payment, mostCents, isSupplement } = sale

  let onlineWays: Named[] | undefined
  /** A brand that collects nothing online may refuse to name its ways; then it has none. */
  async function loadOnlineWays() {
    const answer = await mayRefuse(() => openManagementOnlinePaymentGet({ brandId: stored('brandId') ?? '' }))
    if (isRefused(answer)) return []
    return (onlineWays = answer.onlineList ?? [])
  }
  void loadOnlineWays().catch(logMistake)

  /** The way of payment for the contract. Money received before has one of the brand's online ways. */
  async function payWay() {
    const { payWayId, payWayName } = form
    if (!isSame(payWayId, PAID_BY_RECORDS)) return { payWayId, payWayName }
    const ways = onlineWays ?? (await loadOnlineWays())
    const way = ways.find(({ id }) => isSame(id, payment.bindData.payWay))
    return way ? { payWayId: way.id, payWayName: way.name } : { payWayId, payWayName }
  }

  const toSign = (): Check[] => {
    const wrongHistory = payment.checkHistoryPayment()
    const most = mostCents.value
    return [
      [!form.memberId, '请选择会员', '购买会员'],
      [!isSupplement && form.sex !== 0 && form.sex !== 1, '请选择性别', '会员性别'],
      ...checks(),
      [isMissing(form.dealPrice), '请输入成交金额', '成交金额'],
      [payment.useHistoryPayment && !payment.historyPayments.length, '请选择历史订单', '支付方式'],
      [isMissing(form.payPrice), '请输入支付金额', '支付金额'],
      [!form.payWayId, '请选择支付类型', '线下支付类型'],
      [!form.dealWayId, '请选择成交类型', '成交方式'],
      [!form.salesId, '请选择销售', '销售人员'],
      [!form.contractTemplateId, '请选择合同模板', '选择合同'],
      [!form.managerId, '请选择审核人员', '合同审批人员'],
      [toCents(form.dealPrice) < toCents(form.payPrice), '支付金额不能大于成交金额', '成交金额'],
      [wrongHistory, wrongHistory, '支付方式'],
      [
        toCents(form.payPrice) > most,
        `支付金额不能大于应付金额¥${yuanText(most)}`,
        payment.useHistoryPayment ? '支付方式' : '支付金额',
      ],
    ]
  }

  async function applicationNow(repairTime = getDateAll(new Date()), isAnew = false) {
    const settled = settle(
      isAnew ? { ...sale, memberContractId: undefined, filed: undefined } : sale,
      goods,
      repairTime,
    )
    return application({
      ...settled,
      application: { ...settled.application, ...payment.historySubmitFields() },
      text: { ...settled.text, ...sale.moneyLeft(), ...(await payWay()) },
    })
  }

  const fileOnce = useFileOnce()
  const filing = useFiling(sale, {
    toSign,
    toFile: () => [[!form.salesSignUrl, '请先签名'], ...toSign()],
    paper: async () => ({
      ...paper(),
      ...sale.moneyLeft(),
      ...(await payWay()),
      ...(isSupplement && { isSupplement }),
    }),
    make: () =>
      fileOnce(filledIn(sale, goods, payment.historySubmitFields()), async (sentAt, voice, isAnew) => {
        const body = await applicationNow(sentAt, isAnew)
        return voice(() => send(body))
      }),
    waiting,
  })
  return { ...filing, applicationNow }
}
export type PaidFiling<Body extends ContractApplication> = ReturnType<typeof usePaidFiling<Body>>
