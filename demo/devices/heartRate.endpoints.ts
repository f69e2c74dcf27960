/*
 * Lists the store's heart-rate hubs and activities, and creates, starts and ends activities. Calls
 * about one activity first fetch it with activityOf, which refuses an unknown id. The order of
 * states is kept by startActivity and endActivity, which allow only 0 to 1 and 1 to 2.
 */
import type * as api from '@/api/heartRate'
import type { Endpoints } from '../club'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { codePicture } from '../shared/codePicture'
import { activityOf, addActivity, endActivity, startActivity } from './heartRate'

const MINUTE = 60_000

export const behindLogin: Endpoints = (side, club) => {
  const path = '/member/MemberController'
  const hubsIn = (storeId: number) => club.heartRate.hubs.filter((hub) => hub.storeId === storeId)

  side.post(`${path}/hubList`, async (c) => {
    const { page, limit } = await needs<typeof api.hubList>(c, 'page', 'limit')
    const rows = hubsIn(c.var.login.storeId).map(({ id, boxSn }) => ({ id, boxSn }))
    return ok<typeof api.hubList>(paged(rows, page, limit))
  })
  side.post(`${path}/hActivityList`, async (c) => {
    const { page, limit } = await needs<typeof api.hActivityList>(c, 'page', 'limit')
    const { storeId } = c.var.login
    const hubs = new Map(hubsIn(storeId).map(({ id, boxSn }) => [id, boxSn]))
    const rows = club.heartRate.activities
      .filter((one) => one.storeId === storeId)
      .map(({ id, activityStatus, startTime, endTime, hubId }) => {
        // The serial number is left empty when the activity has no hub any more or its hub is not
        // among the store's.
        const hubSn = (hubId !== null && hubs.get(hubId)) || ''
        return { id, activityStatus, startTime, endTime, hubSn }
      })
    return ok<typeof api.hActivityList>(paged(rows, page, limit))
  })

  side.post(`${path}/saveHactivity`, async (c) => {
    // No field is demanded here: a missing hubId matches no hub, and addActivity refuses it with a
    // message for the user.
    addActivity(club, (await needs<typeof api.saveHactivity>(c)).hubId)
    return ok()
  })
  side.post(`${path}/operateActivity`, async (c) => {
    const { type, activityId } = await needs<typeof api.operateActivity>(c, 'type', 'activityId')
    // Number lets 1 and "1" through alike. A type other than 1 and 2 finds no function and fails
    // before the activity is looked up.
    const change = { 1: startActivity, 2: endActivity }[Number(type)] ?? wrongCall('no such type')
    change(activityOf(club, activityId))
    return ok()
  })
  side.post(`${path}/reflashMemberList`, async (c) => {
    activityOf(club, (await needs<typeof api.reflashMemberList>(c, 'activityId')).activityId)
    return ok()
  })

  /** The code changes every minute. */
  side.get(`${path}/getActivityCode/:id`, (c) => {
    const { id } = activityOf(club, c.req.param('id'))
    // With minute 29000000 and id 1014 the product ends in 029866. The padding keeps that leading
    // zero, so the code has six digits at all times.
    return ok<typeof api.getActivityCode>(
      String(((Math.floor(Date.now() / MINUTE) + id) * 7919) % 1_000_000).padStart(6, '0'),
    )
  })
  side.get(`${path}/genQrCode/:id`, (c) => {
    const { id } = activityOf(club, c.req.param('id'))
    // Holds only the activity's id, so unlike the code above it stays the same from minute to
    // minute.
    return ok<typeof api.genQrCode>(codePicture(`heart-rate:activity:${id}`, 300))
  })
}
