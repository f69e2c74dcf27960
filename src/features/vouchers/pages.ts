import type { PageRow } from '@/platform/pages'

export interface VouchersRoutes {
  /** With `source` "scan", `code` is the scanned code. */
  '/pages/home/meiTuan/inputCode': { checkType?: string; source?: string; code?: string }
  '/pages/home/meiTuan/confirmVerification': { checkType?: string; source?: string; scanCode?: string }
  /** `scanCode` and `source` of a code that is used up: they lead back to it once something was taken back. */
  '/pages/home/meiTuan/verificationSuccess': {
    checkType?: string
    count?: string
    source?: string
    scanCode?: string
  }
  '/pages/home/meiTuan/bindMember': { checkType?: string }
  '/pages/home/meiTuan/openOrder/bindSuccess': { checkType?: string; id?: string }

  '/pages/home/meiTuan/list': { checkType?: string }

  /** The voucher is handed over by the event `MEITUAN_GOODS_INFO`. */
  '/pages/home/meiTuan/openOrder/openOrder': { checkType?: string }
  '/pages/home/meiTuan/openOrder/dyOpenOrder': { checkType?: string }

  // By address only: no other page leads here.
  /** An older address of the list of records. */
  '/pages/home/meiTuan/detail': { checkType?: string; id?: string }
}
declare module '@/platform/pages' {
  interface Routes extends VouchersRoutes {}
}

export const vouchersPages: Record<keyof VouchersRoutes, PageRow> = {
  '/pages/home/meiTuan/inputCode': { title: '输码验券', load: () => import('./EnterCodePage.vue') },
  '/pages/home/meiTuan/confirmVerification': { title: '确认核销', load: () => import('./ConfirmPage.vue') },
  '/pages/home/meiTuan/verificationSuccess': { title: '核销成功', load: () => import('./RedeemedPage.vue') },
  '/pages/home/meiTuan/bindMember': { title: '绑定会员', load: () => import('./BindMemberPage.vue') },
  '/pages/home/meiTuan/openOrder/bindSuccess': { title: '关联成功', load: () => import('./OrderedPage.vue') },

  '/pages/home/meiTuan/list': { title: '美团核销', load: () => import('./RecordsPage.vue') },

  '/pages/home/meiTuan/openOrder/openOrder': {
    title: '交易签单',
    load: () => import('./orders/VoucherOrderPage.vue'),
  },
  '/pages/home/meiTuan/openOrder/dyOpenOrder': {
    title: '抖音核销商品',
    load: () => import('./orders/VoucherOrderPage.vue'),
  },

  // by address only
  '/pages/home/meiTuan/detail': { title: '核销详情', load: () => import('./RecordsPage.vue') },
}
