/*
 * Keeps the coupons a buyer can use for the goods of an order form, the chosen one, and what it
 * takes off in cents. The chosen coupon lives twice: as an object here, from which the amount is
 * computed, and as id and name in the form, which are filed. Whatever changes one has to change
 * the other. A list that arrives later replaces the chosen object by the full coupon with the
 * form's id.
 */
import { computed, ref, shallowRef, type ShallowRef } from 'vue'
import { memberCanUseCouponList, type Coupon } from '@/api/orderOptions'
import type { Id } from '@/api/session'
import { latest } from '@/shared/composables/latest'
import type { AnswerStatus } from '@/shared/composables/useAnswer'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { toCents } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'
import type { ContractKind } from './contractKind'
import type { OrderForm } from './orderForm'
import { pickCoupon } from './pickers'

const AMOUNT_OFF = 1

/** The buyer's coupons for the goods of an order form, and what the chosen one takes off the price. */
export function useCoupons<Goods extends object>(
  form: OrderForm,
  kind: ShallowRef<ContractKind<Goods>>,
  goods: ShallowRef<Goods | undefined>,
) {
  const coupons = shallowRef<Coupon[]>([])
  const couponStatus = ref<AnswerStatus>('there')
  const chosenCoupon = shallowRef<Coupon>()

  const ask = latest(
    (goodsId: Id, memberId: Id) =>
      memberCanUseCouponList({ goodsType: String(kind.value.goodsType), goodsId, memberId }),
    (answer) => {
      // A refused answer leaves the former list and the chosen coupon alone.
      couponStatus.value = answer.code == 0 ? 'there' : 'failed'
      if (answer.code != 0) return
      coupons.value = rowsOf(answer)
      const isChosen = ({ id }: Coupon) => isSame(id, form.couponMemberId)
      chosenCoupon.value = coupons.value.find(isChosen) ?? chosenCoupon.value
    },
  )
  async function loadCoupons() {
    couponStatus.value = 'loading'
    // Needs goods to be there. Failures end in the status, so callers can await this without
    // catching.
    await ask(kind.value.idOf(goods.value!), form.memberId).catch((error: unknown) => {
      couponStatus.value = 'failed'
      logMistake(error)
    })
  }

  /** A filed form tells no more of its coupon than what it took off, which counts until the coupon itself has come. */
  function takeFiledCoupon() {
    const { couponMemberId: id, couponName: name, couponPrice } = form
    chosenCoupon.value = id ? ({ id, name, type: AMOUNT_OFF, reducePrice: couponPrice ?? 0 } as Coupon) : undefined
  }

  function dropCoupon() {
    coupons.value = []
    chosenCoupon.value = undefined
    Object.assign(form, { couponMemberId: '', couponName: '' })
  }

  async function chooseCoupon() {
    // After a failed load the tap loads again instead of opening the choice.
    if (couponStatus.value === 'failed') return loadCoupons()
    const { goodsType, idOf } = kind.value
    const coupon = await pickCoupon({ goodsType, goodsId: idOf(goods.value!), memberId: form.memberId })
    if (!coupon) return
    chosenCoupon.value = coupon
    Object.assign(form, { couponMemberId: coupon.id, couponName: coupon.name })
  }

  // A price of 5600 yuan with a reducePrice of 85 gives 560000 * 15 / 100 = 84000 cents off.
  const couponCents = computed(() => {
    const { value: coupon } = chosenCoupon
    if (!coupon) return 0
    const price = toCents(form.dealPrice)
    // of a discount the coupon tells the share that remains to be paid
    const off =
      coupon.type == AMOUNT_OFF
        ? toCents(coupon.reducePrice)
        : Math.round((price * (100 - Number(coupon.reducePrice))) / 100)
    // A coupon worth more than the price takes off just the price, so the rest is not negative.
    return Math.min(off, price)
  })

  return { coupons, couponStatus, chosenCoupon, couponCents, loadCoupons, takeFiledCoupon, dropCoupon, chooseCoupon }
}
