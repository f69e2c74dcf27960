import type { AnyQuery, NoQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface PaymentsRoutes {
  '/pages/home/payment/index': NoQuery

  '/pages/home/payment/detail': { id: string }
  '/pages/home/payment/pay': { id: string }

  '/pages/home/payment/batch': AnyQuery
}
declare module '@/platform/pages' {
  interface Routes extends PaymentsRoutes {}
}

export const paymentsPages: Record<keyof PaymentsRoutes, PageRow> = {
  '/pages/home/payment/index': { title: '付款单', load: toCome, pullDown: true },

  '/pages/home/payment/detail': { title: '付款单详情', load: () => import('./DetailPage.vue'), pullDown: true },
  '/pages/home/payment/pay': { title: '登记付款', load: () => import('./PayPage.vue') },

  '/pages/home/payment/batch': { title: '批量登记付款', load: toCome },
}
