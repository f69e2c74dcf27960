type GoodsTone = 'blue' | 'orange' | 'sky' | 'brown' | 'violet'
/** The colours of a status tag; without one it is outlined. Some stand only for kinds of goods. */
export type Tone = 'green' | 'greenOnGrey' | 'red' | 'grey' | 'amber' | 'indigo' | GoodsTone
export interface Label {
  text: string
  tone?: Tone
}
/** The words for a code of the back end, which writes it as number or text. */
export type CodeTable = Record<number | string, Label>

export const labelOf = (table: CodeTable, code: number | string | null | undefined): Label =>
  table[code ?? ''] ?? { text: '' }
