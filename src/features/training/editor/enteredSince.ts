import type { TrainingLog } from '@/api/trainingLogs'
import { isSame } from '@/shared/lib/isSame'
import { movementKey } from './movements'
import type { EditedStage, StageMovement } from './trainingStage'

interface Held {
  form: TrainingLog
  stages: EditedStage[]
}
/** Puts what was entered into an editor, over what stands there. */
export type LayOver = (later: Held) => void

const movementsIn = (stages: EditedStage[]) => stages.flatMap(({ list }) => list)

/** The sets and the note of a movement, as they are at this moment. */
const written = ({ groupList, describe }: StageMovement) => ({ sets: JSON.stringify(groupList), note: describe ?? '' })

/** What people have filled in for a movement since it was written so; for a new one all of it. */
function filledIn(movement: StageMovement, before = { sets: '', note: '' }) {
  const { groupList, describe } = movement
  const { sets, note } = written(movement)
  return { ...(sets !== before.sets && { groupList }), ...(note !== before.note && { describe }) }
}

/** The stage of that name, or else the one in the same place; a new one where there is neither. */
function stageFor({ type, typeName: name }: StageMovement, stages: EditedStage[]) {
  const found = stages.find((stage) => stage.name === name) ?? stages.find((stage) => stage.type === type)
  if (!found) stages.push({ type, name, list: [] })
  return found ?? stages.at(-1)!
}

/**
 * Remembers what an editor holds. The returned function finds what has been entered since, and returns another one
 * that puts this into the editor again, after something else has been loaded there; undefined if there is nothing.
 */
export function remember({ form, stages }: Held) {
  const fields = { ...form }
  const movements = new Map(movementsIn(stages).map((movement) => [movement, written(movement)]))

  return function enteredSince(now: Held): LayOver | undefined {
    const typed = Object.entries(now.form).filter(
      ([field, value]) => !isSame(value ?? '', fields[field as keyof TrainingLog] ?? ''),
    )
    const trained = movementsIn(now.stages)
      .map((movement) => ({ movement, filled: filledIn(movement, movements.get(movement)) }))
      .filter(({ filled }) => Object.keys(filled).length)
    if (!typed.length && !trained.length) return undefined

    return (later) => {
      Object.assign(later.form, Object.fromEntries(typed))
      // a stage may hold the same movement twice: each takes the place of one
      const others = new Set(movementsIn(later.stages))
      for (const { movement, filled } of trained) {
        const stage = stageFor(movement, later.stages)
        const isSameOne = (one: StageMovement) => others.has(one) && movementKey(one) === movementKey(movement)
        const there = others.has(movement) ? movement : stage.list.find(isSameOne)
        if (!there) {
          stage.list.push({ ...movement, type: stage.type, typeName: stage.name })
          continue
        }
        Object.assign(there, filled)
        others.delete(there)
      }
    }
  }
}
