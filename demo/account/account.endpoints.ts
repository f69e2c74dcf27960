import type * as api from '@/api/account'
import type { Endpoints } from '../club'
import { needs, ok, refuse } from '../shared/answers'
import { postOf, staffRecord, storesOf } from './login'

export const behindLogin: Endpoints = (side, club) => {
  side.get('/auth/info', (c) => {
    const { storeId, permissions, dataAuthority } = postOf(c.var.login)
    const storeName = club.stores.find(({ id }) => id === storeId)?.name
    return ok<typeof api.getMaxDataPerm>(null, { permissions, dataAuthority, storeId, storeName })
  })

  side.get('/auth/storeList', (c) =>
    ok<typeof api.userStoreList>(storesOf(club, c.var.login).map(({ id, name }) => ({ id, name }))),
  )

  side.get('/auth/change/:id', (c) => {
    const { login } = c.var
    const store = storesOf(club, login).find(({ id }) => String(id) === c.req.param('id'))
    if (!store) refuse('您没有该门店的权限')
    login.storeId = store.id
    return ok<typeof api.changeStore>(staffRecord(club, login))
  })

  side.get('/common/getPushDeviceId', (c) =>
    ok<typeof api.getPushDeviceId>(club.pushIds.get(c.var.login.person.id) ?? ''),
  )

  side.post('/common/getEntrance', async (c) => {
    const { entranceName, storeId } = await needs<typeof api.getEntrance>(c, 'entranceName', 'storeId')
    const store = club.stores.find(({ id }) => id === Number(storeId))
    return ok<typeof api.getEntrance>(store?.entrances[entranceName] ? 1 : 0)
  })

  side.get('/member/MemberController/changePosition/:position', (c) => {
    const { login } = c.var
    const job = login.person.job.find((job) => String(job) === c.req.param('position'))
    if (!job) refuse('您没有该职能')
    login.jobId = job
    return ok()
  })

  side.get('/staff/StaffController/querySysUserInfo', (c) => {
    const { id, fullName, nickName, headImg, sex, intro, mobile, dept, job, approval } = c.var.login.person
    return ok<typeof api.baseInfo>({ userId: id, fullName, nickName, headImg, sex, intro, mobile, dept, job, approval })
  })

  side.post('/staff/StaffController/updateSysUserInfo', async (c) => {
    const { person } = c.var.login
    const { id, headImage, fullName, nickName, sex, intro } = await needs<typeof api.baseInfoUpdate>(
      c,
      'id',
      'fullName',
      'nickName',
      'sex',
      'headImage',
      'intro',
    )
    if (Number(id) !== person.id) refuse('只能修改本人的资料')
    Object.assign(person, { fullName, nickName, sex, intro, headImg: headImage })
    return ok()
  })
}
