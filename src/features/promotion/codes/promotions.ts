import type { Promotions } from '@/api/promotions'
import type { Id, Named } from '@/api/types'

export interface PromotionItem extends Named {
  coverImg?: string
}
/** What a promotion code carries: who hands it out, and what it is for. */
export interface Promoted {
  storeId?: Id
  sysUserId?: Id
  itemId?: Id
  /** As it was typed. */
  courseNum?: string
}

interface PromotionKind {
  id: '0' | '4' | '1' | '2' | '5'
  key: keyof Promotions | 'Home'
  label: string
  /** The page of the members' mini program that the code opens. */
  page: string
  /** The text in the code. The mini program reads the keys by name and in this order, and nothing is escaped. */
  scene: (promoted: Promoted) => string
}

/** The kinds of promotion codes, by what they open. */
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
