import type { Season } from '@/api/points'

const seasons = ['第一季度（1月-3月）', '第二季度（4月-6月）', '第三季度（7月-9月）', '第四季度（10月-12月）']

export const currentQuarter = (now = new Date()): Season => ({
  year: now.getFullYear(),
  season: Math.ceil((now.getMonth() + 1) / 3),
})

export const quarterText = ({ year, season }: Season) => `${year}年 ${seasons[Number(season) - 1]}`

/** This year and the three before it, the oldest first, each with its quarters. */
export const quarterWheels = (thisYear = new Date().getFullYear()) =>
  [3, 2, 1, 0].map((ago) => {
    const year = thisYear - ago
    return {
      text: `${year}年`,
      value: year,
      children: seasons.map((text, place) => ({ text, value: `${year}_${place + 1}` })),
    }
  })

export const valuesOf = ({ year, season }: Season) => [year, `${year}_${season}`]

/** The quarter for the wheels' value, such as "2026_3". */
export function quarterOf([, value]: (string | number)[]): Season {
  const [year, season] = String(value).split('_')
  return { year: Number(year), season }
}
