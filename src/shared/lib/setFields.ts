/** `Object.assign` with types: a field that the record does not have, or of another type, does not compile. */
export function setFields<T extends object>(record: T, fields: NoInfer<Partial<T>>) {
  Object.assign(record, fields)
}
