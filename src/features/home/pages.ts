import type { NoQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface HomeRoutes {
  '/pages/index/index': { index?: string }
  '/pages/notice/notice': NoQuery
  '/pages/notice/system': NoQuery
  '/pages/notice/coupon': NoQuery
  '/pages/notice/course': NoQuery
}
declare module '@/platform/pages' {
  interface Routes extends HomeRoutes {}
}

export const homePages: Record<keyof HomeRoutes, PageRow> = {
  '/pages/index/index': { title: 'Tessaro健身', load: () => import('./HomePage.vue') },
  '/pages/notice/notice': { title: '消息通知', load: toCome, pullDown: true },
  '/pages/notice/system': { title: '系统通知', load: toCome, pullDown: true },
  '/pages/notice/coupon': { title: '', load: toCome, pullDown: true },
  '/pages/notice/course': { title: '课程通知', load: toCome, pullDown: true },
}
