/** Whether there is no value, or an empty text. 0 and `false` are values. */
export const isMissing = (value: unknown): boolean => value === undefined || value === null || value === ''
