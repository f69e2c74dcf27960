type GoodsTone = 'blue' | 'orange' | 'sky' | 'brown' | 'violet'
/** The colours of a status tag; without one it is outlined. Some stand only for kinds of goods. */
export type Tone = 'green' | 'greenOnGrey' | 'red' | 'grey' | 'amber' | 'indigo' | GoodsTone
export interface Label {
  text: string
  tone?: Tone
  sign?: 'done' | 'ended' | 'waits'
}
/** The words for a code of the back end, which writes it as number or text. */
export type CodeTable = Record<number | string, Label>

/** `unknown` stands for a code that the table lacks; without it a tag is not drawn. */
export const labelOf = (table: CodeTable, code: number | string | null | undefined, unknown = ''): Label =>
  table[code ?? ''] ?? { text: unknown }
