import type { Row } from '@/api/types'
import type { TrainingLog } from '@/api/trainingLogs'
import { buildStageTypeList, extractStageListFromResponse } from '../editor/trainingStage'

/** Whom a log's poster is about, and where. */
export interface PosterMember {
  nickName?: string
  headImage?: string
  sex?: number | string
  storeName?: string
  brandLogo?: string
  trainingPlanName?: string
  courseName?: string
  sysUserName?: string
  num?: number | string
}

/** What the poster tells of the lesson. */
export interface PosterLesson extends Row {
  num?: number | string
  targetMuscle?: string
  sleepStatus?: number | string
  eatStatus?: number | string
  classAtmosphere?: number | string
  consume?: number | string
  completion?: number | string
  classStrength?: number | string
  summary?: string
  trainingImg?: string
}

export interface PosterContent {
  member: PosterMember
  lesson: PosterLesson
}

/** A share of a hundred as ten dots: how many of them are lit. */
export const litDots = (percent?: number | string) => Math.min(10, Math.max(0, Math.ceil(Number(percent ?? 0) / 10)))

/** Each stage in which something was done, with what was done there. */
export const doneStages = (log: TrainingLog) => {
  const { trainingInfo = {} } = log
  const stages = extractStageListFromResponse({ info: log }, trainingInfo)
  return buildStageTypeList(stages, trainingInfo.movementsList ?? trainingInfo.movementList)
    .filter(({ list }) => list.length)
    .map(({ type, name, list }) => ({
      type,
      name,
      movements: list.map(({ movementsName = '', positionId, positionName = '', groupList }) => ({
        title: positionId ? `${movementsName} - ${positionName}` : movementsName,
        groupList,
      })),
    }))
}
