import type { AnyQuery, NoQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface AnalysisRoutes {
  '/pages/home/performanceAnalysis/index': NoQuery

  '/pages/home/performanceAnalysis/staffMember': AnyQuery

  '/pages/home/performanceAnalysis/staffMemberCard/index': AnyQuery
  '/pages/home/performanceAnalysis/staffPrivateCourse/index': AnyQuery
}
declare module '@/platform/pages' {
  interface Routes extends AnalysisRoutes {}
}

export const analysisPages: Record<keyof AnalysisRoutes, PageRow> = {
  '/pages/home/performanceAnalysis/index': { title: '业绩分析', load: toCome },

  '/pages/home/performanceAnalysis/staffMember': { title: '员工/部门筛选', load: toCome },

  '/pages/home/performanceAnalysis/staffMemberCard/index': { title: '业绩分析', load: toCome },
  '/pages/home/performanceAnalysis/staffPrivateCourse/index': { title: '业绩分析', load: toCome },
}
