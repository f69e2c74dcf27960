/*
 * Ties each address of these pages to the query it takes, its title and the component it loads.
 * The query types are merged into the platform's `Routes`, and the table of pages is keyed by the
 * same addresses, so the compiler refuses an address that has a query type but no page, or a page
 * without a query type. A new page therefore needs an entry in both.
 */
import type { Id } from '@/api/types'
import type { NoQuery, PageRow } from '@/platform/pages'

export interface PromotionRoutes {
  '/pages/home/AiRecord/staff': NoQuery
  '/pages/home/AiRecord/record': { sysUserId?: string }
  '/pages/home/AiRecord/memberDetail': {
    /**
     * The member's id; the follow-up's own is `followId`. These two are enough to open the page.
     */
    id: string
    followId: string
    target?: string
    sysUserId?: string
    followStatus?: string
    /**
     * Free text as somebody typed it: a %, & or + in it must be escaped when an address is built.
     */
    failReason?: string
  }
  '/pages/home/AiRecord/recordDetail': { memberId: string; aiBodyTestId: string; lastBodyTestId?: string }

  '/pages/mine/QRCode/QRCode': NoQuery
  '/pages/mine/deposit/list': NoQuery
  '/pages/mine/deposit/detail': { id: Id }

  '/pages/activity/detail': { id: string; memberId: string; activityId: string }
  '/pages/activity/verifyStatus': { status: string; msg?: string }

  // By address only: no other page leads here. Visitors are samples: no back end keeps them yet.
  '/pages/home/visitorProfile/staff': NoQuery
  '/pages/home/visitorProfile/record': NoQuery
  '/pages/home/visitorProfile/question': NoQuery
  '/pages/home/visitorProfile/fitPlan': NoQuery
  '/pages/home/visitorProfile/fitTest': NoQuery
  '/pages/home/visitorProfile/qrcode': NoQuery
}
/**
 * Merges into the interface of that module, which works just as long as the path and the name
 * `Routes` match it.
 */
declare module '@/platform/pages' {
  interface Routes extends PromotionRoutes {}
}

/**
 * A row's component is imported when its `load` is called, not when this table is read.
 */
export const promotionPages: Record<keyof PromotionRoutes, PageRow> = {
  '/pages/home/AiRecord/staff': { title: 'Ai体测记录', load: () => import('./followUps/FollowTotalsPage.vue') },
  '/pages/home/AiRecord/record': { title: 'Ai体测记录列表', load: () => import('./followUps/FollowListPage.vue') },
  '/pages/home/AiRecord/memberDetail': {
    title: 'Ai体测会员详情',
    // The path must stay a literal, so that the bundler can find the page and split it off.
    load: () => import('./followUps/FollowedMemberPage.vue'),
  },
  '/pages/home/AiRecord/recordDetail': { title: '查看Ai体测信息', load: () => import('./followUps/AiResultPage.vue') },

  '/pages/mine/QRCode/QRCode': { title: '推广码', load: () => import('./codes/PromotionCodePage.vue') },
  '/pages/mine/deposit/list': { title: '定金预收', load: () => import('./codes/DepositsPage.vue'), pullDown: true },
  '/pages/mine/deposit/detail': { title: '定金详情', load: () => import('./codes/DepositPage.vue'), pullDown: true },

  '/pages/activity/detail': { title: '确认信息', load: () => import('./tickets/TicketPage.vue') },
  '/pages/activity/verifyStatus': {
    title: '核销状态',
    load: () => import('./tickets/TicketStatusPage.vue'),
    swipeBack: false,
  },

  // by address only
  '/pages/home/visitorProfile/staff': { title: '访客管理', load: () => import('./visitors/VisitorsByStaffPage.vue') },
  '/pages/home/visitorProfile/record': { title: '访客记录', load: () => import('./visitors/VisitorsPage.vue') },
  '/pages/home/visitorProfile/question': { title: '调查问卷', load: () => import('./visitors/QuestionnairePage.vue') },
  '/pages/home/visitorProfile/fitPlan': { title: '健身计划', load: () => import('./visitors/FitPlanPage.vue') },
  '/pages/home/visitorProfile/fitTest': { title: '体适能测试', load: () => import('./visitors/FitTestPage.vue') },
  '/pages/home/visitorProfile/qrcode': { title: '新增访客', load: () => import('./visitors/InvitationPage.vue') },
}
