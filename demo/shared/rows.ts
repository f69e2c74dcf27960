export const nextId = (rows: { id: number }[]) => rows.reduce((highest, { id }) => Math.max(highest, id), 0) + 1

/** Groups rows by a key. The groups are in the order of their first rows. */
export function groupsBy<Row, Key>(rows: Row[], keyOf: (row: Row) => Key): [key: Key, rows: Row[]][] {
  const groups = new Map<Key, Row[]>()
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row])
  return [...groups]
}

/** Some fields of a record. */
export const pick = <Row, Field extends keyof Row>(row: Row, fields: readonly Field[]) =>
  Object.fromEntries(fields.map((field) => [field, row[field]])) as Pick<Row, Field>
