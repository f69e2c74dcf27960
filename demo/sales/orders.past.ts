import dayjs from 'dayjs'
import type { Club } from '../club'
import { type Goods, goods, goodsOf, kinds } from '../goods/goods'
import { heldBy, type Holding, isValid } from '../members/holdings'
import { MONTHS } from '../members/holdings.past'
import type { Member } from '../members/members'
import { anHourAfter, daysTo, moment, now, past } from '../shared/days'
import { memberOf, staffIn } from '../shared/people'
import { flowNumber, type SoldLine } from './orders'

/** How goods were paid: tickets by 美团, courts by 抖音, and some larger things with a cash voucher. */
function payWayOf(id: number, goodsName: string) {
  if (goodsName === classTicket.name) return '美团核销'
  if (goodsName === court.name) return '抖音核销'
  return id % 20 === 0 ? '美团核销' : ['微信支付', '支付宝', '刷卡', '现金'][id % 4]
}

const lineOf = (id: number, member: Member, { goodsType, name, price }: Goods, time: string): SoldLine => ({
  id,
  detailSn: flowNumber(time, id),
  storeId: member.storeId,
  memberId: member.id,
  goodsType,
  goodsName: name,
  dealTypeName: '',
  price,
  deductions: [],
  createTime: time,
  payments: [{ time, price, payWayName: payWayOf(id, name) }],
  shares: [],
  buyMsg: '',
})

/** The shares in a sale. The larger part of a course belongs to its coach. */
function sharesOf({ fsaleId, fcoachId }: Member, isCourse: boolean) {
  const staff = [...new Set([isCourse ? fcoachId : undefined, fsaleId])].filter((id) => id !== undefined)
  return staff.map((sysUserId, n) => ({ sysUserId, proportion: staff.length === 1 ? 100 : [70, 30][n] }))
}

/** The day of a refund. Some come long after the sale: one today, and one a week ago. */
const refundDay = ({ endTime, memberId }: Holding) => [daysTo(endTime) - 3, -35, 0, -8][Math.floor(memberId / 14) % 4]

function refundOf(held: Holding, { id, price, payments }: SoldLine) {
  const { total = 1, left = 0 } = held
  const time = past(refundDay(held), '11:20')
  const back = Math.round((price * left) / total)
  return {
    detailSn: flowNumber(time, id),
    time,
    price: back,
    serviceCharge: Math.round(back / 10),
    payWayName: payments[0].payWayName,
    remark: '搬家，无法继续上课',
  }
}

const COUPON = 20_000

/** Members who have only paid a deposit for what they bought last. */
const inDebt = [20009, 20018, 20032]
const deposit = (price: number) => Math.round(price / 30_000) * 10_000

/** The sales of everything that a member holds, or has held. */
const bought = (club: Club, member: Member) =>
  club.holdings
    .filter(({ memberId, orderDetailId }) => memberId === member.id && orderDetailId)
    .filter(({ goodsId }) => goodsId !== goods.monthOfCoaching.id)
    .map((held, n): SoldLine => {
      const sold = goodsOf(held.goodsId) ?? goods.smallGroup
      const isCourse = held.goodsType === kinds.course
      const isInLessons = isCourse || held.goodsType === kinds.smallGroup
      const price = sold.price * (isInLessons ? held.total! : 1) - (isCourse ? COUPON : 0)
      const line = lineOf(held.orderDetailId!, member, { ...sold, name: held.name, price }, held.boughtAt)
      const shares = sharesOf(member, isCourse)
      const owes = inDebt.includes(member.id) && price > 0 && daysTo(held.boughtAt) > -20
      return {
        ...line,
        payments: line.payments.map((payment) => (owes ? { ...payment, price: deposit(price) } : payment)),
        dealTypeName: n ? '续费' : '新购',
        deductions: isCourse ? [{ sourceType: 2, price: COUPON }] : [],
        // members without a salesperson are served by the store's first one
        shares: shares.length ? shares : [{ sysUserId: staffIn(club, member.storeId, [2])[0].id, proportion: 100 }],
        buyMsg: isCourse ? '每周二、周四晚上上课' : '',
        refund: held.status === 4 ? refundOf(held, line) : undefined,
        memberContractId: line.id,
      }
    })

