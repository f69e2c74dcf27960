/*
 * Lists contracts for the person logged in and takes in payment vouchers. Two POST routes differ
 * only in the test that decides which contracts are seen; `list` checks the query, turns contracts
 * into rows, filters, sorts and pages them. The voucher route writes to the contract in `club`, so
 * the next listing shows it.
 */
import type { Context } from 'hono'
import { needs, ok, paged, refuse, wrongCall } from '../answers'
import type { Club, Endpoints } from '../club'
import type { Contract } from '../contracts'
import type { Login } from '../logins'
import { yuan } from '../orders'
import { memberOf, staffName } from '../people'

interface Asked {
  page: number
  limit: number
  keyword?: string
  startDate?: string
  endDate?: string
  approvalStatus?: number
}

/**
 * Checks the shape alone: the filter below compares days as text, which orders them rightly only
 * when year, month and day have fixed widths.
 */
const isDay = (text: string) => /^\d{4}-\d\d-\d\d$/.test(text)

/**
 * The row depends on who asks: `salesIsYou` is 1 only for the contract's own salesperson. A
 * contract without a `managerId` counts as given away.
 */
function contractRow(club: Club, contract: Contract, { person }: Login) {
  const { id, sale, salesId, managerId, signatures, submitTime, approvalStatus, payVoucherUrl, json } = contract
  const member = memberOf(club, sale.memberId)
  return {
    ...{ id, approvalStatus, json, goodsName: sale.goodsName, goodsType: sale.goodsType },
    ...{ memberName: member.fullName, mobile: member.mobile, manager: staffName(club, managerId) },
    ...{ orderPrice: yuan(sale.price), payTime: submitTime, payVoucherUrl: payVoucherUrl ?? null },
    isGive: managerId === undefined,
    memberIsSign: signatures.member ? 1 : 0,
    salesIsSign: signatures.sales ? 1 : 0,
    managerIsSign: signatures.manager ? 1 : 0,
    salesIsYou: salesId === person.id ? 1 : 0,
  }
}

export const behindLogin: Endpoints = (side, club) => {
  async function list(c: Context, isSeen: (contract: Contract) => boolean) {
    const { page, limit, keyword, startDate, endDate, approvalStatus } = await needs<Asked>(c, 'page', 'limit')
    if (keyword === '') wrongCall('keyword is empty')
    // A date may be left out, but an empty text is refused here, since it does not match the
    // pattern.
    if (![startDate, endDate].every((day) => day === undefined || isDay(day))) wrongCall('a date is no day')
    // Rows are built before filtering because the keyword is looked for in the member's name and
    // mobile, which the contract itself lacks. Both dates are inclusive: `payTime` is cut to its
    // day, so an entry at 18:00 on the `endDate` still counts.
    const found = club.contracts
      .filter(isSeen)
      .map((contract) => contractRow(club, contract, (c.var as { login: Login }).login))
      .filter(
        (row) =>
          (approvalStatus === undefined || row.approvalStatus === approvalStatus) &&
          (!keyword || [row.memberName, row.mobile, row.goodsName].some((text) => text.includes(keyword))) &&
          (!startDate || row.payTime.slice(0, 10) >= startDate) &&
          (!endDate || row.payTime.slice(0, 10) <= endDate),
      )
      .sort((a, b) => (a.payTime < b.payTime ? 1 : -1))
    const { list: records, totalCount } = paged(found, page, limit)
    return ok(null, { page: { records, totalCount } })
  }

  side.post('/staff/order/sysUserApprovalContracts', (c) =>
    list(c, ({ managerId }) => managerId === c.var.login.person.id),
  )
  // The operator goes before the salesperson: where `operatorId` is set, the contract is listed
  // for that person and not for a different `salesId`.
  side.post('/staff/order/sysUserForContracts', (c) =>
    list(c, ({ operatorId, salesId }) => (operatorId ?? salesId) === c.var.login.person.id),
  )

  side.post('/staff/order/payVoucher', async (c) => {
    const { memberContractId, payVoucherUrl } = await needs<{ memberContractId: number; payVoucherUrl: string }>(
      c,
      'memberContractId',
      'payVoucherUrl',
    )
    const contract = club.contracts.find(({ id }) => id === Number(memberContractId)) ?? refuse('合同不存在')
    contract.payVoucherUrl = payVoucherUrl
    return ok()
  })
}
