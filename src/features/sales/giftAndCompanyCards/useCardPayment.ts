import { usePage } from '@/platform/pages'
import { setFields } from '@/shared/lib/setFields'
import { type ChosenReceived, pickManyReceived } from '@/shared/sales/pickers'
import { type Payment, sumOfPayments, useNewRecord } from '../payment/useHistoryPayment'
import type { CardOrder } from './cardOrder'
import { paymentsOf } from './cardPayment'

/**
 * How a card order is paid. If money received before is chosen, its sum is the price. A choice is refused as a
 * whole if one of its records has no valid amount.
 */
export function useCardPayment(order: CardOrder, isLocked: () => boolean) {
  const page = usePage()
  const newRecord = useNewRecord(order.form)
  function take(records: readonly ChosenReceived[]) {
    const payments = paymentsOf(records)
    if (payments) setFields(order, { isOnline: true, payments })
    else page.toast('历史实收金额无效，请刷新记录后重选')
    return payments !== undefined
  }
  const chosen = () => order.payments.map(({ raw }) => raw)

  const payment: Payment = {
    get useHistoryPayment() {
      return order.isOnline
    },
    get historyPayments() {
      return order.payments
    },
    get historyTotal() {
      return sumOfPayments(order.payments)
    },
    onChangeHistoryPayment(isOnline) {
      if (isOnline === order.isOnline) return
      setFields(order.form, { payWayId: null, payPrice: '' })
      setFields(order, { isOnline, payments: [] })
    },
    onSelectOfflinePay: ({ id }) => void (order.form.payWayId = id),
    async openHistorySelector() {
      const records = await pickManyReceived(chosen())
      if (records) take(records)
    },
    removeHistoryPayment: (place) => void (order.payments = order.payments.filter((_, n) => n !== place)),
    async applyQuickPaid(paid) {
      const record = await newRecord(paid)
      // the order may have been filed while the record was loading
      const isTaken = !!record && !isLocked() && take([...chosen(), record])
      if (isTaken) page.toast('已自动选中刚收款的订单')
      return isTaken
    },
  }
  return { payment, take }
}