/** The members of a store who had a card at this time; whoever is trying the club buys nothing yet. */
function cardHolders({ members, holdings }: Club, storeId: number, time: string) {
  const open = holdings.filter(
    (held) =>
      held.goodsType === kinds.card &&
      !held.isTrial &&
      held.storeId === storeId &&
      held.boughtAt <= time &&
      held.endTime >= time,
  )
  return members.filter(({ id }) => open.some(({ memberId }) => memberId === id))
}

/** Whoever has this month's coaching has paid for it, and for that of each month since he bought his first card. */
function monthsOfCoaching(club: Club): SoldLine[] {
  const today = dayjs().startOf('day')
  const firstDays = Array.from({ length: MONTHS }, (_, ago) => today.startOf('month').subtract(ago, 'month'))
  return firstDays.flatMap((first, ago) => {
    const time = past(first.diff(today, 'day'), '09:00')
    return club.holdings
      .filter((held) => held.goodsId === goods.monthOfCoaching.id && isValid(held))
      .filter(({ memberId }) => heldBy(club, memberId, kinds.card)[0].boughtAt <= time)
      .map(({ memberId, orderDetailId = 0 }) => {
        const member = memberOf(club, memberId)
        return {
          ...lineOf(orderDetailId + ago, member, goods.monthOfCoaching, time),
          dealTypeName: '续费',
          shares: sharesOf(member, true),
        }
      })
  })
}

const { water, shake, court, classTicket, hike, locker, swimming } = goods
const small = [water, court, shake, classTicket, swimming, locker, shake, hike]

type SmallSale = [buyer: Member, sold: Goods, time: string]

/** How many days the gate remembers, and how far back orders go. */
const GATE_DAYS = 60
const ALL_DAYS = 735

/** Small sales from before the gate's memory: twice a week, to somebody who had a card then. */
function earlySmallSales(club: Club, storeId: number): SmallSale[] {
  return Array.from({ length: (ALL_DAYS - GATE_DAYS) / 3.5 }, (_, n) => {
    const time = moment(-GATE_DAYS - Math.floor(n * 3.5), '19:50')
    const open = cardHolders(club, storeId, time)
    const buyer = open[n % open.length]
    return buyer ? [[buyer, small[n % small.length], time] satisfies SmallSale] : []
  }).flat()
}

/** Every third visit ends with something from the bar. */
const barSales = ({ members }: Club) =>
  members.flatMap((member) =>
    member.visits
      .filter((_, n) => n % 6 === 5)
      .map(({ time }, n): SmallSale => [member, small[n % small.length], time]),
  )

/** Before noon today, one coach has sold tickets to the members of his store. */
const ticketsToday = ({ members }: Club) =>
  members
    .filter(({ storeId }) => storeId === 101)
    .slice(14, 26)
    .map((member, n): SmallSale => [member, classTicket, past(0, `08:${10 + n}`)])
const TICKET_SELLER = 1003

const FIRST_SMALL_SALE = 600_001

/** A line that was refunded as a whole within the hour. */
function undone(line: SoldLine): SoldLine {
  const { id, price, payments, createTime } = line
  const time = [anHourAfter(createTime), now()].sort()[0]
  const { payWayName } = payments[0]
  return { ...line, refund: { time, price, serviceCharge: 0, payWayName, remark: '', detailSn: flowNumber(time, id) } }
}

/** A small sale. Most belong to no salesperson, and every third one to that of the member. */
function smallLine([buyer, sold, time]: SmallSale, n: number): SoldLine {
  const line = { ...lineOf(FIRST_SMALL_SALE + n, buyer, sold, time), shares: n % 3 ? [] : sharesOf(buyer, false) }
  // the money for some courts is given back, since it rained
  return sold === court && n % 4 === 0 ? undone(line) : line
}

/** All sold lines, the oldest first. */
export function pastOrders(club: Club) {
  const smallSales = [...club.stores.flatMap(({ id }) => earlySmallSales(club, id)), ...barSales(club)]
  const tickets = ticketsToday(club)
    .map((sale, n) => smallLine(sale, smallSales.length + n))
    .map((line) => ({ ...line, shares: [{ sysUserId: TICKET_SELLER, proportion: 100 }] }))
    .map((line, n) => (n ? line : undone(line)))
  return [
    ...club.members.flatMap((member) => bought(club, member)),
    ...monthsOfCoaching(club),
    ...smallSales.map(smallLine),
    ...tickets,
  ].sort((a, b) => (a.createTime < b.createTime ? -1 : 1))
}
