import type { CourseLog } from '@/api/trainingLogs'
import type { Enrolment } from '@/api/trainingPlans'
import type { Id } from '@/api/types'
import { stored } from '@/platform/storage'
import { totalOf } from './enrolments'

/** For the editor's query: makes it go on with the draft of this course, if there is one. */
export const draftOf = (mCourseId: Id) =>
  Object.keys(stored(`log-draft-${mCourseId}`) ?? {}).length ? { getStorageData: true as const } : {}

/** The editor's query for a new log and for the existing logs of a course. */
export function courseLogs(enrolment: Enrolment, logs: CourseLog[]) {
  const { mCourseId, faceUrl, headImage, memberName: nickName, mobile, courseName } = enrolment
  const member = { faceUrl, headImage, nickName, mobile, courseName }
  const countLog = totalOf(enrolment)
  const numbers = logs.map(({ num }) => Number(num) || 0)

  return {
    next: (sysUserName?: string) => ({
      mCourseId,
      memberInfo: { ...member, sysUserName },
      countLog,
      numList: numbers.join(','),
    }),
    /** A log without a lesson number takes the first free one. */
    existing({ logId, num, isEnd, appointId, coachfullName: sysUserName, appointTime, startTime }: CourseLog) {
      const used = numbers.filter(Boolean)
      const free = Array.from({ length: countLog }, (_, n) => n + 1).find((one) => !used.includes(one))
      return {
        mCourseId,
        memberInfo: { ...member, sysUserName, appointTime, startTime },
        countLog,
        numList: used.join(','),
        logId,
        num: Number(num) || free || 0,
        isEnd,
        appointmentId: appointId || undefined,
      }
    },
  }
}
