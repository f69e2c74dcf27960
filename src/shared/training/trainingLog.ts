import type { BookedRow, ClassDetail } from '@/api/bookings'
import type { ScheduledClass } from '@/api/schedule'
import type { BookedLesson, LogOfBooking } from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import { open, pageInFront } from '@/platform/pages'
import { stored } from '@/platform/storage'
import { isSame } from '../lib/isSame'
import { logQuery } from './logQuery'

/** The flag for a written log or summary: the back end and the routes use 1 or true, also as text. */
export const isWritten = (flag: unknown) => ['1', 'true'].includes(String(flag))
export const isSummaryDone = ({ logIsEnd }: LogOfBooking) => isWritten(logIsEnd)

/** Opens a booking. `typeId` is 1 for a private class, 2 for a group class. */
export const openBooking = ({ memberCourseId, sysUserId, appointmentId, startTime }: ScheduledClass, typeId: number) =>
  open('/pages/home/appoint/appointDetail', { typeId, id: memberCourseId, sysUserId, appointmentId, startTime })

interface Lesson {
  mCourseId: Id
  coachId?: Id
  /** The lessons whose summary is still to be written. */
  summaryNumbers?: { usedIsEndNum?: string | number }
  member: Partial<BookedLesson>
}

async function openLog(row: ScheduledClass | BookedRow, { mCourseId, coachId, summaryNumbers, member }: Lesson) {
  const { appointmentId, logId, num, signStatus, usedIsEndNum } = row
  const isOthers = !isSame(coachId, stored('userId'))
  const summary = { isSummary: true, appointmentId, mCourseId }
  if (isSummaryDone(row)) {
    const log = logId ? { logId, num } : {}
    return open('/pages/home/trainingPlan/logEditSummary', { ...summary, isEnd: 1, ...log, isManage: isOthers })
  }
  if (logId) {
    const editing = { isEnd: 0, editSummary: true, logId, num, signStatus, ...summaryNumbers, isManage: isOthers }
    return open('/pages/home/trainingPlan/logEditSummary', { ...summary, ...editing })
  }

  const course = { mCourseId, countLog: row.totalNum, numList: row.usedNum }
  if (usedIsEndNum) {
    const query = logQuery({
      ...course,
      memberInfo: member,
      useNumList: usedIsEndNum,
      bandAppointmentId: appointmentId,
      fromIndex: 'fromIndex',
      cantEdit: isOthers,
    })
    return open('/pages/home/trainingPlan/logEdit', query)
  }
  if (!(await pageInFront().ask({ text: '暂无可用日志，是否前往填写', yes: '是', no: '否' }))) return undefined
  const { faceUrl, headImage, memberName: nickName, mobile, courseName } = row
  const { sysUserName } = member
  const memberInfo = { faceUrl, headImage, nickName, mobile, courseName, sysUserName }
  return open('/pages/home/trainingPlan/logEdit', logQuery({ ...course, memberInfo, bandLog: true, appointmentId }))
}

/** Opens what a private class in the schedule needs next: its summary, its log, or only the booking. */
export async function toEditLog(lesson: ScheduledClass) {
  if (!isSame(lesson.courseModel, 1)) return openBooking(lesson, 1)
  const { memberCourseId: mCourseId, sysUserId: coachId, usedIsEndNum, courseName, coachName: sysUserName } = lesson
  const {
    studentFace: faceUrl,
    studentImg: headImage,
    studentName: nickName,
    mobile,
  } = lesson.studentInfoVos?.[0] ?? {}
  const member = { faceUrl, headImage, nickName, mobile, courseName, sysUserName }
  return openLog(lesson, { mCourseId, coachId, summaryNumbers: { usedIsEndNum }, member })
}

/** The query of the log's editor for a member of a private class. */
export function toBookedLog(row: BookedRow, { coachId, courseName, courseCoach: sysUserName }: ClassDetail) {
  const { mCourseId, studentImg: headImage, studentName: nickName, studentPhone: mobile } = row
  const member = { faceUrl: row.faceUrl || row.studentFace, headImage, nickName, mobile, courseName, sysUserName }
  return openLog(row, { mCourseId, coachId, member })
}
