import type { AnyQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface VouchersRoutes {
  '/pages/home/meiTuan/inputCode': AnyQuery
  '/pages/home/meiTuan/confirmVerification': AnyQuery
  '/pages/home/meiTuan/verificationSuccess': AnyQuery
  '/pages/home/meiTuan/bindMember': AnyQuery
  '/pages/home/meiTuan/openOrder/bindSuccess': AnyQuery

  '/pages/home/meiTuan/list': { checkType?: string }
  '/pages/home/meiTuan/detail': AnyQuery

  /** The voucher comes by `MEITUAN_GOODS_INFO`. */
  '/pages/home/meiTuan/openOrder/openOrder': { checkType?: string }
  '/pages/home/meiTuan/openOrder/dyOpenOrder': { checkType?: string }
}
declare module '@/platform/pages' {
  interface Routes extends VouchersRoutes {}
}

export const vouchersPages: Record<keyof VouchersRoutes, PageRow> = {
  '/pages/home/meiTuan/inputCode': { title: '输码验券', load: toCome },
  '/pages/home/meiTuan/confirmVerification': { title: '确认核销', load: toCome },
  '/pages/home/meiTuan/verificationSuccess': { title: '核销成功', load: toCome },
  '/pages/home/meiTuan/bindMember': { title: '绑定会员', load: toCome },
  '/pages/home/meiTuan/openOrder/bindSuccess': { title: '关联成功', load: toCome },

  '/pages/home/meiTuan/list': { title: '美团核销', load: toCome },
  '/pages/home/meiTuan/detail': { title: '核销详情', load: toCome },

  '/pages/home/meiTuan/openOrder/openOrder': {
    title: '交易签单',
    load: () => import('./orders/VoucherOrderPage.vue'),
  },
  '/pages/home/meiTuan/openOrder/dyOpenOrder': {
    title: '抖音核销商品',
    load: () => import('./orders/VoucherOrderPage.vue'),
  },
}
