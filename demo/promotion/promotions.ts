/*
 * Holds the fixed list of what staff can promote and works out what a promotion code shows on a
 * phone. `promotedView` reads the code's text as query parameters and looks up the item, the staff
 * member and the store. The item may be missing, the other two may not. Item names come from a map
 * built once from the same list, so a new entry there is recognised without a second change.
 */
import type { Promotions } from '@/api/promotions'
import type { Club } from '../club'
import { refuse } from '../shared/answers'
import type { MemberView } from '../shared/memberPhone'

/** The id of a promotion that is over, so no code is made for it. */
const OVER = 804

export const promoted = {
  ActivityInfo: [
    { id: 801, title: '夏日私教体验周' },
    { id: 802, title: '减脂塑形挑战赛' },
    { id: OVER, title: '春季开放日（已结束）' },
  ],
  experienceCards: [
    { id: 811, name: '七天体验卡' },
    { id: 812, name: '两人同行周末体验卡' },
  ],
  experienceCourses: [
    { id: 821, name: '一对一私教体验' },
    { id: 822, name: '普拉提器械体验' },
  ],
  questionnaires: [
    { id: 831, name: '新会员健身习惯与训练目标问卷', coverImg: '/demo/pictures/class.svg' },
    { id: 832, name: '课程满意度' },
  ],
} satisfies Promotions

/**
 * All four groups share this map, so ids must be unique across them, or a later item replaces an
 * earlier one. Keys are text because the code's parameters are text.
 */
const names = new Map(
  Object.values(promoted).flatMap((items) =>
    items.map((item) => [String(item.id), 'title' in item ? item.title : item.name] as const),
  ),
)

export const promotedPages = [
  'pages/index/index',
  'pages/index/activityDetail',
  'pages/ExperienceGoods/ExperienceGoods',
  'subpackages/moduleA/pages/questionnaire/index',
]

/** The page that any promotion code opens: the member signs up with the person who gave him the code. */
export function promotedView({ staff, stores }: Club, scene: string): MemberView {
  const keys = new URLSearchParams(scene)
  const item = keys.get('i') ?? keys.get('q') ?? keys.get('id')
  // Must be asked separately, as the ended activity is also in `names` and would pass as valid
  // below.
  if (Number(item) === OVER) refuse('活动已结束，不能推广')
  const person = staff.find(({ id }) => String(id) === (keys.get('sys') ?? keys.get('s')))
  const store = stores.find(({ id }) => String(id) === (keys.get('sid') ?? keys.get('st')))
  if (!person || !store || (item && !names.has(item))) refuse('推广码无效')
  const count = keys.get('n')
  return {
    title: (item && names.get(item)) || '首页',
    lines: [`${person.fullName}，${store.name}`, ...(count ? [`${count}节`] : [])],
    actions: {},
  }
}
