import { computed, ref } from 'vue'
import type { FiledSale, MoneyLeft, SaleForm } from '@/api/applications'
import type { Buyer } from '@/api/buyers'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import { setFields } from '@/shared/lib/setFields'
import { useHistoryPayment } from '../payment/useHistoryPayment'
import { type ChosenReceived, pickMember, setBuyer } from '../pickers'
import { useCoupons } from './useCoupons'
import { type SoldGoods, useSale } from './useSale'

interface Begun {
  /** The text of an application that is corrected, or whose rest is paid. */
  filed?: FiledSale & MoneyLeft
  /** Money received before that pays for the goods. */
  bindData?: ChosenReceived
  onBuyer?: (buyer: Buyer) => void
}

/** A sale that is paid with its contract, wholly or in part: offline, or by money received before. */
export function usePaidSale(form: SaleForm, goods: SoldGoods, { filed, bindData, onBuyer }: Begun) {
  const sale = useSale(form, { filed })
  const payment = useHistoryPayment(form)
  const coupon = useCoupons(form, goods, filed)

  /** What was paid for the contract before, in cents: the rest of a price is paid later. */
  const paidBefore = ref(0)
  /** What this payment can come to, in cents. */
  const dueCents = computed(() => toCents(form.dealPrice) - coupon.couponCents.value - paidBefore.value)
  /** More than this is not taken, in cents: a discount that is only guessed holds nothing back. */
  const mostCents = computed(() =>
    Math.max(dueCents.value + (coupon.isDiscount.value ? coupon.couponCents.value : 0), 0),
  )
  /** What the paper says besides deal amount and payment. */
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
    // how it is paid has to be chosen again
    setFields(form, { payWayId: '', payWayName: '' })
    readPaidBefore()
    if (sale.isSupplement) payTheRest()
    else if (form.memberId) void coupon.loadCoupons()
  } else payment.initHistoryFromBindData(bindData)

  async function chooseMember() {
    const buyer = await pickMember()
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
    /** In yuan, with all that has been paid for it so far. */
    paidSoFar: computed(() => (paidBefore.value + toCents(form.payPrice)) / 100),
    chooseMember,
  }
}
export type PaidSale = ReturnType<typeof usePaidSale>
