/*
 * Rebuilds a signed and approved contract from each order line that has a memberContractId.
 */
import type { Club } from '../club'
import type { Contract } from '../contracts'

/** Cards and courses are sold by contract. Everybody has signed those that were sold. */
export const pastContracts = ({ orders, staff }: Club): Contract[] =>
  orders
    .filter(({ memberContractId }) => memberContractId)
    .map((line) => {
      const { createTime: time, storeId, shares } = line
      // Each store with such an order needs somebody with approval whose first post is there. The
      // manager also counts as the seller when nobody has a share.
      const managerId = staff.find(({ approval, posts }) => approval && posts[0].storeId === storeId)!.id
      const signature = { time, url: '' }
      return {
        id: line.memberContractId!,
        sale: { ...line, gives: [] },
        salesId: shares[0]?.sysUserId ?? managerId,
        managerId,
        submitTime: time,
        approvalStatus: 1,
        signatures: { member: signature, sales: signature, manager: signature },
        json: '',
      }
    })
