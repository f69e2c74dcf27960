import type { Endpoints } from '../club'
import { needs, ok, refuse, wrongCall } from '../shared/answers'
import type { StaffMember } from '../shared/staff'

export const behindLogin: Endpoints = (side) => {
  side.get('/staff/StaffController/querySysUserInfo', (c) => {
    const { id, fullName, nickName, headImg, sex, intro, mobile, dept, job, approval } = c.var.login.person
    return ok({ userId: id, fullName, nickName, headImg, sex, intro, mobile, dept, job, approval })
  })

  side.post('/staff/StaffController/updateSysUserInfo', async (c) => {
    const { person } = c.var.login
    const { id, headImage, fullName, nickName, sex, intro } = await needs<StaffMember & { headImage: string }>(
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

  side.post('/staff/StaffController/getIsTrainingLog', (c) => ok(c.var.login.person.templateFlag))

  side.post('/staff/StaffController/setIsTrainingLog', async (c) => {
    const { val } = await needs(c, 'val')
    if (val !== 0 && val !== 1) wrongCall('val is neither 0 nor 1')
    c.var.login.person.templateFlag = val
    return ok()
  })

  side.get('/staff/StaffController/noticePreference', (c) => ok(null, c.var.login.person.notices))

  side.post('/staff/StaffController/saveNoticePreference', async (c) => {
    const { sysNotice, courseNotice, orderNotice } = await needs(c, 'sysNotice', 'courseNotice', 'orderNotice')
    c.var.login.person.notices = { sysNotice, courseNotice, orderNotice }
    return ok()
  })
}
