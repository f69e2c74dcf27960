import type { LoggedLesson } from '@/api/trainingLogs'
import { open, pageInFront } from '@/platform/pages'
import { store } from '@/platform/storage'
import { type LogOpening, logQuery } from '@/shared/training/logQuery'
import { draftOf } from './courseLogs'

/**
 * Asks whether the editor should go on with the draft for the lesson's course. Returns this choice as a part of the
 * editor's query, or undefined if the person stays on the page.
 */
async function askForKept({ logId, mCourseId }: LoggedLesson) {
  // a draft never belongs to a log that has been written
  const kept = logId ? {} : draftOf(mCourseId)
  if (!('getStorageData' in kept)) return kept
  const text = '存在未提交的训练日志 是否前往填写'
  const goesOn = await pageInFront().ask({ text, no: '放弃所填内容', yes: '去填写' })
  if (goesOn === false) store(`log-draft-${mCourseId}`, undefined)
  return goesOn === undefined ? undefined : goesOn ? kept : {}
}

/** The query of the log's editor for a lesson. */
function openingFor(lesson: LoggedLesson) {
  const { faceUrl, headImage, memberName: nickName, mobile, courseName, fullName: sysUserName } = lesson
  const { appointTime, startTime, appointId: appointmentId, mCourseId, logId, num, isEnd } = lesson
  const memberInfo = { faceUrl, headImage, nickName, mobile, courseName, sysUserName, appointTime, startTime }
  const told = { memberInfo, appointmentId, mCourseId }
  return logId ? { ...told, logId, num, isEnd: isEnd || 0 } : { ...told, bandLog: true as const }
}

/** Opens the editor with a lesson's log, after a question where there is a draft. */
export async function openLog(
  lesson: LoggedLesson,
  more: Pick<LogOpening, 'isSummary' | 'templateId' | 'templateName'>,
) {
  const kept = await askForKept(lesson)
  if (kept) void open('/pages/home/trainingPlan/logEdit', logQuery({ ...openingFor(lesson), ...more, ...kept }))
}
