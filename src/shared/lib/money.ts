/** Amounts are added and compared in whole cents. An empty one is 0, a text that is no number NaN. */
export const toCents = (yuan: number | string | null | undefined) => Math.round(Number(yuan ?? 0) * 100)

/** "12.30" */
export const yuanText = (cents: number) => (cents / 100).toFixed(2)
