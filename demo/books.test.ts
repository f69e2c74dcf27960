/*
 * Checks that the club's books agree with each other: what is sold, refunded, signed, booked or
 * taught must look the same wherever it is told. Each test starts with a club from useClub and a
 * manager's login; it then changes that club directly or opens another, often under a set clock,
 * and reads the outcome through the staff paths or from the club's own lists. Prices are cents
 * inside the club and yuan in the answers, so 336_050 comes back as 3360.5.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { noticesOn } from './account/notices'
import { book, cancel, isTaken, plan, signIn } from './classes/classes'
import { openClub } from './club'
import { file, reject, sign } from './contracts/contracts'
import { cardProducts } from './goods/cardProducts'
import { groupRow, groupsForSale } from './goods/catalogue'
import { goods, kinds } from './goods/goods'
import { isValid } from './members/holdings'
import { type Sale, refund, sell } from './sales/orders'
import { receive } from './sales/received'
import { dayText, daysTo, moment, now } from './shared/days'
import { type ReachableClub, useClub } from '../tools/transport'
import { keepLog } from './training/trainingLogs'

let club: ReachableClub
let headers: HeadersInit

beforeEach(() => {
  club = useClub()
  headers = { authorization: club.signIn('manager').token, Loginname: '' }
})
// Several tests set the clock. Without the return to real time, the next one would count its days
// from a date that it never chose.
afterEach(() => {
  vi.useRealTimers()
  club.leave()
})

// a member who has only looked in once
const memberId = 20002
const PROFILE = '/member/MemberController'

/**
 * Sends a GET with the query as text and hands back only the info of the answer. The code is not
 * looked at, so a refused request shows up as info that does not match.
 */
async function ask<Info>(path: string, query: object) {
  const response = await fetch(`/saas-staff-api${path}?${new URLSearchParams(Object.entries(query))}`, { headers })
  return ((await response.json()) as { info: Info }).info
}
/**
 * One page of up to fifty rows. What is given in more comes last and so may replace the memberId,
 * as the test of the card with several stores does.
 */
const rowsOf = async <Row = object>(name: string, more = {}) =>
  (await ask<{ result: Row[] }>(`${PROFILE}/${name}/1/50`, { memberId, ...more })).result

/**
 * A function and not a constant, so that each call has its own objects and the current time. The
 * payment equals the price, so the sale is paid in full; a test that wants something still owed
 * has to change the payments.
 */
const course = (): Sale => ({
  storeId: 101,
  memberId,
  goodsType: kinds.course,
  goodsName: '一对一私教',
  dealTypeName: '新购',
  price: 336_050,
  deductions: [{ sourceType: 1, price: 10_000 }],
  payments: [{ time: now(), price: 336_050, payWayName: '刷卡' }],
  shares: [{ sysUserId: 1003, proportion: 100 }],
  buyMsg: '',
  gives: [
    {
      goodsType: kinds.course,
      goodsId: goods.course.id,
      name: '一对一私教',
      startTime: now(),
      endTime: moment(90),
      total: 12,
      left: 12,
      coachIds: [1003],
    },
  ],
})

test('a sale stands in the orders, courses, portrait and spending of the member, a refund takes the course back', async () => {
  const line = sell(club, course())
  // An array in toMatchObject must also have the same length, so this shows as well that the
  // member had no other orders.
  expect(await rowsOf('memberQueryOrderList')).toMatchObject([{ price: 3360.5, salesName: ['林可心'], orderStatus: 2 }])
  expect(await rowsOf('memberPrivateEducationCardList')).toMatchObject([{ courseStatus: 1, classNum: 12 }])
  expect(await ask(`${PROFILE}/basic/portrait/${memberId}/101`, {})).toMatchObject({
    totalPayCount: 1,
    avgPrice: 3360.5,
  })
  expect(await ask(`${PROFILE}/queryMemberInfo`, { memberId })).toMatchObject({ consumption: '3360.50', memberType: 2 })

  // The whole price goes back without a charge. The order then changes from status 2 to 4, the
  // course from 1 to 4, and the member's type from 2 back to 1.
  refund(club, line, { price: 336_050, serviceCharge: 0, payWayName: '刷卡', remark: '' })
  expect(await rowsOf('memberQueryOrderList')).toMatchObject([{ orderStatus: 4 }])
  expect(await rowsOf('memberPrivateEducationCardList')).toMatchObject([{ courseStatus: 4 }])
  expect(await ask(`${PROFILE}/queryMemberInfo`, { memberId })).toMatchObject({ memberType: 1 })
})

