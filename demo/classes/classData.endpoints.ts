/*
 * Answers requests for attendance figures over a span of whole days: totals, a row for each coach,
 * or a row for each booking. askedFor serves the POST endpoints and askedBefore the older GET
 * ones; both check the login, pick the classes and turn them into one Attended record per booking.
 * sumsOf, personRow and lessonRow shape those records into answers, and paged cuts the lists.
 * Prices stay in cents until a sum or a row is built, so adding up comes before yuan converts.
 */
import type * as api from '@/api/classData'
import { checkStore, type Login, postOf } from '../account/login'
import type { Club, Endpoints } from '../club'
import { yuan } from '../sales/orders'
import { type AsQuery, needs, needsQuery, ok, paged, wrongCall } from '../shared/answers'
import { memberOf } from '../shared/people'
import { type Booking, type Class, isTaken } from './classes'
import { placePrice } from './lessonPrice'

/** A member's booking with its lesson. */
interface Attended {
  lesson: Class
  booking: Booking
  /** 1 for private lessons, 2 for those of a course that runs for a time, 24 for small groups. */
  type: 1 | 2 | 24
  /** In cents. */
  price: number
}

/**
 * The type depends on the holding as well as on the class. A booking whose holding has no total
 * counts as 2, one with a total of 10 as 1, and one without any holding also falls through to 1.
 */
function attended(club: Club, lesson: Class, booking: Booking): Attended {
  const held = club.holdings.find(({ id }) => id === booking.holdingId)
  const type = lesson.kind === 3 ? 24 : held && held.total === undefined ? 2 : 1
  return { lesson, booking, type, price: placePrice(club, lesson, booking) }
}

interface Asked {
  startTime: string
  endTime: string
  /** Undefined for everybody. */
  sysUserIds?: number[]
}

/** People who only see their own data must not ask for other people's. */
function checkPeople(login: Login, { startTime, endTime, sysUserIds }: Asked) {
  // classesIn compares times as strings. A bare start date sorts before every time on that day,
  // and an end at 23:59:59 takes in the whole last day.
  if (!/^\d{4}-\d\d-\d\d$/.test(startTime) || !endTime.endsWith(' 23:59:59')) wrongCall('no whole days')
  // For person 7 only the list [7] passes. A missing list, an empty one or [7, 8] is refused, so
  // such a login has to name itself.
  if (postOf(login).dataAuthority === 1 && sysUserIds?.join() !== String(login.person.id))
    wrongCall('this login sees its own lessons only')
}

/** Classes, the newest first. */
const classesIn = ({ classes }: Club, storeId: number, { startTime, endTime, sysUserIds }: Asked) =>
  classes
    .filter((one) => one.storeId === storeId && one.startTime >= startTime && one.startTime <= endTime)
    .filter(({ sysUserId }) => !sysUserIds || sysUserIds.includes(sysUserId))
    .reverse()

/** The sums of these lessons. Cancelled bookings do not count; absence and leave are neither signed nor unsigned. */
function sumsOf(all: Attended[]) {
  const coming = all.filter(({ booking }) => booking.signStatus !== 3)
  const taken = coming.filter(({ booking }) => isTaken(booking.signStatus))
  // Bookings in the states 1, 2, 0, 3 and 5 give appointment 4, sign 2 and noSign 1, and the price
  // adds up just the two that were taken.
  return {
    appointment: coming.length,
    sign: taken.length,
    noSign: coming.filter(({ booking }) => !booking.signStatus).length,
    price: yuan(taken.reduce((sum, { price }) => sum + price, 0)),
  }
}

function personRow({ staff }: Club, sysUserId: number, all: Attended[]) {
  const { fullName = '', nickName = '', dept = '' } = staff.find(({ id }) => id === sysUserId) ?? {}
  // Callers may pass everybody's records, as the coach's own are picked here. Without any, the
  // sums are zero.
  const own = all.filter(({ lesson }) => lesson.sysUserId === sysUserId)
  return { id: sysUserId, sysUserId, fullName, nickName, deptName: dept, ...sumsOf(own) } satisfies api.AttendedTotals
}

function lessonRow(club: Club, { lesson, booking, type, price }: Attended): api.AttendedLesson {
  const { fullName: memberName, children } = memberOf(club, booking.memberId)
  // The child is known through the holding, not the booking. If the holding names none, no child
  // matches and the isTrumpet fields are left out.
  const childId = club.holdings.find(({ id }) => id === booking.holdingId)?.childId
  const child = children.find(({ id }) => id === childId)
  const { fullName = '', nickName = '' } = club.staff.find(({ id }) => id === lesson.sysUserId) ?? {}
  return {
    type,
    signStatus: booking.signStatus,
    memberName,
    ...(child && { isTrumpet: 1, isTrumpetName: child.name }),
    courseName: lesson.name,
    price: yuan(price),
    fullName,
    nickName,
    startTime: lesson.startTime,
    endTime: lesson.endTime,
  }
}

