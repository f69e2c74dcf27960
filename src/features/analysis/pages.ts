/*
 * Declares the dashboard's routes with their queries and gives each a title and a loader for its
 * page. AnalysisRoutes is the one list of the paths: it is merged into the app's Routes, and
 * analysisPages must have a row for every key of it.
 */
import type { NoQuery, PageRow } from '@/platform/pages'

/** One salesperson or coach, and the period in question as days. */
export interface PersonQuery {
  sysUserId: string
  sysUserName?: string
  orderSum?: string
  deptName?: string
  startTime?: string
  endTime?: string
  /** Which tab opens first. */
  navId?: string
  storeId2?: string
}

export interface AnalysisRoutes {
  '/pages/home/performanceAnalysis/index': NoQuery

  '/pages/home/performanceAnalysis/staffMember': { fromPage?: string }

  '/pages/home/performanceAnalysis/staffMemberCard/index': PersonQuery
  '/pages/home/performanceAnalysis/staffPrivateCourse/index': PersonQuery & { courseType?: string }
}
declare module '@/platform/pages' {
  interface Routes extends AnalysisRoutes {}
}

/**
 * Both person routes load the same component, whose code is imported only when this loader is
 * called.
 */
const onePerson = () => import('./person/PersonPage.vue')

export const analysisPages: Record<keyof AnalysisRoutes, PageRow> = {
  '/pages/home/performanceAnalysis/index': {
    title: '业绩分析',
    pullDown: true,
    load: () => import('./DashboardPage.vue'),
  },

  '/pages/home/performanceAnalysis/staffMember': {
    title: '员工/部门筛选',
    load: () => import('./scope/StaffTreePage.vue'),
  },

  '/pages/home/performanceAnalysis/staffMemberCard/index': { title: '业绩分析', load: onePerson, pullDown: true },
  '/pages/home/performanceAnalysis/staffPrivateCourse/index': { title: '业绩分析', load: onePerson, pullDown: true },
}
