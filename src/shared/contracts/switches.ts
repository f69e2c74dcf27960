/** When a switch of a contract template is on: each paper has a rule of its own. */
export type SwitchRule =
  /** With any number but 0. */
  | 'true'
  | 'exactly1'
  /** With 1, and without a word. */
  | 'unlessOff'

export function isOn(value: unknown, rule: SwitchRule) {
  if (value === undefined || value === null) return rule === 'unlessOff'
  const number = Number(value)
  return rule === 'true' ? Boolean(number) : number === 1
}
