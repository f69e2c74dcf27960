/*
 * Lets staff sign classes of kinds 2 and 3 with a photo, and tells the app beforehand whether that
 * is possible. Each request looks its class up by id and kind. Both signing requests then end in
 * the same checks, while a photo for kind 3 can also be stored ahead of signing.
 */
import type * as api from '@/api/signIns'
import type { Context } from 'hono'
import { type Login, maySign } from '../account/login'
import type { Endpoints } from '../club'
import { needs, needsQuery, ok, refuse, wrongCall } from '../shared/answers'
import { staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import { type Class, isTaken, signClass } from './classes'
import { coachIsSigned } from './classRows'

/** Signing classes by the coach's photo, which somebody else confirms. */
export const behindLogin: Endpoints = (side, club) => {
  // Ids are compared as text, so a number and its digits in a query both match. An id that belongs
  // to another kind is refused.
  const find = (id: unknown, kind: Class['kind']) =>
    club.classes.find((one) => one.kind === kind && String(one.id) === String(id)) ?? refuse('课程不存在或已取消')

  // All three checks come before the first change, so a refused request leaves the class as it
  // was. The photo is set before `signClass` gets the class.
  function confirm(c: Context<{ Variables: { login: Login } }>, lesson: Class, url: unknown) {
    if (!maySign(c.var.login, lesson)) refuse('请联系门店开通签到权限')
    if (isTaken(lesson.signStatus)) refuse('课程已完成签到')
    if (typeof url !== 'string' || !url) refuse('请先上传会员上课照片')
    lesson.signedUrl = url
    signClass(club, lesson)
    return ok()
  }

  side.get('/staff/appointmentInfoController/groupClassPlanInfoStatus', (c) => {
    const lesson = find(needsQuery<typeof api.groupClassPlanInfoStatus>(c, 'groupClassPlanId').groupClassPlanId, 2)
    return ok<typeof api.groupClassPlanInfoStatus>({
      groupCourseName: lesson.name,
      sysUserName: staffName(club, lesson.sysUserId),
      startTime: lesson.startTime,
      storeName: storeName(club, lesson.storeId),
      isSign: isTaken(lesson.signStatus),
    })
  })
  side.post('/staff/appointmentInfoController/doSigningVerification', async (c) => {
    // Only the id is named as needed here; a missing photo is left to `confirm`, which answers
    // with its own message.
    const { url, groupClassId } = await needs<typeof api.teamCourseSign>(c, 'groupClassId')
    return confirm(c, find(groupClassId, 2), url)
  })

  side.post('/grouping/groupingInfo/signGroupingAddUrl', async (c) => {
    const { signedUrl, groupingPlanId } = await needs<typeof api.signGroupingAddUrl>(c, 'signedUrl', 'groupingPlanId')
    if (typeof signedUrl !== 'string') wrongCall('signedUrl is no address')
    // Stores the photo alone: the state of the class stays, and signing remains a separate
    // request.
    find(groupingPlanId, 3).signedUrl = signedUrl
    return ok()
  })
  side.post('/grouping/groupingInfo/isSignMemberGrouping', async (c) => {
    const lesson = find((await needs<typeof api.isSignMemberGrouping>(c, 'groupingPlanId')).groupingPlanId, 3)
    return ok<typeof api.isSignMemberGrouping>({
      isAuthority: maySign(c.var.login, lesson),
      coachIsSigned: coachIsSigned(lesson),
    })
  })
  side.post('/grouping/groupingInfo/signGrouping', async (c) => {
    const { url, groupingPlanId } = await needs<typeof api.signGrouping>(c, 'groupingPlanId')
    return confirm(c, find(groupingPlanId, 3), url)
  })
}
