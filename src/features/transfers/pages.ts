import type { PageRow } from '@/platform/pages'

export interface TransfersRoutes {
  /** `reapplyId` is an application that was rejected or ran out of time, and is filed anew. */
  '/pages/memberTransfer/create': { reapplyId?: string }
  /** `selectedId` and `goodsType` are those of the last choice. */
  '/pages/memberTransfer/selectGoods': {
    memberId?: string
    memberName?: string
    memberMobile?: string
    selectedId?: string
    goodsType?: string
    emitName?: string
  }

  /** `tab` "all", "pending", "success" or "terminated". */
  '/pages/memberTransfer/list': { tab?: string }
  /** A transfer, by the id of its application or of its contract. `justCreated` "1" shows the members' code at once. */
  '/pages/memberTransfer/detail': {
    id?: string
    transferApplyId?: string
    memberContractId?: string
    justCreated?: string
    mode?: string
  }
}
declare module '@/platform/pages' {
  interface Routes extends TransfersRoutes {}
}

export const transfersPages: Record<keyof TransfersRoutes, PageRow> = {
  '/pages/memberTransfer/create': { title: '发起转卡/转课', load: () => import('./form/TransferFormPage.vue') },
  '/pages/memberTransfer/selectGoods': {
    title: '选择转出商品',
    load: () => import('./form/TransferableGoodsPage.vue'),
  },

  '/pages/memberTransfer/list': { title: '转卡/转课', load: () => import('./TransferListPage.vue'), pullDown: true },
  '/pages/memberTransfer/detail': {
    title: '转让合同详情',
    load: () => import('./TransferDetailPage.vue'),
    pullDown: true,
  },
}
