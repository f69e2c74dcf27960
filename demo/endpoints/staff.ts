/*
 * Answers with the profile of the person logged in, and reads and sets their training log flag.
 * The flag lives on the person in the login, so a change shows at the next read.
 */
import { needs, ok, wrongCall } from '../answers'
import type { Endpoints } from '../club'

export const staffEndpoints: Endpoints = (side) => {
  side.get('/staff/StaffController/querySysUserInfo', (c) => {
    const { id, fullName, nickName, headImg, sex, intro, mobile, dept, job, approval } = c.var.login.person
    return ok({ userId: id, fullName, nickName, headImg, sex, intro, mobile, dept, job, approval })
  })

  side.post('/staff/StaffController/getIsTrainingLog', (c) => ok(c.var.login.person.templateFlag))

  side.post('/staff/StaffController/setIsTrainingLog', async (c) => {
    const { val } = await needs(c, 'val')
    // The comparison is strict, so the text '1' is turned down as well.
    if (val !== 0 && val !== 1) wrongCall('val is neither 0 nor 1')
    c.var.login.person.templateFlag = val
    return ok()
  })
}
