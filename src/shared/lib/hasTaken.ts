import { isSame } from './isSame'

/** Whether a record of the back end has all these values. */
export const hasTaken = <Values extends object>(record: Partial<Values> | null | undefined, values: Values) =>
  !!record &&
  (Object.keys(values) as (keyof Values)[]).every((field) => isSame(record[field] ?? '', values[field] ?? ''))
