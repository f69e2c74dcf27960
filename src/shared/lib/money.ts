// eslint-disable-next-line no-restricted-imports -- everybody else comes here
import Big from 'big.js'
import { isMissing } from './isMissing'

/** An amount in whole cents, for adding and comparing. An empty one is 0, a text that is no number is NaN. */
export const toCents = (yuan: number | string | null | undefined) => Math.round(Number(yuan ?? 0) * 100)

/** "12.30" */
export const yuanText = (cents: number) => (cents / 100).toFixed(2)

/** "-¥12.5": the minus stands before the sign, and the digits stay as they came. A missing amount is "¥--". */
export const yen = (amount?: number | string | null, sign = '¥') =>
  isMissing(amount) ? `${sign}--` : String(amount).replace(/^(-(?=\d))?/, `$1${sign}`)

/** An exact number, for shares and ratios. An empty amount is 0; a text that is no number throws. */
export const exact = (amount: number | string | null | undefined) => new Big(amount || 0)

/** An exact number for an amount that may not be a number at all, which then counts as 0. */
export const amountOf = (amount: unknown) => exact(Number.isFinite(Number(amount)) ? Number(amount) : 0)

/** Cuts off further decimals, without rounding. */
export const cut = (amount: Big, decimals = 2) => amount.round(decimals, Big.roundDown)
