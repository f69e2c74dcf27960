import type { ApiResponse } from '@/api/request'
import {
  addTrainingLogNo,
  type LogAnswer,
  type SentLog,
  type TrainingLog,
  updateTrainingLogNo,
} from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { isWritten } from '@/shared/training/trainingLog'
import { encodeMovements } from './movements'
import { buildStageTypeList, extractStageListFromResponse } from './trainingStage'

const logIn = ({ info }: ApiResponse<LogAnswer>) => info?.trainingInfo

const fields = [
  'num',
  'appointmentId',
  'isEnd',
  'targetMuscle',
  'sleepStatus',
  'eatStatus',
  'consume',
  'completion',
  'classAtmosphere',
  'classStrength',
  'summary',
  'trainingImg',
] as const satisfies (keyof TrainingLog)[]

/** Whether the back end has the log exactly as it was sent. */
function isHeld(answer: ApiResponse<LogAnswer>, log: SentLog) {
  const now = logIn(answer)
  if (!now) return false
  const stages = buildStageTypeList(extractStageListFromResponse(answer, now), now.movementsList ?? now.movementList)
  const held = [stages.map(({ type, name }) => ({ type, name })), encodeMovements(stages)]
  return (
    fields.every((field) => isSame(now[field] ?? '', log[field] ?? '')) &&
    JSON.stringify(held) === JSON.stringify([log.stageList, log.movementList])
  )
}

/** Sends a lesson's log and returns its id. After a lost answer, a log is neither added nor closed a second time. */
export function useSendLog(logOf: (num: number) => Promise<ApiResponse<LogAnswer>>) {
  const once = useOnce()

  return async function send({ id, ...log }: SentLog, wasClosed: boolean) {
    const { mCourseId, num } = log
    const logNow = async () => logIn(await logOf(Number(num)))
    const update = (id: Id): Promise<ApiResponse<unknown>> => updateTrainingLogNo({ ...log, id })
    const { info } = await once({
      deed: ['log', ...(id ? [id] : [mCourseId, num])],
      content: log,
      mark: async () => ({ num: Number(num), before: id ? undefined : (await logNow())?.id }),
      send: () => (id ? update(id) : addTrainingLogNo(log)),
      async find({ num, before }) {
        const answer = await logOf(num)
        const now = logIn(answer)
        const isClosed = log.isEnd && !wasClosed && isWritten(now?.isEnd)
        const isDone = id ? isClosed || isHeld(answer, log) : !isSame(now?.id, before)
        return now && isDone ? { info: now.id } : undefined
      },
      // an earlier try has added the log for another lesson: it moves to the one that is chosen now
      change: ({ info }) => update((id ?? info)!),
    })
    // some answers do not hold the id of a new log
    return id ?? ((info || (await logNow())?.id) as Id | undefined)
  }
}