test('a sale and its refund stand in the report at once, and people, totals and single lines agree to the cent', async () => {
  // not a month's first day, when all coaches sell another month
  vi.setSystemTime(`${dayText(0).slice(0, 8)}10T12:00:00`)
  const day = { startTime: dayText(0), endTime: `${dayText(0)} 23:59:59` }
  const filter = { ...day, thisWeekStartTime: day.startTime, thisWeekEndTime: day.endTime, isIndividual: 0 }
  // The page is large enough for all people at once. With a smaller one the records could not add
  // up to the summary.
  const report = (more = {}) =>
    ask<{ records: Record<string, number>[]; summary: Record<string, number> }>(
      '/staff/StaffController/queryTeammateRecord/1/9999',
      { ...filter, ...more },
    )
  // The report may already hold other sales of the day, so the totals are read beforehand and only
  // the difference is checked.
  const before = (await report()).summary
  // The shares split the odd prices into half cents: 70 percent of 336_055 is 235_238.5 and 30
  // percent is 100_816.5. The rounded parts must still add up to the whole.
  const shares = [
    { sysUserId: 1003, proportion: 70 },
    { sysUserId: 1010, proportion: 30 },
  ]
  refund(
    club,
    sell(club, { ...course(), price: 336_055, payments: [{ ...course().payments[0], price: 336_055 }], shares }),
    {
      price: 100_005,
      serviceCharge: 5_000,
      payWayName: '刷卡',
      remark: '',
    },
  )
  const { records, summary } = await report()
  // Yuan with decimals are not exact in floating point, so amounts are brought back to whole cents
  // before they are added or compared.
  const cents = (yuan: number) => Math.round(yuan * 100)
  // 336_055 less the refunded 100_005. The service charge of 5_000 makes no difference to this
  // sum.
  expect(cents(summary.netSum - before.netSum)).toBe(236_050)
  expect(summary).toMatchObject({ orderCount: before.orderCount + 1, refundCount: before.refundCount + 1 })
  // The net sum has another name in the rows than in the summary, hence the pairs.
  for (const [sum, each] of [
    [summary.actualSum, 'actualSum'],
    [summary.refundSum, 'refundSum'],
    [summary.netSum, 'orderSum'],
  ] as const)
    expect(records.reduce((all, row) => all + cents(row[each]), 0)).toBe(cents(sum))

  // The same agreement one level down: a person's single lines must add up to the sum in that
  // person's row.
  for (const { sysUserId, actualSum } of records) {
    const lines = await ask<{ records: { actualAmount: number }[] }>(
      '/staff/StaffController/querySalesInfoList/1/999',
      { ...filter, sysUserIds: sysUserId },
    )
    expect(lines.records.reduce((all, line) => all + cents(line.actualAmount), 0)).toBe(cents(actualSum))
  }
  // somebody had more refunds than sales, and somebody has no department
  expect(records.some(({ orderSum }) => orderSum < 0)).toBe(true)
  expect(records.some(({ deptName }) => !deptName)).toBe(true)
})

test('a contract takes the money received for it, gives it back when it is rejected, and sells with its last signature', async () => {
  const deposit = receive(club, {
    storeId: 101,
    sysUserId: 1002,
    memberId,
    goodsName: '定金',
    price: 50_000,
    remark: '',
    payWay: 1,
    payWayName: '微信支付',
  })
  // The sale has no payments of its own, so whatever turns out to be paid at the end can only come
  // from the deposit.
  const application = {
    sale: { ...course(), payments: [] },
    salesId: 1002,
    managerId: 1001,
    signatures: {},
    json: '{}',
  }

  // Filing ties the deposit to the contract, and rejecting unties it. Only then can the second
  // contract below take the same money.
  const first = file(club, application, [deposit.id])
  expect(deposit.memberContractId).toBe(first.id)
  reject(club, first)
  expect(deposit.memberContractId).toBeUndefined()

  const second = file(club, application, [deposit.id])
  // Two signatures must not sell anything yet, so the list of orders is still empty until the
  // manager has signed too.
  for (const signer of ['sales', 'member'] as const) sign(club, second, signer, '/demo/files/1.png')
  expect(await rowsOf('memberQueryOrderList')).toEqual([])
  sign(club, second, 'manager', '/demo/files/2.png')
  expect([first.approvalStatus, second.approvalStatus]).toEqual([0, 1])
  const [order] = await rowsOf<{ orderDetailId: number }>('memberQueryOrderList')
  // Status 5 and not 2, because only the deposit has been paid: of 3360.50 yuan 500 are there and
  // 2860.50 are still owed.
  expect(order).toMatchObject({ price: 3360.5, orderStatus: 5 })
  const { orderDetailId } = order
  expect(await ask(`${PROFILE}/memberQueryOrderInfo`, { orderDetailId })).toMatchObject({
    payPrice: 500,
    repairPrice: 2860.5,
    payWay: '微信支付',
    orderCouponList: [{ sourceType: 1, price: 100 }],
  })
})

