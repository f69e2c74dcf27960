/*
 * Ties each address of the training pages to the query it takes and to the component that shows
 * it. `TrainingRoutes` is merged into the platform's `Routes`, and `trainingPages` is keyed by the
 * same interface. Adding a page therefore means adding its query type and its row together.
 */
import type { Id } from '@/api/types'
import type { NoQuery, PageRow } from '@/platform/pages'

/**
 * Queries travel in the address, so numbers and flags are mostly typed as strings here. Code that
 * calculates with them has to convert them first.
 */
export interface TrainingRoutes {
  '/pages/home/trainingPlan/logEdit': {
    memberInfo?: string
    mCourseId?: string
    /**
     * In `useLessonNumbers`, a `countLog` that is missing or 0 makes it ask for the course's plan
     * and logs, provided there is an `mCourseId`.
     */
    countLog?: string
    /**
     * Numbers separated by commas, as `useLessonNumbers` reads them: with a `countLog` of 5, '1,2'
     * leaves lessons 3, 4 and 5, plus the one in `num`.
     */
    numList?: string
    /**
     * Counts only together with `bandAppointmentId`, and then decides alone: with 5 lessons, '2,4'
     * offers 2 and 4, whatever `numList` holds.
     */
    useNumList?: string
    bandAppointmentId?: string
    appointmentId?: string
    /**
     * When set, `useSaving` first saves a log that has no id yet and then sends it again with
     * `appointmentId`. It also keeps `isEnd` at 0, even with `isSummary`.
     */
    bandLog?: string
    fromIndex?: string
    cantEdit?: string
    logId?: string
    num?: string
    isSummary?: string
    isEnd?: string
    templateId?: string
    templateName?: string
    getStorageData?: string
  }

  '/pages/home/trainingPlan/logSelectAction': { ids?: string }
  '/pages/home/trainingPlan/templateAddAction': { id?: Id }
  '/pages/home/trainingPlan/logEditSummary': {
    isSummary?: string
    appointmentId?: string
    mCourseId?: string
    isEnd?: string
    logId?: string
    num?: string
    isManage?: string
    editSummary?: string
    signStatus?: string
    usedIsEndNum?: string
    memberInfo?: string
    templateId?: string
    templateName?: string
    getStorageData?: string
  }

  '/pages/home/trainingPlan/templateList': { pageType?: string }
  '/pages/home/trainingPlan/templateAddFile': { type?: 'edit'; id?: string; name?: string }
  '/pages/home/trainingPlan/templateAdd': { id?: string; showId?: string; fileId?: string; getStorageData?: string }
  '/pages/home/trainingPlan/addTemplateList': {
    /**
     * This and the next two are JSON texts written by `toTemplate`, which also stores the same
     * data under `TEMP_ADD_TEMPLATE_PAYLOAD`. The stages occur twice, here and in `stageList`.
     */
    trainingTemplateLog?: string
    movementList?: string
    stageList?: string
    /**
     * The id of the log that has just been saved; `useSaving` opens this page only once there is
     * one.
     */
    savePlanId?: string
    mCourseId?: string
  }

  '/pages/home/trainingPlan/planList': NoQuery
  '/pages/home/trainingPlan/planEdit': {
    mCourseId: string
    planId?: string
    planIndex?: string
    pageType?: string
    cantEdit?: string
  }
  '/pages/home/trainingPlan/planEditDetail': {
    memberId: string
    mCourseId: string
    planId?: string
    memberName?: string
    cantEdit?: string
  }
  '/pages/home/trainingPlan/logListAfter': {
    source?: string
    type?: string
    startTime?: string
    endTime?: string
    sysUserIds?: string
    isManage?: string
    mCourseId?: string
    memberId?: string
  }
  '/pages/home/trainingPlan/templateSelectRecord': { id: string; name?: string; type?: string }

  '/pages/home/trainingPlan/logShare': { logId: string; appointmentId?: string }

