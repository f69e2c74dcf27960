type GoodsTone = 'blue' | 'orange' | 'sky' | 'brown' | 'violet'
/** The colours of a status tag; without one it is an outline. Some are only used for kinds of goods. */
export type Tone = 'green' | 'greenOnGrey' | 'red' | 'grey' | 'amber' | 'indigo' | GoodsTone
export interface Label {
  text: string
  tone?: Tone
  sign?: 'done' | 'ended' | 'waits'
}
/** The words for a code of the back end, which writes it as number or text. */
export type CodeTable = Record<number | string, Label>

/** The label of a code. For a code that is not in the table, its text is `unknown`; an empty one draws no tag. */
export const labelOf = (table: CodeTable, code: number | string | null | undefined, unknown = ''): Label =>
  table[code ?? ''] ?? { text: unknown }