export const behindLogin: Endpoints = (side, club) => {
  const path = '/staff/StaffController'

  function askedFor(login: Login, sent: api.AttendedQuery) {
    checkStore(login, sent.storeId)
    if (sent.goodType !== undefined && ![1, 2, 24].includes(sent.goodType)) wrongCall('no such goodType')
    // The ids must be numbers before they are compared: includes is strict, so '1003' would never
    // match a sysUserId of 1003.
    const asked = { ...sent, sysUserIds: sent.sysUserIds?.map(Number) }
    checkPeople(login, asked)
    // Group classes have to go before attended runs, since their bookings need no holding and
    // would be counted as type 1. The filter for goodType comes last because the type is known
    // only after the holding has been looked up.
    return classesIn(club, login.storeId, asked)
      .filter(({ kind }) => kind !== 2)
      .flatMap((lesson) => lesson.bookings.map((booking) => attended(club, lesson, booking)))
      .filter(({ type }) => sent.goodType === undefined || type === sent.goodType)
  }
  // A Set keeps the order of first appearance, so the coach of the newest booked class comes
  // first.
  const people = (all: { sysUserId: number }[]) => [...new Set(all.map(({ sysUserId }) => sysUserId))]
  const fields = ['storeId', 'startTime', 'endTime', 'page', 'limit'] as const

  side.post(`${path}/queryAttendClass`, async (c) => {
    const sent = await needs<typeof api.queryAttendClass>(c, ...fields)
    const all = askedFor(c.var.login, sent)
    // Exactly one id gives a row with that person's names, even if there are no bookings. No id or
    // several give bare sums.
    const [id, ...others] = sent.sysUserIds ?? []
    return ok<typeof api.queryAttendClass>({
      list: [id && !others.length ? personRow(club, Number(id), all) : sumsOf(all)],
    })
  })

  side.post(`${path}/queryAttendClassList`, async (c) => {
    const sent = await needs<typeof api.queryAttendClassList>(c, ...fields)
    const all = askedFor(c.var.login, sent)
    // Rows are made from bookings, so a coach whose classes nobody booked does not appear.
    const rows = people(all.map(({ lesson }) => lesson)).map((id) => personRow(club, id, all))
    // Sorting comes before paging, so the first page holds the highest sums of the whole list.
    return ok<typeof api.queryAttendClassList>(
      paged(
        rows.sort((a, b) => b.price - a.price),
        sent.page,
        sent.limit,
      ),
    )
  })

  side.post(`${path}/queryAttendClassDetailList`, async (c) => {
    const sent = await needs<typeof api.queryAttendClassDetailList>(c, ...fields)
    // The comparison is with undefined because 0 is a state of its own, not signed yet, and must
    // still filter.
    const found = askedFor(c.var.login, sent).filter(
      ({ booking }) => sent.signStatus === undefined || booking.signStatus === sent.signStatus,
    )
    const { list, totalCount } = paged(found, sent.page, sent.limit)
    return ok<typeof api.queryAttendClassDetailList>({ list: list.map((one) => lessonRow(club, one)), totalCount })
  })

  /** The older endpoints have other codes for kinds: 1 private lessons, 2 group classes, 3 small groups. */
  function askedBefore(login: Login, sent: AsQuery<api.ClassDataQuery>) {
    const asked = { ...sent, sysUserIds: sent.sysUserIds?.split(',').map(Number) }
    checkPeople(login, asked)
    const classes = classesIn(club, login.storeId, asked)
    // The sent codes equal Class.kind. A missing courseType becomes NaN, which is as falsy as 0,
    // so classes of every kind stay in.
    const kind = Number(sent.courseType)
    return classes
      .filter((lesson) => !kind || lesson.kind === kind)
      .flatMap((lesson) => lesson.bookings.map((booking) => attended(club, lesson, booking)))
  }

  side.get(`${path}/classData`, (c) => {
    const all = askedBefore(c.var.login, needsQuery<typeof api.classData>(c, 'startTime', 'endTime'))
    const { appointment, sign, noSign, price } = sumsOf(all)
    return ok<typeof api.classData>({
      appointmentCount: appointment,
      signSum: price,
      signedIn: sign,
      noSignedIn: noSign,
    })
  })

  side.get(`${path}/classDataList/:page/:limit`, (c) => {
    const all = askedBefore(c.var.login, needsQuery<typeof api.classDataList>(c, 'startTime', 'endTime'))
    const rows = people(all.map(({ lesson }) => lesson)).map((id) => {
      const { fullName, deptName, appointment, sign, noSign, price } = personRow(club, id, all)
      return {
        sysUserId: id,
        sysUserName: fullName,
        deptName,
        signSum: price,
        classNums: appointment,
        signNums: sign,
        notSignNums: noSign,
      }
    })
    const { list, totalCount } = paged(rows, c.req.param('page'), c.req.param('limit'))
    return ok<typeof api.classDataList>({ records: list, list, totalCount })
  })

  side.get(`${path}/sysUserClassDataList/:page/:limit`, (c) => {
    const all = askedBefore(
      c.var.login,
      needsQuery<typeof api.sysUserClassDataList>(c, 'startTime', 'endTime', 'sysUserIds'),
    )
    const { list, totalCount } = paged(all, c.req.param('page'), c.req.param('limit'))
    const records = list.map((one) => {
      // Two fields are renamed and the rest passes through, so whatever is added to lessonRow
      // shows up in this answer too.
      const { fullName, price, ...row } = lessonRow(club, one)
      return { ...row, coachName: fullName, coursePrice: price }
    })
    return ok<typeof api.sysUserClassDataList>({ records, totalCount })
  })
}
