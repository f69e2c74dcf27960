import type { Id } from '@/api/types'
import type { NoQuery, PageRow } from '@/platform/pages'

export interface ToolsRoutes {
  '/pages/home/points/index': NoQuery

  '/pages/home/TrainingData/list': NoQuery
  '/pages/home/TrainingData/detail': {
    id: Id
    title: string
    peopleNum: number
    date: string
    time?: string
    trainQrCode: string
  }
  '/pages/home/TrainingData/sign': { trainQrCode: string; trainId?: string }

  '/pages/mine/aiData/index': NoQuery

  '/pages/home/Feedback/Feedback': NoQuery
  '/pages/home/Material/file': NoQuery
  '/pages/home/Material/detail': { id: Id; name: string }
  '/pages/home/Material/img': { url: string; tags?: string }

  // By address only: no other page leads here. The assessments are samples.
  /** Only says that signing in has failed. */
  '/pages/home/TrainingData/signStatus': NoQuery
  '/pages/home/assessment/assessment': NoQuery
  '/pages/home/assessment/exercises/exercises': NoQuery
  '/pages/home/assessment/exercises/results': NoQuery
  '/pages/home/assessment/exam/list': NoQuery
  '/pages/home/assessment/exam/results': NoQuery
  '/pages/home/assessment/mistakeNotebook/index': NoQuery
  '/pages/home/assessment/transcript/index': NoQuery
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

  '/pages/home/TrainingData/list': { title: '培训列表', load: () => import('./staffTraining/TrainingsPage.vue') },
  '/pages/home/TrainingData/detail': {
    title: '培训详情',
    load: () => import('./staffTraining/TrainingPage.vue'),
    pullDown: true,
  },
  '/pages/home/TrainingData/sign': { title: '培训签到', load: () => import('./staffTraining/SignInPage.vue') },

  '/pages/mine/aiData/index': { title: 'AI 数据助手', load: () => import('./assistant/AssistantPage.vue') },

  '/pages/home/Feedback/Feedback': { title: '意见反馈', load: () => import('./FeedbackPage.vue'), nativeBar: true },
  '/pages/home/Material/file': { title: '素材文件列表', load: () => import('./material/FoldersPage.vue') },
  '/pages/home/Material/detail': { title: '素材详情', load: () => import('./material/FolderPage.vue') },
  '/pages/home/Material/img': { title: '图片详情', load: () => import('./material/PicturePage.vue') },

  // by address only
  '/pages/home/TrainingData/signStatus': {
    title: '签到状态',
    load: () => import('./staffTraining/SignStatusPage.vue'),
  },
  '/pages/home/assessment/assessment': {
    title: '标准化考核',
    load: () => import('./assessment/QuestionsPage.vue'),
  },
  '/pages/home/assessment/exercises/exercises': {
    title: '题库练习',
    load: () => import('./assessment/ExercisesPage.vue'),
  },
  '/pages/home/assessment/exercises/results': {
    title: '成绩报告',
    load: () => import('./assessment/ExerciseResultPage.vue'),
  },
  '/pages/home/assessment/exam/list': { title: '考试列表', load: () => import('./assessment/ExamsPage.vue') },
  '/pages/home/assessment/exam/results': { title: '考试结果', load: () => import('./assessment/ExamResultPage.vue') },
  '/pages/home/assessment/mistakeNotebook/index': {
    title: '错题本',
    load: () => import('./assessment/MistakesPage.vue'),
  },
  '/pages/home/assessment/transcript/index': { title: '成绩单', load: () => import('./assessment/TranscriptPage.vue') },
}
