import type { AnyQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface TransfersRoutes {
  '/pages/memberTransfer/create': AnyQuery
  '/pages/memberTransfer/selectGoods': AnyQuery

  '/pages/memberTransfer/list': { tab?: string }
  '/pages/memberTransfer/detail': AnyQuery
}
declare module '@/platform/pages' {
  interface Routes extends TransfersRoutes {}
}

export const transfersPages: Record<keyof TransfersRoutes, PageRow> = {
  '/pages/memberTransfer/create': { title: '发起转卡/转课', load: toCome },
  '/pages/memberTransfer/selectGoods': { title: '选择转出商品', load: toCome },

  '/pages/memberTransfer/list': { title: '转卡/转课', load: toCome, pullDown: true },
  '/pages/memberTransfer/detail': { title: '转让合同详情', load: toCome, pullDown: true },
}
