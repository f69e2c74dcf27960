/*
 * Makes finished contracts for the orders that were sold by contract, so that the club opens with
 * a past. The time of an order serves for the filing and all three signatures.
 */
import type { Club } from '../club'
import { pastApplications } from '../sales/applications.past'
import { memberOf, staffName } from '../shared/people'
import { writtenName } from '../shared/signatures'
import type { Contract } from './contracts'

/** The contracts of everything that was sold by contract, signed by everybody. */
const concluded = (club: Club): Contract[] =>
  club.orders
    .filter(({ memberContractId }) => memberContractId)
    .map((line) => {
      const { createTime: time, storeId, shares } = line
      // Each store with such an order needs somebody with approval whose first post is there.
      const managerId = club.staff.find(({ approval, posts }) => approval && posts[0].storeId === storeId)!.id
      // An order that nobody has a share in counts as sold by the manager.
      const salesId = shares[0]?.sysUserId ?? managerId
      const signedBy = (name: string) => ({ time, url: writtenName(name) })
      return {
        id: line.memberContractId!,
        sale: { ...line, gives: [] },
        salesId,
        managerId,
        submitTime: time,
        approvalStatus: 1,
        signatures: {
          member: signedBy(memberOf(club, line.memberId).fullName),
          sales: signedBy(staffName(club, salesId)),
          manager: signedBy(staffName(club, managerId)),
        },
        json: '',
      }
    })

export const pastContracts = (club: Club) => [...concluded(club), ...pastApplications(club)]
