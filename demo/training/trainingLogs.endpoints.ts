/*
 * Serves training logs: it lists, shows and writes them, ties them to bookings, and counts lessons
 * by whether their log is finished. A log belongs to a course through `memberCourseId` and to a
 * booked lesson through `appointmentId`, which may be missing. Both writing calls go through
 * `kept`, which holds the rules on numbers and bookings. The lists and totals start from
 * `loggedLessons` instead and look up the log of each booking.
 */
import type * as api from '@/api/trainingLogs'
import { checkStore, type Login } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { memberOf, staffName } from '../shared/people'
import { type BookedPlace, loggedLessons } from './loggedLessons'
import { bookedAt, keepLog, lessonCard, logAnswer, privateBooking } from './trainingLogs'
import { checkMovements, templateOf } from './trainingTemplates'

export const behindLogin: Endpoints = (side, club) => {
  const logOf = (id: unknown) => club.logs.find((log) => log.id === Number(id)) ?? refuse('训练日志不存在')
  const courseOf = (id: unknown) => club.holdings.find((held) => held.id === Number(id)) ?? refuse('会员课程不存在')
  const classOf = (appointmentId: unknown) => {
    const found = privateBooking(club, appointmentId)
    return found && lessonCard(club, found)
  }

  side.post('/staff/training/trainingLogList', async (c) => {
    const { memberCourseId, page, limit } = await needs<typeof api.trainingLogList>(
      c,
      'memberCourseId',
      'page',
      'limit',
    )
    const { id, coachIds = [] } = courseOf(memberCourseId)
    const rows = club.logs
      .filter((log) => log.memberCourseId === id)
      .map(({ id: logId, num, isEnd, appointmentId, createTime = '' }): api.CourseLog => {
        // A log without a booking has no lesson, so its times are empty and the first coach of the
        // course stands in.
        const { lesson, booking } = privateBooking(club, appointmentId) ?? {}
        return {
          num,
          logId,
          isEnd,
          appointId: appointmentId,
          createTime,
          startTime: lesson?.startTime ?? '',
          appointTime: lesson && booking ? bookedAt(lesson, booking) : '',
          coachfullName: staffName(club, lesson?.sysUserId ?? coachIds[0]),
        }
      })
    return ok<typeof api.trainingLogList>(paged(rows, page, limit))
  })

  side.post('/staff/training/trainingLogByNum', async (c) => {
    const { id, num } = await needs<typeof api.trainingLogByNum>(c, 'id', 'num')
    const course = courseOf(id)
    // a log without a lesson number can only be found by its id
    const log = club.logs.find((one) => one.num && one.memberCourseId === course.id && one.num === Number(num))
    // An unknown number is not refused: the answer then has no `trainingInfo`, and the caller can
    // tell that the lesson has no log yet.
    return ok<typeof api.trainingLogByNum>({
      baseInfo: classOf(log?.appointmentId) ?? {},
      ...(log && { trainingInfo: logAnswer(club, log) }),
    })
  })

  side.get('/staff/training/logDetail/:id', (c) => {
    const log = logOf(c.req.param('id'))
    return ok<typeof api.logDetail>({ baseInfo: classOf(log.appointmentId) ?? {}, trainingInfo: logAnswer(club, log) })
  })

  side.post('/staff/training/appointmentDetail/:id', (c) =>
    ok<typeof api.logDetailMember>(classOf(c.req.param('id')) ?? refuse('预约不存在')),
  )

  // Checks a sent log and stores it; without `id` it is a new one. All checks come before the
  // first change, so a refused call leaves the logs as they were.
  async function kept(sent: api.SentLog, id?: number) {
    // A course without a total takes any number from 1 up.
    const { id: memberCourseId, total = Infinity } = courseOf(sent.mCourseId)
    const num = Number(sent.num)
    // Written as a negation so that NaN fails too: 'abc' becomes NaN, which is neither below 1 nor
    // above the total.
    if (!(num >= 1 && num <= total)) wrongCall(`the course has no lesson ${sent.num}`)
    if (!Array.isArray(sent.stageList) || !Array.isArray(sent.movementList)) wrongCall('stages and movements are lists')
    checkMovements(sent.movementList, sent.stageList)
    // The log itself is left out, so that a correction may keep its own number.
    const others = club.logs.filter((log) => log.memberCourseId === memberCourseId && log.id !== id)
    if (others.some((log) => log.num === num)) refuse(`第${num}节已有训练日志`)
    const known = club.logs.find((log) => log.id === id)
    // A missing, empty or zero booking id falls back to the booking that the log already has, so
    // saving without one does not untie it.
    const appointmentId = Number(sent.appointmentId) || known?.appointmentId
    const { booking } = privateBooking(club, appointmentId) ?? {}
    // A booking that cannot be found ends here as well, since its `holdingId` is then undefined.
    if (appointmentId && booking?.holdingId !== memberCourseId) wrongCall('the booking is for another course')
    if (booking?.signStatus === 3) refuse('该预约已取消')
    const former = others.find((log) => appointmentId && log.appointmentId === appointmentId)
    // A booking can move only from an unfinished log to one that already exists. If log 4 is
    // unfinished and holds booking 70, updating log 6 with 70 takes it over, but adding a new log
    // with 70 is refused.
    if (former?.isEnd || (former && !known)) refuse('该预约已有训练日志')
    // another log has taken this booking, so the former one waits for a booking again
    delete former?.appointmentId
    return keepLog(club, { id, memberCourseId, num, appointmentId, isEnd: sent.isEnd ? 1 : 0, content: sent })
  }
  const fields = ['mCourseId', 'num', 'isEnd', 'stageList', 'movementList'] as const
  side.post('/staff/training/addTrainingLogNo', async (c) =>
    ok<typeof api.addTrainingLogNo>((await kept(await needs<typeof api.addTrainingLogNo>(c, ...fields))).id),
  )
  side.post('/staff/training/updateTrainingLogNo', async (c) => {
    const sent = await needs<typeof api.updateTrainingLogNo>(c, ...fields, 'id')
    // `logOf` refuses an unknown id first. `kept` itself would go on without a known log and pass
    // the id to `keepLog`.
    await kept(sent, logOf(sent.id).id)
    return ok()
  })

  side.post('/staff/training/bindingTrainingTemplate', async (c) => {
    const { id, trainingTemplateId } = await needs<typeof api.bindingTrainingTemplate>(c, 'id', 'trainingTemplateId')
    const { template } = templateOf(club, c.var.login.person, trainingTemplateId)
    const log = logOf(id)
    // Called for its effect, not its answer: the next line relies on `log.content` being there.
    logAnswer(club, log)
    Object.assign(log.content!, { trainingTemplateId: template.id, trainingTemplateName: template.name })
    return ok()
  })

  function lessonsOf(login: Login, sent: api.LogTotalsQuery) {
    checkStore(login, sent.storeId)
    // The end is compared with start times as text, so it has to reach the end of its day to
    // include that day's lessons.
    if (!sent.endTime.endsWith(' 23:59:59')) wrongCall('endTime has no time of day')
    return loggedLessons(club, { ...sent, hasLog: true }, login)
  }

  function count(lessons: BookedPlace[]) {
    // Holds the bookings of finished logs; an unfinished one adds 0. A lesson without a log and
    // one with an unfinished log therefore both count as not completed.
    const ended = new Set(club.logs.map(({ isEnd, appointmentId }) => isEnd && appointmentId))
    const completedCount = lessons.filter(([, { id }]) => ended.has(id)).length
    return { completedCount, completedCountNo: lessons.length - completedCount, count: lessons.length }
  }

  const asked = ['storeId', 'startTime', 'endTime', 'page', 'limit'] as const
  side.post('/staff/training/logListCount', async (c) =>
    ok<typeof api.logListCount>(count(lessonsOf(c.var.login, await needs<typeof api.logListCount>(c, ...asked)))),
  )

  side.post('/staff/training/logListSysUserCount', async (c) => {
    const lessons = lessonsOf(c.var.login, await needs<typeof api.logListSysUserCount>(c, ...asked))
    // Coaches come in the order of the staff list, and those without a lesson in the period are
    // left out.
    const coaches = club.staff.filter(({ id }) => lessons.some(([{ sysUserId }]) => sysUserId === id))
    return ok<typeof api.logListSysUserCount>(
      coaches.map(({ id, fullName, nickName, dept }) => ({
        sysUserId: id,
        fullName,
        nickName,
        dept,
        ...count(lessons.filter(([{ sysUserId }]) => sysUserId === id)),
      })),
    )
  })

  function lessonRow([lesson, booking]: BookedPlace): api.LoggedLesson {
    const { id, memberId, holdingId = 0 } = booking
    const { name, sysUserId, startTime } = lesson
    const { fullName, mobile, faceUrl, headImage } = memberOf(club, memberId)
    // The log is found by booking. Without one the row has an empty `logId` and `isEnd` 0, like a
    // log still to be finished.
    const log = club.logs.find(({ appointmentId }) => appointmentId === id)
    return {
      appointId: id,
      mCourseId: holdingId,
      logId: log?.id ?? '',
      num: log?.num,
      isEnd: log?.isEnd ?? 0,
      sysUserId,
      memberName: fullName,
      mobile,
      faceUrl,
      headImage,
      courseName: name,
      fullName: staffName(club, sysUserId),
      appointTime: bookedAt(lesson, booking),
      startTime,
    }
  }

  for (const path of ['logList', 'logListByPlanId'])
    side.post(`/staff/training/${path}`, async (c) => {
      const asked = await needs<typeof api.logList>(c, 'page', 'limit', 'keyWord')
      // Whether a lesson is finished is known only after `lessonRow` has found its log, so this
      // filter comes late, but before paging so that pages hold matches only. Asking for `isEnd` 0
      // also gives lessons without a log.
      const rows = loggedLessons(club, asked, c.var.login)
        .map(lessonRow)
        .filter(({ isEnd }) => asked.isEnd === undefined || isEnd === asked.isEnd)
      return ok<typeof api.logList>(paged(rows, asked.page, asked.limit))
    })
}
