import type { LoggedLesson } from '@/api/trainingLogs'
import { pageInFront } from '@/platform/pages'
import { store } from '@/platform/storage'
import { draftOf } from './courseLogs'

/**
 * Asks whether the editor should go on with the draft for the lesson's course. Returns this choice as a part of the
 * editor's query, or undefined if the person stays on the page.
 */
export async function askForKept({ logId, mCourseId }: LoggedLesson) {
  // a draft never belongs to a log that has been written
  const kept = logId ? {} : draftOf(mCourseId)
  if (!('getStorageData' in kept)) return kept
  const text = '存在未提交的训练日志 是否前往填写'
  const goesOn = await pageInFront().ask({ text, no: '放弃所填内容', yes: '去填写' })
  if (goesOn === false) store(`log-draft-${mCourseId}`, undefined)
  return goesOn === undefined ? undefined : goesOn ? kept : {}
}
