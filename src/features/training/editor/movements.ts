import type { Id } from '@/api/types'
import type { EditedStage, Quantity, StageMovement } from './trainingStage'

/** A movement as the picker returns it. */
export interface ChosenMovement {
  /** See `movementKey`. */
  keyId: string
  positionId: Id
  positionName: string
  equipmentId: Id
  equipmentName: string
  movementsId: Id
  movementsName: string
  /** Units and usual values of its quantities, each joined by commas. */
  unit?: string | null
  value?: string | null
  /** How many sets it usually has. */
  groupNum?: number | string | null
}
export interface MovementChoice {
  /** The keys of all chosen movements. */
  ids?: string[]
  /** The movements that have been chosen just now. */
  list?: ChosenMovement[]
}
declare module '@/platform/events' {
  interface Events {
    'LogSelectAction-Back': MovementChoice
  }
}

/** Identifies a movement within its stage. */
export const movementKey = ({ positionId, movementsId }: { positionId?: Id; movementsId?: Id }) =>
  `${positionId}-${movementsId}`

/** Values are sent joined by commas, so a typed comma becomes a full-width one. */
export const unitValue = (typed: string) => typed.replace(/,/g, '，')

const copy = (set: Quantity[]) => set.map(({ unit, value }) => ({ unit, value }))

/** A chosen movement with its usual sets. Units without a value are left out. */
function movementOf(chosen: ChosenMovement, { type, name }: EditedStage): StageMovement {
  const units = (chosen.unit ?? '').split(',')
  const defaultUnitList = (chosen.value ?? '').split(',').map((value, place) => ({ unit: units[place] ?? '', value }))
  const groupList = Array.from({ length: Number(chosen.groupNum) || 0 }, () => copy(defaultUnitList))
  return { ...chosen, type, typeName: name, defaultUnitList, groupList }
}

/** Applies a choice to a stage. Movements that stay keep their sets. New ones come last, or `inChosenOrder`. */
export function takeChoice(stage: EditedStage, { ids = [], list = [] }: MovementChoice, inChosenOrder: boolean) {
  const kept = stage.list.filter((movement) => ids.includes(movementKey(movement)))
  const held = new Set(kept.map(movementKey))
  const added = list.filter((chosen) => !held.has(movementKey(chosen))).map((chosen) => movementOf(chosen, stage))
  const place = (movement: StageMovement) => ids.indexOf(movementKey(movement))
  const all = [...kept, ...added]
  stage.list = inChosenOrder ? all.filter((one) => place(one) >= 0).sort((a, b) => place(a) - place(b)) : all
}

/** Adds a set with the values of the last one. */
export function addSet({ groupList, defaultUnitList }: StageMovement) {
  const like = groupList.at(-1) ?? defaultUnitList
  groupList.push(like.length ? copy(like) : [{ unit: '', value: '' }])
}

/** The movements as they are sent, from normalised stages. A template's movements also have their places, from 0 on. */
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
