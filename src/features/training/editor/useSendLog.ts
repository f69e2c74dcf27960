import type { ApiResponse } from '@/api/request'
import type { Id } from '@/api/session'
import { addTrainingLogNo, type TrainingLog, updateTrainingLogNo } from '@/api/trainingLogs'
import type { Row } from '@/api/types'
import { useOnce } from '@/shared/composables/useOnce'
import { isWritten } from '@/shared/training/trainingLog'

interface SentLog extends Row {
  /** None for a new log. */
  id?: Id
  mCourseId: Id
  num: Id
  isEnd: 0 | 1
}

/** Sends a lesson's log, which is there once and closed once when answers are lost, and gives its id. */
export function useSendLog(logOf: (num: number) => Promise<ApiResponse<TrainingLog>>) {
  const once = useOnce()

  return async function send({ id, ...log }: SentLog, wasClosed: boolean) {
    const logNow = async () => (await logOf(Number(log.num))).info?.trainingInfo as { id?: Id; isEnd?: Id } | undefined
    const update = (id: Id): Promise<ApiResponse<unknown>> => updateTrainingLogNo({ ...log, id })
    const { info } = await once({
      content: { ...log, id },
      known: async () => (id ? undefined : (await logNow())?.id),
      send: () => (id ? update(id) : addTrainingLogNo(log)),
      async find(known) {
        const now = await logNow()
        const isDone = id ? log.isEnd && !wasClosed && isWritten(now?.isEnd) : now?.id !== known
        return isDone ? { info: now?.id } : undefined
      },
      // one that was made for another lesson goes to the lesson chosen since
      change: ({ info }) => update((id ?? info)!),
    })
    // not every answer tells a new log's id
    return id ?? ((info || (await logNow())?.id) as Id | undefined)
  }
}
