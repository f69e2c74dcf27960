import type { TrainingLog } from '@/api/trainingLogs'
import { movementKey } from './movements'
import type { EditedStage } from './trainingStage'

interface Held {
  form: TrainingLog
  stages: EditedStage[]
}

/**
 * Remembers what an editor holds. The returned function finds what has been entered since, and returns another one
 * that puts this into the editor again, after something else has been loaded there.
 */
export function remember({ form, stages }: Held) {
  const fields = { ...form }
  const movements = new Set(stages.flatMap(({ list }) => list))

  return function enteredSince(now: Held) {
    const typed = Object.entries(now.form).filter(([field, value]) => value !== fields[field as keyof TrainingLog])
    const added = now.stages.flatMap(({ list }) => list.filter((movement) => !movements.has(movement)))

    return (later: Held) => {
      Object.assign(later.form, Object.fromEntries(typed))
      for (const movement of added) {
        const stage = later.stages.find(({ type }) => type === movement.type) ?? later.stages.at(-1)!
        const isThere = stage.list.some((one) => movementKey(one) === movementKey(movement))
        if (!isThere) stage.list.push({ ...movement, type: stage.type, typeName: stage.name })
      }
    }
  }
}
