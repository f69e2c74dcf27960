import type { LogAnswer, LoggedClass, TrainingLog } from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import { buildStageTypeList, extractStageListFromResponse } from '../editor/trainingStage'

export interface PosterContent {
  member: LoggedClass
  lesson: TrainingLog
}

/** How many of ten dots are lit for a percentage. */
export const litDots = (percent?: Id | null) => Math.min(10, Math.max(0, Math.ceil(Number(percent ?? 0) / 10)))

/** The stages in which something was done, with their movements. */
export const doneStages = (log: LogAnswer) => {
  const { trainingInfo = {} } = log
  const stages = extractStageListFromResponse({ info: log }, trainingInfo)
  return buildStageTypeList(stages, trainingInfo.movementsList ?? trainingInfo.movementList)
    .filter(({ list }) => list.length)
    .map(({ type, name, list }) => ({
      type,
      name,
      movements: list.map(({ movementsName, positionId, positionName, groupList }) => ({
        // a coach's own movements have the position 0
        title: (movementsName ?? '') + (Number(positionId) && positionName ? ` - ${positionName}` : ''),
        groupList,
      })),
    }))
}
