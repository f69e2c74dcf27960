import type { Club } from '../club'
import { yuan } from '../sales/orders'
import { refuse } from '../shared/answers'
import { dayText, moment, now } from '../shared/days'
import type { MemberView } from '../shared/memberPhone'

/** What can be paid ahead. */
export interface DepositOffer {
  id: number
  storeId: number
  name: string
  /** In cents; without one the staff name the amount. */
  price?: number
  /** Days from when the club opened. */
  begins: string
  ends: string
}
export interface DepositPaid {
  offerId: number
  memberId: number
  sysUserId: number
  /** In cents. */
  price: number
  time: string
  state: 'bought' | 'used' | 'refunded'
}
export interface Deposits {
  offers: DepositOffer[]
  paid: DepositPaid[]
}

type Row = [name: string, price: number | undefined, begins: number, ends: number]
// prettier-ignore
const told: Row[] = [
  ['暑期年卡预售定金', 20_000, -20, 40],
  ['私教课程定金', undefined, -60, 200],
  ['旗舰店六周年家庭健身卡抢先预订', 50_000, 5, 60],
  ['春季减脂营定金', 9_900, -90, -10],
  ['减脂50%&塑形+体验“周”定金', 1, -3, 30],
]

export function pastDeposits({ members, staff, stores }: Club): Deposits {
  const rows = [...told, ...Array.from({ length: 8 }, (_, n): Row => [`周末课包定金 ${n + 1} 期`, 3_000, -100 + n, -2])]
  const offers = stores.flatMap(({ id: storeId }, store) =>
    rows.slice(0, store ? 2 : undefined).map(([name, price, begins, ends], n) => ({
      id: 701 + store * 20 + n,
      storeId,
      name,
      price,
      begins: dayText(begins),
      ends: moment(ends, '23:59'),
    })),
  )
  const sellers = staff.filter(({ posts }) => posts.some(({ storeId }) => storeId === stores[0].id))
  const paid = members.slice(0, 24).map(({ id }, n): DepositPaid => ({
    offerId: offers[n % 4 === 3 ? 3 : n % 2].id,
    memberId: id,
    sysUserId: sellers[n % sellers.length].id,
    price: n % 2 ? 80_000 : 20_000,
    time: n < 3 ? now() : moment(-n, '15:00'),
    state: n % 5 === 4 ? 'refunded' : n % 3 === 2 ? 'used' : 'bought',
  }))
  return { offers, paid }
}

export const offerStatus = ({ begins, ends }: DepositOffer) => (now() < begins ? 0 : now() > ends ? 2 : 1)

/** No payment service takes this amount, in cents. */
const REFUSED = 25_000
export interface DepositScene {
  price: string | number
  id: number
  sysUserId: number
  sysUserName?: string
  storeId: number
}
export function readDeposit({ deposits }: Club, scene: string) {
  const told = JSON.parse(scene) as DepositScene
  const offer = deposits.offers.find(({ id }) => id === Number(told.id)) ?? refuse('定金项目不存在')
  const price = Math.round(Number(told.price) * 100)
  if (!(price > 0) || price === REFUSED) refuse('该金额暂不能收款')
  return { offer, price, sysUserId: Number(told.sysUserId) }
}

/** The page that the payment code opens on the member's phone. */
export function depositView(club: Club, scene: string): MemberView {
  const { offer, price, sysUserId } = readDeposit(club, scene)
  const buy = () =>
    club.deposits.paid.push({
      offerId: offer.id,
      memberId: club.members[0].id,
      sysUserId,
      price,
      time: now(),
      state: 'bought',
    })
  return { title: '支付定金', lines: [`${offer.name}：${yuan(price)}元`], actions: { 支付: buy } }
}
