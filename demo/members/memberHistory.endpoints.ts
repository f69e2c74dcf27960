import type * as api from '@/api/memberHistory'
import { testsOf } from '../bodytests/bodyTests'
import { bookingsOf } from '../classes/classes'
import type { Endpoints } from '../club'
import { kindNames, kinds } from '../goods/goods'
import { linesOf, orderStatus, owedFor, paidFor, type SoldLine, yuan } from '../sales/orders'
import { needsQuery, ok, refuse } from '../shared/answers'
import { memberOf, nickName, staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import { heldBy } from './holdings'
import { memberRows } from './memberRows'
import { questionnairesOf } from './questionnaires'

/** What a member has done in the club, and what he has told about himself. */
export const behindLogin: Endpoints = (side, club) => {
  const { listed, posted } = memberRows(side, club)

  listed('queryClassRecord', ({ id }, pageOf, c) => {
    const { courseType } = needsQuery<typeof api.queryClassRecord>(c, 'courseType')
    const rows = bookingsOf(club, id, Number(courseType) === 1 ? 1 : 2).map(({ signStatus, lesson }) => ({
      startTime: lesson.startTime,
      endTime: lesson.endTime,
      courseName: lesson.name,
      coachName: staffName(club, lesson.sysUserId),
      shopName: storeName(club, lesson.storeId),
      signStatus,
    }))
    return ok<typeof api.queryClassRecord>({ result: pageOf(rows).list })
  })
  posted('memberGroupingAppointmentByMemberList', ({ id }, pageOf) => {
    const rows = bookingsOf(club, id, 3).map(({ signStatus, makesUp, lesson }) => ({
      classTime: `${lesson.startTime.slice(0, 16)}~${lesson.endTime.slice(11, 16)}`,
      type: makesUp ? 2 : 1,
      memberGroupingName: lesson.name,
      signStatus,
      sysUserNickName: nickName(club, lesson.sysUserId),
      storeName: storeName(club, lesson.storeId),
    }))
    return ok<typeof api.memberGroupingAppointmentByMemberList>(null, { page: pageOf(rows) })
  })
  listed('admissionRecord', ({ id, visits, storeId }, pageOf) => {
    const cards = heldBy(club, id, kinds.card)
    const rows = [...visits].reverse().map(({ type, time }): api.EntryRecord => ({
      type,
      // the gate writes the time with dashes
      time: time.replaceAll(':', '-'),
      cardName: cards.findLast(({ boughtAt }) => boughtAt <= time)?.name,
      shopName: storeName(club, storeId),
    }))
    return ok<typeof api.admissionRecord>({ result: pageOf(rows).list })
  })

  posted(
    'basic/memberBodyTestPage',
    ({ id }, pageOf) => ok<typeof api.memberBodyTestPage>(pageOf(testsOf(club, id))),
    [],
  )
  side.get('/staff/questionnaire/memberAnswers', (c) =>
    ok<typeof api.memberQuestionnaireAnswers>(
      questionnairesOf(club, memberOf(club, needsQuery<typeof api.memberQuestionnaireAnswers>(c, 'memberId').memberId)),
    ),
  )

  const sellers = ({ shares }: SoldLine) => shares.map(({ sysUserId }) => staffName(club, sysUserId))

  listed('memberQueryOrderList', ({ id }, pageOf) => {
    const rows = linesOf(club, id).map((line): api.OrderLine => ({
      orderDetailId: line.id,
      goodsType: line.goodsType,
      goodsTypeName: kindNames[line.goodsType],
      goodsName: line.goodsName,
      payTime: line.payments[0]?.time,
      price: yuan(line.price),
      salesName: sellers(line),
      orderStatus: orderStatus(line),
    }))
    return ok<typeof api.memberQueryOrderList>({ result: pageOf(rows).list })
  })

  side.get('/member/MemberController/memberQueryOrderInfo', (c) => {
    const { orderDetailId } = needsQuery<typeof api.memberQueryOrderInfo>(c, 'orderDetailId')
    const line = club.orders.find(({ id }) => id === Number(orderDetailId)) ?? refuse('订单不存在')
    const member = memberOf(club, line.memberId)
    return ok<typeof api.memberQueryOrderInfo>({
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
