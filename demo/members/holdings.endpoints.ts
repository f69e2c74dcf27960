/*
 * Shows what a member holds: cards, courses, places in small groups, gift cards, coupons and
 * points. Most lists go through listed or posted from memberRows, whose callbacks get the member
 * and a function that cuts out the page. They take the holdings of one kind, last one first, and
 * map them to API rows. The gate entries, group lessons and points have their own routes, which
 * read the club directly.
 */
import type * as api from '@/api/holdings'
import dayjs from 'dayjs'
import type { Endpoints } from '../club'
import { cardProduct } from '../goods/cardProducts'
import { cardRow, cards } from '../goods/catalogue'
import { couponsOf } from '../goods/coupons'
import { kinds } from '../goods/goods'
import { spentBy } from '../sales/orders'
import { needs, needsQuery, ok, paged, refuse } from '../shared/answers'
import { daysTo, now } from '../shared/days'
import { memberOf, staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import { heldBy, type Holding, holdingStatus } from './holdings'
import { memberRows } from './memberRows'
import type { Member } from './members'

const path = '/member/MemberController'

/**
 * The order matters: dayjs counts the days of the week from 0 for Sunday, and that number is the
 * index here.
 */
const weekDays = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

/**
 * A total marks a card with counted visits, type 2, as ctype does in the catalogue. A card that
 * runs for a time has type 1 and shows 0 visits.
 */
const cardFacts = ({ name, total, left = 0 }: Holding) => ({ cardName: name, cardType: total ? 2 : 1, numTimes: left })

export const behindLogin: Endpoints = (side, club) => {
  const { listed, posted } = memberRows(side, club)
  // reverse works in place, so heldBy has to return a new array, with the oldest holding first.
  const newest = ({ id }: Member, kind: number) => heldBy(club, id, kind).reverse()

  /** Where and when a card opens the gate, as it was sold. Some name no stores, and are for that of the sale. */
  function gateOf({ goodsId, storeId }: Holding) {
    // For goods 107 this finds the store at place 1 and the hours 20:00 to 23:00. Goods that are
    // not in the catalogue leave both fields undefined, and the fallbacks below take over.
    const sold = cards.find(({ id }) => id === goodsId)
    const { storeList, cardStaggerTimes } = sold ? cardRow(club, sold) : {}
    const stores = storeList?.map(({ name }) => name).join('、') ?? storeName(club, storeId)
    return { stores, cardStaggerTimes: cardStaggerTimes ?? '不限时' }
  }

  listed('queryMembershipCard', (member, pageOf) => {
    const rows = newest(member, kinds.card).map((card): api.MemberCard => ({
      ...cardFacts(card),
      memberCardId: card.id,
      cardUrl: '',
      cardStatus: holdingStatus(card),
      shopName: gateOf(card).stores,
      termOfValidity: card.endTime.slice(0, 10),
    }))
    return ok<typeof api.queryMembershipCard>({ result: pageOf(rows).list })
  })

  side.get(`${path}/queryMembershipCardAdmission/:page/:limit`, (c) => {
    const cardId = Number(needsQuery<typeof api.queryMembershipCardAdmission>(c, 'memberCardId').memberCardId)
    // The kind is compared too, so the id of a course or a gift card is not accepted as a card.
    const card = club.holdings.find(({ id, goodsType }) => id === cardId && goodsType === kinds.card)
    if (!card) refuse('会员卡不存在')
    // Entries are not tied to a card: those from the purchase to the end count, both included, so
    // two cards that overlap show the same visits. The times are compared as texts, which needs
    // one format with the year first. filter makes a new array, so reverse leaves the member's own
    // book in order.
    const entries = memberOf(club, card.memberId)
      .visits.filter(({ time }) => time >= card.boughtAt && time <= card.endTime)
      .map(({ type, time }) => ({ admission: type, inTime: time }))
      .reverse()
    const { stores, cardStaggerTimes } = gateOf(card)
    return ok<typeof api.queryMembershipCardAdmission>({
      ...cardFacts(card),
      cardImg: '',
      validTime: card.endTime,
      storeName: stores,
      cardStaggerTimes,
      result: paged(entries, c.req.param('page'), c.req.param('limit')).list,
    })
  })

  listed('memberPrivateEducationCardList', (member, pageOf) => {
    // Counted courses get type 1, those that run for a time type 2 with 0 for both numbers of
    // lessons.
    const rows = newest(member, kinds.course).map((course): api.PrivateCourse => ({
      memberCourseId: course.id,
      courseName: course.name,
      cardUrl: '',
      courseStatus: holdingStatus(course),
      courseType: course.total ? 1 : 2,
      classNum: course.left ?? 0,
      totalNum: course.total ?? 0,
      validDay: daysTo(course.endTime),
      coachs: course.coachIds?.map((id) => ({ fullName: staffName(club, id) })),
      shopName: storeName(club, course.storeId),
      termOfValidity: course.endTime.slice(0, 10),
    }))
    return ok<typeof api.memberPrivateEducationCardList>({ result: pageOf(rows).list })
  })

  posted('memberGroupingList', (member, pageOf) => {
    const rows = newest(member, kinds.smallGroup).map((place): api.GroupPlace => {
      // The coach is taken from the first class found for this group. If it has no classes, the
      // picture stays empty.
      const coachId = club.classes.find(({ goodsId }) => goodsId === place.goodsId)?.sysUserId
      return {
        id: place.id,
        groupingId: place.goodsId,
        groupingName: place.name,
        status: holdingStatus(place),
        num: place.left ?? 0,
        endDay: place.endTime,
        storeId: place.storeId,
        storeName: storeName(club, place.storeId),
        isTrumpet: place.childId !== undefined,
        isTrumpetName: member.children.find(({ id }) => id === place.childId)?.name ?? '',
        sysUserHeadImage: club.staff.find(({ id }) => id === coachId)?.headImg ?? '',
      }
    })
    return ok<typeof api.memberGroupingList>(null, { page: pageOf(rows) })
  })
  side.post(`${path}/groupingPlanList`, async (c) => {
    const sent = await needs<typeof api.groupingPlanList>(c, 'storeId', 'groupingId', 'page', 'limit')
    // A lesson that has already begun is left out. Ids are compared strictly, hence the conversion
    // to a number.
    const coming = club.classes.filter(
      ({ goodsId, startTime }) => goodsId === Number(sent.groupingId) && startTime > now(),
    )
    // The slice takes hours and minutes out of the full time. A Wednesday lesson from 08:30 to
    // 09:30 gives "3|08:30|09:30".
    const rows = coming.map(({ startTime, endTime, sysUserId }): api.GroupLesson => {
      const day = dayjs(startTime).day()
      return {
        startTime,
        endTime,
        weekDay: weekDays[day],
        weekDayString: [day, startTime.slice(11, 16), endTime.slice(11, 16)].join('|'),
        sysUserFullName: staffName(club, sysUserId),
      }
    })
    return ok<typeof api.groupingPlanList>(null, { page: paged(rows, sent.page, sent.limit) })
  })

  posted('basic/memberGiftCardList', (member, pageOf) => {
    // A gift card without a status counts as 0. openType follows the member's id: 1 if it is even,
    // 2 if it is odd.
    const rows = newest(member, kinds.giftCard).map(({ giftStatus, boughtAt, name, goodsId }): api.GiftCard => ({
      status: giftStatus ?? 0,
      payTime: boughtAt,
      goodsName: name,
      goodsNameList: cardProduct(goodsId, kinds.giftCard)?.goodsList.map(({ goodsName }) => goodsName),
      giveInfo: { imgUrl: '', openType: 1 + (member.id % 2) },
    }))
    return ok<typeof api.memberGiftCardList>(pageOf(rows))
  })
  posted('basic/memberCouponList', (member, pageOf) => ok<typeof api.memberCouponList>(pageOf(couponsOf(club, member))))
  side.get(`${path}/basic/memberIntegralInfo/:memberId`, (c) => {
    // one point for every ten yuan
    const totalNum = Math.floor(spentBy(club, memberOf(club, c.req.param('memberId')).id) / 1000)
    // Rounded down, and the rest is found by subtraction, so the two parts add up to the total.
    // Spending 298,000 cents gives 298 points, of which 99 are used and 199 left.
    const consumeNum = Math.floor(totalNum / 3)
    return ok<typeof api.memberIntegralInfo>({ totalNum, consumeNum, expireNum: 0, num: totalNum - consumeNum })
  })
}
