/*
 * Serves a member's profile: personal data, tags, cards, courses, group places, orders, visits and
 * questionnaires. Most list routes are registered through `listed` (GET) or `posted` (POST), which
 * look up the member, page the rows and wrap them in the shape that the route answers with. The
 * rows come partly from the member's record and partly from the functions in `belongings`. Only
 * the tag routes change anything: they write to `member.tabs` and `club.tags`, which the later
 * reads use.
 */
import dayjs from 'dayjs'
import { needs, ok, paged, refuse } from '../answers'
import {
  bodyTests,
  coupons,
  gallery,
  giftCards,
  groupClasses,
  groupLessons,
  groupPlaces,
  holdingStatus,
  privateClasses,
  purchases,
  questionnaires,
  timetable,
} from '../belongings'
import type { Endpoints } from '../club'
import { MOMENT } from '../days'
import { type Holding, type Member, memberStatus } from '../members'
import { memberOf, sourceName, staffName } from '../people'

const path = '/member/MemberController'

interface Asked {
  memberId: number
  storeId: number
  page: number
  limit: number
}

export const behindLogin: Endpoints = (side, club) => {
  // The `!` relies on every member's `storeId` being among `club.stores`; a member of an unknown
  // store would make the request throw.
  const storeName = ({ storeId }: Member) => club.stores.find(({ id }) => id === storeId)!.name
  const tagsOf = ({ tabs }: Member) => club.tags.filter(({ id }) => tabs.includes(id))
  const spent = (member: Member) => purchases(member).reduce((sum, { price }) => sum + price, 0)

  /** Rows by GET, page and limit in the path; they stand in `info.result`. */
  const listed = <Row>(name: string, rows: (member: Member, sent: Record<string, unknown>) => Row[]) =>
    side.get(`${path}/${name}/:page/:limit`, async (c) => {
      // The whole query is passed on to `rows`, so that a list can read parameters of its own, as
      // `queryClassRecord` does with `courseType`.
      const sent = await needs(c, 'memberId')
      const { list } = paged(rows(memberOf(club, sent.memberId), sent), c.req.param('page'), c.req.param('limit'))
      return ok({ result: list })
    })

  /** Rows by POST, in `info.list` or, for the small groups, in `page.list`. */
  const posted = <Row>(name: string, rows: (member: Member) => Row[], needed: (keyof Asked)[] = ['storeId']) =>
    side.post(`${path}/${name}`, async (c) => {
      // `needed` adds to the three fields that are required in any case. It is `storeId` unless
      // the caller says otherwise.
      const { memberId, page, limit } = await needs<Asked>(c, 'memberId', 'page', 'limit', ...needed)
      const found = paged(rows(memberOf(club, memberId)), page, limit)
      // The name alone decides the wrapping: `basic/memberCouponList` answers with the page as
      // `info`, `memberGroupingList` with `info` null and the page beside it.
      return name.startsWith('basic/') ? ok(found) : ok(null, { page: found })
    })

  side.get(`${path}/queryMemberInfo`, async (c) => {
    const member = memberOf(club, (await needs(c, 'memberId')).memberId)
    // `age` is the difference of the calendar years, whatever the month: born in 1990, a member is
    // 35 all through 2025. Without a birthday the empty value is passed on as it is.
    return ok({
      faceUrl: member.faceUrl,
      headImg: member.headImage,
      fullName: member.fullName,
      username: member.nickName,
      sex: member.sex,
      memberType: memberStatus(member),
      tabInfos: tagsOf(member),
      sourceStr: sourceName(member),
      phone: member.mobile,
      fsaleName: staffName(club, member.fsaleId),
      fcoachName: staffName(club, member.fcoachId),
      age: member.birthday && dayjs().year() - Number(member.birthday.slice(0, 4)),
      consumption: spent(member).toFixed(2),
    })
  })

  side.get(`${path}/basic/portrait/:memberId/:storeId`, (c) => {
    const member = memberOf(club, c.req.param('memberId'))
    const bought = purchases(member)
    // With no purchases `avgPrice` is the 0 of `bought.length`, as 0 / 0 would give NaN. The last
    // payment is taken from the front of the purchases but the last visit and lesson from the end,
    // so this relies on purchases running newest first and the other two oldest first.
    return ok({
      totalPayCount: bought.length,
      avgPrice: bought.length && Number((spent(member) / bought.length).toFixed(2)),
      inStoreDays: member.visits.filter(({ type }) => type === 1).length,
      totalCourseCount: member.lessons.length,
      lastPayTime: bought[0]?.time,
      lastInStoreTime: member.visits.at(-1)?.time,
      lastCourseTime: member.lessons.at(-1)?.time,
      lastOnlineTime: member.visits.at(-1)?.time,
    })
  })

  side.get(`${path}/queryAllTab`, () => ok({ result: club.tags }))
  listed('queryMemberTab', tagsOf)

  // Registers a route that replaces a member's tag ids with what `change` makes of the old ids and
  // those sent. `change` returns a new array, so the old one is not altered in place.
  const tag = (name: string, change: (tabs: number[], ids: number[]) => number[]) =>
    side.post(`${path}/${name}`, async (c) => {
      const { memberId, tabIds } = await needs<{ memberId: number; tabIds: number[] }>(c, 'memberId', 'tabIds')
      const member = memberOf(club, memberId)
      member.tabs = change(member.tabs, tabIds)
      return ok()
    })
  // The Set drops repeats, so adding a tag twice has no effect: [1, 2] and [2, 3] become [1, 2,
  // 3].
  tag('addMemberTab', (tabs, ids) => [...new Set([...tabs, ...ids])])
  tag('delMemberTab', (tabs, ids) => tabs.filter((id) => !ids.includes(id)))

  side.post(`${path}/addStoreTab`, async (c) => {
    const { name } = await needs<{ name: string; storeId: number }>(c, 'name', 'storeId')
    // Names are unique among the tags of the whole club, as tags are not kept by store.
    if (club.tags.some((tag) => tag.name === name)) refuse('标签已存在')
    // One more than the highest id in use, so with ids 1, 2 and 5 the new tag gets 6. This needs
    // at least one tag to be there, since `Math.max` of nothing is -Infinity.
    club.tags.push({ id: Math.max(...club.tags.map(({ id }) => id)) + 1, name })
    return ok()
  })

  // The part that the card list and the admission page share. A card with a `total` is of type 2,
  // one without is of type 1 and usually has no `left`, for which 0 is sent.
  const cardOf = (card: Holding) => ({
    cardName: card.name,
    cardType: card.total ? 2 : 1,
    numTimes: card.left ?? 0,
  })
  // The cards are copied before they are reversed, because `reverse` works in place and would turn
  // round the member's own array. `admissionRecord` relies on that order.
  listed('queryMembershipCard', (member) =>
    [...member.cards].reverse().map((card) => ({
      ...cardOf(card),
      memberCardId: card.id,
      cardUrl: '',
      cardStatus: holdingStatus(card),
      shopName: storeName(member),
      termOfValidity: card.endTime.slice(0, 10),
    })),
  )

  side.get(`${path}/queryMembershipCardAdmission/:page/:limit`, async (c) => {
    const cardId = Number((await needs(c, 'memberCardId')).memberCardId)
    // The app sends only the card's id, so its owner is found by searching the cards of all
    // members.
    const member = club.members.find(({ cards }) => cards.some(({ id }) => id === cardId)) ?? refuse('会员卡不存在')
    // Cannot be undefined, since the member was chosen for having a card with this id.
    const card = member.cards.find(({ id }) => id === cardId)!
    // Visits do not record a card, so those between purchase and expiry are counted as the card's.
    // Where two cards overlap, the same visit shows up under both. The times are compared as text,
    // which needs them all in one format.
    const entries = member.visits
      .filter(({ time }) => time >= card.boughtAt && time <= card.endTime)
      .map(({ type, time }) => ({ admission: type, inTime: time }))
      .reverse()
    return ok({
      ...cardOf(card),
      cardImg: '',
      validTime: card.endTime,
      storeName: storeName(member),
      cardStaggerTimes: card.total
        ? [
            { startTime: '06:00', endTime: '12:00' },
            { startTime: '18:00', endTime: '22:00' },
          ]
        : '不限时',
      result: paged(entries, c.req.param('page'), c.req.param('limit')).list,
    })
  })

  // The coaches are the member's own and, unless the course is a trial, number 1006. The filter
  // drops missing ids and repeats: a member coached by 1006 gets [1006, 1006], of which the second
  // goes because `indexOf` finds the first place.
  listed('memberPrivateEducationCardList', (member) =>
    [...member.courses].reverse().map((course) => ({
      memberCourseId: course.id,
      courseName: course.name,
      cardUrl: '',
      courseStatus: holdingStatus(course),
      courseType: 1,
      classNum: course.left,
      totalNum: course.total,
      validDay: dayjs(course.endTime).diff(dayjs(), 'day'),
      coachs: [member.fcoachId, course.isTrial ? undefined : 1006]
        .filter((id, place, all) => id && all.indexOf(id) === place)
        .map((id) => ({ fullName: staffName(club, id) })),
      shopName: storeName(member),
      termOfValidity: course.endTime.slice(0, 10),
    })),
  )

  // The second place is shown as belonging to the member's child, the others to the member.
  // `...place` comes first, so the fields after it win over any of the same name.
  posted('memberGroupingList', (member) =>
    groupPlaces(member).map((place, n) => ({
      ...place,
      groupingId: place.id,
      storeId: member.storeId,
      storeName: storeName(member),
      isTrumpet: n === 1,
      isTrumpetName: n === 1 ? `${member.fullName}的孩子` : '',
      sysUserHeadImage: club.staff[2].headImg,
    })),
  )
  side.post(`${path}/groupingPlanList`, async (c) => {
    const { groupingId, page, limit } = await needs<Asked & { groupingId: number }>(
      c,
      'storeId',
      'groupingId',
      'page',
      'limit',
    )
    // A group whose id ends in 2, such as 12, is over and has no plans left; other groups get the
    // full timetable.
    const isOver = groupingId % 10 === 2
    const rows = isOver ? [] : timetable().map((row) => ({ ...row, sysUserFullName: club.staff[2].fullName }))
    return ok(null, { page: paged(rows, page, limit) })
  })
  posted('memberGroupingAppointmentByMemberList', (member) =>
    groupLessons(member).map((lesson) => ({
      ...lesson,
      sysUserNickName: club.staff[2].nickName,
      storeName: storeName(member),
    })),
  )

  posted('basic/memberGiftCardList', giftCards)
  posted('basic/memberCouponList', coupons)
  side.get(`${path}/basic/memberIntegralInfo/:memberId`, (c) => {
    // One point for each full 10 spent, a third of them used up, both rounded down: 3,500 spent
    // gives 350 points, 116 consumed and 234 left.
    const totalNum = Math.floor(spent(memberOf(club, c.req.param('memberId'))) / 10)
    const consumeNum = Math.floor(totalNum / 3)
    return ok({ totalNum, consumeNum, expireNum: 0, num: totalNum - consumeNum })
  })

  // `id`, `time` and `isRefunded` are taken out so that they go out under the app's own names
  // only; the rest of the line is passed on unchanged.
  listed('memberQueryOrderList', (member) =>
    purchases(member).map(({ id, time, isRefunded, ...line }) => ({
      ...line,
      orderDetailId: id,
      payTime: time,
      salesName: staffName(club, member.fsaleId),
      orderStatus: isRefunded ? 4 : 2,
    })),
  )
  side.get(`${path}/memberQueryOrderInfo`, async (c) => {
    const id = Number((await needs(c, 'orderDetailId')).orderDetailId)
    // Goes through the purchases of all members, as only the order's id is sent. `purchases` is
    // called anew on each request, so it has to give a line the same id every time for the id from
    // the list to be found here.
    const [member, line] =
      club.members
        .flatMap((member) => purchases(member).map((line) => [member, line] as const))
        .find(([, line]) => line.id === id) ?? refuse('订单不存在')
    const isCourse = line.goodsType === 2
    // `detailSn` is the digits of the time followed by the id: 2025-03-01 10:20:30 with id 7 gives
    // 202503011020307. A refunded order gets back a quarter of its price, rounded, 90 days after
    // the purchase: 1,000 gives 250.
    return ok({
      orderDetailId: id,
      detailSn: `${line.time.replace(/\D/g, '')}${id}`,
      memberName: member.fullName,
      mobile: member.mobile,
      faceUrl: member.faceUrl,
      headImg: member.headImage,
      orderStatus: line.isRefunded ? 4 : 2,
      goodsName: line.goodsName,
      goodsType: line.goodsType,
      price: line.price,
      payPrice: line.price,
      orderCouponList: isCourse ? [{ sourceType: 2, price: 200 }] : [],
      repairPrice: 0,
      refundPrice: line.isRefunded ? Math.round(line.price / 4) : 0,
      refundTime: line.isRefunded ? dayjs(line.time).add(90, 'day').format(MOMENT) : '',
      payWay: '微信支付',
      createTime: line.time,
      payTime: line.time,
      salesName: member.fsaleId ? [staffName(club, member.fsaleId)] : [],
      buyMsg: isCourse ? '每周二、周四晚上上课' : '',
      member: { id: member.id },
    })
  })

  // `courseType` arrives as text in the query, hence `Number`. Type 1 gives private lessons, led
  // by the member's coach or else 1003; anything else gives group classes, led by 1004.
  listed('queryClassRecord', (member, { courseType }) =>
    (Number(courseType) === 1 ? privateClasses(member) : groupClasses(member)).map((lesson) => ({
      ...lesson,
      coachName: staffName(club, Number(courseType) === 1 ? (member.fcoachId ?? 1003) : 1004),
      shopName: storeName(member),
    })),
  )
  // The card named is the last in the member's list that had been bought by the time of the visit.
  // A visit before the first purchase has none. The comparison uses the time with colons, as
  // `boughtAt` has it, and not the rewritten one.
  listed('admissionRecord', (member) =>
    [...member.visits].reverse().map(({ type, time }) => ({
      type,
      // the gate writes the clock with dashes
      time: time.replaceAll(':', '-'),
      cardName: member.cards.findLast(({ boughtAt }) => boughtAt <= time)?.name,
      shopName: storeName(member),
    })),
  )

  // The empty list lifts the demand for a `storeId`, which the other posted lists make.
  posted('basic/memberBodyTestPage', bodyTests, [])
  posted('basic/memberGallery', gallery)
  side.get('/staff/questionnaire/memberAnswers', async (c) => {
    // In the answer below, the first questionnaire carries the names of staff, and later ones have
    // them empty.
    const member = memberOf(club, (await needs(c, 'memberId')).memberId)
    return ok(
      questionnaires(member).map((one, n) => ({
        ...one,
        staffName: n ? '' : staffName(club, member.fsaleId),
        bindSaleName: n ? '' : staffName(club, member.fsaleId),
        bindCoachName: n ? '' : staffName(club, member.fcoachId),
      })),
    )
  })
}
