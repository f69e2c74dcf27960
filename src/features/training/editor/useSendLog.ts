import type { ApiResponse } from '@/api/request'
import {
  addTrainingLogNo,
  type LogAnswer,
  type LoggedMovement,
  type SentLog,
  type TrainingLog,
  type TrainingStage,
  updateTrainingLogNo,
} from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import { SEND_THIS_TOO, useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import type PhotoSet from '@/shared/pictures/PhotoSet.vue'
import { digest } from '@/shared/session/unreadWrites'
import { encodeMovements } from './movements'
import { buildStageTypeList, extractStageListFromResponse } from './trainingStage'

/** Photos that may still be on their way. */
export type Photos = Pick<InstanceType<typeof PhotoSet>, 'coming' | 'isTouched' | 'settled'>

const logIn = ({ info }: ApiResponse<LogAnswer>) => info?.trainingInfo

/** What a log is known by, beside its stages and movements. The template's names go with its id. */
const fields: Record<
  Exclude<
    keyof TrainingLog,
    'id' | 'mCourseId' | 'trainingTemplateName' | 'name' | 'stageList' | 'movementsList' | 'movementList'
  >,
  true
> = {
  num: true,
  appointmentId: true,
  isEnd: true,
  trainingTemplateId: true,
  targetMuscle: true,
  sleepStatus: true,
  eatStatus: true,
  consume: true,
  completion: true,
  classAtmosphere: true,
  classStrength: true,
  summary: true,
  trainingImg: true,
}

/** The same for a log as it is sent and as the back end has it then. */
const digestOf = (log: TrainingLog, stageList: TrainingStage[], movementList: LoggedMovement[]) =>
  digest([(Object.keys(fields) as (keyof typeof fields)[]).map((field) => log[field] ?? ''), stageList, movementList])

function digestIn(answer: ApiResponse<LogAnswer>, log: TrainingLog) {
  const stages = buildStageTypeList(extractStageListFromResponse(answer, log), log.movementsList ?? log.movementList)
  return digestOf(
    log,
    stages.map(({ type, name }) => ({ type, name })),
    encodeMovements(stages),
  )
}

/** Sends a lesson's log and returns its id. After a lost answer it is not added a second time. */
export function useSendLog(logOf: (num: number) => Promise<ApiResponse<LogAnswer>>) {
  const once = useOnce()
  let trainingImg: TrainingLog['trainingImg']

  return async function send({ id, ...log }: SentLog, photo?: Photos) {
    const { mCourseId, num, stageList, movementList } = log
    const logNow = async () => logIn(await logOf(Number(num)))
    const { info } = await once({
      deed: ['log', ...(id ? [id] : [mCourseId, num])],
      content: [log, photo?.coming()],
      async mark(voice) {
        const now = id && !photo ? undefined : await voice(logNow)
        trainingImg = log.trainingImg
        if (photo?.isTouched()) [trainingImg = ''] = await voice(photo.settled)
        // one may have arrived since this form was opened
        else if (photo) trainingImg ||= now?.trainingImg || ''
        const content = digestOf({ ...log, trainingImg }, stageList, movementList)
        return { num: Number(num), id, before: id ? undefined : now?.id, content }
      },
      send: (): Promise<ApiResponse<unknown>> =>
        id ? updateTrainingLogNo({ ...log, trainingImg, id }) : addTrainingLogNo({ ...log, trainingImg }),
      async find({ num, id, before, content }) {
        const answer = await logOf(num)
        const now = logIn(answer)
        const isDone = id ? isSame(now?.id, id) && digestIn(answer, now!) === content : !isSame(now?.id, before)
        return now && isDone ? { info: now.id, wasAdded: !id } : undefined
      },
      // an earlier try has added the log, maybe for another lesson: it becomes what is filled in now
      async change({ info, wasAdded }) {
        if (wasAdded) id ??= info
        return SEND_THIS_TOO
      },
    })
    // some answers do not hold the id of a new log
    return id ?? ((info || (await logNow())?.id) as Id | undefined)
  }
}
