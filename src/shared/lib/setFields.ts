/** `Object.assign` for a record that is there already: a field that it lacks, or one of another type, does not compile. */
export function setFields<T extends object>(record: T, fields: NoInfer<Partial<T>>) {
  Object.assign(record, fields)
}
