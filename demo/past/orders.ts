/*
 * Reconstructs the book of orders from what members hold and when they visited. Holdings with an
 * orderDetailId become lines with shares, deductions and a contract number; small things sold to
 * card holders and visitors become plain lines. The small sales are numbered before everything is
 * sorted by time, so numbers do not follow the order of time.
 */
import type { Club } from '../club'
import { daysTo, moment } from '../days'
import { type Goods, goods, goodsOf, kinds } from '../goods'
import type { Holding } from '../holdings'
import type { Member } from '../members'
import { flowNumber, type SoldLine } from '../orders'

/**
 * One payment covers the whole price, and id % 4 picks the way: 10041 gives 1, 支付宝.
 */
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
  payments: [{ time, price, payWayName: ['微信支付', '支付宝', '刷卡', '现金'][id % 4] }],
  shares: [],
  buyMsg: '',
})

/** A course belongs to its coach above all. */
function sharesOf({ fsaleId, fcoachId }: Member, isCourse: boolean) {
  // The Set keeps somebody who is both coach and seller from sharing twice. Two people get 70 and
  // 30, the coach first; one alone gets 100.
  const staff = [...new Set([isCourse ? fcoachId : undefined, fsaleId])].filter((id) => id !== undefined)
  return staff.map((sysUserId, n) => ({ sysUserId, proportion: staff.length === 1 ? 100 : [70, 30][n] }))
}

function refundOf({ endTime, total = 1, left = 0 }: Holding, { id, price, payments }: SoldLine) {
  const time = moment(daysTo(endTime) - 3, '11:20')
  // Pays back the unused part: 300,000 for 30 lessons with 10 left gives 100,000, with a charge of
  // 10,000 noted beside it. A holding without counts falls back on the defaults and gives 0.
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

/** Cards, courses and all else that a member has bought to keep. */
const bought = ({ holdings }: Club, member: Member) =>
  holdings
    .filter(({ memberId, orderDetailId }) => memberId === member.id && orderDetailId)
    .map((held, n): SoldLine => {
      // A small group is held under the number of its own group. Where goodsOf finds nothing, the
      // price comes from smallGroup, while the name is the holding's.
      const sold = goodsOf(held.goodsId) ?? goods.smallGroup
      const isCourse = held.goodsType === kinds.course
      const isInLessons = isCourse || held.goodsType === kinds.smallGroup
      // Lessons are priced singly, so these holdings must have a total: 24 lessons at 30,000 less
      // the coupon make 700,000.
      const price = sold.price * (isInLessons ? held.total! : 1) - (isCourse ? COUPON : 0)
      // The holding's orderDetailId becomes the number of the line and of its contract, which
      // pastContracts looks for.
      const line = lineOf(held.orderDetailId!, member, { ...sold, name: held.name, price }, held.boughtAt)
      return {
        ...line,
        dealTypeName: n ? '续费' : '新购',
        deductions: isCourse ? [{ sourceType: 2, price: COUPON }] : [],
        shares: sharesOf(member, isCourse),
        buyMsg: isCourse ? '每周二、周四晚上上课' : '',
        refund: held.status === 4 ? refundOf(held, line) : undefined,
        memberContractId: line.id,
      }
    })

const { water, shake, court, classTicket, hike, locker } = goods
/**
 * Sold in turn. Water and shake stand here twice and so go twice as often as the others.
 */
const small = [water, court, shake, classTicket, water, locker, shake, hike]

type SmallSale = [buyer: Member, sold: Goods, time: string]

/** How many days the gate remembers, and of how many the book of orders tells. */
const GATE_DAYS = 60
const ALL_DAYS = 735

/** Twice a week somebody who held a card bought something small. */
function earlySmallSales({ members, holdings }: Club, storeId: number): SmallSale[] {
  const cards = holdings.filter((held) => held.goodsType === kinds.card && held.storeId === storeId)
  return Array.from({ length: (ALL_DAYS - GATE_DAYS) / 3.5 }, (_, n) => {
    // The length (735 - 60) / 3.5 is cut to 192 sales a store, which lie 60, 63, 67 days back and
    // so on.
    const time = moment(-GATE_DAYS - Math.floor(n * 3.5), '19:50')
    // Times are compared as text. With no card open the index below is NaN, no buyer is found, and
    // flat drops the sale.
    const open = cards.filter(({ boughtAt, endTime }) => boughtAt <= time && endTime >= time)
    const buyer = members.find(({ id }) => id === open[n % open.length]?.memberId)
    return buyer ? [[buyer, small[n % small.length], time] satisfies SmallSale] : []
  }).flat()
}

/** Every third visit ends at the bar. */
const barSales = ({ members }: Club) =>
  members.flatMap((member) =>
    member.visits
      .filter((_, n) => n % 6 === 5)
      .map(({ time }, n): SmallSale => [member, small[n % small.length], time]),
  )

/**
 * Has to stay clear of the holdings' order numbers, since both become ids of lines.
 */
const FIRST_SMALL_SALE = 600_001

/** The oldest first. */
export const pastOrders = (club: Club) =>
  [
    ...club.members.flatMap((member) => bought(club, member)),
    ...[...club.stores.flatMap(({ id }) => earlySmallSales(club, id)), ...barSales(club)].map(
      ([buyer, sold, time], n) => lineOf(FIRST_SMALL_SALE + n, buyer, sold, time),
    ),
  ].sort((a, b) => (a.createTime < b.createTime ? -1 : 1))
