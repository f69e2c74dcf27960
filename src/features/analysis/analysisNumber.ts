import type { Figure } from '@/api/types'
import { isMissing } from '@/shared/lib/isMissing'

// Rough figures for a dashboard, each function with a rule of its own. No other amount of the app passes through them.

type Sent = Figure | null | undefined

const LARGE = 9999

const numberOf = (value: Sent) => (Number.isFinite(Number(value)) ? Number(value) : 0)
const cut = (value: number) => (Math.floor(value * 100) / 100).toFixed(2)

/** Above it an amount is shown in 万. */
export const showUnit = (value: Sent) => numberOf(value) > LARGE

/** With its sign for a change, without it for an amount, whose 万 then stands apart. */
export function addZero(value: Sent, isSigned = true) {
  const number = numberOf(value)
  if (number < 0) return number.toFixed(2)
  const [sign, unit] = isSigned ? ['+', '万'] : ['', '']
  return showUnit(number) ? `${sign}${cut(number / 10_000)}${unit}` : `${sign}${cut(number)}`
}

/** An amount in a list. */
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

/** By the value as it came: null is a 0 and rises, what is absent or no number falls. */
export const isRise = (value: Sent) => Number(value) >= 0
