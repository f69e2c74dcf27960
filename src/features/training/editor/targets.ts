import type { TrainingLog } from '@/api/trainingLogs'

/** The editors that share one form: for a lesson's log, for its summary, and for the template of a log. */
export type Editor = 'log' | 'summary' | 'template'

const muscles = ['胸部', '背部', '肩部', '腿部', '臀部', '核心', '臀部+腿部', '胸部+背部', '胸部+肩部']
const withArms = ['胸部+肱三头肌', '胸部+肱二头肌']
export const muscleGroups = (of: Editor) =>
  [...muscles, ...withArms, ...(of === 'template' ? ['背部+肩部'] : []), '其他'].map((text) => ({ text, value: text }))

export const sleepChoices = [
  { value: '4', text: '很好' },
  { value: '5', text: '一般' },
  { value: '6', text: '经常失眠' },
]
export const eatChoices = [
  { value: '4', text: '营养均衡有规律' },
  { value: '5', text: '营养单一有规律' },
  { value: '6', text: '营养均衡无规律' },
  { value: '7', text: '营养单一无规律' },
]

type Names = { value: string; text: string }[]
const older = (...texts: string[]): Names => texts.map((text, place) => ({ value: String(place + 1), text }))
/** These include the codes of older logs, which can no longer be chosen. */
export const sleepNames: Names = [...older('较差', '一般', '不错'), ...sleepChoices]
export const eatNames: Names = [...older('超量', '适中', '适中'), ...eatChoices]

export const atmosphereNames: Names = [
  ...older('较差', '一般', '不错'),
  { value: '10', text: '非常好' },
  { value: '20', text: '一般' },
  { value: '30', text: '不好' },
]
export const olderStrengths = older('中级', '中高', '高级')
export const strengthNames: Names = [
  ...olderStrengths,
  ...[10, 20, 30, 40, 50, 60, 70, 80, 90].map((value) => ({ value: String(value), text: `${value}%` })),
]

/** The name of a code, which the back end may also write as a number. */
export const nameOfCode = (names: Names, code: unknown) => names.find(({ value }) => value === String(code))?.text

/** The codes of a loaded record as an editor holds them. */
export function readCodes(of: Editor, { sleepStatus, eatStatus }: TrainingLog): TrainingLog {
  if (of === 'summary') {
    // several codes have the same text: they all become the same one
    const [sleep, eat] = [nameOfCode(sleepNames, sleepStatus), nameOfCode(eatNames, eatStatus)]
    return {
      sleepStatus: sleepNames.findLast(({ text }) => text === sleep)?.value,
      eatStatus: eatNames.find(({ text }) => text === eat)?.value,
    }
  }
  const [sleep, eat, unknown] = of === 'template' ? [sleepChoices, eatChoices, undefined] : [sleepNames, eatNames, '']
  const read = (names: Names, code: unknown) => names.find(({ value }) => value === String(code))?.value ?? unknown
  return { sleepStatus: read(sleep, sleepStatus), eatStatus: read(eat, eatStatus) }
}
