import type { ActivityThresholds, MemberListCode, MemberStatistics } from '@/api/memberLists'
import type { Id } from '@/api/types'
import { COACH, SALES } from '@/shared/staff/jobs'

export interface MenuEntry {
  /** The kind of member list that the entry opens. `m3` and `m3Add` are the counts of kind 3. */
  key: number
  title: string
  tip: string
}

export interface MenuGroup {
  title: string
  /** Whether the entries show how many members have joined their lists today. */
  hasBadges: boolean
  entries: MenuEntry[]
}

type Row = [title: string, tip: string]
type Group = [title: string, rows: Row[], options?: { hasBadges: boolean }]

/** The lines about active members. The club decides how often an active member comes. */
function activity(sort: 'card' | 'course', counted: string, unit: string, thresholds: ActivityThresholds): Row[] {
  const recent = (level: 'Active' | 'Silence' | 'Normail' | 'DisActive') =>
    `最近${thresholds[`${sort}${level}Day1`] || 0}天${counted}`
  const from = (level: 'Active' | 'Silence') => `${thresholds[`${sort}${level}Day2`] || 0}${unit}`
  const between = (level: 'Normail' | 'DisActive') =>
    `${thresholds[`${sort}${level}Day2`] || 0}-${thresholds[`${sort}${level}Day3`] || 0}${unit}`
  return [
    ['活跃会员', `${recent('Active')}达到${from('Active')}`],
    ['一般会员', `${recent('Normail')}处于${between('Normail')}`],
    ['不活跃会员', `${recent('DisActive')}处于${between('DisActive')}`],
    ['沉默会员', `${recent('Silence')}低于${from('Silence')}`],
  ]
}

/** The menu for each job. Lists are numbered through the whole menu, so an entry's place is its kind. */
const menus: Record<string, (thresholds: ActivityThresholds) => Group[]> = {
  [SALES]: (thresholds) => [
    [
      '跟进会员',
      [
        ['领过一次体验卡', '从未购买过会籍卡，至少领取过一次会籍卡'],
        ['未购过会籍卡', '一次都没有购买过会籍卡且未领取过体验卡的'],
        ['购过会籍卡', '至少购买过一次会籍卡的会员数据'],
      ],
    ],
    ['活跃会员', activity('card', '出勤数', '天', thresholds)],
    [
      '过期会员',
      [
        ['过期会员', '会员持有的所有卡种已过期'],
        ['即将过期', '会员持有的所有卡种剩余天数<=15天'],
      ],
    ],
    [
      '复购会员',
      [
        ['购买一次会籍卡', '会员购买会籍卡次数=1'],
        ['购买两次会籍卡', '会员购买会籍卡次数=2'],
        ['购买两次以上会籍卡', '会员购买会籍卡次数>2'],
      ],
    ],
  ],
  [COACH]: (thresholds) => [
    [
      '跟进会员',
      [
        ['领过体验课', '从未购买过私教课，至少领取过一次体验课且从未使用过的会员数据'],
        ['上过体验W1', '从未购买过私教课，至少上过1次体验课'],
        ['上过体验W2', '从未购买过私教课，至少上过2次体验课'],
        ['未购过私教课', '一次都没有购买过私教课且未领取过体验课的会员数据'],
        ['购过私教课', '至少购买过一次私教课的会员数据'],
      ],
    ],
    ['活跃会员', activity('course', '上课数', '节', thresholds), { hasBadges: false }],
    [
      '过期会员',
      [
        ['过期/耗尽会员', '会员持有的所有课程已过期或已耗完'],
        ['即将过期/耗尽', '会员持有的所有课程剩余天数<=15天或剩余次数<=2次'],
        ['部分课程过期/耗尽', '会员持有的所有课程中至少一种已过期或已耗完'],
      ],
    ],
    [
      '复购会员',
      [
        ['购买一次课程', '会员购买私教课次数=1'],
        ['购买两次课程', '会员购买私教课次数=2'],
        ['购买两次以上课程', '会员购买私教课次数>2'],
      ],
    ],
  ],
}

export const hasMenu = (job: Id) => job in menus

export function countMenu(job: Id, thresholds: ActivityThresholds): MenuGroup[] {
  let key = 0
  return (menus[job]?.(thresholds) ?? []).map(([title, rows, { hasBadges } = { hasBadges: true }]) => ({
    title,
    hasBadges,
    entries: rows.map(([title, tip]) => ({ key: ++key, title, tip })),
  }))
}

interface Cell {
  label: string
  count: keyof MemberStatistics
  /** The member list that the cell opens. */
  type: MemberListCode
  isToday?: boolean
}

/** The figures for every job without a menu. */
export const statisticsCards: { title: string; type: MemberListCode; cells: Cell[] }[] = [
  {
    title: '正式会员',
    type: '1,2',
    cells: [
      { label: '会籍会员', count: 'memberCardCount', type: '1' },
      { label: '私教会员', count: 'memberCourseCount', type: '2' },
    ],
  },
  {
    title: '过期会员',
    type: '3,4',
    cells: [
      { label: '会籍会员', count: 'beOverdueCardCount', type: '3' },
      { label: '私教会员', count: 'beOverdueCourseCount', type: '4' },
    ],
  },
  {
    title: '潜在会员',
    type: '5',
    cells: [
      { label: '总人数', count: 'potentialMember', type: '5' },
      { label: '今日新增', count: 'todayAddPotentialMember', type: '5', isToday: true },
    ],
  },
]
