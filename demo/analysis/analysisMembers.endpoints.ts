/*
 * Answers the requests about who buys, who takes lessons and who visits. The handlers turn a
 * request into an `Asked`, collect buyers, bookings or visits for a span, and count them by name
 * with `sums`. Where changes are wanted, the same measure is handed to `splitOf` or `trendOf`,
 * which run it for the current span, the one before and the one a year earlier. A measure must
 * therefore depend on the span it is given and not on `asked.now`.
 */
import type * as api from '@/api/analysis'
import dayjs from 'dayjs'
import { isTaken } from '../classes/classes'
import type { Club, Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { isBought } from '../members/holdings'
import type { Member } from '../members/members'
import { needs, ok, wrongCall } from '../shared/answers'
import { daysBetween } from '../shared/days'
import { memberOf, sourceName } from '../shared/people'
import { type Asked, askedOf, paidIn, percent, type Span, splitOf, sums, trendOf } from './analysis'

/**
 * Compares text, with both ends included. This works because the moments are written from year
 * down to second, so their alphabetical order is their order in time.
 */
const isIn = ({ startTime, endTime }: Span, time: string) => time >= startTime && time <= endTime

/** The buyers of a span, each with what he has paid. */
function buyersIn(club: Club, asked: Asked, span: Span, goodsTypes?: number[]) {
  // The key is the member object itself, so several shares of one member add up only if `memberOf`
  // returns the same object each time.
  const spent = new Map<Member, number>()
  for (const { line, amount } of paidIn(club, asked, span, goodsTypes)) {
    const member = memberOf(club, line.memberId)
    // A refunded line adds nothing to the sum, but its buyer still gets an entry and is counted.
    spent.set(member, (spent.get(member) ?? 0) + (line.refund ? 0 : amount))
  }
  return spent
}
const courses = [kinds.course, kinds.monthlyCourse]

/** The name of the first band whose upper limit is not exceeded. */
const bandOf = (bands: [name: string, upTo: number][], figure: number) => bands.find(([, upTo]) => figure <= upTo)![0]
const namesOf = (bands: [name: string, upTo: number][]) => bands.map(([name]) => name)

/**
 * Limits must rise and the last must be `Infinity`, because `bandOf` takes the first that fits and
 * expects to find one. Age 17 falls into the first band, 18 into the second.
 */
const ages: [string, number][] = [
  ['18岁以下', 17],
  ['18-25岁', 25],
  ['26-35岁', 35],
  ['36-45岁', 45],
  ['46岁及以上', Infinity],
]
/**
 * Limits are in cents: 100000 is 1000 yuan and still in the first band, 100001 is in the second.
 */
const spending: [string, number][] = [
  ['1000元及以下', 100_000],
  ['1001-5000元', 500_000],
  ['5001-10000元', 1_000_000],
  ['10000元以上', Infinity],
]
/**
 * No band for zero is needed, since only members with at least one booking taken are counted.
 */
const lessons: [string, number][] = [
  ['1-4节', 4],
  ['5-8节', 8],
  ['9-12节', 12],
  ['13节及以上', Infinity],
]

/**
 * With staff given, a member belongs if one of them is either his `fsaleId` or his `fcoachId`; a
 * missing id counts as 0.
 */
const membersOf = ({ members }: Club, { storeIds, sysUserIds }: Asked) =>
  members.filter(
    ({ storeId, fsaleId = 0, fcoachId = 0 }) =>
      storeIds.includes(storeId) && (!sysUserIds || [fsaleId, fcoachId].some((id) => sysUserIds.includes(id))),
  )

/** How many private lessons each member has taken. */
function lessonsIn(club: Club, { storeIds, sysUserIds }: Asked, span: Span) {
  // Staff are matched with the one who gives the lesson, not with those who look after the member.
  const taken = club.classes
    .filter(({ kind, storeId, startTime }) => kind === 1 && storeIds.includes(storeId) && isIn(span, startTime))
    .filter(({ sysUserId }) => !sysUserIds || sysUserIds.includes(sysUserId))
  // The result has one entry per booking, so a lesson taken by two members counts twice.
  return taken.flatMap(({ bookings }) => bookings.filter(({ signStatus }) => isTaken(signStatus)))
}

/** The same, for courses that run for a time or for those that count lessons. */
const lessonsBy = (isTimed: boolean) => (club: Club, asked: Asked, span: Span) => {
  // A holding without a `total` runs for a time. A booking whose holding is not in this set falls
  // to the counted lessons.
  const timed = new Set(club.holdings.filter(({ total }) => total === undefined).map(({ id }) => id))
  return lessonsIn(club, asked, span).filter(({ holdingId }) => timed.has(holdingId!) === isTimed)
}

/** An entry for each day on which a member has come. */
const admissionsIn = (club: Club, asked: Asked, span: Span) =>
  membersOf(club, asked).flatMap(({ visits }) => [
    ...new Set(visits.filter(({ type, time }) => type === 1 && isIn(span, time)).map(({ time }) => time.slice(0, 10))),
  ])

/** When a member first paid for a card or a course. */
const joinedAt = ({ orders }: Club, { id }: Member) =>
  orders.find((line) => line.memberId === id && line.price > 0 && [kinds.card, ...courses].includes(line.goodsType))
    ?.createTime ?? '9999'

const trialsIn = (club: Club, asked: Asked, span: Span) => {
  const trials = new Set(club.holdings.filter(({ isTrial }) => isTrial).map(({ id }) => id))
  return lessonsIn(club, asked, span).filter(({ holdingId }) => trials.has(holdingId!))
}

/**
 * Looks at the last moment of the span only: a card that ended earlier within it does not count.
 */
const cardHoldersIn = (club: Club, asked: Asked, { endTime }: Span) => {
  const held = club.holdings.filter(
    (card) => card.goodsType === kinds.card && isBought(card) && card.boughtAt <= endTime && card.endTime >= endTime,
  )
  // A set, so that a member with two cards is one holder.
  const owners = new Set(held.map(({ memberId }) => memberId))
  return membersOf(club, asked).filter(({ id }) => owners.has(id))
}

function people(club: Club, asked: Asked) {
  // Worked out once per member, because the measures below run for three spans each. Whoever never
  // paid has '9999', which sorts after every real date and so keeps him a prospect.
  const joined = new Map(membersOf(club, asked).map((member) => [member, joinedAt(club, member)]))
  const known = ({ endTime }: Span) => [...joined].filter(([{ registDate }]) => registDate <= endTime)
  // Of 10 members registered by the span's end, let 5 have joined before it, 2 within it and 3
  // later or never. Then 3 are prospects and 2 are won; the conversion rate is 2 of 5, or 40, and
  // the accumulated one 7 of 10, or 70.
  const prospects = (span: Span) => known(span).filter(([, time]) => time > span.endTime).length
  const won = (span: Span) => known(span).filter(([, time]) => isIn(span, time)).length

  const count = (measure: (span: Span) => number) => {
    const { value, ...trend } = trendOf(asked, measure)
    return { count: value, ...trend }
  }
  // The changes compare the rates themselves, so going from 20 to 25 percent is a change of 25.
  // `count` is the number behind the current rate.
  const rate = (part: (span: Span) => number, whole: (span: Span) => number) => {
    const { value, ...trend } = trendOf(asked, (span) => percent(part(span), whole(span)))
    return { proportion: value, count: part(asked.now), ...trend }
  }
  // Trials are counted by booking, not by member. For their conversion a purchase at any time
  // counts, not just one within the span.
  const trials = (span: Span) => trialsIn(club, asked, span)
  return {
    mapAdmission: count((span) => admissionsIn(club, asked, span).length),
    mapLatentCustomer: count(prospects),
    mapPotentialCustomerConversionRate: rate(won, (span) => won(span) + prospects(span)),
    mapPotentialCustomerConversionRateAccumulate: rate(
      (span) => known(span).length - prospects(span),
      (span) => known(span).length,
    ),
    experiencePrivate: count((span) => trials(span).length),
    experiencePrivateConversion: rate(
      (span) => trials(span).filter(({ memberId }) => joinedAt(club, memberOf(club, memberId)) < '9999').length,
      (span) => trials(span).length,
    ),
    memberAttendance: rate(
      (span) =>
        cardHoldersIn(club, asked, span).filter(({ visits }) => visits.some(({ time }) => isIn(span, time))).length,
      (span) => cardHoldersIn(club, asked, span).length,
    ),
  }
}

/**
 * A span of 62 days still gets a point for each day; from 63 on there is one for each month.
 */
const DAYS_IN_A_LINE = 62

export const behindLogin: Endpoints = (side, club) => {
  side.post('/dataAnalysis/memberAnalysis/sex', async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    const buyers = sums([...buyersIn(club, asked, asked.now).keys()], ({ sex }) => String(sex))
    return ok<typeof api.memberAnalysisList>([...buyers].map(([sex, count]) => ({ sex: Number(sex), count })))
  })

  side.post('/dataAnalysis/memberAnalysis/sexTrend', async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    const { startTime, endTime } = asked.now
    const days = daysBetween(startTime, endTime)
    const isLong = days.length > DAYS_IN_A_LINE
    // Cuts each day to its year and month; the set drops repeats and keeps the order.
    const dates = isLong ? [...new Set(days.map((day) => day.slice(0, 7)))] : days
    return ok<typeof api.memberAnalysisSexTrend>(
      dates.map((date) => {
        const unit = isLong ? 'month' : 'day'
        // A month is measured from its first to its last second, even if the asked span starts or
        // ends inside it.
        const span = {
          startTime: dayjs(date).startOf(unit).format('YYYY-MM-DD HH:mm:ss'),
          endTime: dayjs(date).endOf(unit).format('YYYY-MM-DD HH:mm:ss'),
        }
        const buyers = sums([...buyersIn(club, asked, span).keys()], ({ sex }) => String(sex))
        // A missing sex becomes 0, so all three lines have a value at each date.
        const [sex0, sex1, sex2] = ['0', '1', '2'].map((sex) => buyers.get(sex) ?? 0)
        return { date: isLong ? date : date.slice(5), sex0, sex1, sex2 }
      }),
    )
  })

  // Without a `type` the lookup gives undefined, which leaves the kinds of goods unrestricted.
  const types: Record<number, number[]> = { 2: [kinds.card], 3: courses }
  side.post('/dataAnalysis/memberAnalysis/source', async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    const { type } = await needs<typeof api.memberAnalysisSource>(c)
    if (type !== undefined && !types[type]) wrongCall('type is neither 2 nor 3')
    const rows = splitOf(asked, (span) => sums([...buyersIn(club, asked, span, types[type ?? 0]).keys()], sourceName))
    return ok<typeof api.memberAnalysisSource>(
      rows.map(({ name, value, ...row }) => ({ sourceName: name, count: value, ...row })),
    )
  })

  side.post('/dataAnalysis/memberAnalysis/sections', async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    const { indicatorScreening } = await needs<typeof api.memberAnalysisSections>(c, 'indicatorScreening')
    // 1 stands for courses that count lessons, 2 for those that run for a time.
    const load = { 1: lessonsBy(false), 2: lessonsBy(true) }[indicatorScreening] ?? wrongCall('no such indicator')
    const bands = (span: Span) => {
      // Counts twice: first lessons per member, then members per band. Members with 5, 6 and 9
      // lessons give 2 in the second band and 1 in the third.
      const taken = sums(load(club, asked, span), ({ memberId }) => String(memberId))
      return sums([...taken.values()], (count) => bandOf(lessons, count))
    }
    // The names keep the bands in their own order; bands without members are left out.
    const rows = splitOf(asked, bands, namesOf(lessons))
    return ok<typeof api.memberAnalysisSections>(rows.map(({ value, ...row }) => ({ count: value, ...row })))
  })

  // Makes a handler for one set of bands. `figureOf` picks the figure to be sorted in, from the
  // member or from what he paid within the span.
  const banded = (bands: [string, number][], figureOf: (member: Member, spent: number) => number) =>
    async function answer(asked: Asked) {
      const split = (span: Span) =>
        sums([...buyersIn(club, asked, span)], ([member, spent]) => bandOf(bands, figureOf(member, spent)))
      return ok<typeof api.memberAnalysisAge>(
        splitOf(asked, split, namesOf(bands)).map(({ value, ...row }) => ({ num: value, ...row })),
      )
    }
  // Age is taken as of today for all three spans, so the changes come from different buyers and
  // not from birthdays.
  const byAge = banded(ages, ({ birthday }) => dayjs().diff(birthday, 'year'))
  const bySpending = banded(spending, (_, spent) => spent)
  side.post('/dataAnalysis/memberAnalysis/age', async (c) => byAge(await askedOf(c, club, c.var.login, 'sysUserId')))
  side.post('/dataAnalysis/memberAnalysis/consumption', async (c) =>
    bySpending(await askedOf(c, club, c.var.login, 'sysUserId')),
  )

  side.post('/dataAnalysis/venueAnalysis/streamPeople', async (c) =>
    ok<typeof api.storeStreamPeople>(people(club, await askedOf(c, club, c.var.login, 'sysUserId'))),
  )

  side.post('/dataAnalysis/venueAnalysis/admission', async (c) => {
    const asked = await askedOf(c, club, c.var.login)
    const admitted = sums(admissionsIn(club, asked, asked.now), (day) => day)
    // The sorted days give the first and last visit; days between them without visits are filled
    // in with 0. With no visits the list stays empty, as there would be no first day to start
    // from.
    const days = [...admitted.keys()].sort()
    return ok<typeof api.storeAdmission>(
      (days.length ? daysBetween(days[0], days.at(-1)!) : []).map((day) => ({
        openDate: `${day} 00:00:00`,
        count: admitted.get(day) ?? 0,
      })),
    )
  })

  side.post('/dataAnalysis/venueAnalysis/admissionTime', async (c) => {
    const asked = await askedOf(c, club, c.var.login)
    // Keeps the day and hour of each visit, so a member who comes twice within one hour counts
    // once, but again on another day.
    const hours = membersOf(club, asked).flatMap(({ visits }) => [
      ...new Set(
        visits.filter(({ type, time }) => type === 1 && isIn(asked.now, time)).map(({ time }) => time.slice(0, 13)),
      ),
    ])
    // `Number` drops the leading zero: '09' becomes '9', the form in which the counts are looked
    // up below.
    const admitted = sums(hours, (hour) => String(Number(hour.slice(11))))
    const opened = [...admitted.keys()].map(Number)
    const [first, last] = [Math.min(...opened), Math.max(...opened)]
    // Visits at 9 and 12 give four entries, with 0 for 10 and 11. Without visits `first` and
    // `last` are infinite, so the length is taken from `opened.length`, which is 0.
    return ok<typeof api.storeAdmissionTime>(
      Array.from({ length: opened.length && last - first + 1 }, (_, n) => ({
        openTime: first + n,
        count: admitted.get(String(first + n)) ?? 0,
      })),
    )
  })
}
