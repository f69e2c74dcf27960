import { isRecord } from '@/api/request'
import type { LoggedMovement, TrainingStage } from '@/api/trainingLogs'
import type { Row } from '@/api/types'
import { parseJsonSafely } from '@/shared/lib/readJson'
import { setFields } from '@/shared/lib/setFields'

/** One quantity of a set: 20 kg, 12 times. */
export interface Quantity {
  unit: string
  value: string
}

/** A movement of a stage. Other fields that came with it are kept while it is edited, but not sent. */
export interface StageMovement extends Omit<LoggedMovement, 'groupList'>, Partial<Row> {
  /** The sets of the movement, each a list of quantities. */
  groupList: Quantity[][]
  defaultUnitList: Quantity[]
}

/** A stage with its movements, as the editors hold it. */
export interface EditedStage extends TrainingStage {
  list: StageMovement[]
}

export const DEFAULT_TRAINING_STAGES: readonly Readonly<TrainingStage>[] = [
  { type: 1, name: '热身' },
  { type: 2, name: '力量训练' },
  { type: 3, name: '有氧运动' },
  { type: 4, name: '冷身' },
]

export const createDefaultStageList = (): EditedStage[] =>
  DEFAULT_TRAINING_STAGES.map((stage) => ({ ...stage, list: [] }))

/** A value as text; empty for anything but texts and numbers. */
const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value).trim() : '')
const nameOr = (type: number, name: unknown) => textOf(name) || `训练阶段${type}`

export function parseRawStageList(value: unknown): TrainingStage[] | null {
  const list = parseJsonSafely(value)
  if (!Array.isArray(list)) return null
  const stages = list.filter(isRecord).map((entry, place) => {
    const type = Number(entry.type) || place + 1
    return { type, name: nameOr(type, entry.name || entry.typeName) }
  })
  return stages.length ? stages : null
}

/** Finds the stages in an answer. `record` is the log that the caller has found there. */
export function extractStageListFromResponse(answer: unknown, record: unknown) {
  const inside = (value: unknown, key: string) => (isRecord(value) ? value[key] : undefined)
  const [info, data] = [inside(answer, 'info'), inside(answer, 'data')]
  const holders = [
    ...[record, info, inside(info, 'trainingInfo'), inside(info, 'trainingTemplateLog')],
    ...[data, inside(data, 'trainingInfo'), answer],
  ]
  for (const holder of holders) {
    const stages = parseRawStageList(inside(holder, 'stageList'))
    if (stages) return stages
  }
  return null
}

/** As many quantities as there are units. */
function quantities(unit: unknown, value: unknown): Quantity[] {
  const values = textOf(value).split(',')
  return textOf(unit)
    .split(',')
    .map((unit, place) => ({ unit, value: values[place] ?? '' }))
}

/** A movement as the editors hold it, from an answer. */
export function formatMovementItem(received?: Row | null): StageMovement {
  const movement = { ...received }
  const { dUnit, dValue, defaultUnitList, groupList } = movement
  return {
    ...movement,
    describe: ('describe' in movement ? movement.describe : movement.logDescribe) as string | undefined,
    defaultUnitList: textOf(dUnit)
      ? quantities(dUnit, dValue)
      : Array.isArray(defaultUnitList)
        ? (defaultUnitList as Quantity[])
        : [],
    groupList: (Array.isArray(groupList) ? groupList : []).map((group: Quantity[] | Quantity | null) =>
      Array.isArray(group) ? group : quantities(group?.unit, group?.value),
    ),
  } as StageMovement
}

/** The stages of an answer with their movements. Stages that are only named by a movement come last. */
export function buildStageTypeList(stageList: unknown, movements?: unknown): EditedStage[] {
  const told = parseRawStageList(stageList)
  const stages = told ? told.map((stage): EditedStage => ({ ...stage, list: [] })) : createDefaultStageList()
  for (const received of Array.isArray(movements) ? (movements as unknown[]) : []) {
    if (!isRecord(received)) continue
    const movement = formatMovementItem(received)
    const type = Number(movement.type) || 1
    const typeName = textOf(movement.typeName)
    let stage = stages.find((one) => one.type === type)
    if (!stage) stages.push((stage = { type, name: nameOr(type, typeName), list: [] }))
    else if (!told && typeName) stage.name = typeName
    stage.list.push({ ...movement, type, typeName: stage.name })
  }
  return stages
}

/** Numbers the stages by their places. It changes the given list; an empty one becomes the default stages. */
export function normalizeStageTypeList(edited?: EditedStage[] | null) {
  const typeList = Array.isArray(edited) && edited.length ? edited : createDefaultStageList()
  const stageList = typeList.map((stage, place): TrainingStage => {
    const type = place + 1
    const name = nameOr(type, stage.name)
    setFields(stage, { type, name, list: Array.isArray(stage.list) ? stage.list : [] })
    for (const movement of stage.list) if (isRecord(movement)) setFields(movement, { type, typeName: name })
    return { type, name }
  })
  return { typeList, stageList }
}
