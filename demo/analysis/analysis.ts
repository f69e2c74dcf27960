import type { DashboardFilter, StaffAnalysisQuery } from '@/api/analysis'
import dayjs, { type ManipulateType } from 'dayjs'
import type { Context } from 'hono'
import { type Login, storesOf } from '../account/login'
import type { Club } from '../club'
import { incomeOf, sumOf } from '../reports/performance'
import { yuan } from '../sales/orders'
import { needs, wrongCall } from '../shared/answers'
import { MOMENT, now } from '../shared/days'
import { brand } from '../shared/stores'

/** What every request for the analysis sends. `saleId` is only sent for a single person. */
type Sent = DashboardFilter & Partial<StaffAnalysisQuery>

/** Two moments as text, both included. */
export interface Span {
  startTime: string
  endTime: string
}

export interface Asked {
  now: Span
  /** The same length of time right before. A span that is not over is compared with as much of the one before. */
  before: Span
  /** The same days a year ago. */
  yearBefore: Span
  storeIds: number[]
  /** Undefined for everybody. */
  sysUserIds?: number[]
}

const units: Record<number, ManipulateType> = { 1: 'day', 2: 'month', 3: 'year' }

export function earlier({ startTime, endTime }: Span, count: number, unit: ManipulateType): Span {
  const moved = (time: string) => dayjs(time).subtract(count, unit)
  const isWhole = unit !== 'day' && dayjs(endTime).isSame(dayjs(endTime).endOf('month'), 'second')
  const end = moved(endTime)
  return { startTime: moved(startTime).format(MOMENT), endTime: (isWhole ? end.endOf('month') : end).format(MOMENT) }
}

/** Reads what was asked for. `more` are further fields that are needed; an endpoint reads its own fields itself. */
export async function askedOf(c: Context, club: Club, login: Login, ...more: (keyof Sent)[]): Promise<Asked> {
  const sent = await needs<Sent>(c, 'storeId', 'brandId', 'dateType', 'startTime', 'endTime', ...more)
  const { storeId, brandId, dateType, startTime, endTime, saleId } = sent
  const sysUserIdList = saleId ? [saleId] : sent.sysUserIdList
  if (Number(brandId) !== brand.id) wrongCall('no such brand')
  if (!/^[\d-]{10} 00:00:00$/.test(startTime) || !/^[\d-]{10} 23:59:59$/.test(endTime)) wrongCall('no whole days')
  if (!units[dateType]) wrongCall('dateType is none of 1, 2 and 3')
  if (!Array.isArray(sysUserIdList)) wrongCall('sysUserIdList is no list')

  const own = storesOf(club, login).map(({ id }) => id)
  const storeIds = storeId === '' ? own : own.filter((id) => id === Number(storeId))
  const span = { startTime, endTime: [endTime, now()].sort()[0] }
  const length = dayjs(endTime).diff(startTime, units[dateType]) + 1
  return {
    now: span,
    before: earlier(span, length, units[dateType]),
    yearBefore: earlier(span, 1, 'year'),
    storeIds,
    sysUserIds: sysUserIdList.length ? sysUserIdList.map(Number) : undefined,
  }
}

const rounded = (figure: number) => Math.round(figure * 1000) / 1000
export const percent = (part: number, whole: number) => (whole ? rounded((part / whole) * 100) : 0)

/** The change in percent; null if there is nothing to compare with. */
const change = (figure: number, other?: number) => (other ? rounded((figure / other - 1) * 100) : null)

type Spans = Pick<Asked, 'now' | 'before' | 'yearBefore'>

export function trendOf({ now, before, yearBefore }: Spans, measure: (span: Span) => number) {
  const value = measure(now)
  return { value, qoq: change(value, measure(before)), yoy: change(value, measure(yearBefore)) }
}

/** How a total divides, by name: the largest part first, or in the order of `names`. */
export function splitOf(
  { now, before, yearBefore }: Spans,
  measure: (span: Span) => Map<string, number>,
  names?: string[],
) {
  const [parts, earlier, lastYear] = [measure(now), measure(before), measure(yearBefore)]
  const whole = [...parts.values()].reduce((sum, part) => sum + part, 0)
  const found = [...parts].filter(([, part]) => part > 0).map(([name]) => name)
  const sorted = names
    ? names.filter((name) => found.includes(name))
    : found.sort((a, b) => parts.get(b)! - parts.get(a)!)
  return sorted.map((name) => {
    const value = parts.get(name)!
    return {
      name,
      value,
      proportion: percent(value, whole),
      qoq: change(value, earlier.get(name)),
      yoy: change(value, lastYear.get(name)),
    }
  })
}

/** Sums by name. */
export function sums<One>(all: One[], nameOf: (one: One) => string, valueOf: (one: One) => number = () => 1) {
  const found = new Map<string, number>()
  for (const one of all) found.set(nameOf(one), (found.get(nameOf(one)) ?? 0) + valueOf(one))
  return found
}

/** Everybody's shares in what was paid within a span, as the reports count them. */
export const paidIn = (club: Club, { storeIds, sysUserIds }: Asked, span: Span, kinds?: number[]) =>
  storeIds.flatMap((storeId) => incomeOf(club, { ...span, storeId, sysUserIds, kinds }))

/** The day, month or year up to this moment. */
const upTo = (endTime: string, unit: 'day' | 'month' | 'year'): Span => ({
  startTime: dayjs(endTime).startOf(unit).format(MOMENT),
  endTime,
})

/** What was taken on the last day, and in its month and year up to then. */
export function turnoverOf(club: Club, asked: Asked, kinds?: number[]) {
  const { endTime } = asked.now
  const turnover = (unit: 'day' | 'month' | 'year') => {
    const now = upTo(endTime, unit)
    const spans = { now, before: earlier(now, 1, unit), yearBefore: earlier(now, 1, 'year') }
    const { value, ...trend } = trendOf(spans, (span) => sumOf(paidIn(club, asked, span, kinds)))
    return { pay: yuan(value), ...trend }
  }
  return { date: endTime, day: turnover('day'), month: turnover('month'), year: turnover('year') }
}
