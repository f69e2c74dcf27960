/**
 * One more than the highest id, or 1 without rows.
 */
export const nextId = (rows: { id: number }[]) => rows.reduce((highest, { id }) => Math.max(highest, id), 0) + 1
