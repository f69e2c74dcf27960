import type { LoggedLesson } from '@/api/trainingLogs'
import { pageInFront } from '@/platform/pages'
import { store } from '@/platform/storage'
import { draftOf } from './courseLogs'

/**
 * Whether the editor goes on with what was left half written for the lesson's course, as a part of its query. Undefined
 * when the person stays.
 */
export async function askForKept({ logId, mCourseId }: LoggedLesson) {
  // it is no part of a log that has been written
  const kept = logId ? {} : draftOf(mCourseId)
  if (!('getStorageData' in kept)) return kept
  const text = '存在未提交的训练日志 是否前往填写'
  const goesOn = await pageInFront().ask({ text, no: '放弃所填内容', yes: '去填写' })
  if (goesOn === false) store(`log-draft-${mCourseId}`, undefined)
  return goesOn === undefined ? undefined : goesOn ? kept : {}
}
