import { isTaken } from '../classes/classes'
import type { Club } from '../club'
import { dayText, now } from '../shared/days'
import type { TrainingLog } from './trainingLogs'

const FIRST_LOG = 900_001

/** Last week's lessons at some hours have no summary yet, and at others their logs have no booking. */
const unfinished = /08:00|11:00|17:00|19:45/
const isUntied = /09:00|12:15/

/** A log for each lesson that was taken, and for those of the next week, except today's at half past two. */
export function pastLogs({ classes }: Club): TrainingLog[] {
  const logs: TrainingLog[] = []
  const written = new Map<number, number>()
  const unprepared = new Set<number>()
  const [lately, soon] = [dayText(-7), dayText(7)]
  const writtenAhead = now()
  for (const { kind, startTime, bookings } of classes) {
    if (kind !== 1) continue
    const isLate = startTime > lately
    for (const { id: appointmentId, holdingId = 0, signStatus } of bookings) {
      if (!signStatus && startTime.includes('14:30')) unprepared.add(holdingId)
      const isAhead = !signStatus && startTime < soon && !unprepared.has(holdingId)
      if (!isTaken(signStatus) && !isAhead) continue
      const num = (written.get(holdingId) ?? 0) + 1
      written.set(holdingId, num)
      const isTied = !isAhead && !(isLate && isUntied.test(startTime))
      logs.push({
        id: FIRST_LOG + logs.length,
        memberCourseId: holdingId,
        num,
        ...(isTied && { appointmentId }),
        isEnd: isTied && !(isLate && unfinished.test(startTime)) ? 1 : 0,
        createTime: isAhead ? writtenAhead : startTime,
      })
    }
  }
  const untied = logs.find(({ appointmentId }) => !appointmentId)
  // another log of this course, which has no lesson number yet
  if (untied) logs.push({ ...untied, id: FIRST_LOG + logs.length, num: 0 })
  return logs
}
