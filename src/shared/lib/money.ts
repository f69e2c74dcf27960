// eslint-disable-next-line no-restricted-imports -- everybody else comes here
import Big from 'big.js'
import { isMissing } from './isMissing'

/** Amounts are added and compared in whole cents. An empty one is 0, a text that is no number NaN. */
export const toCents = (yuan: number | string | null | undefined) => Math.round(Number(yuan ?? 0) * 100)

/** "12.30" */
export const yuanText = (cents: number) => (cents / 100).toFixed(2)

/** "-¥12.5": a minus stands before the sign, and the digits stay as they are. What is missing is "--". */
export const yen = (amount?: number | string | null, sign = '¥') =>
  isMissing(amount) ? '--' : String(amount).replace(/^(-(?=\d))?/, `$1${sign}`)

/** For shares, ratios and whatever is finer than cents. An empty amount is 0; a text that is no number throws. */
export const exact = (amount: number | string | null | undefined) => new Big(amount || 0)

/** For an amount that may be no number at all, which then counts as 0. */
export const amountOf = (amount: unknown) => exact(Number.isFinite(Number(amount)) ? Number(amount) : 0)

/** Drops all further decimals. */
export const cut = (amount: Big, decimals = 2) => amount.round(decimals, Big.roundDown)
