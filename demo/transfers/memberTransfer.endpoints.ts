/*
 * Handles the passing on of a member's card or course to another member: what can be passed on, a
 * preview, submitting, the records, and the manager's signature or rejection. Submitting, listing
 * goods and looking up stored transfers call endOverdue first, so the work starts from an updated
 * list. seenBy narrows the records to what a login may see, and approved stands before both
 * signing and rejecting.
 */
import type * as api from '@/api/memberTransfer'
import { type Login, postOf } from '../account/login'
import type { Endpoints } from '../club'
import { offlineWays } from '../sales/payWays'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import {
  clubTime,
  endOverdue,
  heldFor,
  isApprover,
  offered,
  previewOf,
  problemOf,
  rejectTransfer,
  signTransfer,
  submit,
  type Transfer,
} from './memberTransfer'
import { detailOf, goodsRow, rowOf } from './transferRows'

const path = '/staff/memberTransfer'

/**
 * Shared by preview and submit, so that both ask for the same fields; submit adds the template and
 * the manager.
 */
const needed = [
  ...(['requestNo', 'transferMode', 'goodsType', 'sourceGoodsId', 'sourceMemberId', 'targetMemberId'] as const),
  ...(['feeSource', 'feeAmount'] as const),
]

export const behindLogin: Endpoints = (side, club) => {
  /** The transfers that a login sees. People who only see their own data get their own. */
  function seenBy(login: Login) {
    endOverdue(club)
    // With this authority a person gets the transfers that he has entered or is the manager of.
    // The manager's id is made a number first, because includes compares strictly.
    const isOwnOnly = postOf(login).dataAuthority === 1
    return club.transfers.filter(
      ({ storeId, operatorId, application }) =>
        storeId === login.storeId &&
        (!isOwnOnly || [operatorId, Number(application.managerId)].includes(login.person.id)),
    )
  }
  // Takes a test instead of an id, since transfers are looked up by their own id and by that of
  // the contract.
  const find = (is: (transfer: Transfer) => boolean) => {
    endOverdue(club)
    return club.transfers.find(is) ?? refuse('转卡申请不存在')
  }

  side.post(`${path}/availableGoods`, async (c) => {
    const { memberId, goodsType } = await needs<typeof api.availableGoods>(c, 'memberId', 'goodsType')
    endOverdue(club)
    return ok<typeof api.availableGoods>(offered(club, memberId, goodsType).map((held) => goodsRow(club, held)))
  })

  side.post(`${path}/preview`, async (c) => {
    const application = await needs<typeof api.preview>(c, ...needed)
    const held = heldFor(club, application)
    // A reason against the transfer is no error here: the preview is still worked out and sent,
    // with canSubmit false and the reason beside it.
    const blockReason = problemOf(club, held, application)
    const targetSnapshot = previewOf(club, held, application)
    const { transferQuotaText, startDay, endDay } = targetSnapshot
    return ok<typeof api.preview>({
      canSubmit: !blockReason,
      blockReason,
      transferQuotaText,
      targetSnapshot,
      expectedStartDay: startDay,
      expectedEndDay: endDay,
    })
  })

  side.post(`${path}/submit`, async (c) => {
    const application = await needs<typeof api.submit>(c, ...needed, 'templateId', 'managerId')
    if (application.transferMode !== 1) wrongCall('the app transfers by contract only')
    endOverdue(club)
    // Without a pay way id Number gives NaN, which equals no id. That matters just for feeSource
    // 2, where the check below insists on a pay way.
    const payWay = offlineWays.find(({ id }) => id === Number(application.payWayId))
    if (application.feeSource === 2 && !payWay) wrongCall('no such pay way')
    return ok<typeof api.submit>({ applyId: submit(club, application, c.var.login.person.id, payWay?.name).id })
  })

  side.post(`${path}/recordPage`, async (c) => {
    const { page, limit, keyword = '', status, statusList } = await needs<typeof api.recordPage>(c, 'page', 'limit')
    if (status !== undefined && statusList) wrongCall('either a status or a list of them')
    // A list wins over the default, and a single status becomes a list of one. With neither, all
    // of 10, 30, 40 and 50 are wanted.
    const wanted = statusList ?? (status === undefined ? [10, 30, 40, 50] : [status])
    // The search comes after rowOf because it looks at the names and mobiles in the finished rows.
    // Transfers are stored oldest first, so the final reverse shows the newest on top; it works on
    // a filtered copy.
    const rows = seenBy(c.var.login)
      .filter((transfer) => wanted.includes(transfer.status))
      .map((transfer) => rowOf(club, transfer, c.var.login))
      .filter(({ sourceMemberName, sourceMobile, targetMemberName, targetMobile, applySn, contractSn }) =>
        [sourceMemberName, sourceMobile, targetMemberName, targetMobile, applySn, contractSn].some((text) =>
          text?.includes(keyword),
        ),
      )
      .reverse()
    return ok<typeof api.recordPage>({ ...paged(rows, page, limit), serverTime: clubTime(club) })
  })

  side.get(`${path}/detail/:id`, (c) =>
    ok<typeof api.detail>(
      detailOf(
        club,
        find(({ id }) => String(id) === c.req.param('id')),
        c.var.login,
      ),
    ),
  )
  side.get(`${path}/detailByContract/:id`, (c) =>
    ok<typeof api.detailByContract>(
      detailOf(
        club,
        find(({ memberContractId }) => String(memberContractId) === c.req.param('id')),
        c.var.login,
      ),
    ),
  )

  /** A transfer that the signed-in person has to approve. */
  function approved(login: Login, applyId: unknown) {
    const transfer = find(({ id }) => id === Number(applyId))
    // Has to be asked before the transfer is changed, as signTransfer and rejectTransfer are told
    // the party 'manager' and not who is signed in.
    if (!isApprover(transfer, login.person.id)) refuse('您不是该申请的审批人，或已处理')
    return transfer
  }
  side.post(`${path}/sign`, async (c) => {
    const { applyId, signUrl } = await needs<typeof api.sign>(c, 'applyId', 'memberContractId', 'signUrl')
    const transfer = approved(c.var.login, applyId)
    signTransfer(club, transfer, 'manager', signUrl)
    c.var.login.person.lastSignUrl = signUrl
    // Read after signTransfer, which updates the transfer itself: the signature just given is
    // counted, and status 30 tells that the transfer has been carried out.
    const { status, signatures } = transfer
    return ok<typeof api.sign>({ status, signedCount: Object.keys(signatures).length, transferExecuted: status === 30 })
  })
  side.post(`${path}/reject`, async (c) => {
    const { applyId, reason } = await needs<typeof api.reject>(c, 'applyId', 'memberContractId', 'reason')
    // A manager has to give a reason; an empty one ends the call before the transfer is touched.
    if (!reason) wrongCall('no reason')
    rejectTransfer(club, approved(c.var.login, applyId), 'manager', reason)
    return ok()
  })
}
