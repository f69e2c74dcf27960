/*
 * Ties the addresses of the sport and body test pages to the queries they take, their titles and
 * the code that shows them. The route interface is the source of the keys: the table must have a
 * row for each of them, and the same interface is merged into the platform's own routes. Page code
 * is imported only when its loader is called.
 */
import type { NoQuery, PageRow } from '@/platform/pages'

/** Two tests of one member; the earlier one is `beforeId`. */
interface Comparison {
  memberId: string
  beforeId: string
  afterId: string
  pageType?: string
}
/**
 * Two addresses share each of these loaders, so they show the same page.
 */
const sportList = () => import('./sport/SportListPage.vue')
const comparison = () => import('./comparison/ComparisonPage.vue')

export interface BodytestsRoutes {
  '/pages/home/motion/list': NoQuery
  '/pages/home/motion/detail': { id: string }

  '/pages/member/memberList/physicalShare': Comparison
  '/pages/home/trainingPlan/physical/physicalSharePoster': Comparison

  '/pages/home/trainingPlan/physical/physicalReport': { memberId: string; type?: string; id?: string }
  '/pages/home/trainingPlan/physical/physicalDetail': { memberId: string; id: string; beforeId?: string }

  // By address only: no other page leads here.
  /** Shows the same page as `/pages/home/trainingPlan/physical/list`. */
  '/pages/home/motion/search': NoQuery
}
/**
 * Declaration merging works on types alone; it adds nothing at run time.
 */
declare module '@/platform/pages' {
  interface Routes extends BodytestsRoutes {}
}

/**
 * An address without a row, or a row without an address, fails the type check.
 */
export const bodytestsPages: Record<keyof BodytestsRoutes, PageRow> = {
  '/pages/home/motion/list': { title: '会员运动数据', load: sportList, pullDown: true },
  '/pages/home/motion/detail': { title: '运动详情', load: () => import('./sport/SportDetailPage.vue') },

  '/pages/member/memberList/physicalShare': { title: '体测分享', load: comparison },
  '/pages/home/trainingPlan/physical/physicalSharePoster': { title: '制作对比数据', load: comparison },

  '/pages/home/trainingPlan/physical/physicalReport': {
    title: '体测记录',
    load: () => import('./report/BodyTestListPage.vue'),
  },
  '/pages/home/trainingPlan/physical/physicalDetail': {
    title: '体测详情',
    load: () => import('./report/BodyTestPage.vue'),
  },

  // by address only
  '/pages/home/motion/search': { title: '搜索页', load: sportList },
}
