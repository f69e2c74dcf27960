/*
 * Checks how many cents the chosen coupon takes off a price of 5600 yuan, for both types of
 * coupon.
 */
import { expect, it } from 'vitest'
import { reactive, shallowRef } from 'vue'
import type { Coupon } from '@/api/orderOptions'
import { newForm } from './orderForm'
import { useCoupons } from './useCoupons'

// An 85 discount leaves 85 percent to pay, so 15 percent of 5600, or 840, comes off.
it.each([
  ['an amount', 1, 50, 50],
  ['no more than the price', 1, 9000, 5600],
  ['what a discount leaves out', 2, 85, 840],
])('a coupon takes off %s', (_, type, reducePrice, yuan) => {
  const form = reactive({ ...newForm(), dealPrice: '5600' })
  const { chosenCoupon, couponCents } = useCoupons(form, shallowRef({} as never), shallowRef())
  expect(couponCents.value).toBe(0)
  chosenCoupon.value = { type, reducePrice } as Coupon
  expect(couponCents.value).toBe(yuan * 100)
})
