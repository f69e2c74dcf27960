import type { Promotions } from '@/api/promotions'
import type { Id, Named } from '@/api/types'

export interface PromotionItem extends Named {
  coverImg?: string
}
/** Who hands the code out, and what for. */
export interface Promoted {
  storeId?: Id
  sysUserId?: Id
  itemId?: Id
  /** As typed. */
  courseNum?: string
}

interface PromotionKind {
  id: '0' | '4' | '1' | '2' | '5'
  key: keyof Promotions | 'Home'
  label: string
  /** Of the members' mini program. */
  page: string
  /** Names and order of its keys are the mini program's own, and nothing in it is escaped. */
  scene: (promoted: Promoted) => string
}

/** What a code can lead to. */
export const typeList: readonly PromotionKind[] = [
  {
    id: '0',
    key: 'Home',
    label: '首页',
    page: 'pages/index/index',
    scene: ({ storeId, sysUserId }) => `sid=${storeId}&sys=${sysUserId}`,
  },
  {
    id: '4',
    key: 'ActivityInfo',
    label: '活动',
    page: 'pages/index/activityDetail',
    scene: ({ storeId, sysUserId, itemId }) => `sid=${storeId}&id=${itemId}&s=${sysUserId}`,
  },
  {
    id: '1',
    key: 'experienceCards',
    label: '体验卡',
    page: 'pages/ExperienceGoods/ExperienceGoods',
    scene: ({ storeId, sysUserId, itemId }) => `t=1&st=${storeId}&s=${sysUserId}&i=${itemId}`,
  },
  {
    id: '2',
    key: 'experienceCourses',
    label: '体验课',
    page: 'pages/ExperienceGoods/ExperienceGoods',
    scene: ({ storeId, sysUserId, itemId, courseNum }) => `t=2&st=${storeId}&s=${sysUserId}&i=${itemId}&n=${courseNum}`,
  },
  {
    id: '5',
    key: 'questionnaires',
    label: '问卷调查',
    page: 'subpackages/moduleA/pages/questionnaire/index',
    scene: ({ storeId, sysUserId, itemId }) => `q=${itemId}&sid=${storeId}&sys=${sysUserId}`,
  },
]

export const itemsOf = (promotions: Partial<Promotions>, key: PromotionKind['key']): PromotionItem[] => {
  if (key === 'Home') return []
  if (key === 'ActivityInfo') return (promotions.ActivityInfo ?? []).map((item) => ({ ...item, name: item.title }))
  return promotions[key] ?? []
}
