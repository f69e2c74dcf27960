import type { BodyTest } from '@/api/bodyTests'
import { indexRows, type IndexRow } from '@/shared/bodytests/indexes'
import { amountOf } from '@/shared/lib/money'

/** Two tests of one member, `before` being the earlier one. */
export type TwoTests = Record<'before' | 'after', BodyTest>

export interface Change {
  by: string
  /** Staying the same counts as a rise. */
  isUp: boolean
}

/** A 0 means that nothing was measured: lists write it for values that a test by hand leaves out. */
export const isMeasured = (value: unknown) => !amountOf(value).eq(0)

/** How an index changed; undefined unless both tests have a value. */
export function changeOf(before: unknown, after: unknown): Change | undefined {
  if (!isMeasured(before) || !isMeasured(after)) return undefined
  const [from, to] = [amountOf(before), amountOf(after)]
  const change = to.minus(from)
  return { by: change.abs().toFixed(1), isUp: change.gte(0) }
}

const rowsOfTest = (test: BodyTest): Pick<IndexRow, 'name' | 'value' | 'unit' | 'grade'>[] => [
  { name: '体重', value: test.weight ?? 0, unit: 'kg', grade: test.weightGrade ?? '' },
  ...indexRows(test).filter(({ name }) => name !== '身体年龄'),
]

/** The weight and every index in both tests, with one decimal. */
export function comparedRows({ before, after }: TwoTests) {
  const earlier = rowsOfTest(before)
  const figure = ({ value, grade }: (typeof earlier)[number]) => ({
    value: isMeasured(value) ? amountOf(value).toFixed(1) : '--',
    grade,
  })
  return rowsOfTest(after).map((row, i) => ({
    name: row.name,
    unit: row.unit,
    before: figure(earlier[i]),
    after: figure(row),
    change: changeOf(earlier[i].value, row.value),
  }))
}
