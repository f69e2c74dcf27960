/** How a switch of a contract template is read. Each paper has another rule for when it is on. */
export type SwitchRule =
  /** On with any number but 0. */
  | 'true'
  | 'exactly1'
  /** On with 1, and also when it is missing. */
  | 'unlessOff'

export function isOn(value: unknown, rule: SwitchRule) {
  if (value === undefined || value === null) return rule === 'unlessOff'
  const number = Number(value)
  return rule === 'true' ? Boolean(number) : number === 1
}
