/*
 * Turns the venue part of an analysis answer into a fixed row of seven figures, and lists of
 * admissions into chart data with a single line. Counts fall back to 0, while rates are handed on
 * as they come, even undefined. Both admission functions differ only in how they write a label,
 * and labels and values come from the same rows in the same order.
 */
import type { Venue } from '@/api/analysis'
import type { Figure } from '@/api/types'
import { countFigure, rateFigure } from '../frame/figures'

/** The share of prospects who became members, within the period and of all so far. */
const conversions = {
  当前潜客转化率: 'mapPotentialCustomerConversionRate',
  累计潜客转化率: 'mapPotentialCustomerConversionRateAccumulate',
} as const

/** A count that the answer lacks is 0. */
export function venueFigures(venue?: Partial<Venue> | null) {
  // The entry itself goes along as the last argument, or an empty object when the answer lacks it.
  const count = (title: string, key: 'mapAdmission' | 'mapLatentCustomer' | 'experiencePrivate', unit: string) =>
    countFigure(title, venue?.[key]?.count ?? 0, unit, venue?.[key] ?? {})
  const conversion = (title: keyof typeof conversions) => rateFigure(title, venue?.[conversions[title]])
  return [
    count('入场人数', 'mapAdmission', '人'),
    count('潜客人数', 'mapLatentCustomer', '人'),
    conversion('当前潜客转化率'),
    conversion('累计潜客转化率'),
    count('体验私教数', 'experiencePrivate', '次'),
    rateFigure('体验私教转化率', venue?.experiencePrivateConversion),
    rateFigure('会籍会员出勤率', venue?.memberAttendance),
  ]
}

interface Admitted {
  count?: number | null
}
/**
 * Null, a missing count and text that is no number become 0, so the line keeps one value for each
 * label.
 */
const admissions = (labels: string[], rows: Admitted[]) => ({
  labels,
  lines: [{ name: '人数', values: rows.map(({ count }) => Number(count) || 0) }],
})

/** A day's label is "05-03" for "2024-05-03 00:00:00". */
export const admissionsByDay = (rows: (Admitted & { openDate?: string | null })[]) =>
  admissions(
    rows.map(({ openDate }) => (openDate ?? '').split(' ')[0].slice(5)),
    rows,
  )

/**
 * An hour of 9 is written "9:00"; a row without an hour gets ":00".
 */
export const admissionsByHour = (rows: (Admitted & { openTime?: Figure | null })[]) =>
  admissions(
    rows.map(({ openTime }) => `${openTime ?? ''}:00`),
    rows,
  )
