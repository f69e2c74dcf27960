/*
 * Ties each path of the classes pages to the query it takes and to the page it opens.
 * `ClassesRoutes` holds the query types, `classesPages` holds the titles and loaders, and both are
 * keyed by the same paths. The module block adds the query types to the `Routes` of
 * `@/platform/pages`, while the table is exported for use at run time. A new page therefore needs
 * an entry in the interface and a row in the table.
 */
import type { NoQuery, PageRow } from '@/platform/pages'

/**
 * A page reads its query as text, so the values are typed as strings, even lists: `ids` of
 * `addCourseMember` is the JSON array that `holdersQuery` writes and `bookedPlaces` parses.
 * `NoQuery` marks the paths that take nothing.
 */
export interface ClassesRoutes {
  '/pages/home/appoint/selectMember': NoQuery
  '/pages/home/appoint/addAppoint': { id: string }
  '/pages/home/appoint/appointDetail': {
    typeId: string
    id: string
    /**
     * This key and the two below may be missing, so the page has to manage with `typeId` and `id`
     * alone.
     */
    startTime?: string
    sysUserId?: string
    appointmentId?: string
  }

  '/pages/mine/StaffScheduling/index': NoQuery
  '/pages/mine/StaffScheduling/detail': { sysUserId: string; date: string }
  '/pages/mine/StaffScheduling/add': NoQuery
  '/pages/mine/StaffScheduling/selectCoach': { id?: string; type?: string }

  '/pages/home/appoint/selectTeamPrivate': NoQuery
  '/pages/home/appoint/addCourseMember': { id: string; groupingLabelId: string; ids: string }
  '/pages/home/appoint/teamAppointDetail': { id: string }
  '/pages/teamPrivateSign/comfirmSign': { id: string; signNumber?: string }
  '/pages/teamPrivateSign/comfirmStatus': { status?: string; tips?: string }
  '/pages/global/groupSign/groupSign': { groupClassId: string; temSignImgUrl?: string }
  '/pages/global/groupSign/success': NoQuery

  '/pages/mine/classData/classData': NoQuery
  '/pages/mine/classData/selfClassData': NoQuery
  '/pages/mine/classData/classSaleDetail': { id: string; startTime?: string; endTime?: string; goodType?: string }

  // By address only: no other page leads here.
  /** An empty page. */
  '/pages/home/afterClass/list': NoQuery
  /** One's own classes, with sample figures; the team's can be opened from there. */
  '/pages/mine/classData/myClass': NoQuery
  '/pages/mine/classData/teamClass': { pageType?: string; userId?: string }
}
/**
 * This adds to the existing module instead of declaring a new one, because the file has imports
 * and exports of its own.
 */
declare module '@/platform/pages' {
  // The body stays empty since the paths are inherited; a path added to `ClassesRoutes` arrives
  // here by itself.
  interface Routes extends ClassesRoutes {}
}

/**
 * The `Record` type makes a path without a row, or a row without a path, a type error. Each
 * `import()` sits inside a function, so a page's code is fetched when `load` is called and not
 * when this table is read.
 */
export const classesPages: Record<keyof ClassesRoutes, PageRow> = {
  '/pages/home/appoint/selectMember': { title: '选择会员', load: () => import('./bookings/MemberPickerPage.vue') },
  '/pages/home/appoint/addAppoint': { title: '新增预约', load: () => import('./bookings/BookingPage.vue') },
  '/pages/home/appoint/appointDetail': { title: '预约详情', load: () => import('./bookings/ClassDetailPage.vue') },

  '/pages/mine/StaffScheduling/index': { title: '私教排班', load: () => import('./hours/WorkPlansPage.vue') },
  '/pages/mine/StaffScheduling/detail': { title: '私教排班详情', load: () => import('./hours/CoachDayPage.vue') },
  '/pages/mine/StaffScheduling/add': { title: '添加私教排班', load: () => import('./hours/AddHoursPage.vue') },
  '/pages/mine/StaffScheduling/selectCoach': { title: '选择教练', load: () => import('./hours/CoachPickerPage.vue') },

  '/pages/home/appoint/selectTeamPrivate': {
    title: '私教小团体预约',
    load: () => import('./signIn/ComingClassesPage.vue'),
  },
  '/pages/home/appoint/addCourseMember': {
    title: '私教小团体预约',
    // The title is the same as that of `selectTeamPrivate`, so only the path tells these two pages
    // apart.
    load: () => import('./signIn/HoldersPage.vue'),
    pullDown: true,
    keyboardBar: false,
  },
  '/pages/home/appoint/teamAppointDetail': { title: '预约详情', load: () => import('./signIn/SmallGroupPage.vue') },
  '/pages/teamPrivateSign/comfirmSign': { title: '签到状态', load: () => import('./signIn/SignConfirmPage.vue') },
  '/pages/teamPrivateSign/comfirmStatus': {
    title: '签到状态',
    load: () => import('./signIn/SignResultPage.vue'),
    swipeBack: false,
  },
  '/pages/global/groupSign/groupSign': { title: '团课签到', load: () => import('./signIn/GroupSignPage.vue') },
  '/pages/global/groupSign/success': { title: '团课签到成功', load: () => import('./signIn/GroupSignedPage.vue') },

  '/pages/mine/classData/classData': { title: '上课数据', load: () => import('./figures/StoreLessonsPage.vue') },
  '/pages/mine/classData/selfClassData': { title: '上课数据', load: () => import('./figures/OwnLessonsPage.vue') },
  '/pages/mine/classData/classSaleDetail': {
    title: '员工上课明细',
    load: () => import('./figures/CoachLessonsPage.vue'),
  },

  // by address only
  '/pages/home/afterClass/list': {
    title: '课后总结',
    load: () => import('./signIn/AfterClassPage.vue'),
    pullDown: true,
  },
  '/pages/mine/classData/myClass': { title: '上课数据-个人', load: () => import('./figures/SampleClassesPage.vue') },
  '/pages/mine/classData/teamClass': { title: '上课数据-部门', load: () => import('./figures/TeamClassesPage.vue') },
}
