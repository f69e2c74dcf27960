/*
 * Files membership contracts. Three POST routes share one handler that files a new contract, and a
 * fourth files an existing one again. Both turn the body into an application with `applicationOf`
 * and answer with the contract's id.
 */
import { needs, ok, refuse, wrongCall } from '../answers'
import { applicationOf, type Filed } from '../applications'
import type { Endpoints } from '../club'
import { file, fileAgain } from '../contracts'

export const behindLogin: Endpoints = (side, club) => {
  for (const path of ['staffAddCardContract', 'staffAddCourseContract', 'staffAddGroupingContract'])
    side.post(`/staff/order/${path}`, async (c) => {
      const filed = await needs<Filed>(c, 'memberContract', 'salesManUrl', 'sex')
      // An id in the body belongs to `updateContractJson` below; here `file` yields the id.
      if ('memberContractId' in filed) wrongCall('a new application has no memberContractId')
      const { id } = file(club, applicationOf(club, c.var.login, filed), filed.sysUserInvoicingLogIds)
      // Set after `file` has returned, so a filing that throws leaves the earlier signature in
      // place.
      c.var.login.person.lastSignUrl = filed.salesManUrl
      return ok(id)
    })

  side.post('/staff/order/updateContractJson', async (c) => {
    const filed = await needs<Filed>(c, 'memberContractId', 'memberContract', 'salesManUrl', 'sex')
    const contract = club.contracts.find(({ id }) => id === Number(filed.memberContractId)) ?? refuse('合同不存在')
    fileAgain(club, contract, applicationOf(club, c.var.login, filed), filed.sysUserInvoicingLogIds)
    return ok(contract.id)
  })
}
