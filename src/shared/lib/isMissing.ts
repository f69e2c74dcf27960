/** No value, or an empty text; 0 and `false` are there. */
export const isMissing = (value: unknown): boolean => value === undefined || value === null || value === ''
