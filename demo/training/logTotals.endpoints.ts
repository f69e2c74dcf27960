/*
 * Answers two calls for totals of private lessons in a period, one for the whole store and one for
 * each coach. Both get their lessons from `lessonsOf`, which checks the request, and pass them to
 * `count`, which compares them with the finished logs in `club.logs`.
 */
import type { LogTotalsQuery } from '@/api/trainingLogs'
import { checkStore, type Login } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, wrongCall } from '../shared/answers'
import { type LoggedLesson, loggedLessons } from './loggedLessons'

export const behindLogin: Endpoints = (side, club) => {
  function lessonsOf(login: Login, sent: LogTotalsQuery) {
    checkStore(login, sent.storeId)
    // Times are compared as text, so an end without a time of day would sort before the lessons of
    // its last day and lose them.
    if (!sent.endTime.endsWith(' 23:59:59')) wrongCall('endTime has no time of day')
    return loggedLessons(club, { ...sent, hasLog: true }, login)
  }
  function count(lessons: LoggedLesson[]) {
    // An unfinished log adds 0 here instead of its booking, so its lesson counts as not completed.
    // Five lessons with three finished logs give 3, 2 and 5.
    const ended = new Set(club.logs.map(({ isEnd, appointmentId }) => isEnd && appointmentId))
    const completedCount = lessons.filter(([, { id }]) => ended.has(id)).length
    return { completedCount, completedCountNo: lessons.length - completedCount, count: lessons.length }
  }
  const fields = ['storeId', 'startTime', 'endTime', 'page', 'limit'] as const

  side.post('/staff/training/logListCount', async (c) =>
    ok(count(lessonsOf(c.var.login, await needs<LogTotalsQuery>(c, ...fields)))),
  )

  side.post('/staff/training/logListSysUserCount', async (c) => {
    const lessons = lessonsOf(c.var.login, await needs<LogTotalsQuery>(c, ...fields))
    const coaches = club.staff.filter(({ id }) => lessons.some(([{ sysUserId }]) => sysUserId === id))
    return ok(
      coaches.map(({ id, fullName, nickName, dept }) => ({
        sysUserId: id,
        fullName,
        nickName,
        dept,
        ...count(lessons.filter(([{ sysUserId }]) => sysUserId === id)),
      })),
    )
  })
}
