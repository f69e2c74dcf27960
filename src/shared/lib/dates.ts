import dayjs, { type Dayjs } from 'dayjs'

/** A `Date`, milliseconds since 1970, or a text of the back end, which is read as local time. */
export type DateLike = Date | number | string

/** A number as clocks and calendars write it: "05". */
export const twoDigits = (figure: number) => String(figure).padStart(2, '0')

const DAY = 'YYYY-MM-DD'
export const DAY_MS = 86_400_000

const written = (date: Dayjs, form: string) => (date.isValid() ? date.format(form) : '')
const daysFrom = (first: Dayjs, count: number) =>
  Array.from({ length: count }, (_, i) => written(first.add(i, 'day'), DAY))

export const getDate = (date: DateLike = new Date()) => written(dayjs(date), DAY)
export const getDateAll = (date: DateLike) => written(dayjs(date), 'YYYY-MM-DD HH:mm:ss')
export const getMonthDay = (date: DateLike = new Date()) => written(dayjs(date), 'MM月DD日')

/** "2026-03-01" for a moment as the back end writes it; empty if there is none. */
export const dayOf = (moment?: string | null) => moment?.slice(0, 10) ?? ''
/** "18:30" for a moment as the back end writes it. */
export const clockTime = (moment?: string | null) => moment?.slice(11, 16) || '--'

/** The last moment of a day, as the back end expects it. */
export const endOfDay = (day: string) => `${day} 23:59:59`

export const WEEKDAYS = [...'日一二三四五六']
export const weekdayOf = (date: DateLike) => WEEKDAYS[dayjs(date).day()]

export const getSevenDay = (date: DateLike) => daysFrom(dayjs(date), 7)

/** Moves by `count` weeks. A `Date` that is passed in moves along, since some callers page through the weeks by it. */
function movedByWeeks(date: DateLike, count: number) {
  const moved = dayjs(date).add(7 * count, 'day')
  if (date instanceof Date) date.setTime(moved.valueOf())
  return moved
}

/** The days of a week from Sunday to Saturday. */
export function weekDate(currentTime: DateLike = new Date(), count = 0) {
  const day = movedByWeeks(currentTime, count)
  return daysFrom(day.subtract(day.day(), 'day'), 7)
}

/** The days of a week from Monday to Sunday. */
export function weekDate1(currentTime: DateLike, count = 0) {
  const day = movedByWeeks(currentTime, count)
  return daysFrom(day.subtract((day.day() + 6) % 7, 'day'), 7)
}

/** The first and last day of a month. `count` moves by 30 days, not by months: from January 31 it skips February. */
export function getMonthStartEnd(date: DateLike = new Date(), count = 0) {
  const day = dayjs(date).add(30 * count, 'day')
  return { startDay: written(day.startOf('month'), DAY), endDay: written(day.endOf('month'), DAY) }
}

/** The month that comes `count` months later, as "2026-03". */
export function monthAfter(month: string, count: number) {
  const [year, number] = month.split('-').map(Number)
  const place = year * 12 + number - 1 + count
  return `${Math.floor(place / 12)}-${twoDigits((place % 12) + 1)}`
}

export const dateSetDay = (date: DateLike, day = 0) => written(dayjs(date).add(day, 'day'), DAY)
export const getFutureDate = (date: string, days: number) => dateSetDay(date, days)

/** Whole days from the first day to the second. Without `rounding` the result can be negative. */
export function datedifference(sDate1: string, sDate2: string, rounding = true) {
  const days = dayjs(sDate2).diff(sDate1, 'day', true)
  return Math.floor(rounding ? Math.abs(days) : days)
}

export const getMinuteDiff = (startTime: DateLike, endTime: DateLike) =>
  Math.floor(Math.abs(dayjs(endTime).diff(startTime)) / 60_000)

/** The time between two moments in words. Both are in seconds. */
export function intervalTime(startTime: number, endTime: number) {
  const left = (endTime - startTime) * 1000
  const days = Math.floor(left / DAY_MS)
  const hours = Math.floor((left % DAY_MS) / 3_600_000)
  const minutes = Math.floor((left % 3_600_000) / 60_000)
  return `${days ? `${days} 天 ` : ''}${hours} 时 ${minutes}分`
}

export function getAge(strBirthday: string) {
  const [year = 0, month = 0, day = 0] = strBirthday.split('-').map((part) => parseInt(part))
  const today = new Date()
  const years = today.getFullYear() - year
  if (years <= 0) return years && -1
  const monthsSince = today.getMonth() + 1 - month
  return monthsSince < 0 || (monthsSince === 0 && today.getDate() < day) ? years - 1 : years
}

export interface CalendarCell {
  type: 'prev' | 'current' | 'next'
  day: number
  date: string
  isSelected?: boolean
  isToday?: boolean
}

/** The days of a month in whole weeks from Sunday on. `currentMonth` counts from 0. */
export function calendarDays({
  currentYear = new Date().getFullYear(),
  currentMonth = new Date().getMonth(),
  selectedDate,
}: { currentYear?: number; currentMonth?: number; selectedDate?: string } = {}): CalendarCell[] {
  const first = dayjs(new Date(currentYear, currentMonth, 1))
  const last = first.endOf('month')
  const today = getDate()
  return daysFrom(first.subtract(first.day(), 'day'), first.day() + last.date() + 6 - last.day()).map((date, i) => {
    const day = Number(date.slice(-2))
    if (i < first.day()) return { type: 'prev', day, date }
    if (i >= first.day() + last.date()) return { type: 'next', day, date }
    return { type: 'current', day, date, isSelected: date === selectedDate, isToday: date === today }
  })
}