test('a booked class stands in the schedule and in the record of the member, and cancelled it says so in both', async () => {
  sell(club, course())
  // The sale has just added its holding at the end of the list, so it has to be fetched before
  // anything else is sold.
  const { id: holdingId, name } = club.holdings.at(-1)!
  const planned = { kind: 1 as const, storeId: 101, sysUserId: 1003, name, peopleNum: 1 }
  const lesson = plan(club, { ...planned, startTime: moment(1, '05:00') })
  const booking = book(club, lesson, memberId, holdingId)

  const day = { startTime: `${dayText(1)} 00:00:00`, endTime: `${dayText(1)} 23:59:59`, courseTypes: 1 }
  const schedule = () =>
    ask<{ indexAppointmentListVos: object[] }>('/staff/appointmentInfoController/indexList/1/1', day)
  // The schedule's entry comes first and the member's own records follow, so one expectation
  // covers both views in a fixed order.
  const seen = async () => [
    ...(await schedule()).indexAppointmentListVos,
    ...(await rowsOf('queryClassRecord', { courseType: 1 })),
  ]
  const [signStatus, startTime] = [0, lesson.startTime]
  expect(await seen()).toMatchObject([
    { signStatus, startTime, memberName: '李思远', usedNum: '' },
    { signStatus, startTime, coachName: '林可心' },
  ])

  // The log is written before the class is signed. The schedule then shows its number and its end,
  // and the signing takes one of the twelve lessons, which leaves 11.
  keepLog(club, { memberCourseId: holdingId, num: 1, appointmentId: booking.id, isEnd: 1 })
  signIn(club, lesson, booking)
  expect(await seen()).toMatchObject([{ signStatus: 1, num: 1, logIsEnd: 1, usedNum: '1' }, { signStatus: 1 }])
  expect(await rowsOf('memberPrivateEducationCardList')).toMatchObject([{ classNum: 11 }])

  // This class begins an hour before the other one, so it is the single entry that the schedule
  // returns. In the member's record the later class, which was signed, stays in front of it.
  cancel(club, book(club, plan(club, { ...planned, startTime: moment(1, '04:00') }), memberId, holdingId))
  expect(await seen()).toMatchObject([{ signStatus: 3 }, { signStatus: 1 }, { signStatus: 3 }])
})

test('ten lessons sold for 3000 cost 300 each, wherever one of them is shown', async () => {
  // 300_000 cents for ten lessons are 30_000 each, or 300 yuan. The deduction is left out so that
  // the price is the only thing to divide.
  const [given] = course().gives
  sell(club, { ...course(), price: 300_000, deductions: [], gives: [{ ...given, total: 10, left: 10 }] })
  const { id: holdingId, name } = club.holdings.at(-1)!
  const startTime = moment(0, '05:00')
  const lesson = plan(club, { kind: 1, storeId: 101, sysUserId: 1003, name, peopleNum: 1, startTime })
  signIn(club, lesson, book(club, lesson, memberId, holdingId))

  const BOOKINGS = '/staff/appointmentInfoController'
  expect(await ask(`${BOOKINGS}/memberQueryMyCourse`, { memberId })).toMatchObject({
    courseInfo: [{ paySinglePrice: 300 }],
  })
  expect(await ask(`${BOOKINGS}/coachQueryCourse/${holdingId}`, { startTime, sysUserId: 1003 })).toMatchObject({
    courseCourseClassPlanList: [{ payPrice: 300 }],
  })
  const day = { startTime: dayText(0), endTime: `${dayText(0)} 23:59:59`, sysUserIds: 1003 }
  const { records } = await ask<{ records: object[] }>('/staff/StaffController/sysUserClassDataList/1/99', day)
  // The coach may have other classes today, so the list only has to contain this one.
  expect(records).toContainEqual(expect.objectContaining({ startTime, coursePrice: 300 }))
})

