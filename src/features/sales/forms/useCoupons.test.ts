import { expect, it } from 'vitest'
import { reactive } from 'vue'
import { newForm } from '@/shared/sales/formParts/saleForm'
import { useCoupons } from './useCoupons'

it.each([
  ['an amount', 1, 50, 50],
  ['no more than the price', 1, 9000, 5600],
  ['what a discount leaves out', 2, 85, 840],
])('a coupon takes off %s', (_, type, reducePrice, yuan) => {
  const form = reactive({ ...newForm(), dealPrice: '5600' })
  const { chosenCoupon, couponCents } = useCoupons(form, { goodsType: 2, id: 5, name: '' })
  expect(couponCents.value).toBe(0)
  chosenCoupon.value = { type, reducePrice }
  expect(couponCents.value).toBe(yuan * 100)
})
