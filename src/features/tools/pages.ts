import type { AnyQuery, NoQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface ToolsRoutes {
  '/pages/home/points/index': NoQuery

  '/pages/home/TrainingData/list': NoQuery
  '/pages/home/TrainingData/detail': AnyQuery
  '/pages/home/TrainingData/sign': { trainQrCode: string; trainId?: string }
  '/pages/home/TrainingData/signStatus': AnyQuery

  '/pages/mine/aiData/index': NoQuery

  '/pages/home/Feedback/Feedback': NoQuery
  '/pages/home/Material/file': NoQuery
  '/pages/home/Material/detail': AnyQuery
  '/pages/home/Material/img': AnyQuery

  '/pages/home/assessment/assessment': AnyQuery
  '/pages/home/assessment/exercises/exercises': AnyQuery
  '/pages/home/assessment/exercises/results': AnyQuery
  '/pages/home/assessment/exam/list': AnyQuery
  '/pages/home/assessment/exam/results': AnyQuery
  '/pages/home/assessment/mistakeNotebook/index': AnyQuery
  '/pages/home/assessment/transcript/index': AnyQuery
}
declare module '@/platform/pages' {
  interface Routes extends ToolsRoutes {}
}

export const toolsPages: Record<keyof ToolsRoutes, PageRow> = {
  '/pages/home/points/index': {
    title: '积分管理',
    load: () => import('./points/PointsPage.vue'),
    pullDown: true,
  },

  '/pages/home/TrainingData/list': { title: '培训列表', load: toCome },
  '/pages/home/TrainingData/detail': { title: '培训详情', load: toCome },
  '/pages/home/TrainingData/sign': { title: '培训签到', load: toCome },
  '/pages/home/TrainingData/signStatus': { title: '签到状态', load: toCome },

  '/pages/mine/aiData/index': { title: 'AI 数据助手', load: toCome },

  '/pages/home/Feedback/Feedback': { title: '意见反馈', load: toCome, nativeBar: true },
  '/pages/home/Material/file': { title: '素材文件列表', load: toCome },
  '/pages/home/Material/detail': { title: '素材详情', load: toCome },
  '/pages/home/Material/img': { title: '图片详情', load: toCome },

  '/pages/home/assessment/assessment': { title: '标准化考核', load: toCome },
  '/pages/home/assessment/exercises/exercises': { title: '题库练习', load: toCome },
  '/pages/home/assessment/exercises/results': { title: '成绩报告', load: toCome },
  '/pages/home/assessment/exam/list': { title: '考试列表', load: toCome },
  '/pages/home/assessment/exam/results': { title: '考试结果', load: toCome },
  '/pages/home/assessment/mistakeNotebook/index': { title: '错题本', load: toCome },
  '/pages/home/assessment/transcript/index': { title: '成绩单', load: toCome },
}
