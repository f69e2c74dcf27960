/*
 * Answers the requests about cards and courses, two families that run alike but differ in goods
 * and in the staff member who counts. Cards go by the member's `fsaleId`, courses by `fcoachId`.
 * Each request passes through `askedOf`, the figures come from the shared calculations, and the
 * handlers mainly rename them to the fields that each answer expects.
 */
import type * as api from '@/api/analysis'
import type { Endpoints } from '../club'
import { isValid } from '../members/holdings'
import { yuan } from '../sales/orders'
import { needs, ok, wrongCall } from '../shared/answers'
import { askedOf, percent, turnoverOf } from './analysis'
import {
  cards,
  courses,
  heldOf,
  holdersOf,
  lessonPortrait,
  membersIn,
  portraitOf,
  sourcesOf,
  worthLeft,
} from './analysisGoods'

export const behindLogin: Endpoints = (side, club) => {
  const card = '/dataAnalysis/cardAnalysis'
  const course = '/dataAnalysis/courseAnalysis'

  side.post(`${card}/transactionOverview`, async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    // The span plays no part in what is held: these figures describe the holdings as they stand,
    // while the turnover beside them follows the span's end.
    const held = heldOf(club, membersIn(club, asked, 'fsaleId'), cards)
    // `worthLeft` skips holdings that are not valid, so the full list can be passed.
    return ok<typeof api.cardTransactionOverview>({
      ...turnoverOf(club, asked, cards),
      accumulatedMembership: { count: holdersOf(held) },
      effectiveMembership: { count: holdersOf(held.filter(isValid)) },
      remainingConsumptionAmount: { payPrice: yuan(worthLeft(club, held)) },
    })
  })

  side.post(`${card}/tradingPortrait`, async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    // `first` and `again` are taken out because cards and courses answer with different names for
    // them.
    const { first, again, ...portrait } = portraitOf(club, asked, membersIn(club, asked, 'fsaleId'), cards)
    return ok<typeof api.cardTradingPortrait>({ ...portrait, memberTransform: first, memberRepurchase: again })
  })

  side.post(`${card}/distributionTransactionSources`, async (c) => {
    const asked = await askedOf(c, club, c.var.login)
    const sent = await needs<typeof api.cardDistributionTransactionSources>(c, 'sourceType')
    // The mere presence of the field is refused, whatever its value.
    if ('sysUserId' in sent) wrongCall('the sources of cards know no sysUserId')
    // 3 would split by the way of the deal, which is accepted for courses only.
    if (![1, 2, 4].includes(sent.sourceType)) wrongCall('no such sourceType')
    return ok<typeof api.cardDistributionTransactionSources>(sourcesOf(club, asked, cards, sent.sourceType))
  })

  side.post(`${course}/transactionOverview`, async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    const members = membersIn(club, asked, 'fcoachId')
    const held = heldOf(club, members, courses)
    const valid = held.filter(isValid)
    // The order of the two fields must match the names on the left. Totals count every holding,
    // lessons left only valid ones: a valid course with 4 of 10 left and an invalid one with 5 of
    // 20 left give 30 and 4. Courses without a count add 0.
    const [all, left] = (['total', 'left'] as const).map((field) =>
      (field === 'left' ? valid : held).reduce((sum, one) => sum + (one[field] ?? 0), 0),
    )
    // The proportion compares holders of a valid course with holders of a valid card or course
    // among the same members: 3 out of 12 gives 25.
    return ok<typeof api.privateTransactionOverview>({
      ...turnoverOf(club, asked, courses),
      accumulatedPrivateTeachingMembers: { count: holdersOf(held) },
      effectivePrivateTeachingMembership: { count: holdersOf(valid) },
      accumulatedNumberOfCoursePurchases: { count: all },
      theProportionOfPrivateEducation: {
        proportion: percent(holdersOf(valid), holdersOf(heldOf(club, members, [...cards, ...courses]).filter(isValid))),
      },
      remainingConsumptionAmountCourseNum: { num: left },
      remainingConsumptionAmountCourse: { payPrice: yuan(worthLeft(club, held)) },
    })
  })

  side.post(`${course}/tradingPortrait`, async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    const { first, again, ...portrait } = portraitOf(club, asked, membersIn(club, asked, 'fcoachId'), courses)
    return ok<typeof api.privateTradingPortrait>({
      ...portrait,
      newConversionRate: first,
      repurchaseConversionRate: again,
    })
  })

  side.post(`${course}/distributionTransactionSources`, async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    const { sourceType } = await needs<typeof api.privateDistributionTransactionSources>(c, 'sourceType')
    if (![1, 2, 3, 4].includes(sourceType)) wrongCall('no such sourceType')
    return ok<typeof api.privateDistributionTransactionSources>(sourcesOf(club, asked, courses, sourceType))
  })

  side.post(`${course}/classPortrait`, async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    // Lessons are chosen by their own store and coach, so `membersIn` is not needed here.
    const { average, missed } = lessonPortrait(club, asked)
    return ok<typeof api.privateClassPortrait>({
      averageClassConsumption: average,
      memberCourseAppointmentRepurchase: missed,
    })
  })
}