test('nothing of this evening has been signed, and every private lesson is somebody’s', () => {
  // Times are compared as text: the bare date of tomorrow sorts after every time of today, so it
  // closes the evening.
  const evening = club.classes.filter(({ startTime }) => startTime >= moment(0, '17:00') && startTime < dayText(1))
  // All three kinds must occur, or the loop below could pass without having looked at some of
  // them.
  expect(new Set(evening.map(({ kind }) => kind))).toEqual(new Set([1, 2, 3]))
  for (const { signStatus, bookings } of evening)
    expect([signStatus, ...bookings.map((booking) => booking.signStatus)].filter(Boolean)).toEqual([])
  expect(club.classes.filter(({ kind, bookings }) => kind === 1 && !bookings.length)).toEqual([])
})

// The second value tells whether, at that time, some class of today has begun and is still
// unsigned. Shortly after midnight there must be none.
test.each([
  ['00:20', false],
  ['08:30', true],
  ['09:30', true],
  ['20:00', true],
])('at %s nothing has come of what is still to come', (time, isOpen) => {
  // The clock is set before the club is opened, because its records are made to fit the time of
  // opening. The club from beforeEach was opened under the real time and is not used here.
  vi.setSystemTime(`${dayText(0)}T${time}:00`)
  const { classes, orders, members, trainings, points } = openClub()
  const coming = classes.filter(({ startTime }) => startTime > now())
  const states = coming.flatMap(({ signStatus, bookings }) => [signStatus, ...bookings.map((one) => one.signStatus)])
  // A class to come may have no status yet or be cancelled, which is 3. Any other status would
  // mean that somebody had signed too early.
  expect(states.filter((signStatus) => signStatus && signStatus !== 3)).toEqual([])
  const running = classes.filter(({ startTime, endTime }) => startTime <= now() && endTime > now())
  // While a class is still running, none of its bookings may have status 2.
  expect(running.flatMap(({ bookings }) => bookings).filter(({ signStatus }) => signStatus === 2)).toEqual([])
  const begun = classes.filter(({ startTime }) => startTime >= dayText(0) && startTime <= now())
  expect(begun.some(({ signStatus }) => !signStatus)).toBe(isOpen)

  // Gathers the times of payments, refunds, visits, training sign-ins and points, none of which
  // may lie in the future.
  const told = [
    ...orders.flatMap(({ payments, refund }) => [...payments, ...(refund ? [refund] : [])].map(({ time }) => time)),
    ...members.flatMap(({ visits }) => visits.map((visit) => visit.time)),
    ...trainings.flatMap(({ joined }) => joined.map(({ signTime }) => signTime)),
    ...points.map(({ createTime }) => createTime),
  ]
  expect(told.filter((one) => one > now())).toEqual([])
})

test('whoever is in the club has come today, however early it is', () => {
  // Five seconds after midnight leaves hardly any room between the start of the day and now, so a
  // visit carried over from yesterday would be noticed.
  vi.setSystemTime(`${dayText(0)}T00:00:05`)
  // Whoever's last entry is a coming in, type 1, has not gone out again and is in the club now.
  const here = openClub().members.flatMap(({ visits }) => visits.slice(-1).filter(({ type }) => type === 1))
  expect(here.length).toBeGreaterThan(5)
  expect(here.filter(({ time }) => time < dayText(0) || time > now())).toEqual([])
})

test('a small group meets when the catalogue says', () => {
  for (const group of groupsForSale(101)) {
    // Each class becomes its distance from today and its clock time, so a group that starts at
    // 19:00 should give 0, 2 and 4 days, each with 19:00.
    const days = club.classes
      .filter(({ goodsId, startTime }) => goodsId === group.id && startTime >= dayText(0))
      .map(({ startTime }) => [daysTo(startTime), startTime.slice(11, 16)])
    expect(days.slice(0, 3)).toEqual([0, 2, 4].map((day) => [day, group.start]))
    expect(groupRow(club, 101, group).classCycle).toBe(`每隔一天 ${group.start}`)
  }
})

