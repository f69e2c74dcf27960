/** Codes and ids come as numbers or as texts; an empty text is no 0. */
export const isSame = (one: unknown, other: unknown) => String(one) === String(other)

/** Whether a record of the back end has taken what was filled in. */
export const hasTaken = <Values extends object>(record: Partial<Values> | null | undefined, values: Values) =>
  !!record &&
  (Object.keys(values) as (keyof Values)[]).every((field) => isSame(record[field] ?? '', values[field] ?? ''))
