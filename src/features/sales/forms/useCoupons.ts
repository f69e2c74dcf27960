import { computed, ref, shallowRef } from 'vue'
import type { MoneyLeft, SaleForm } from '@/api/applications'
import { memberCanUseCouponList, type Coupon } from '@/api/orderOptions'
import { done } from '@/api/request'
import type { Id } from '@/api/types'
import { latest } from '@/shared/composables/latest'
import type { AnswerStatus } from '@/shared/composables/useAnswer'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { toCents } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'
import { setFields } from '@/shared/lib/setFields'
import type { SoldGoods } from '@/shared/sales/formParts/useSale'
import { pickCoupon } from '@/shared/sales/pickers'

const AMOUNT_OFF = 1

/** The buyer's coupons for the goods of an order form, and how much the chosen one takes off the price. */
export function useCoupons(form: SaleForm, { goodsType, id: goodsId }: SoldGoods, filed?: MoneyLeft) {
  const coupons = shallowRef<Coupon[]>([])
  const couponStatus = ref<AnswerStatus>('there')
  /** A filed form only knows how much its coupon took off. This counts until the coupon itself has been loaded. */
  const chosenCoupon = shallowRef<Pick<Coupon, 'type' | 'reducePrice'> | undefined>(
    filed && form.couponMemberId ? { type: AMOUNT_OFF, reducePrice: filed.couponPrice ?? 0 } : undefined,
  )

  const loadNewest = latest(
    async (memberId: Id) =>
      rowsOf(await done(memberCanUseCouponList({ goodsType: String(goodsType), goodsId, memberId }))),
    (usable) => {
      couponStatus.value = 'there'
      coupons.value = usable
      const isChosen = ({ id }: Coupon) => isSame(id, form.couponMemberId)
      chosenCoupon.value = usable.find(isChosen) ?? chosenCoupon.value
    },
  )
  async function loadCoupons() {
    couponStatus.value = 'loading'
    await loadNewest(form.memberId).catch((error: unknown) => {
      couponStatus.value = 'failed'
      logMistake(error)
    })
  }

  function dropCoupon() {
    coupons.value = []
    chosenCoupon.value = undefined
    setFields(form, { couponMemberId: '', couponName: '' })
  }

  async function chooseCoupon() {
    if (couponStatus.value === 'failed' && !form.couponMemberId) return loadCoupons()
    const coupon = await pickCoupon({ goodsType, goodsId, memberId: form.memberId })
    if (!coupon) return
    chosenCoupon.value = coupon.id ? coupon : undefined
    setFields(form, { couponMemberId: coupon.id ?? '', couponName: coupon.name ?? '' })
  }

  /** Whether the coupon is a discount in percent. The back end works out its amount; here it is only estimated. */
  const isDiscount = computed(() => !!chosenCoupon.value && !isSame(chosenCoupon.value.type, AMOUNT_OFF))
  const couponCents = computed(() => {
    const reduced = chosenCoupon.value?.reducePrice ?? 0
    const price = toCents(form.dealPrice)
    // a discount's `reducePrice` is the percentage that remains to be paid
    const off = isDiscount.value ? Math.round((price * (100 - Number(reduced))) / 100) : toCents(reduced)
    return Math.min(off, price)
  })

  return { coupons, couponStatus, chosenCoupon, isDiscount, couponCents, loadCoupons, dropCoupon, chooseCoupon }
}
