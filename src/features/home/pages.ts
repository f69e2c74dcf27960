import type { NoQuery, PageRow } from '@/platform/pages'

export interface HomeRoutes {
  '/pages/index/index': { index?: string }
  '/pages/notice/system': { type?: string }
  '/pages/notice/coupon': { type?: string }
  '/pages/notice/course': { type?: string }

  // By address only: no other page leads here.
  /** The home screen's messages tab, as a page of its own. */
  '/pages/notice/notice': NoQuery
}
declare module '@/platform/pages' {
  interface Routes extends HomeRoutes {}
}

const noticeList = () => import('./messages/NoticeListPage.vue')

export const homePages: Record<keyof HomeRoutes, PageRow> = {
  '/pages/index/index': { title: 'Tessaro健身', load: () => import('./HomePage.vue') },
  '/pages/notice/system': { title: '系统通知', load: noticeList, pullDown: true },
  '/pages/notice/coupon': { title: '', load: noticeList, pullDown: true },
  '/pages/notice/course': { title: '课程通知', load: noticeList, pullDown: true },

  // by address only
  '/pages/notice/notice': { title: '消息通知', load: () => import('./messages/MessagesTab.vue'), pullDown: true },
}
