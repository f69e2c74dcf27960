/*
 * Answers two requests about a member's purchases: a paged list of sold lines, and the details of
 * a single one. The list goes through memberRows, which finds the member and supplies the paging,
 * while the details start from the line and reach the member through it. Both pass amounts through
 * yuan and take the status from orderStatus.
 */
import type { Endpoints } from '../club'
import { kindNames } from '../goods/goods'
import { linesOf, orderStatus, owedFor, paidFor, type SoldLine, yuan } from '../sales/orders'
import { needs, ok, refuse } from '../shared/answers'
import { memberOf, staffName } from '../shared/people'
import { memberRows } from './memberRows'

export const behindLogin: Endpoints = (side, club) => {
  // Gives one name per share, in the order of the shares. The list joins them into one string,
  // while the details send the array itself.
  const sellers = ({ shares }: SoldLine) => shares.map(({ sysUserId }) => staffName(club, sysUserId))

  memberRows(side, club).listed('memberQueryOrderList', ({ id }) =>
    linesOf(club, id).map((line) => ({
      orderDetailId: line.id,
      goodsType: line.goodsType,
      goodsTypeName: kindNames[line.goodsType],
      goodsName: line.goodsName,
      payTime: line.payments[0]?.time,
      price: yuan(line.price),
      salesName: sellers(line).join('、'),
      orderStatus: orderStatus(line),
    })),
  )

  side.get('/member/MemberController/memberQueryOrderInfo', async (c) => {
    const { orderDetailId } = await needs(c, 'orderDetailId')
    // The ids are compared strictly, so the sent one must become a number first. Text that is no
    // number becomes NaN, which equals no id and so ends in the refusal as well.
    const line = club.orders.find(({ id }) => id === Number(orderDetailId)) ?? refuse('订单不存在')
    const member = memberOf(club, line.memberId)
    return ok({
      orderDetailId: line.id,
      detailSn: line.detailSn,
      memberName: member.fullName,
      mobile: member.mobile,
      faceUrl: member.faceUrl,
      headImg: member.headImage,
      orderStatus: orderStatus(line),
      goodsName: line.goodsName,
      goodsType: line.goodsType,
      price: yuan(line.price),
      payPrice: yuan(paidFor(line)),
      orderCouponList: line.deductions.map(({ sourceType, price }) => ({ sourceType, price: yuan(price) })),
      repairPrice: yuan(owedFor(line)),
      refundPrice: yuan(line.refund?.price ?? 0),
      refundTime: line.refund?.time ?? '',
      payWay: [...new Set(line.payments.map(({ payWayName }) => payWayName))].join('、'),
      createTime: line.createTime,
      payTime: line.payments[0]?.time ?? '',
      salesName: sellers(line),
      buyMsg: line.buyMsg,
      member: { id: member.id },
    })
  })
}
