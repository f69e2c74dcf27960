/*
 * Answers one POST route with the departments of the login's own store; the `storeId` sent is
 * handed to `checkStore` with the login first.
 */
import { needs, ok } from '../answers'
import type { Endpoints } from '../club'
import { departmentsOf } from '../departments'
import { checkStore } from '../logins'

export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/StaffController/listDeptLeve', async (c) => {
    const { storeId } = await needs(c, 'deptId', 'storeId', 'sysUserId')
    checkStore(c.var.login, storeId)
    return ok({ info: departmentsOf(club, c.var.login.storeId) })
  })
}
