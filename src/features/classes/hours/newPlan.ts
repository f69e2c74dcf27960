import type { Id } from '@/api/types'
import type { NewWorkPlan } from '@/api/workPlans'
import type { Check } from '@/shared/composables/firstProblem'
import { datedifference, getFutureDate, twoDigits } from '@/shared/lib/dates'

/** From "01:00" to "23:00". */
export const hours = Array.from({ length: 23 }, (_, n) => `${twoDigits(n + 1)}:00`)

export interface HourRange {
  startDay: string
  endDay: string
}
export const MAX_RANGES = 5
const MAX_DAYS = 90

/** Swaps the two hours of a range that would end before it begins. */
export const inOrder = ({ startDay, endDay }: HourRange): HourRange =>
  startDay && endDay && endDay < startDay ? { startDay: endDay, endDay: startDay } : { startDay, endDay }

export interface Days {
  start: string
  end: string
}
/** The days once the first or last one has been picked, or the reason why that day cannot be. */
export function withDay(days: Days, bound: keyof Days, day: string, today: string): { days: Days; problem?: string } {
  if (day < today) return { days, problem: '开始日期必须大于当天' }
  const picked = { ...days, [bound]: day }
  if (!picked.start || !picked.end) return { days: picked }
  if (datedifference(picked.start, picked.end) > MAX_DAYS)
    return { days: { ...days, [bound]: '' }, problem: '排班日期不能大于90天' }
  return { days: picked.start > picked.end ? { ...picked, end: '' } : picked }
}

/** Says whose hours they are, where that is read over another page. */
export const hoursOwner = (coachNames: string[]) => (coachNames.length ? `${coachNames.join('、')}的排班` : undefined)

const isWhole = ({ startDay, endDay }: HourRange) => startDay !== '' && endDay !== ''

/** What is wrong with a new plan, most urgent first: ranges that lack an hour, then the days and the coaches. */
export const checksOf = ({ start, end }: Days, coachIds: Id[], ranges: HourRange[]): Check[] => [
  ...ranges
    .map(({ startDay, endDay }, n): Check => [
      Boolean(startDay) !== Boolean(endDay),
      `请选择排班时段${n + 1}的${startDay ? '结束' : '开始'}时间`,
      `排班时段${n + 1}`,
    ])
    .reverse(),
  [!ranges.some(isWhole), '请填写排班时段', '排班时段1'],
  [!start, '请选择排班开始日期', '选择日期'],
  [!end, '请选择排班结束日期', '选择日期'],
  [!coachIds.length, '请选择排班教练', '选择教练'],
]

/** The chosen hours on each day from the first to the last, both included. */
export function dateListOf({ start, end }: Days, ranges: HourRange[]): NewWorkPlan['dateList'] {
  const list: NewWorkPlan['dateList'] = []
  for (let planDate = start; planDate <= end; planDate = getFutureDate(planDate, 1))
    list.push({
      planDate,
      SysUserWorkPlanTimeList: ranges
        .filter(isWhole)
        .map(({ startDay, endDay }) => ({ startDay: `${planDate} ${startDay}`, endDay: `${planDate} ${endDay}` })),
    })
  return list
}
