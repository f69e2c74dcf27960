/*
 * Answers the app's look-ups of staff and departments. Where a request names a store, `checkStore`
 * compares it with the login first, and the rows are then taken by the login's own store.
 * `staffIn` narrows the club's staff by store and job, further filters follow, and `paged` cuts
 * out the page last, so that it counts only people who match.
 */
import type * as api from '@/api/staff'
import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { needs, needsQuery, ok, paged } from './answers'
import { departmentsOf } from './departments'
import { isCalled, staffIn } from './people'
import type { Job } from './staff'

/** The staff to choose from, in all pickers. */
export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/pcApi/sysUserList', async (c) => {
    const sent = await needs<typeof api.sysUserList>(c, 'page', 'limit', 'storeId')
    checkStore(c.var.login, sent.storeId)
    // Without `positionType` all five jobs count, but an empty array is kept and finds nobody.
    // Both spellings of the keyword occur; without either the empty text is part of every name, so
    // `isCalled` lets everybody through.
    const rows = staffIn(club, c.var.login.storeId, (sent.positionType as Job[]) ?? [1, 2, 3, 4, 5])
      .filter((person) => isCalled(person, sent.keyword ?? sent.keyWord ?? ''))
      .map(({ id, fullName, nickName, mobile, headImg }) => ({ id, fullName, nickName, mobile, headImage: headImg }))
    return ok<typeof api.sysUserList>(null, { page: paged(rows, sent.page, sent.limit) })
  })

  side.post('/staff/order/list', async (c) => {
    const sent = await needs<typeof api.approvedList>(c, 'storeId', 'page', 'limit')
    checkStore(c.var.login, sent.storeId)
    // All jobs are listed because only `approval` decides here.
    const rows = staffIn(club, c.var.login.storeId, [1, 2, 3, 4, 5])
      .filter(({ approval }) => approval === 1)
      .map(({ id, fullName, nickName, mobile, headImg }) => {
        return { sysUserId: id, sysUserName: fullName, nickName, mobile, headImg }
      })
    return ok<typeof api.approvedList>(null, { page: paged(rows, sent.page, sent.limit) })
  })

  side.get('/staff/StaffController/classDataScreenSysUserByJobType/:page/:limit', (c) => {
    const { jobTypes } = needsQuery<typeof api.sysUserByPosition>(c, 'jobTypes')
    // The jobs come as one text: '3,4' becomes [3, 4] and finds people who hold either job. The
    // conversion matters, as `includes` would not find the text '3' among numbers.
    const staff = staffIn(club, c.var.login.storeId, jobTypes.split(',').map(Number) as Job[])
    const { page, limit } = c.req.param()
    // Only the list of the page goes out, and the picture goes out under two names.
    const records = paged(staff, page, limit).list.map(({ id, fullName, mobile, headImg }) => ({
      id,
      sysUserId: id,
      fullName,
      mobile,
      faceUrl: headImg,
      headImage: headImg,
    }))
    return ok<typeof api.sysUserByPosition>({ result: { records } })
  })

  side.post('/staff/StaffController/listDeptLeve', async (c) => {
    const { storeId } = await needs<typeof api.listDeptLeve>(c, 'deptId', 'storeId', 'sysUserId')
    checkStore(c.var.login, storeId)
    return ok<typeof api.listDeptLeve>({ info: departmentsOf(club, c.var.login.storeId) })
  })
}
