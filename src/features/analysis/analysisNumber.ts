import type { Figure } from '@/api/types'
import { isMissing } from '@/shared/lib/isMissing'

// Rough figures for a dashboard, each function with a rule of its own. No other amount of the app passes through them.

type Sent = Figure | null | undefined

const LARGE = 9999

const numberOf = (value: Sent) => (Number.isFinite(Number(value)) ? Number(value) : 0)
const cut = (value: number) => (Math.floor(value * 100) / 100).toFixed(2)

/** Whether an amount is so large that it is shown in 万. */
export const showUnit = (value: Sent) => numberOf(value) > LARGE

/** A change has its sign. An amount has none, and no 万 either: that stands beside it as the unit. */
export function addZero(value: Sent, isSigned = true) {
  const number = numberOf(value)
  if (number < 0) return number.toFixed(2)
  const [sign, unit] = isSigned ? ['+', '万'] : ['', '']
  return showUnit(number) ? `${sign}${cut(number / 10_000)}${unit}` : `${sign}${cut(number)}`
}

/** An amount for a list: "1.15万", "980.00". */
export function fixed2Unit(value: Sent) {
  const number = numberOf(value)
  return showUnit(number) ? `${cut(number / 10_000)}万` : cut(number)
}

/** The whole of an amount that is shown shortened. */
export function showPopover(value: Sent, isSigned = false) {
  const number = numberOf(value)
  return `${isSigned && number >= 0 ? '+' : ''}${cut(number)}`
}

/** "12.50%" */
export const shareText = (value: Sent) =>
  isMissing(value) || !Number.isFinite(Number(value)) ? '--' : `${Number(value).toFixed(2)}%`

/** Whether a change counts as a rise: null does, like 0; a missing value does not. */
export const isRise = (value: Sent) => Number(value) >= 0
