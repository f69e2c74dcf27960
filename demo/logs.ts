import type { Club } from './club'
import { nextId } from './rows'

/** What a coach wrote of one lesson of a course, also before it was taken. */
export interface TrainingLog {
  id: number
  /** The course that the member holds. */
  memberCourseId: number
  /** Which of its lessons, counted from 1. */
  num: number
  /** The booking that it belongs to, once there is one. */
  appointmentId?: number
  /** The summary after the lesson stands too. */
  isEnd: 0 | 1
}

/** Takes the place of the one with the same id. */
export function keepLog({ logs }: Club, { id = nextId(logs), ...told }: Omit<TrainingLog, 'id'> & { id?: number }) {
  const log = { ...told, id }
  const place = logs.findIndex((one) => one.id === id)
  logs.splice(place < 0 ? logs.length : place, 1, log)
  return log
}
