/*
 * Turns the rows of the member analysis into data for a ring and a trend chart, with the sexes in
 * the same fixed order in both.
 */
import type { memberAnalysisList, memberAnalysisSexTrend } from '@/api/analysis'
import { isSame } from '@/shared/lib/isSame'

type RowOf<Load extends (...query: never[]) => Promise<{ info: unknown[] }>> = Awaited<ReturnType<Load>>['info'][number]

/** Each name stands at the back end's number for it. */
const sexes = ['女性', '男性', '未知']

export function sexRing(rows: RowOf<typeof memberAnalysisList>[]) {
  const parts = sexes.map((name, sex) => {
    // A sex without a row, or with a count that is no number, becomes 0, so the ring keeps its
    // three parts and the total never turns into NaN.
    return { name, value: Number(rows.find((row) => isSame(row.sex, sex))?.count) || 0 }
  })
  return { parts, total: parts.reduce((sum, { value }) => sum + value, 0) }
}

export const sexTrend = (rows: RowOf<typeof memberAnalysisSexTrend>[]) => ({
  labels: rows.map(({ date }) => date),
  lines: sexes.map((name, sex) => ({
    name,
    values: rows.map((row) => Number(row[`sex${sex as 0 | 1 | 2}`]) || 0),
  })),
})