test('a card names all stores that it opens', async () => {
  const cards = await rowsOf<{ cardName: string; memberCardId: number }>('queryMembershipCard', { memberId: 20009 })
  const shopName = 'Tessaro 滨江店、Tessaro 湖畔店、Tessaro 城西店'
  expect(cards).toMatchObject([{ cardName: '十次卡', shopName }])
  const { memberCardId } = cards[0]
  expect(await ask(`${PROFILE}/queryMembershipCardAdmission/1/9`, { memberCardId })).toMatchObject({
    storeName: shopName,
    cardStaggerTimes: '不限时',
  })
})

// The birthday itself is the limit: one day before it the age is 39, and on the day it is 2027
// less 1987, which is 40. The first of January shows that the years alone do not decide.
test.each([
  ['2027-01-01', 39],
  ['2027-02-13', 39],
  ['2027-02-14', 40],
])('on %s whoever was born on 14 February 1987 is %i', async (today, age) => {
  vi.setSystemTime(`${today}T12:00:00`)
  club.members.find(({ id }) => id === memberId)!.birthday = '1987-02-14'
  expect(await ask(`${PROFILE}/queryMemberInfo`, { memberId })).toMatchObject({ age })
})

test('a gift card holds for its owner what the catalogue sells it with', async () => {
  const { id, name } = goods.trialGift
  // The catalogue's product is the measure here. The names of its goods must come back unchanged,
  // and in the same order, on the card that a member already holds.
  const [product] = cardProducts(kinds.giftCard).filter((one) => one.id === id)
  const owner = club.holdings.find(({ goodsId }) => goodsId === id)!
  const response = await fetch(`/saas-staff-api${PROFILE}/basic/memberGiftCardList`, {
    method: 'POST',
    headers: { ...headers, 'content-type': 'application/json' },
    body: JSON.stringify({ page: 1, limit: 50, memberId: owner.memberId, storeId: 101 }),
  })
  const goodsNameList = product.goodsList!.map(({ goodsName }) => goodsName)
  expect(((await response.json()) as { info: { list: object[] } }).info.list).toContainEqual(
    expect.objectContaining({ goodsName: name, goodsNameList }),
  )
})

test('new members are announced to whoever got them, after they have come', () => {
  for (const account of ['manager', 'sales', 'coach', 'allround']) {
    const login = club.signIn(account)
    for (const day of [-1, -2, -3]) {
      // Collects the members whom this person got on that day, as salesperson or as coach. A
      // member with the same person in both roles on one day counts twice, which does no harm to
      // the checks below.
      const got = club.members
        .filter(({ storeId }) => storeId === login.storeId)
        .flatMap(({ fsaleId, fSaleTime, fcoachId, fCoachTime }) => [
          { id: fsaleId, time: fSaleTime },
          { id: fcoachId, time: fCoachTime },
        ])
        .filter(({ id, time }) => id === login.person.id && time.startsWith(dayText(day)))
      const notice = noticesOn(club, login, day).find(({ title }) => title === '会员分配通知')
      // The notice must be there exactly when somebody was assigned, so a missing one fails as
      // much as a needless one.
      expect(Boolean(notice)).toBe(got.length > 0)
      // None may have been assigned after the notice was sent. Without a notice the list is empty,
      // the filter runs no callback, and notice is never read.
      expect(got.filter(({ time }) => time > notice!.sendTime)).toEqual([])
    }
  }
})

test('whoever has signed in to a training did so before it began, and has its points', () => {
  vi.setSystemTime(`${dayText(0)}T12:00:00`)
  for (const { title, joined, startTime } of club.trainings) {
    // Points are matched to their training by the title, so this relies on no two trainings having
    // the same one.
    const earned = club.points.filter(({ contents }) => contents === title).map(({ sysUserId }) => sysUserId)
    // Somebody who joined without a sysUserId is dropped by the empty array and must have no
    // points. The order of the rest has to agree as well.
    expect(earned).toEqual(joined.flatMap(({ sysUserId }) => sysUserId ?? []))
    expect(earned.length > 0).toBe(startTime !== undefined)
    expect(joined.filter(({ signTime }) => signTime > startTime!)).toEqual([])
  }
})

test('coaches work whenever they teach', () => {
  // The first 13 characters are the date and the hour, so a person's working hours become keys
  // that a class beginning at any minute of the hour can be looked up by.
  const working = new Set(club.workHours.map(({ sysUserId, startTime }) => `${sysUserId} ${startTime.slice(0, 13)}`))
  const today = club.classes.filter(({ kind, startTime }) => kind !== 2 && startTime.startsWith(dayText(0)))
  const outside = today.filter(({ sysUserId, startTime }) => !working.has(`${sysUserId} ${startTime.slice(0, 13)}`))
  // Makes sure that there are classes to check; with none, the next line would pass without
  // proving anything.
  expect(today).not.toEqual([])
  expect(outside).toEqual([])
})

