/*
 * Registers the pages of the reports: which query each address takes, and which title and
 * component belong to it. `ReportsRoutes` is merged into the platform's `Routes`, so the addresses
 * and their queries are known to its types, and `reportsPages` supplies the rows for the same
 * keys. A new page needs an entry in both, and the compiler reports one that is missing from the
 * table.
 */
import type { NoQuery, PageRow } from '@/platform/pages'

/**
 * Query values are text, numbers and states included: a KPI form's `status` is '0', not 0, and
 * `stepOf` converts it. A question mark means that the page has to manage without the value.
 */
export interface ReportsRoutes {
  '/pages/home/saleDetail/saleDetail': { goodsType?: string; startDay?: string; endDay?: string; dateType?: string }
  '/pages/home/saleDetail/selectUser': { title?: string }
  '/pages/home/saleDetail/sysSaleDetail': {
    source?: string
    /**
     * The only value this page cannot do without; names, sums and period may be missing.
     */
    sysUserId: string
    sysUserName?: string
    deptName?: string
    orderSum?: string
    actualSum?: string
    refundSum?: string
    startTime?: string
    endTime?: string
    goodsType?: string
  }

  '/pages/mine/storeReport/storeReport': NoQuery
  '/pages/home/profitReport/profitReport': NoQuery

  '/pages/home/MySalaryReport/index': NoQuery
  '/pages/home/MySalaryReport/detail': { storeId: string; storeName: string; date: string }
  '/pages/mine/SalaryReport/SalaryReport': NoQuery

  '/pages/home/kpiManage/kpiManage': { type?: string }
  '/pages/home/kpiManage/kpiDetail': { id: string; type: string; status?: string; fullName?: string; month?: string }
  '/pages/home/kpiManage/kpiConfirm': { type: string; id: string; month?: string }

  // By address only: no other page leads here. These are older forms of the reports above.
  '/pages/mine/teamStaff': NoQuery
  '/pages/mine/businessData/userSellDetail': {
    pageType?: string
    userId?: string
    userName?: string
    goodTypes?: string
    startTime?: string
    endTime?: string
  }
  '/pages/mine/businessData/department': NoQuery
  '/pages/mine/SalaryReport/SalaryReportOld': NoQuery
  '/pages/home/kpiManage/kpiSelf': { type?: string }
}
/**
 * Adds to the existing interface instead of replacing it. This works because the imports make this
 * a module; the same address declared elsewhere with another query type would be a compile error.
 */
declare module '@/platform/pages' {
  interface Routes extends ReportsRoutes {}
}

/**
 * The `Record` type demands exactly the keys of `ReportsRoutes`, so a mistyped address does not
 * compile.
 */
export const reportsPages: Record<keyof ReportsRoutes, PageRow> = {
  '/pages/home/saleDetail/saleDetail': { title: '销售明细', load: () => import('./sales/SalesReportPage.vue') },
  '/pages/home/saleDetail/selectUser': { title: '选择员工', load: () => import('./sales/StaffPickerPage.vue') },
  '/pages/home/saleDetail/sysSaleDetail': { title: '员工销售详情', load: () => import('./sales/PersonSalesPage.vue') },

  '/pages/mine/storeReport/storeReport': { title: '门店报表', load: () => import('./stores/StoreReportPage.vue') },
  '/pages/home/profitReport/profitReport': {
    title: '利润报表',
    // The import sits inside a function, so the page's code is fetched only when `load` is called,
    // not when this table is read.
    load: () => import('./stores/ProfitReportPage.vue'),
  },

  '/pages/home/MySalaryReport/index': { title: '我的薪酬', load: () => import('./pay/MySalaryPage.vue') },
  '/pages/home/MySalaryReport/detail': { title: '薪酬详情', load: () => import('./pay/SalaryDetailPage.vue') },
  '/pages/mine/SalaryReport/SalaryReport': { title: '薪酬报表', load: () => import('./pay/SalaryReportPage.vue') },

  '/pages/home/kpiManage/kpiManage': {
    title: '绩效考核',
    // Of the KPI pages, only the two that list forms set `pullDown`; the form and the signature
    // page do not.
    load: () => import('./kpi/KpiFormsPage.vue'),
    pullDown: true,
  },
  '/pages/home/kpiManage/kpiDetail': { title: '绩效详情', load: () => import('./kpi/KpiFormPage.vue') },
  '/pages/home/kpiManage/kpiConfirm': { title: '绩效确认', load: () => import('./kpi/KpiSignPage.vue') },

  // by address only
  '/pages/mine/teamStaff': { title: '团队员工', load: () => import('./older/TeamStaffPage.vue') },
  '/pages/mine/businessData/userSellDetail': {
    title: '员工销售详情',
    // Has the same title as `sysSaleDetail` above but is another component with other query names,
    // such as `userId` for `sysUserId`.
    load: () => import('./older/StaffSalesPage.vue'),
  },
  '/pages/mine/businessData/department': { title: '部门营业数据', load: () => import('./older/DepartmentPage.vue') },
  '/pages/mine/SalaryReport/SalaryReportOld': {
    title: '旧版薪酬报表',
    load: () => import('./older/SalaryReportOldPage.vue'),
  },
  '/pages/home/kpiManage/kpiSelf': {
    title: '绩效管理-仅自己',
    // Reached by address only like its neighbours, yet its component lies with the current KPI
    // pages and not in the folder `older`.
    load: () => import('./kpi/OwnFormsPage.vue'),
    pullDown: true,
  },
}
