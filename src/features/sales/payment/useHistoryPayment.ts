import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { type CollectionRecord, openOrderHistory } from '@/api/received'
import type { Figure, Id, Named } from '@/api/types'
import { usePage } from '@/platform/pages'
import { stored } from '@/platform/storage'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { toCents, yuanText } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'
import { setFields } from '@/shared/lib/setFields'
import { type ChosenReceived, pickManyReceived } from '@/shared/sales/pickers'
import { PAID_BY_RECORDS, paidAmount } from '@/shared/sales/received'
import { toastOf } from './toastOf'
import type { PaidOrder } from './useQrCollection'

/** A payment received before, as an order form shows it. */
export interface HistoryPayment {
  id: Id
  orderPayDetailId?: Id
  orderSn: string
  name: string
  /** "12.30" */
  amount: string
  payWay?: Figure
  payWayName: string
  remark: string
  payTime: string
  raw: ChosenReceived
}

export const normalizeHistory = (record: ChosenReceived): HistoryPayment => ({
  id: record.id,
  orderPayDetailId: record.orderPayDetailId,
  orderSn: record.orderInfo?.orderSn || '',
  name: record.orderInfo?.goodsName || '历史订单',
  amount: yuanText(toCents(paidAmount(record))),
  payWay: record.payWay,
  payWayName: record.payWayName || '',
  remark: record.remark || '',
  payTime: record.orderInfo?.payTime || '',
  raw: record,
})

export const sumOfPayments = (payments: readonly HistoryPayment[]) =>
  yuanText(payments.reduce((sum, { amount }) => sum + toCents(amount), 0))

/**
 * Gives the record of a payment that has just been made for this form. If it is not found, or the form has been left or
 * is about another buyer meanwhile, the person is told to choose it by hand.
 */
export function useNewRecord(form: Buying) {
  const page = usePage()
  let isGone = false
  onScopeDispose(() => (isGone = true))
  return async ({ orderId, orderPayDetailId }: PaidOrder): Promise<CollectionRecord | undefined> => {
    const { memberId, enterpriseId, memberName } = form
    const waiting = { brandId: stored('brandId') ?? '', page: 1, limit: 20, keyword: '', isBind: true }
    const rows = await openOrderHistory(waiting).then(rowsOf, (error: unknown) => void logMistake(error))
    const found = rows?.find(
      (record) => isSame(record.orderPayDetailId, orderPayDetailId) || isSame(record.orderInfo?.id, orderId),
    )
    const isSameBuyer = isSame(form.memberId, memberId) && isSame(form.enterpriseId, enterpriseId)
    if (found && !isGone && isSameBuyer) return found
    toastOf(page, memberName ?? '', '收款成功，请在历史订单中手动选择这笔')
    return undefined
  }
}

/** What PaymentSection shows of a payment, and what its buttons do. */
export interface Payment {
  /** Paid with money received before, not offline. */
  readonly useHistoryPayment: boolean
  readonly historyPayments: readonly HistoryPayment[]
  /** "12.30" */
  readonly historyTotal: string
  onChangeHistoryPayment: (useHistory: boolean) => unknown
  openHistorySelector: () => unknown
  removeHistoryPayment: (place: number) => unknown
  /** Uses a payment that has just been made for the order. True if that has worked. */
  applyQuickPaid: (paid: PaidOrder) => Promise<boolean>
  onSelectOfflinePay: (way: Named) => unknown
}

/** Who buys; one person can buy for several companies. */
interface Buying {
  memberId?: Id | null
  memberName?: string | null
  enterpriseId?: Id | null
}
/** The fields of an order form for its payment. */
export interface PaymentForm extends Buying {
  payWayId?: Id | null
  payWayName?: string | null
  payPrice?: Figure | null
  dealPrice?: Figure | null
}

/** Lets money received before pay for a contract. Its way of payment and its sum are written into the form. */
export function useHistoryPayment(form: PaymentForm) {
  const page = usePage()
  const newRecord = useNewRecord(form)
  const useHistory = ref(false)
  const payments = shallowRef<HistoryPayment[]>([])
  const total = computed(() => sumOfPayments(payments.value))
  const isTooMuch = () => toCents(form.dealPrice) < toCents(total.value)

  const write = (payWayId: Id, payWayName: string) => setFields(form, { payWayId, payWayName })

  function setHistoryPayments(wanted: HistoryPayment[]) {
    const isFirst = ({ id }: HistoryPayment, place: number) => wanted.findIndex((one) => isSame(one.id, id)) === place
    payments.value = wanted.filter((one, place) => !isMissing(one.id) && isFirst(one, place))
    const [first, ...others] = payments.value
    if (!useHistory.value || !first) {
      if (isSame(form.payWayId, PAID_BY_RECORDS)) write('', '')
      if (useHistory.value) form.payPrice = ''
      return
    }
    write(PAID_BY_RECORDS, others.length ? `线上支付${payments.value.length}笔` : first.payWayName || first.name)
    form.payPrice = total.value
    if (!isMissing(form.dealPrice) && isTooMuch()) page.toast('历史订单合计已超过成交金额，请核对')
  }

  return {
    get useHistoryPayment() {
      return useHistory.value
    },
    get historyPayments() {
      return payments.value
    },
    get historyTotal() {
      return total.value
    },
    /** The first of the chosen payments, whose way the contract names; empty if there is none. */
    get bindData(): Partial<CollectionRecord> & { name?: string } {
      const [first] = payments.value
      return first ? { ...first.raw, name: first.name } : {}
    },

    /** Uses a payment with which the sale was begun. */
    initHistoryFromBindData(record?: ChosenReceived | null) {
      if (isMissing(record?.id)) return
      useHistory.value = true
      setHistoryPayments([normalizeHistory(record!)])
    },
    onChangeHistoryPayment(wanted: boolean) {
      if (wanted === useHistory.value) return
      useHistory.value = wanted
      payments.value = []
      write('', '')
      form.payPrice = ''
    },
    async openHistorySelector() {
      const chosen = await pickManyReceived(payments.value.map(({ raw }) => raw))
      if (chosen) setHistoryPayments(chosen.map(normalizeHistory))
    },
    removeHistoryPayment: (place: number) => setHistoryPayments(payments.value.filter((_, n) => n !== place)),
    async applyQuickPaid(paid: PaidOrder) {
      const record = await newRecord(paid)
      if (!record) return false
      useHistory.value = true
      setHistoryPayments([...payments.value, normalizeHistory(record)])
      page.toast('已自动选中刚收款的订单')
      return true
    },
    onSelectOfflinePay: ({ id, name }: Named) => write(id, name),

    /** What is wrong with the payment, or an empty text. */
    checkHistoryPayment() {
      if (!useHistory.value) return ''
      if (!payments.value.length) return '请选择历史订单'
      return isTooMuch() ? '历史订单合计不能大于成交金额' : ''
    },
    /** The ids of the chosen payments, as the application names them. */
    historySubmitFields(): { sysUserInvoicingLogId: Id | null; sysUserInvoicingLogIds?: Id[] } {
      const ids = payments.value.map(({ id }) => id)
      return ids.length
        ? { sysUserInvoicingLogId: ids[0], sysUserInvoicingLogIds: ids }
        : { sysUserInvoicingLogId: null }
    },
  } satisfies Payment & Record<string, unknown>
}
