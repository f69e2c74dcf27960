/*
 * Declares the addresses of the member pages twice over: as types, with the query each one takes,
 * and as a table with title and loader. `MembersRoutes` is merged into the platform's `Routes`,
 * and the table is keyed by the same interface, so a route without a row, or a row without a
 * route, does not compile. Each page is fetched by `import()` when its loader is called, not
 * together with this table.
 */
import type { MemberListCode } from '@/api/memberLists'
import type { NoQuery, PageRow } from '@/platform/pages'

export interface MembersRoutes {
  '/pages/member/memberList/memberList': {
    title?: string
    /**
     * The code of the list also decides which date its rows show: `dateLineOf` takes "1,2" for the
     * joining date, "3,4" for the expiry date and an unknown code for the registration date.
     */
    type?: MemberListCode
    /**
     * From here to `maxNum` the names are those that `filterFrom` reads from a query. A name
     * changed on one side only would silently leave that filter unset.
     */
    regStartTime?: string
    regEndTime?: string
    joinStartTime?: string
    joinEndTime?: string
    distributionStartTime?: string
    distributionEndTime?: string
    memberCardExpStartTime?: string
    memberCardExpEndTime?: string
    minNum?: string
    maxNum?: string
  }
  '/pages/member/memberList/memberDetail': { id: string }
  '/pages/member/memberList/assignMember': NoQuery
  /** `type` is 1 for a salesperson, 2 for a coach; `ids` are the members' ids with commas between them. */
  '/pages/member/memberList/selectSale': { type: string; ids: string }
  '/pages/member/memberList/memberCardDetail': { memberCardId: string }
  '/pages/member/memberList/memberInfo': { id: string; pageType?: string }
  /** With `type` "member" the order's own price stands at the foot, not what was paid. */
  '/pages/order/orderDetail': { id: string; type?: string }
  '/pages/member/addMember/addMember': { pageType?: string }
  '/pages/member/addMember/improveInformation': { pageType?: string; mobile: string }
  '/pages/member/addMember/selectUser': { pageType: 'sale' | 'coach' }
  '/pages/member/newMemberList/list': {
    sourcePage?: string
    /**
     * Numbers arrive as texts here, as everything in an address does, so they need converting
     * before they are compared with number codes.
     */
    type?: string
    jobId?: string
    title?: string
    hideScreen?: string
  }

  // By address only: no other page leads here.
  /** A sample page: the vouchers that belong to an order. */
  '/pages/order/orderBindDetail': { id?: string }
  /** All member lists of the home screen, under one title. */
  '/pages/member/homeMember/list': { type?: string; jobId?: string; hideScreen?: string }
}
/**
 * Interfaces of the same name are merged, so this adds to the routes of other features instead of
 * replacing them.
 */
declare module '@/platform/pages' {
  interface Routes extends MembersRoutes {}
}

export const membersPages: Record<keyof MembersRoutes, PageRow> = {
  '/pages/member/memberList/memberList': { title: '会员列表', load: () => import('./lists/AllMembersPage.vue') },
  '/pages/member/memberList/memberDetail': { title: '会员详情', load: () => import('./profile/MemberProfilePage.vue') },
  '/pages/member/memberList/assignMember': {
    title: '分配会员',
    load: () => import('./assigning/AssignmentPage.vue'),
    swipeBack: false,
  },
  '/pages/member/memberList/selectSale': {
    title: '选择会籍',
    load: () => import('./assigning/AssigneePage.vue'),
    swipeBack: false,
  },
  '/pages/member/memberList/memberCardDetail': {
    title: '会员卡详情',
    load: () => import('./profile/CardEntriesPage.vue'),
  },
  '/pages/member/memberList/memberInfo': { title: '会员信息', load: () => import('./editing/MemberEditorPage.vue') },
  '/pages/order/orderDetail': { title: '订单详情', load: () => import('./profile/OrderDetailPage.vue') },
  '/pages/member/addMember/addMember': { title: '添加潜客', load: () => import('./editing/ProspectPhonePage.vue') },
  '/pages/member/addMember/improveInformation': {
    title: '信息完善',
    load: () => import('./editing/ProspectFormPage.vue'),
  },
  '/pages/member/addMember/selectUser': { title: '选择员工', load: () => import('./StaffPickerPage.vue') },
  '/pages/member/newMemberList/list': {
    title: '会员列表',
    load: () => import('./lists/RoleListPage.vue'),
    pullDown: true,
  },

  // by address only
  '/pages/order/orderBindDetail': { title: '订单关联详情', load: () => import('./profile/VoucherBindingsPage.vue') },
  '/pages/member/homeMember/list': {
    title: '首页会员列表',
    load: () => import('./lists/HomeMembersPage.vue'),
    pullDown: true,
  },
}
