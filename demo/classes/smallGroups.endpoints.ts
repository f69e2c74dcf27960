/*
 * Serves the small group classes, those of kind 3: listing them, finding members who could join,
 * booking members in and marking those who stay away. Classes and holdings are read from the
 * club's shared lists, and bookings are changed in place, so the next request sees the result. A
 * holding may be for a child of the member, whose name then takes part in searches and messages.
 */
import type * as api from '@/api/smallGroups'
import type { Endpoints } from '../club'
import { bookingProblem, type Holding, isValid } from '../members/holdings'
import { needs, ok, paged, refuse } from '../shared/answers'
import { isCalled, memberOf } from '../shared/people'
import { book, isTaken, type SignStatus } from './classes'
import { groupClass, mayLeave } from './classRows'

export const behindLogin: Endpoints = (side, club) => {
  const find = (id: unknown) =>
    club.classes.find((one) => one.kind === 3 && String(one.id) === String(id)) ?? refuse('课程不存在或已取消')

  side.post('/grouping/groupingInfo/groupingPlanList', async (c) => {
    const { keyword, sysUserId, date, page, limit } = await needs<typeof api.groupingPlanList>(
      c,
      ...(['keyword', 'sysUserId', 'date', 'page', 'limit'] as const),
    )
    // all classes of the day, since the app leaves out those that have begun
    const found = club.classes.filter(
      (one) =>
        one.kind === 3 &&
        one.storeId === c.var.login.storeId &&
        one.sysUserId === Number(sysUserId) &&
        one.startTime >= date.slice(0, 10) &&
        one.name.includes(keyword),
    )
    const { list, totalCount } = paged(found, page, limit)
    const rows = list.map((one): api.GroupClass => {
      // The bookings move to another field of the row. Despite its name,
      // `memberGroupingAppointmentCount` carries the list itself, or null when nobody has booked.
      const { mapMemberGroupingAppointmentList: bookings, ...row } = groupClass(club, one)
      return { ...row, memberGroupingAppointmentCount: bookings?.length ? bookings : null }
    })
    return ok<typeof api.groupingPlanList>(null, { page: { list: rows, totalCount } })
  })

  side.post('/grouping/groupingInfo/groupingPlan', async (c) =>
    ok<typeof api.groupingPlanDetail>(groupClass(club, find((await needs<typeof api.groupingPlanDetail>(c, 'id')).id))),
  )

  // Undefined when no child of the member matches the holding; callers then fall back to the
  // member.
  const childOf = ({ memberId, childId }: Holding) => memberOf(club, memberId).children.find(({ id }) => id === childId)

  side.post('/grouping/groupingInfo/groupingPlanMemberList', async (c) => {
    const { keyword, groupingLabelId, noMemberGroupingList, page, limit } = await needs<
      typeof api.groupingPlanMemberList
    >(c, 'keyword', 'groupingLabelId', 'noMemberGroupingList', 'page', 'limit')
    // The ids of holdings are numbers and `includes` compares strictly, so what was sent is
    // converted first.
    const booked = noMemberGroupingList.map(Number)
    // Whoever can still be added: valid holdings of this very group that the app has not listed as
    // booked, with the keyword in the name of the member or child.
    const found = club.holdings.filter(
      (held) =>
        held.goodsId === Number(groupingLabelId) &&
        isValid(held) &&
        !booked.includes(held.id) &&
        (isCalled(memberOf(club, held.memberId), keyword) || childOf(held)?.name.includes(keyword)),
    )
    const { list, totalCount } = paged(found, page, limit)
    const rows = list.map((held): api.GroupMember => {
      const { fullName, nickName, faceUrl, headImage } = memberOf(club, held.memberId)
      // The child's fields are spread in only if there is one; otherwise the row has none of them.
      const child = childOf(held)
      return {
        id: held.id,
        memberId: held.memberId,
        groupingName: held.name,
        num: held.left ?? 0,
        endDay: held.endTime,
        memberFullName: fullName,
        memberNickName: nickName,
        memberFaceUrl: faceUrl,
        memberHeadImage: headImage,
        ...(child && {
          isTrumpet: 1,
          isTrumpetName: child.name,
          isTrumpetFaceUrl: child.faceUrl,
          isTrumpetBirthday: child.birthday,
        }),
      }
    })
    return ok<typeof api.groupingPlanMemberList>(null, { page: { list: rows, totalCount } })
  })

  side.post('/grouping/groupingInfo/addGroupingMemberList', async (c) => {
    const { id, memberGroupingAppointmentList: chosen } = await needs<typeof api.addGroupingMemberList>(
      c,
      'id',
      'memberGroupingAppointmentList',
    )
    const lesson = find(id)
    if (isTaken(lesson.signStatus)) refuse('课程已完成签到')
    if (!chosen.length) refuse('请选择上课人员')
    // One holding can have just one booking in a class, whatever the state of that booking.
    if (
      chosen.some(({ memberGroupingId }) => lesson.bookings.some((one) => one.holdingId === Number(memberGroupingId)))
    )
      refuse('所选会员已预约该课程')
    // The whole choice has to fit: with 8 places and 7 bookings, choosing two is refused and
    // nobody is added.
    if (lesson.bookings.length + chosen.length > lesson.peopleNum) refuse('课程名额不足')
    // Every chosen holding is checked before the first is booked. Booking in this same loop would
    // leave some members entered when a later one is refused.
    for (const { memberGroupingId } of chosen) {
      const held = club.holdings.find((one) => one.id === Number(memberGroupingId)) ?? refuse('该课程不存在')
      // The problem comes back as text and completes the message, after the name of the child or
      // member.
      const problem = bookingProblem(club, held, lesson.startTime)
      if (problem) refuse(`${childOf(held)?.name ?? memberOf(club, held.memberId).fullName}的课程${problem}`)
    }
    for (const { memberId, memberGroupingId } of chosen)
      book(club, lesson, Number(memberId), Number(memberGroupingId), 'staff')
    return ok()
  })

  // Registers one request whose target state is fixed by the call, so both marks share the same
  // checks.
  const marks = (path: string, signStatus: SignStatus) =>
    side.post(`/grouping/groupingInfo/${path}`, async (c) => {
      const { id } = await needs<typeof api.groupingMissGrouping>(c, 'id')
      // The request names only the booking, so it is searched for through all classes.
      const booking = club.classes.flatMap(({ bookings }) => bookings).find((one) => one.id === Number(id))
      if (!booking) refuse('预约不存在')
      // Only states 0 and 3 can be changed. Once marked 4 or 5, a booking is refused here, so a
      // second tap does not get through.
      if (booking.signStatus !== 0 && booking.signStatus !== 3) refuse('该会员的签到状态已变更，请刷新后重试')
      // Leave, state 5, has a condition of its own: `mayLeave` has to agree.
      if (signStatus === 5 && !mayLeave(club, booking)) refuse('该会员没有可用的请假次数')
      booking.signStatus = signStatus
      return ok()
    })
  marks('missGrouping', 4)
  marks('askLeave', 5)
}
