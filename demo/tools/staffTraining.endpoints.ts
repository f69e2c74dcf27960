/*
 * Answers three staff calls: the trainings of a store within a range of days, the people who have
 * joined one of them, and a sign-in by scanned code. The first two read `club.trainings` and give
 * its rows the field names of the api types. The third goes through `signIn`, which adds to the
 * same rows, so a new sign-in shows up in the next list.
 */
import type * as api from '@/api/staffTraining'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { signIn } from './staffTraining'

/** Trainings for staff, and those who have come. */
export const behindLogin: Endpoints = (side, club) => {
  const path = '/staff/StaffController/train'

  side.post(`${path}/trainActivityList`, async (c) => {
    const sent = await needs<typeof api.trainActivityList>(c, ...(['storeId', 'startTime', 'endTime'] as const))
    checkStore(c.var.login, sent.storeId)
    const found = club.trainings.filter(
      ({ storeId, day }) =>
        storeId === c.var.login.storeId && day >= sent.startTime && day <= sent.endTime.slice(0, 10),
    )
    const list = found.map(({ id, title, day, startTime, endTime, peopleNum, code }): api.TrainActivity => ({
      id,
      title,
      date: day,
      startTime,
      endTime,
      peopleNum,
      trainQrCode: code,
    }))
    return ok<typeof api.trainActivityList>({ list })
  })

  side.post(`${path}/joinList`, async (c) => {
    const { trainId, keyWord, page, limit } = await needs<typeof api.trainJoinList>(
      c,
      ...(['trainId', 'keyWord', 'page', 'limit'] as const),
    )
    const training = club.trainings.find(({ id }) => id === Number(trainId)) ?? refuse('培训活动不存在')
    // The name filter runs before paging, so pages are cut from the matches. An empty `keyWord` is
    // part of every name and keeps everybody.
    const { list, totalCount } = paged(
      training.joined.filter(({ name }) => name.includes(keyWord)),
      page,
      limit,
    )
    const rows = list.map(({ name, signType, signTime }) => ({ fullName: name, signType, signTime }))
    return ok<typeof api.trainJoinList>({ list: rows, totalCount })
  })

  side.post(`${path}/scanCodeSign`, async (c) => {
    const sent = await needs<typeof api.trainScanCodeSign>(c, 'code', 'latitude', 'longitude', 'sysUserId', 'userName')
    if (typeof sent.latitude !== 'string' || typeof sent.longitude !== 'string') wrongCall('the position goes as text')
    // `signIn` gives the reason as text, or undefined once it has signed the person in. Who that
    // is comes from the login, not from the sent `sysUserId`.
    const problem = signIn(club, sent.code, c.var.login.person.id)
    return problem ? refuse(problem) : ok()
  })
}
