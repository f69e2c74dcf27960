/*
 * Answers two staff analysis requests: a ranking of a store's salespeople or coaches by the money
 * they brought in, and detailed figures for one position. Both routes turn the request into a
 * common query with askedOf, pass the store to checkStore, and hand trendOf a function of a time
 * span; what comes back is split into the value and the trend fields beside it. In the second
 * route the conversion and repurchase figures are worked out for either position, then coaches get
 * lesson figures and any other position gets card figures.
 */
import type * as api from '@/api/analysis'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { isValid } from '../members/holdings'
import { membersByKind } from '../members/memberLists'
import { sumOf } from '../reports/performance'
import { yuan } from '../sales/orders'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { staffIn } from '../shared/people'
import { COACH, SALES } from '../shared/staff'
import { askedOf, paidIn, trendOf } from './analysis'
import { cards, courses, heldOf, lessonPortrait, membersIn, portraitOf, rateOf } from './analysisGoods'
import { soldBetween } from './soldGoods'

export const behindLogin: Endpoints = (side, club) => {
  side.post('/dataAnalysis/performanceAnalysis/sysUserPerformance', async (c) => {
    const asked = await askedOf(c, club, c.var.login)
    const sent = await needs<typeof api.sysUserPerformance>(c, 'positionType', 'page', 'limit')
    const { positionType, page, limit, storeId } = sent
    checkStore(c.var.login, storeId)
    if (positionType !== SALES && positionType !== COACH) wrongCall('no such positionType')
    const rows = staffIn(club, Number(storeId), [positionType]).map(({ id, fullName, nickName, dept }) => {
      // The copy narrows the query to one person, so that paidIn is asked about this row's person
      // alone while asked stays as it is for the next row.
      const own = { ...asked, sysUserIds: [id] }
      const { value, ...trend } = trendOf(asked, (span) => sumOf(paidIn(club, own, span)))
      const sysUser = { id, fullName, nickName }
      return { sysUser, sysUserId: id, departmentName: dept, payPrice: yuan(value), ...trend }
    })
    return ok<typeof api.sysUserPerformance>(null, {
      page: paged(
        rows.sort((a, b) => b.payPrice - a.payPrice),
        page,
        limit,
      ),
    })
  })

  side.post('/dataAnalysis/sysUserAnalysis/sysUserAnalysisDetails', async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'saleId', 'sysUserId')
    const { positionType, storeId } = await needs<typeof api.sysUserAnalysisDetails>(c, 'positionType')
    checkStore(c.var.login, storeId)
    const isCoach = positionType === COACH
    const members = membersIn(club, asked, isCoach ? 'fcoachId' : 'fsaleId')
    const kind = membersByKind(club, members, positionType)
    const { first, again } = portraitOf(club, asked, members, isCoach ? courses : cards)
    // Counts what was sold of one sort, once for each span that trendOf asks about. A line is
    // timed when its holding has no total, and so is a line for which no holding is found.
    const sold = (isTimed: boolean, count: (all: ReturnType<typeof soldBetween>) => number) => {
      const { value, ...trend } = trendOf(asked, (span) =>
        count(soldBetween(club, { ...asked, span }, positionType).filter((one) => one.isTimed === isTimed)),
      )
      return { count: value, ...trend }
    }

    if (!isCoach) {
      const { value, ...trend } = trendOf(asked, (span) => soldBetween(club, { ...asked, span }, SALES).length)
      return ok<typeof api.sysUserAnalysisDetails>({
        memberAttendance: rateOf(
          asked,
          ({ startTime, endTime }) =>
            members.filter(({ visits }) => visits.some(({ time }) => time >= startTime && time <= endTime)).length,
          ({ endTime }) => members.filter(({ registDate }) => registDate <= endTime).length,
        ),
        memberTransform: first,
        memberRepurchase: again,
        numberOfCardsSold: { count: value, ...trend },
        memberLatent: { count: kind(2).length },
        memberNum: { count: kind(13).length },
        expiredMembers: { count: kind(8).length },
      })
    }

    const { lessons, missed } = lessonPortrait(club, asked)
    // A span from 00:00:00 to 23:59:59 is a second short of whole days, so it is rounded up: from
    // the 1st to the end of the 7th is 6.99999 days and counts as 7.
    const days = ({ startTime, endTime }: { startTime: string; endTime: string }) =>
      Math.ceil((Date.parse(endTime) - Date.parse(startTime)) / 86_400_000)
    // One decimal is kept: 45 lessons in 7 days are 6.43 a day and become 6.4.
    const { value, ...trend } = trendOf(asked, (span) => Math.round((lessons(span) / days(span)) * 10) / 10)
    const held = heldOf(club, members, courses).filter(isValid)
    // Timed courses have no lessons to count down, so a missing left adds 0 to the sum.
    const left = (all: typeof held) => all.reduce((sum, one) => sum + (one.left ?? 0), 0)
    return ok<typeof api.sysUserAnalysisDetails>({
      experiencePrivateConversion: first,
      memberCourseRepurchase: again,
      memberCourseAppointmentRepurchase: missed,
      averageDailyClassConsumption: { count: value, ...trend },
      coursesNumber: sold(true, (all) => all.length),
      coursesRemainingLessons: { count: held.filter(({ total }) => total === undefined).length, qoq: null, yoy: null },
      numberSections: sold(false, (all) => all.reduce((sum, { held }) => sum + (held?.total ?? 0), 0)),
      numberSectionsRemaining: { count: left(held) },
      memberNum: { count: kind(16).length },
      expiredMembers: { count: kind(12).length },
    })
  })
}
