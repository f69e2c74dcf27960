import { computed, ref } from 'vue'
import type { FiledSale, MoneyLeft, SaleForm } from '@/api/applications'
import type { Buyer } from '@/api/buyers'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import { setFields } from '@/shared/lib/setFields'
import { type SoldGoods, useSale } from '@/shared/sales/formParts/useSale'
import { type ChosenReceived, pickMember, setBuyer } from '@/shared/sales/pickers'
import { useHistoryPayment } from '../payment/useHistoryPayment'
import { useCoupons } from './useCoupons'

interface Begun {
  /** The text of an application that is filed again, or whose rest is paid. */
  filed?: FiledSale & MoneyLeft
  /** Money received before, which pays for the goods. */
  bindData?: ChosenReceived
  onBuyer?: (buyer: Buyer) => void
}

/** A sale that is paid with its contract, wholly or in part: offline, or with money received before. */
export function usePaidSale(form: SaleForm, goods: SoldGoods, { filed, bindData, onBuyer }: Begun) {
  const sale = useSale(form, { filed, storeId: form.storeId })
  const payment = useHistoryPayment(form)
  const coupon = useCoupons(form, goods, filed)

  /** What earlier payments for this contract have come to, in cents. */
  const paidBefore = ref(0)
  /** What is still to be paid, in cents. */
  const dueCents = computed(() => toCents(form.dealPrice) - coupon.couponCents.value - paidBefore.value)
  /** The most that can be paid now, in cents. Discounts are not taken off, since their amount is only estimated. */
  const mostCents = computed(() =>
    Math.max(dueCents.value + (coupon.isDiscount.value ? coupon.couponCents.value : 0), 0),
  )
  /** The amounts on the paper besides the price and the payment. */
  const moneyLeft = (): MoneyLeft => ({
    couponPrice: coupon.couponCents.value / 100,
    owePrice: Math.max(dueCents.value - toCents(form.payPrice), 0) / 100,
  })
  function readPaidBefore() {
    const { dealPrice, supplementaryPrice: rest } = form
    paidBefore.value = isMissing(rest) ? 0 : toCents(dealPrice) - coupon.couponCents.value - toCents(rest)
  }

  function payTheRest() {
    const { isLink, query } = sale.page
    const rest = (!isLink && query.owerPrice) || String(moneyLeft().owePrice)
    setFields(form, { contractTemplateId: '', contractTemplateName: '', remark: '', salesSignUrl: '' })
    setFields(form, { supplementaryPrice: rest, payPrice: rest })
    readPaidBefore()
  }

  if (filed) {
    // the way of payment has to be chosen again
    setFields(form, { payWayId: '', payWayName: '' })
    readPaidBefore()
    if (sale.isSupplement) payTheRest()
    else if (form.memberId) void coupon.loadCoupons()
  } else payment.initHistoryFromBindData(bindData)

  async function chooseMember() {
    const buyer = await pickMember({ id: form.memberId })
    if (!buyer) return
    if (!isSame(buyer.id, form.memberId)) coupon.dropCoupon()
    setBuyer(form, buyer)
    onBuyer?.(buyer)
    await coupon.loadCoupons()
  }

  return {
    ...sale,
    goods,
    payment,
    coupon,
    dueCents,
    mostCents,
    moneyLeft,
    /** Everything that has been paid so far, with this payment, in yuan. */
    paidSoFar: computed(() => (paidBefore.value + toCents(form.payPrice)) / 100),
    chooseMember,
  }
}
export type PaidSale = ReturnType<typeof usePaidSale>
