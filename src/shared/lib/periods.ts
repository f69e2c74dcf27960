import { getDate, getFutureDate, getMonthStartEnd, weekDate } from './dates'

/** Two days as "YYYY-MM-DD", both included. Requests add the times of day that their endpoint expects. */
export interface Period {
  start: string
  end: string
}

export const isSamePeriod = (one: Period, other: Period) => one.start === other.start && one.end === other.end

/** A period by its distance from `today` in days; negative numbers lie in the past. */
export const periodOfDays = (from: number, to: number, today = getDate()): Period => ({
  start: getFutureDate(today, from),
  end: getFutureDate(today, to),
})

const monthOf = (today: string, moved = 0): Period => {
  const [year, month] = today.split('-').map(Number) as [number, number]
  return { start: getDate(new Date(year, month - 1 + moved, 1)), end: getDate(new Date(year, month + moved, 0)) }
}

const weekOf = (today: string, moved = 0): Period => {
  const days = weekDate(today, moved)
  return { start: days[0], end: days[6] }
}

/** The calendar periods that filters offer; weeks begin on Sunday. */
export const calendarPeriods = {
  今日: (today = getDate()) => periodOfDays(0, 0, today),
  昨天: (today = getDate()) => periodOfDays(-1, -1, today),
  本周: (today = getDate()) => weekOf(today),
  上周: (today = getDate()) => weekOf(today, -1),
  本月: (today = getDate()) => monthOf(today),
  上月: (today = getDate()) => monthOf(today, -1),
}

/** The periods that reports offer besides days chosen by hand. */
export const reportPeriods = {
  今天: calendarPeriods.今日,
  本月: calendarPeriods.本月,
  本年: (today = getDate()): Period => ({ start: `${today.slice(0, 4)}-01-01`, end: `${today.slice(0, 4)}-12-31` }),
}
export type ReportPreset = keyof typeof reportPeriods

/** The months of a period, as "YYYY-MM". */
export const monthsOf = ({ start, end }: Period): Period => ({ start: start.slice(0, 7), end: end.slice(0, 7) })

/** The days of a period that is given by its months. */
export const daysOfMonths = ({ start, end }: Period): Period => ({
  start: `${start}-01`,
  end: getMonthStartEnd(`${end}-01`).endDay,
})

/** The last `count` days, today included. */
export const lastDays = (count: number, today = getDate()) => periodOfDays(1 - count, 0, today)