  // By address only: no other page leads here.
  /** The training files of one's own members. */
  '/pages/home/trainingPlan/planSelectMember': NoQuery
  /** Booked lessons whose logs are to be written. */
  '/pages/home/trainingPlan/logList': { type?: string; planId?: string }
  /** A sample page: a log with its summary. */
  '/pages/home/trainingPlan/logDetail': { id?: string; isSummary?: string }
  /** How many summaries each coach has written. */
  '/pages/home/trainingPlan/logTableData': NoQuery
}
/**
 * Interfaces of the same name merge, so these addresses and their queries join the platform's
 * `Routes`. This is for types only and adds nothing at run time.
 */
declare module '@/platform/pages' {
  interface Routes extends TrainingRoutes {}
}

/**
 * `Record` over the keys makes the compiler refuse an address without a row, and a row whose
 * address has no query type.
 */
export const trainingPages: Record<keyof TrainingRoutes, PageRow> = {
  '/pages/home/trainingPlan/logEdit': {
    title: '填写训练日志',
    // A function, so that the page's code is imported when it is called and not along with this
    // table. The other rows do the same.
    load: () => import('./log/LogPage.vue'),
    swipeBack: false,
  },

  '/pages/home/trainingPlan/logSelectAction': {
    title: '选择动作',
    // Opened through `pick`, which hands the choice back to the page that asked for it.
    load: () => import('./movements/MovementPickerPage.vue'),
  },
  '/pages/home/trainingPlan/templateAddAction': {
    title: '新增动作',
    // The title fits a new movement; with an `id` in the query, the page edits that movement
    // instead.
    load: () => import('./movements/OwnMovementPage.vue'),
  },
  '/pages/home/trainingPlan/logEditSummary': {
    title: '填写课后总结',
    load: () => import('./summary/SummaryPage.vue'),
    swipeBack: false,
  },

  '/pages/home/trainingPlan/templateList': {
    title: '训练模板',
    load: () => import('./templates/TemplateListPage.vue'),
  },
  '/pages/home/trainingPlan/templateAddFile': {
    title: '新建文件夹',
    load: () => import('./templates/FolderFormPage.vue'),
  },
  '/pages/home/trainingPlan/templateAdd': {
    title: '添加模板',
    load: () => import('./templates/TemplateEditorPage.vue'),
    swipeBack: false,
  },
  '/pages/home/trainingPlan/addTemplateList': {
    title: '训练模板',
    // Once the template has been saved, the log form beneath closes too, and the coach is back at
    // the page from which the log was opened.
    load: () => import('./templates/SaveAsTemplatePage.vue'),
    swipeBack: false,
  },

  '/pages/home/trainingPlan/planList': {
    title: '训练计划',
    load: () => import('./files/MemberFilesPage.vue'),
    pullDown: true,
  },
  '/pages/home/trainingPlan/planEdit': {
    title: '填写训练计划',
    load: () => import('./files/MemberFilePage.vue'),
    swipeBack: false,
  },
  '/pages/home/trainingPlan/planEditDetail': { title: '编辑会员档案', load: () => import('./files/FileFormPage.vue') },
  '/pages/home/trainingPlan/logListAfter': {
    title: '课后总结',
    load: () => import('./files/SummariesPage.vue'),
    keyboardBar: false,
  },
  '/pages/home/trainingPlan/templateSelectRecord': {
    title: '选择上课记录',
    load: () => import('./files/LessonForTemplatePage.vue'),
  },

  '/pages/home/trainingPlan/logShare': { title: '日志分享', load: () => import('./share/LogSharePage.vue') },

  // by address only
  '/pages/home/trainingPlan/planSelectMember': {
    title: '选择填写计划会员',
    load: () => import('./files/OwnFilesPage.vue'),
    pullDown: true,
  },
  '/pages/home/trainingPlan/logList': { title: '选择填写日志会员', load: () => import('./files/LessonForLogPage.vue') },
  '/pages/home/trainingPlan/logDetail': { title: '查看课后总结', load: () => import('./files/SampleLogPage.vue') },
  '/pages/home/trainingPlan/logTableData': { title: '训练日志数据', load: () => import('./report/LogTotalsPage.vue') },
}