test('nothing that the club has to pay was due before it was filed', () => {
  // Only the day of filing is compared, so something due on the very day it was filed is allowed.
  // Orders without an agreed day are passed over.
  const late = club.payables.orders.filter(
    ({ agreedDay, submitTime }) => agreedDay && agreedDay < submitTime.slice(0, 10),
  )
  expect(late.map(({ summary }) => summary)).toEqual([])
})

test('what is left of courses and small groups is what was not taken, and every week has sales in every store', () => {
  // Holdings without a total, such as timed ones, have nothing to count down and are left out.
  for (const { id, total = 0, left = 0 } of club.holdings.filter(
    ({ goodsType, total }) => total && [kinds.course, kinds.smallGroup].includes(goodsType),
  )) {
    const bookings = club.classes.flatMap((one) => one.bookings.filter(({ holdingId }) => holdingId === id))
    // The id stands on both sides only so that a failure names the holding. For a course of 12
    // with 9 left, three bookings must have been taken.
    expect([id, bookings.filter(({ signStatus }) => isTaken(signStatus)).length]).toEqual([id, total - left])
  }
  for (const { id } of club.stores) {
    // Rounding up puts today and the six days before it into week 0 and the seventh day back into
    // week -1. The weeks from 0 to -103 are the 104 that each store must have sales in.
    const sold = club.orders
      .filter(({ storeId }) => storeId === id)
      .map(({ createTime }) => Math.ceil(daysTo(createTime) / 7))
    expect([id, new Set(sold.filter((week) => week > -104)).size]).toEqual([id, 104])
  }
})

// The first day of a month and the last day of a year are where counting in months goes wrong most
// easily, so both are tried beside the real date.
test.each([
  ['today', dayText(0)],
  ['on the first day of a month', `${dayText(0).slice(0, 8)}01`],
  ['on the last day of a year', `${dayText(0).slice(0, 4)}-12-31`],
])('whoever has paid for a month of coaching had its lessons in that month: %s', (_, day) => {
  vi.setSystemTime(`${day}T12:00:00`)
  const { holdings, orders, classes } = openClub()
  const months = holdings.filter(({ goodsId }) => goodsId === goods.monthOfCoaching.id)
  const sold = orders.filter(({ goodsType }) => goodsType === kinds.monthlyCourse)
  // Keyed by the order, so that every month of coaching can be traced to a sale to the same member
  // at the same moment.
  const paid = new Map(sold.map(({ id, memberId, createTime }) => [id, [memberId, createTime]]))
  expect(months.map(({ orderDetailId }) => paid.get(orderDetailId!))).toEqual(
    months.map(({ memberId, boughtAt }) => [memberId, boughtAt]),
  )
  const people = new Set(sold.map(({ memberId }) => memberId))
  expect(people.size).toBeGreaterThan(5)
  // Everybody who ever bought such a month must have one that is valid now, and nobody else may.
  expect(new Set(months.filter(isValid).map(({ memberId }) => memberId))).toEqual(people)

  // One row for each booking that was not cancelled. The day joins the member and the date, so two
  // lessons of one member on the same date would share a key and make the set at the end smaller
  // than the list.
  const lessons = classes
    .filter(({ kind }) => kind === 1)
    .flatMap(({ startTime, bookings }) =>
      bookings.map((one) => ({ ...one, startTime, day: `${one.memberId} ${startTime.slice(0, 10)}` })),
    )
    .filter(({ signStatus }) => signStatus !== 3)
  // Lessons of other courses find no month and vanish through the empty array. The rest must begin
  // after the purchase and before the end of their month.
  const ofMonths = lessons.flatMap(({ holdingId, memberId, startTime }) => {
    const month = months.find(({ id }) => id === holdingId)
    return month ? { memberId, isInMonth: startTime > month.boughtAt && startTime < month.endTime } : []
  })
  expect(ofMonths.filter(({ isInMonth }) => !isInMonth)).toEqual([])
  expect(new Set(ofMonths.map(({ memberId }) => memberId))).toEqual(people)
  // beside the lessons of other courses, and never on the same day
  expect(new Set(lessons.map(({ day }) => day)).size).toBe(lessons.length)
})

