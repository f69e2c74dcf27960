import type { BookedLesson } from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import type { Routes } from '@/platform/pages'
import { parseJsonSafely } from '../lib/readJson'

// The editor of training logs is opened from many places. What they tell it is written into its address here, and read
// from it here.

/** What all of them may tell. */
interface Told {
  mCourseId: Id
  /** Whom the lesson is for. */
  memberInfo: Partial<BookedLesson>
  /** How many lessons the course has, and those with a log, joined by commas; the editor asks where nobody tells. */
  countLog?: number
  numList?: string
  /** Which lesson of the course the log is for. */
  num?: Id
  appointmentId?: Id
  /** The lesson has begun. */
  isSummary?: true
  /** Its summary has been written. */
  isEnd?: Id
  /** It is another coach's. */
  cantEdit?: boolean
  /** A new log begins with it. */
  templateId?: Id
  templateName?: string
  /** A new log goes on with what was left half written. */
  getStorageData?: true
  /** No template can be chosen. */
  fromIndex?: 'fromIndex'
}
/** Each way has one of these keys or none, and none has that of another. */
type Way<Own> = Told & Own & Partial<Record<Exclude<'logId' | 'bandAppointmentId' | 'bandLog', keyof Own>, undefined>>

export type LogOpening =
  /** The log stands. */
  | Way<{ logId: Id }>
  /** A booking takes a log that belongs to none yet, of one of the lessons `useNumList`. */
  | Way<{ bandAppointmentId: Id; useNumList: Id }>
  /** A new log is tied to its booking as soon as it has been added. */
  | Way<{ bandLog: true; appointmentId: Id }>
  /** A new log for any lesson that has none. */
  | Way<unknown>

export const logQuery = ({ memberInfo, ...told }: LogOpening) => ({ memberInfo: JSON.stringify(memberInfo), ...told })

export const memberIn = (text?: string) => (parseJsonSafely(text) ?? {}) as Partial<BookedLesson>

/** Old addresses may lack any of it. */
export function readLogQuery(query: Partial<Routes['/pages/home/trainingPlan/logEdit']>): LogOpening {
  const { logId, bandAppointmentId, appointmentId, countLog } = query
  const told: Told = {
    mCourseId: query.mCourseId ?? '',
    memberInfo: memberIn(query.memberInfo),
    countLog: countLog === undefined ? undefined : Number(countLog) || 0,
    numList: query.numList,
    num: query.num,
    appointmentId,
    isSummary: query.isSummary ? true : undefined,
    isEnd: query.isEnd,
    cantEdit: query.cantEdit === 'true',
    templateId: query.templateId,
    templateName: query.templateName,
    getStorageData: query.getStorageData ? true : undefined,
    fromIndex: query.fromIndex === 'fromIndex' ? 'fromIndex' : undefined,
  }
  if (logId) return { ...told, logId }
  if (bandAppointmentId) return { ...told, bandAppointmentId, useNumList: query.useNumList ?? '' }
  return query.bandLog === 'true' && appointmentId ? { ...told, bandLog: true, appointmentId } : told
}
