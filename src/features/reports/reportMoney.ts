import { amountOf, exact, yen } from '@/shared/lib/money'

type Amount = number | string | null | undefined

/** An amount in whole cents, rounded half up. What is missing or no number is 0. */
const centsOf = (value: Amount) => Math.floor(amountOf(value).times(100).plus(0.5).toNumber())

export const roundTwo = (value: Amount) => centsOf(value) / 100
export const addExact = (one: Amount, other: Amount) => (centsOf(one) + centsOf(other)) / 100

const grouped = new Intl.NumberFormat('en-US', { maximumFractionDigits: 2 })

/** "1,500.5", also for an amount below zero. */
export const formatMoney = (value: Amount) => grouped.format(Math.abs(roundTwo(value)))
/** 1500.5 */
export const formatRaw = (value: Amount) => String(roundTwo(value))
export const formatSignedPlain = (value: Amount) => `${roundTwo(value) < 0 ? '-' : ''}${formatMoney(value)}`
export const formatSignedMoney = (value: Amount) => yen(formatSignedPlain(value))
/** Refunds come as positive amounts, and are shown as negative ones. */
export const formatRefundMoney = (value: Amount) => formatSignedMoney(-Math.max(roundTwo(value), 0))

/** "9,800", and from ten thousand on "1万" or "1.5万". */
export function formatCompact(value: Amount) {
  const amount = roundTwo(value)
  if (Math.abs(amount) < 10_000) return formatSignedPlain(amount)
  const tenThousands = exact(amount).div(10_000)
  return `${tenThousands.toFixed(amount % 10_000 ? 1 : 0)}万`
}

/** The class that colours a net amount; `ThreeSums` has the colours. */
export const getNetValClass = (value: Amount) => ['less', 'none', 'net'][Math.sign(roundTwo(value)) + 1]