test('a coupon pays its part of a sale once, and only from its threshold on', async () => {
  const buyer = 20008
  const post = async <Info>(path: string, body: object) => {
    const sent = { method: 'POST', headers, body: JSON.stringify(body) }
    return (await fetch(`/saas-staff-api${path}`, sent)).json() as Promise<{ code: number; msg: string; info: Info }>
  }
  // Asks for the coupons that fit a year card for this buyer. It is called again after each step,
  // because the answer changes as contracts are filed and rejected.
  const usable = async () =>
    (
      await post<{ id: number; fullPrice: number }[]>('/common/memberCanUseCouponList', {
        goodsType: '1',
        goodsId: goods.yearCard.id,
        memberId: buyer,
      })
    ).info
  // The total is the price before the coupon and the contract price the one after it, so their
  // difference has to match what the coupon takes off. The card's details travel as JSON text
  // inside the JSON body.
  const sale = (totalPrice: number, contractPrice: number, couponMemberId: number) =>
    post<number>('/staff/order/staffAddCardContract', {
      salesManUrl: '/demo/files/1.png',
      sex: 1,
      sysUserInvoicingLogId: null,
      memberBuyCardQo: JSON.stringify({
        storeId: 101,
        goodsType: 1,
        couponMemberId,
        payWayName: '现金',
        dealWayName: '新购',
        startTime: dayText(0),
        cardInfo: { ctype: 1, days: 365 },
      }),
      memberContract: {
        templateId: 501,
        category: 1,
        memberId: buyer,
        storeId: 101,
        managerId: 1001,
        salesId: 1002,
        contractPrice,
        totalPrice,
        goodsName: '年卡',
        sourseId: goods.yearCard.id,
        openWay: 1,
      },
    })
  // The first coupon needs a total of at least 2000 yuan and the second has no threshold, which is
  // why the sale of 398 below is refused with the first.
  const [dear, free] = await usable()
  expect([dear.fullPrice, free.fullPrice]).toEqual([2000, 0])
  expect(await sale(398, 198, dear.id)).toMatchObject({ msg: '该优惠券满2000元可用' })

  // 2980 less the coupon's 50 is 2930. Filing alone already takes the coupon out of the usable
  // ones, and rejecting the contract brings it back.
  const { info: rejected } = await sale(2980, 2930, free.id)
  expect(await usable()).toEqual([dear])
  reject(
    club,
    club.contracts.find(({ id }) => id === rejected)!,
  )
  expect(await usable()).toEqual([dear, free])

  const { info: id } = await sale(2980, 2930, free.id)
  const contract = club.contracts.find((one) => one.id === id)!
  // Two signatures are enough here, since the salesperson's was already sent with the request as
  // salesManUrl.
  for (const signer of ['member', 'manager'] as const) sign(club, contract, signer, '/demo/files/2.png')
  const { id: orderDetailId } = club.orders.at(-1)!
  expect(await ask(`${PROFILE}/memberQueryOrderInfo`, { orderDetailId })).toMatchObject({
    orderStatus: 2,
    price: 2930,
    payPrice: 2930,
    repairPrice: 0,
    orderCouponList: [{ sourceType: 2, price: 50 }],
  })
  // Once the sale has gone through, the coupon stays gone and only the other one is left.
  expect(await usable()).toEqual([dear])
})

test('what the AI says of a body test agrees with the scales', () => {
  for (const { memberId, bodyTestId, aiResult } of club.followUps) {
    const { bmi = 0 } = club.bodyTests.find(({ id }) => id === bodyTestId)!
    // The limits 18.5 and 24 are the same ones by which the body tests grade the BMI, so the text
    // and the grade have to change at the same points.
    const words = bmi < 18.5 ? '少约' : bmi > 24 ? '多出约' : '理想范围内'
    // the BMI is rounded, so at an end of the range either text may be right
    if (![18.5, 24].includes(bmi)) expect([memberId, aiResult]).toEqual([memberId, expect.stringContaining(words)])
  }
})

test('the logs tell of the classes as they were, also when those are changed first', () => {
  const { length } = club.logs
  const other = openClub()
  // The bookings are emptied before the logs of this club are first read here. The number must
  // still equal that of the untouched club, so the logs may not depend on what the classes have
  // become since the opening.
  for (const lesson of other.classes) lesson.bookings = []
  expect(other.logs).toHaveLength(length)
})
