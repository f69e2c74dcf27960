/*
 * Shows and changes the working hours of coaches, which are kept as single hours in
 * `club.workHours`. Reading goes through `hoursOn`, whose time order lets neighbouring hours be
 * joined into spans for display. Deleting and adding work on the single hours again, so a span
 * shown to the user is never stored as such.
 */
import type * as api from '@/api/workPlans'
import type { Club, Endpoints } from '../club'
import { needs, needsQuery, ok, paged, wrongCall } from '../shared/answers'
import { daysBetween } from '../shared/days'
import { hoursOn, planHours, spans, visitingCoaches } from './workPlans'

/**
 * Visiting coaches are not taken from the staff list, so both lists are searched; otherwise their
 * hours would have no name to show.
 */
const coachOf = ({ staff }: Club, sysUserId: number) =>
  [...staff, ...visitingCoaches].find(({ id }) => id === sysUserId) ?? wrongCall(`no coach ${sysUserId}`)

export const behindLogin: Endpoints = (side, club) => {
  side.get('/staff/StaffController/sysUserWorkPlanList/:page/:limit', (c) => {
    const { targetDay } = needsQuery<typeof api.workPlanList>(c, 'targetDay')
    const hours = hoursOn(club, c.var.login.storeId, targetDay)
    // Pages are cut from the coaches, not from the hours, so one coach's hours never spread over
    // two pages.
    const coaches = [...new Set(hours.map(({ sysUserId }) => sysUserId))].sort()
    const { page, limit } = c.req.param()
    const records = paged(coaches, page, limit).list.map((sysUserId): api.CoachWorkPlan => {
      const { fullName, headImg } = coachOf(club, sysUserId)
      // Filtering keeps the order of the times, which `spans` relies on to join hours.
      const own = hours.filter((hour) => hour.sysUserId === sysUserId)
      // Each hour is one row, so the count is the working time. Hours from 9, 10 and 14 o'clock
      // give 3 and the spans "09:00-11:00" and "14:00-15:00".
      return {
        sysUserId,
        sysUserName: fullName,
        sysUserHeadImg: headImg,
        workHour: own.length,
        times: spans(own).map((span) => span.map((time) => time.slice(11, 16)).join('-')),
        workPlanIds: own.map(({ id }) => id),
      }
    })
    return ok<typeof api.workPlanList>({ records })
  })

  // Gives one status for each day of the range, in order and without the date. Without
  // `sysUserId`, an hour of any coach in the store marks the day.
  async function marked(c: Parameters<typeof needs>[0], storeId: number, sysUserId?: number) {
    const { startTime, endTime } = needsQuery<typeof api.sysUserWorkPlanHead>(c, 'startTime', 'endTime')
    const result = daysBetween(startTime, endTime).map((day) => ({
      status: hoursOn(club, storeId, day, sysUserId).length ? 1 : 0,
    }))
    return ok<typeof api.sysUserWorkPlanHead>({ result })
  }
  side.get('/staff/StaffController/sysUserWorkPlanHead', (c) => marked(c, c.var.login.storeId))
  side.get('/staff/StaffController/oneSysUserWorkPlanHead', (c) => {
    const { sysUserId } = needsQuery<typeof api.oneSysUserWorkPlanHead>(c, 'sysUserId')
    return marked(c, c.var.login.storeId, Number(sysUserId))
  })

  side.get('/staff/StaffController/sysUserWorkPlanInfo', (c) => {
    const { targetDay, sysUserId } = needsQuery<typeof api.sysUserWorkPlanInfo>(c, 'targetDay', 'sysUserId')
    const { fullName, headImg } = coachOf(club, Number(sysUserId))
    const hours = hoursOn(club, c.var.login.storeId, targetDay, Number(sysUserId))
    // Spans keep their full dates here and are joined by "~", unlike the short times in the list.
    return ok<typeof api.sysUserWorkPlanInfo>({
      username: fullName,
      avatarPath: headImg,
      workHour: hours.length,
      timeSlot: spans(hours).map((span) => span.join('~')),
      workTime: hours.map(({ startTime }) => startTime),
    } satisfies api.WorkPlanDay)
  })

  side.post('/staff/StaffController/delBatchWorkPlan', async (c) => {
    const { workPlanId } = await needs<typeof api.delBatchWorkPlan>(c, 'workPlanId')
    // The array is replaced, not emptied, so it has to be read from `club` anew each time.
    club.workHours = club.workHours.filter(({ id }) => !workPlanId.includes(id))
    return ok()
  })

  side.post('/staff/StaffController/delSomeWorkPlan', async (c) => {
    const sent = await needs<typeof api.delSomeWorkPlan>(c, 'storeId', 'sysUserId', 'delDate', 'time')
    // Put together in the stored form, since the match is on equal text: "2026-03-01" and "09:00"
    // become "2026-03-01 09:00:00".
    const startTime = `${sent.delDate} ${sent.time}:00`
    club.workHours = club.workHours.filter(
      (hour) => hour.sysUserId !== Number(sent.sysUserId) || hour.startTime !== startTime,
    )
    return ok()
  })

  side.post('/staff/StaffController/addWorkPlan', async (c) => {
    const { storeId, dateList, sysUserList } = await needs<typeof api.addWorkPlan>(
      c,
      'storeId',
      'dateList',
      'sysUserList',
    )
    if (!dateList.length || !sysUserList.length) wrongCall('nothing to plan')
    for (const { planDate, SysUserWorkPlanTimeList } of dateList)
      for (const { startDay, endDay } of SysUserWorkPlanTimeList) {
        // Only full hours on the planned day pass. A start at half past would never equal the
        // hours already there.
        if (!/^\d{4}-\d\d-\d\d \d\d:00$/.test(startDay) || !startDay.startsWith(planDate))
          wrongCall(`no hour: ${startDay}`)
        // The seconds bring both ends into the stored form. The end is left out: from 09:00 to
        // 12:00 plans the hours at 9, 10 and 11.
        for (const id of sysUserList) planHours(club, Number(storeId), Number(id), `${startDay}:00`, `${endDay}:00`)
      }
    return ok()
  })
}
