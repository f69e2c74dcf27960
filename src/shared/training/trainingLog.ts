import type { ScheduledClass } from '@/api/schedule'
import { ask } from '@/platform/overlays'
import { open } from '@/platform/pages'
import { stored } from '@/platform/storage'

/** The flag comes as 1, "1" or true. */
export const isSummaryDone = ({ logIsEnd }: ScheduledClass) => Boolean(Number(logIsEnd))

/** `typeId` 1 is a private class, 2 a group class. */
export const openBooking = ({ memberCourseId, sysUserId, appointmentId, startTime }: ScheduledClass, typeId: number) =>
  open('/pages/home/appoint/appointDetail', { typeId, id: memberCourseId, sysUserId, appointmentId, startTime })

/** From a private class to its summary, its log or, where its course keeps no logs, the booking. */
export async function toEditLog(lesson: ScheduledClass) {
  if (lesson.courseModel != 1) return openBooking(lesson, 1)

  const { appointmentId, memberCourseId: mCourseId, logId, num, signStatus, usedIsEndNum, courseName } = lesson
  const isOthers = lesson.sysUserId != stored('userId')
  const summary = { isSummary: true, appointmentId, mCourseId }
  if (isSummaryDone(lesson)) {
    const log = logId ? { logId, num } : {}
    return open('/pages/home/trainingPlan/logEditSummary', { ...summary, isEnd: 1, ...log, isManage: isOthers })
  }
  if (logId) {
    const editing = { isEnd: 0, editSummary: true, logId, num, signStatus, usedIsEndNum, isManage: isOthers }
    return open('/pages/home/trainingPlan/logEditSummary', { ...summary, ...editing })
  }

  const course = { mCourseId, countLog: lesson.totalNum, numList: lesson.usedNum }
  if (usedIsEndNum) {
    const booked = lesson.studentInfoVos?.[0]
    return open('/pages/home/trainingPlan/logEdit', {
      memberInfo: JSON.stringify({
        faceUrl: booked?.studentFace,
        headImage: booked?.studentImg,
        nickName: booked?.studentName,
        mobile: booked?.mobile,
        courseName,
        sysUserName: lesson.coachName,
      }),
      ...course,
      useNumList: usedIsEndNum,
      bandAppointmentId: appointmentId,
      fromIndex: 'fromIndex',
      cantEdit: isOthers,
    })
  }
  if (!(await ask({ text: '暂无可用日志，是否前往填写', yes: '是', no: '否' }))) return undefined
  return open('/pages/home/trainingPlan/logEdit', {
    memberInfo: JSON.stringify({
      faceUrl: lesson.faceUrl,
      headImage: lesson.headImage,
      nickName: lesson.memberName,
      mobile: lesson.mobile,
      courseName,
      sysUserName: (lesson.shareList ?? []).map(({ name }) => name).join('、'),
    }),
    ...course,
    bandLog: true,
    appointmentId,
  })
}
