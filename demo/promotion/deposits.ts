import type { Club } from '../club'
import { yuan } from '../sales/orders'
import { refuse } from '../shared/answers'
import { now } from '../shared/days'
import type { MemberView } from '../shared/memberPhone'

/** A deposit that members can pay. */
export interface DepositOffer {
  id: number
  storeId: number
  name: string
  /** In cents. If it is missing, staff choose the amount. */
  price?: number
  /** From when the deposit can be paid. */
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
  /** The text of the code that it was paid by. */
  scene?: string
}
export interface Deposits {
  offers: DepositOffer[]
  paid: DepositPaid[]
}

export const offerStatus = ({ begins, ends }: DepositOffer) => (now() < begins ? 0 : now() > ends ? 2 : 1)

/** The payment service refuses this amount, which is in cents. */
const REFUSED = 25_000
export interface DepositScene {
  price: string | number
  id: number
  sysUserId: number
  sysUserName?: string
  storeId: number
}
function readDeposit({ deposits }: Club, scene: string) {
  const told = JSON.parse(scene) as DepositScene
  const offer = deposits.offers.find(({ id }) => id === Number(told.id)) ?? refuse('定金项目不存在')
  const status = offerStatus(offer)
  if (status !== 1) refuse(status ? '该定金已结束，不能收款' : '该定金尚未开始，不能收款')
  const price = Math.round(Number(told.price) * 100)
  if (!(price > 0) || price === REFUSED) refuse('该金额暂不能收款')
  return { offer, price, sysUserId: Number(told.sysUserId) }
}

/** The page that a deposit's code opens on the member's phone. One code serves many customers. */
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
      scene,
    })
  const times = club.deposits.paid.filter((one) => one.scene === scene).length
  return {
    title: '支付定金',
    lines: [`${offer.name}：${yuan(price)}元`, times ? `支付成功，已付${times}笔，可再次支付` : '待支付'],
    actions: { 支付: buy },
  }
}
