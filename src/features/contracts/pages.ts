import type { AnyQuery, NoQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface ContractsRoutes {
  '/pages/Contract/index': AnyQuery
  '/pages/Contract/sign': AnyQuery
  '/pages/Contract/preview': AnyQuery
  '/pages/Contract/saleSign': AnyQuery

  '/pages/openOrder/ApplicationRecord': { approvalStatus?: string }
  '/pages/openOrder/ApprovalCenter/ApprovalCenter': NoQuery
}
declare module '@/platform/pages' {
  interface Routes extends ContractsRoutes {}
}

export const contractsPages: Record<keyof ContractsRoutes, PageRow> = {
  '/pages/Contract/index': { title: '合同详情', load: toCome },
  '/pages/Contract/sign': { title: '签名', load: toCome },
  '/pages/Contract/preview': { title: '合同预览', load: toCome },
  '/pages/Contract/saleSign': { title: '合同签名', load: toCome },

  '/pages/openOrder/ApplicationRecord': { title: '开单申请', load: toCome, pullDown: true },
  '/pages/openOrder/ApprovalCenter/ApprovalCenter': { title: '审批中心', load: toCome, pullDown: true },
}
