/*
 * Answers the two contract lists of a staff member: what waits for or went through their approval,
 * and what they filed or sold. Both endpoints only differ in the conditions they hand to one
 * shared function. It turns contracts and transfers into rows of one shape, then filters, sorts
 * and pages them together.
 */
import type * as api from '@/api/contracts'
import type { Context } from 'hono'
import type { Login } from '../account/login'
import type { Club, Endpoints } from '../club'
import { agreedFor, yuan } from '../sales/orders'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { memberOf, staffName } from '../shared/people'
import { endOverdue, type Transfer } from '../transfers/memberTransfer'
import { contractRowOf } from '../transfers/transferRows'
import type { Contract } from './contracts'

type Sees<Record> = (one: Record) => boolean

/**
 * The leading zeros matter, since days are compared as text further down: 2024-3-9 would come
 * after 2024-10-01.
 */
const isDay = (text: string) => /^\d{4}-\d\d-\d\d$/.test(text)

/**
 * The row depends on who asks, because of salesIsYou. A contract without a manager is a present
 * and gets isGive.
 */
function contractRow(club: Club, contract: Contract, { person }: Login): api.ListedContract {
  const { id, sale, salesId, managerId, signatures, submitTime, approvalStatus, payVoucherUrl, json } = contract
  return {
    id,
    approvalStatus,
    json,
    goodsName: sale.goodsName,
    goodsType: sale.goodsType,
    memberName: memberOf(club, sale.memberId).fullName,
    manager: staffName(club, managerId),
    orderPrice: yuan(agreedFor(sale)),
    payTime: submitTime,
    payVoucherUrl: payVoucherUrl ?? null,
    isGive: managerId === undefined,
    memberIsSign: signatures.member ? 1 : 0,
    salesIsSign: signatures.sales ? 1 : 0,
    managerIsSign: signatures.manager ? 1 : 0,
    salesIsYou: salesId === person.id ? 1 : 0,
  }
}

/**
 * Rows made by contractRow have no submitTime. Their payTime holds the time of filing instead.
 */
const timeOf = ({ submitTime, payTime }: api.ListedContract) => submitTime ?? payTime

export const behindLogin: Endpoints = (side, club) => {
  /** Lists sales and transfers together. They are kept in different books. */
  async function list(c: Context, login: Login, sees: { sale: Sees<Contract>; transfer: Sees<Transfer> }) {
    const { page, limit, keyword, startDate, endDate, approvalStatus } = await needs<typeof api.sysUserForContracts>(
      c,
      'page',
      'limit',
    )
    // Whoever does not search must leave the keyword out. An empty one is an error of the caller,
    // not a search for everything.
    if (keyword === '') wrongCall('keyword is empty')
    if (![startDate, endDate].every((day) => day === undefined || isDay(day))) wrongCall('a date is no day')
    // Comes before the transfers are read, so that the rows already show what it changes.
    endOverdue(club)
    const sales = club.contracts.filter(sees.sale).map((contract) => ({
      row: contractRow(club, contract, login),
      mobiles: [memberOf(club, contract.sale.memberId).mobile],
    }))
    const transfers = club.transfers
      .filter((transfer) => !transfer.isDirect && sees.transfer(transfer))
      .map((transfer) => ({
        row: contractRowOf(club, transfer, login),
        mobiles: [transfer.sourceSnapshot.mobile, transfer.targetSnapshot.mobile],
      }))
    const found = [...sales, ...transfers]
      .filter(({ row, mobiles }) => {
        const day = timeOf(row).slice(0, 10)
        // The mobile numbers travel beside the row, so they can be searched without being part of
        // the answer's contract rows.
        const words = [row.goodsName, row.memberName, row.sourceMemberName, row.targetMemberName, ...mobiles]
        return (
          (approvalStatus === undefined || row.approvalStatus === approvalStatus) &&
          (!keyword || words.some((text) => text?.includes(keyword))) &&
          (!startDate || day >= startDate) &&
          (!endDate || day <= endDate)
        )
      })
      .map(({ row }) => row)
    // Newest first, across both books. This has to happen before the paging, or each page would
    // have an order of its own.
    found.sort((a, b) => (timeOf(a) < timeOf(b) ? 1 : -1))
    const { list: records, totalCount } = paged(found, page, limit)
    return ok<typeof api.sysUserForContracts>(null, { page: { records, totalCount } })
  }

  side.post('/staff/order/sysUserApprovalContracts', (c) => {
    const { login } = c.var
    // A missing manager becomes NaN, which equals no id, so presents are in nobody's approval
    // list.
    const isMine = (managerId: unknown) => Number(managerId) === login.person.id
    return list(c, login, {
      sale: ({ managerId }) => isMine(managerId),
      transfer: ({ application }) => isMine(application.managerId),
    })
  })
  side.post('/staff/order/sysUserForContracts', (c) => {
    const { login } = c.var
    return list(c, login, {
      // Whoever filed it goes before the salesperson: with operatorId 7 and salesId 5, only person
      // 7 sees the contract here.
      sale: ({ operatorId, salesId }) => (operatorId ?? salesId) === login.person.id,
      transfer: ({ operatorId }) => operatorId === login.person.id,
    })
  })
}
