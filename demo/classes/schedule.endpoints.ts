/*
 * Answers which days of a range have classes, and which classes fall on one day, for the store of
 * whoever is logged in. Both requests pick their classes by store and kind first and then compare
 * times as text, which is why the form of the dates is checked beforehand.
 */
import type * as api from '@/api/schedule'
import type { Endpoints } from '../club'
import { needsQuery, ok, paged, wrongCall } from '../shared/answers'
import { daysBetween } from '../shared/days'
import { groupClass, scheduledClass } from './classRows'

const DAY = /^\d{4}-\d\d-\d\d$/

export const behindLogin: Endpoints = (side, club) => {
  function classesIn(storeId: number, kind: unknown) {
    if (!['1', '2', '3'].includes(String(kind))) wrongCall(`no kind of class: ${String(kind)}`)
    return club.classes.filter((one) => one.storeId === storeId && one.kind === Number(kind))
  }

  side.get('/staff/appointmentInfoController/scheduleList', (c) => {
    const { startTime, endTime, courseType } = needsQuery<typeof api.scheduleList>(
      c,
      'startTime',
      'endTime',
      'courseType',
    )
    if (![startTime, endTime].every((day) => DAY.test(day))) wrongCall('startTime and endTime are days')
    // The first ten characters of a start are its day, so each day of the range needs just one
    // lookup.
    const busy = new Set(classesIn(c.var.login.storeId, courseType).map((one) => one.startTime.slice(0, 10)))
    return ok<typeof api.scheduleList>({
      result: daysBetween(startTime, endTime).map((time) => ({ time, status: busy.has(time) })),
    })
  })

  side.get('/staff/appointmentInfoController/indexList/:page/:limit', (c) => {
    const { startTime, endTime, courseTypes } = needsQuery<typeof api.homeCourseList>(
      c,
      'startTime',
      'endTime',
      'courseTypes',
    )
    if (!startTime.endsWith(' 00:00:00') || !endTime.endsWith(' 23:59:59')) wrongCall('a day runs from 0 to 24 hours')
    // Both ends are included. Text order equals time order because year, month, day and hour stand
    // in that order with fixed widths.
    const found = classesIn(c.var.login.storeId, courseTypes).filter(
      (one) => one.startTime >= startTime && one.startTime <= endTime,
    )
    const { list } = paged(found, c.req.param('page'), c.req.param('limit'))
    // Kind 3 has its own field and row shape; kinds 1 and 2 share the other.
    return ok<typeof api.homeCourseList>(
      courseTypes === '3'
        ? { groupingPlanList: list.map((one) => groupClass(club, one)) }
        : { indexAppointmentListVos: list.map((one) => scheduledClass(club, one)) },
    )
  })
}
