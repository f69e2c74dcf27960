import type { NoQuery, PageRow } from '@/platform/pages'

export interface ContractsRoutes {
  /** Without a `pageType` the page collects the signature for the order form that opened it. */
  '/pages/Contract/index': {
    pageType?: 'preview' | 'approval' | 'saleSign'
    memberContractId?: string
    approvalStatus?: string
    transferApplyId?: string
    contractType?: string
    signUrl?: string
  }
  '/pages/Contract/sign': { timestamp?: string }

  '/pages/openOrder/ApplicationRecord': { approvalStatus?: string }
  '/pages/openOrder/ApprovalCenter/ApprovalCenter': NoQuery

  // By address only: no other page leads here.
  /** Shows the contract that an order form has stored last. */
  '/pages/Contract/preview': { pageType?: string; memberContractId?: string; url?: string }
  /** An older page for signing; the app itself opens `/pages/Contract/index`. */
  '/pages/Contract/saleSign': { pageType?: string; memberContractId?: string }
}
declare module '@/platform/pages' {
  interface Routes extends ContractsRoutes {}
}

export const contractsPages: Record<keyof ContractsRoutes, PageRow> = {
  '/pages/Contract/index': { title: '合同详情', load: () => import('./paper/ContractPage.vue') },
  // signing turns off swiping back: a name may begin at the screen's edge
  '/pages/Contract/sign': {
    title: '签名',
    load: () => import('./paper/SignaturePage.vue'),
    swipeBack: false,
    isWide: true,
  },

  '/pages/openOrder/ApplicationRecord': {
    title: '开单申请',
    load: () => import('./centres/ContractCentrePage.vue'),
    pullDown: true,
  },
  '/pages/openOrder/ApprovalCenter/ApprovalCenter': {
    title: '审批中心',
    load: () => import('./centres/ApprovalCentrePage.vue'),
    pullDown: true,
  },

  // by address only
  '/pages/Contract/preview': { title: '合同预览', load: () => import('./paper/older/OlderPreviewPage.vue') },
  '/pages/Contract/saleSign': { title: '合同签名', load: () => import('./paper/older/OlderSigningPage.vue') },
}
