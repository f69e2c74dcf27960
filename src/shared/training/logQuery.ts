import type { BookedLesson } from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import type { Routes } from '@/platform/pages'
import { parseJsonSafely } from '../lib/readJson'

// The editor of training logs is opened from many places. Its query is written and read here.

/** What each of these places may say. */
interface Told {
  mCourseId: Id
  /** The member, with the course and the times of the lesson. */
  memberInfo: Partial<BookedLesson>
  /** The number of lessons, and those with a log, joined by commas. Without these the editor asks the back end. */
  countLog?: number
  numList?: string
  /** The lesson's number within the course. */
  num?: Id
  appointmentId?: Id
  /** Set for a lesson that has begun. */
  isSummary?: true
  /** Whether the lesson's summary has been written. */
  isEnd?: Id
  /** The log is another coach's, and can only be read. */
  cantEdit?: boolean
  /** The template for a new log. */
  templateId?: Id
  templateName?: string
  /** A new log goes on with the stored draft. */
  getStorageData?: true
  /** Set where no template can be chosen. */
  fromIndex?: 'fromIndex'
}
/** Of the three keys `logId`, `bandAppointmentId` and `bandLog`, an opening has at most one. */
type Way<Own> = Told & Own & Partial<Record<Exclude<'logId' | 'bandAppointmentId' | 'bandLog', keyof Own>, undefined>>

export type LogOpening =
  /** Opens an existing log. */
  | Way<{ logId: Id }>
  /** Ties an existing log without a booking to this one. `useNumList` are the lessons to choose from. */
  | Way<{ bandAppointmentId: Id; useNumList: Id }>
  /** Adds a log, and then ties it to its booking. */
  | Way<{ bandLog: true; appointmentId: Id }>
  /** Adds a log for any lesson that has none. */
  | Way<unknown>

export const logQuery = ({ memberInfo, ...told }: LogOpening) => ({ memberInfo: JSON.stringify(memberInfo), ...told })

export const memberIn = (text?: string) => (parseJsonSafely(text) ?? {}) as Partial<BookedLesson>

/** Reads the editor's query. Old addresses may lack any part of it. */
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
