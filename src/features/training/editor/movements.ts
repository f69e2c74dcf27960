import type { Id } from '@/api/types'
import type { EditedStage, Quantity, StageMovement } from './trainingStage'

/** A movement as the catalogue's picker answers it. */
export interface ChosenMovement {
  /** See `movementKey`. */
  keyId: string
  positionId: Id
  positionName: string
  equipmentId: Id
  equipmentName: string
  movementsId: Id
  movementsName: string
  /** Its quantities' units and usual values, each joined by commas. */
  unit?: string | null
  value?: string | null
  /** How many sets it usually has. */
  groupNum?: number | string | null
}
export interface MovementChoice {
  /** All that are chosen, by key. */
  ids?: string[]
  /** Those that were not chosen before. */
  list?: ChosenMovement[]
}
declare module '@/platform/events' {
  interface Events {
    'LogSelectAction-Back': MovementChoice
  }
}

/** Tells a movement from the others of its stage. */
export const movementKey = ({ positionId, movementsId }: { positionId?: Id; movementsId?: Id }) =>
  `${positionId}-${movementsId}`

/** Values travel joined by commas: a typed one must not shift those after it. */
export const unitValue = (typed: string) => typed.replace(/,/g, '，')

const copy = (set: Quantity[]) => set.map(({ unit, value }) => ({ unit, value }))

/** The usual set follows the values: a unit without one is none. */
function movementOf(chosen: ChosenMovement, { type, name }: EditedStage): StageMovement {
  const units = (chosen.unit ?? '').split(',')
  const defaultUnitList = (chosen.value ?? '').split(',').map((value, place) => ({ unit: units[place] ?? '', value }))
  const groupList = Array.from({ length: Number(chosen.groupNum) || 0 }, () => copy(defaultUnitList))
  return { ...chosen, type, typeName: name, defaultUnitList, groupList }
}

/** What stays chosen keeps its sets. With `inChosenOrder` the stage is arranged as it was chosen, else new ones come last. */
export function takeChoice(stage: EditedStage, { ids = [], list = [] }: MovementChoice, inChosenOrder: boolean) {
  const kept = stage.list.filter((movement) => ids.includes(movementKey(movement)))
  const held = new Set(kept.map(movementKey))
  const added = list.filter((chosen) => !held.has(movementKey(chosen))).map((chosen) => movementOf(chosen, stage))
  const place = (movement: StageMovement) => ids.indexOf(movementKey(movement))
  const all = [...kept, ...added]
  stage.list = inChosenOrder ? all.filter((one) => place(one) >= 0).sort((a, b) => place(a) - place(b)) : all
}

/** One more like the last one. */
export function addSet({ groupList, defaultUnitList }: StageMovement) {
  const like = groupList.at(-1) ?? defaultUnitList
  groupList.push(like.length ? copy(like) : [{ unit: '', value: '' }])
}

/** The movements as they are sent, of normalised stages. A template also tells their places, counted from 0. */
export const encodeMovements = (stages: EditedStage[], hasPlaces = false) =>
  stages.flatMap(({ type, name, list }, typeIndex) =>
    list.map(
      ({ positionId, positionName, movementsId, movementsName, describe, groupList }: StageMovement, subIndex) => ({
        ...(hasPlaces && { typeIndex, subIndex }),
        type,
        typeName: name,
        positionId,
        positionName,
        movementsId,
        movementsName,
        describe,
        groupList: groupList.map((set) => ({
          unit: set.map(({ unit }) => unit).join(','),
          value: set.map(({ value }) => value).join(','),
        })),
      }),
    ),
  )
