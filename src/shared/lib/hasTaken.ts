import { isSame } from './isSame'

const areSame = (one: unknown, other: unknown) => isSame(one ?? '', other ?? '')

/** Whether a record of the back end has taken what was filled in. */
export const hasTaken = <Values extends object>(record: Partial<Values> | null | undefined, values: Values) =>
  !!record && (Object.keys(values) as (keyof Values)[]).every((field) => areSame(record[field], values[field]))

/** The fields that a person has changed in a record, whichever it has. */
export const changesOf = <Values extends object>(before: Partial<Values>, values: Values) =>
  Object.fromEntries(
    Object.entries(values).filter(([field, value]) => !areSame(before[field as keyof Values], value)),
  ) as Partial<Values>
