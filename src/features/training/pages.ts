import type { Id } from '@/api/session'
import type { AnyQuery, NoQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface TrainingRoutes {
  '/pages/home/trainingPlan/logEdit': {
    memberInfo?: string
    mCourseId?: string
    countLog?: string
    numList?: string
    useNumList?: string
    bandAppointmentId?: string
    appointmentId?: string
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
  }

  '/pages/home/trainingPlan/templateList': { pageType?: string }
  '/pages/home/trainingPlan/templateAddFile': { type?: 'edit'; id?: string; name?: string }
  '/pages/home/trainingPlan/templateAdd': { id?: string; showId?: string; fileId?: string; getStorageData?: string }
  '/pages/home/trainingPlan/addTemplateList': {
    trainingTemplateLog?: string
    movementList?: string
    stageList?: string
    savePlanId?: string
    mCourseId?: string
  }

  '/pages/home/trainingPlan/planList': NoQuery
  '/pages/home/trainingPlan/planSelectMember': AnyQuery
  '/pages/home/trainingPlan/planEdit': AnyQuery
  '/pages/home/trainingPlan/planEditDetail': AnyQuery
  '/pages/home/trainingPlan/logListAfter': AnyQuery
  '/pages/home/trainingPlan/templateSelectRecord': AnyQuery
  '/pages/home/trainingPlan/logList': AnyQuery
  '/pages/home/trainingPlan/logDetail': AnyQuery

  '/pages/home/trainingPlan/logTableData': AnyQuery

  '/pages/home/trainingPlan/logShare': AnyQuery
}
declare module '@/platform/pages' {
  interface Routes extends TrainingRoutes {}
}

export const trainingPages: Record<keyof TrainingRoutes, PageRow> = {
  '/pages/home/trainingPlan/logEdit': { title: '填写训练日志', load: toCome, swipeBack: false },

  '/pages/home/trainingPlan/logSelectAction': {
    title: '选择动作',
    load: () => import('./movements/MovementPickerPage.vue'),
  },
  '/pages/home/trainingPlan/templateAddAction': {
    title: '新增动作',
    load: () => import('./movements/OwnMovementPage.vue'),
  },
  '/pages/home/trainingPlan/logEditSummary': { title: '填写课后总结', load: toCome, swipeBack: false },

  '/pages/home/trainingPlan/templateList': { title: '训练模板', load: toCome },
  '/pages/home/trainingPlan/templateAddFile': { title: '新建文件夹', load: toCome },
  '/pages/home/trainingPlan/templateAdd': { title: '添加模板', load: toCome, swipeBack: false },
  '/pages/home/trainingPlan/addTemplateList': { title: '训练模板', load: toCome, swipeBack: false },

  '/pages/home/trainingPlan/planList': { title: '训练计划', load: toCome, pullDown: true },
  '/pages/home/trainingPlan/planSelectMember': { title: '选择填写计划会员', load: toCome, pullDown: true },
  '/pages/home/trainingPlan/planEdit': { title: '填写训练计划', load: toCome, swipeBack: false },
  '/pages/home/trainingPlan/planEditDetail': { title: '编辑会员档案', load: toCome },
  '/pages/home/trainingPlan/logListAfter': { title: '课后总结', load: toCome, keyboardBar: false },
  '/pages/home/trainingPlan/templateSelectRecord': { title: '选择上课记录', load: toCome },
  '/pages/home/trainingPlan/logList': { title: '选择填写日志会员', load: toCome },
  '/pages/home/trainingPlan/logDetail': { title: '查看课后总结', load: toCome },

  '/pages/home/trainingPlan/logTableData': { title: '训练日志数据', load: toCome },

  '/pages/home/trainingPlan/logShare': { title: '日志分享', load: toCome },
}
