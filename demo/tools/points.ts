import type { RankedPerson } from '@/api/points'
import type { Club } from '../club'
import { now } from '../shared/days'
import { staffName } from '../shared/people'
import { nextId } from '../shared/rows'

export interface Points {
  id: number
  sysUserId: number
  contents: string
  /** 1 for a training, 2 for points that were added by hand. Older ones have none. */
  sourceType?: 1 | 2
  num: number
  createTime: string
}

/** Colleagues in the brand's other clubs. They have no accounts. */
const elsewhere = '白露 段誉之 方圆 顾盼 洪亮 季晓风 柯南星 黎明阳 莫言深 倪虹 庞博文 秦朗 阮清 尚进'.split(' ')
export const colleagues = elsewhere.map((name, n) => ({ id: 1101 + n, name }))

/** Gives somebody points, for a training or something else. */
export function earn({ points }: Club, sysUserId: number, contents: string, num: number, sourceType: 1 | 2 = 1) {
  points.push({ id: nextId(points), sysUserId, contents, sourceType, num, createTime: now() })
}

/** The points of a quarter, the newest first. */
export const pointsOf = ({ points }: Club, year: number, season: number) =>
  points
    .filter(({ createTime }) => {
      const [ofYear, month] = createTime.split('-').map(Number)
      return ofYear === year && Math.ceil(month / 3) === season
    })
    .sort((a, b) => (a.createTime > b.createTime ? -1 : a.createTime < b.createTime ? 1 : b.id - a.id))

export function ranking(club: Club, year: number, season: number) {
  const totals = new Map<number, number>()
  for (const { sysUserId, num } of pointsOf(club, year, season))
    totals.set(sysUserId, (totals.get(sysUserId) ?? 0) + num)
  return [...totals]
    .sort(([, a], [, b]) => b - a)
    .map(([id, totalPoints], place): RankedPerson => ({
      id,
      name: staffName(club, id) || colleagues.find((one) => one.id === id)?.name,
      totalPoints,
      ranking: place + 1,
    }))
}
