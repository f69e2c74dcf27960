/*
 * Gives the payment pages' query types to the platform by merging them into its `Routes`, and
 * pairs each path with its title and lazily loaded component. The `Record` over the same keys
 * makes a path without a row a compile error.
 */
import type { NoQuery, PageRow } from '@/platform/pages'

export interface PaymentsRoutes {
  '/pages/home/payment/index': NoQuery

  '/pages/home/payment/detail': { id: string }
  '/pages/home/payment/pay': { id: string }

  '/pages/home/payment/batch': { resume?: number }
}
declare module '@/platform/pages' {
  interface Routes extends PaymentsRoutes {}
}

export const paymentsPages: Record<keyof PaymentsRoutes, PageRow> = {
  '/pages/home/payment/index': { title: '付款单', load: () => import('./list/PaymentsPage.vue'), pullDown: true },

  '/pages/home/payment/detail': { title: '付款单详情', load: () => import('./detail/DetailPage.vue'), pullDown: true },
  '/pages/home/payment/pay': { title: '登记付款', load: () => import('./pay/PayPage.vue') },

  '/pages/home/payment/batch': { title: '批量登记付款', load: () => import('./pay/BatchPage.vue') },
}
