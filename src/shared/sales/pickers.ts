import type { ChosenGiftRule, SaleForm, Share } from '@/api/applications'
import type { Buyer, FamilyMember } from '@/api/buyers'
import type { Coupon } from '@/api/orderOptions'
import type { CollectionRecord } from '@/api/received'
import type { Approver } from '@/api/staff'
import type { Figure, Id, SysUser } from '@/api/types'
import { pick } from '@/platform/pick'
import { store, stored } from '@/platform/storage'
import { setFields } from '@/shared/lib/setFields'

// Each function opens the page that fills one field of an order form and gives back its choice: undefined when the
// page was left without one.

declare module '@/platform/events' {
  interface Events {
    /** The buyer of an order form; the member editor tells only these two fields. */
    OpenOrderSelectMember: Pick<Buyer, 'id' | 'fullName'> & Partial<Buyer>
    TransferSelectSourceMember: Buyer
    TransferSelectTargetMember: Buyer
    SELECT_GIFT_RULE_MEMBER: Buyer
    /** The mobile number of a member who was added or completed for an order. */
    OpenOrderSelectAddMember: string
    /** Without fields: nobody. */
    OpenOrderSelectSale: Partial<SysUser>
    OpenOrderSelectApprovedBy: Approver
    OpenOrderSelectCoach: Id[]
    OpenOrderSelectFamily: FamilyMember
    OpenOrderSelectShare: Share[]
    SelectCoupon: Coupon
    'OpenOrder-SelectOrder': CollectionRecord
    'OpenOrder-SelectOrders': ChosenReceived[]
    /** To the picker, then back from it. */
    SET_OPEN_OERDER_GIFT_RULE: ChosenGiftRule[]
    GET_OPEN_OERDER_GIFT_RULE: ChosenGiftRule[]
  }
}
export type Coach = Omit<SysUser, 'nickName'> & Partial<SysUser>
/** What a picker finds when it opens; a key is removed when there is nothing to tell. */
interface HandedOver {
  'OpenOrder-CourseCoach': Coach[]
  SelectShareUserData: Share[]
  OpenOrderSelectedHistory: ChosenReceived[]
}
declare module '@/platform/storage' {
  interface HandedOn extends HandedOver {}
}

/** For the picker; anything but rows counts as none. */
export function handedOver<K extends keyof HandedOver>(key: K) {
  const rows: unknown = stored(key)
  return (Array.isArray(rows) ? rows.filter(Boolean) : []) as HandedOver[K]
}

export type MemberEvent =
  'OpenOrderSelectMember' | 'TransferSelectSourceMember' | 'TransferSelectTargetMember' | 'SELECT_GIFT_RULE_MEMBER'

export const pickMember = (emitName: MemberEvent = 'OpenOrderSelectMember') =>
  pick(emitName, '/pages/openOrder/Select/selectMember', { emitName }) as Promise<Buyer | undefined>

/** For the form; not everybody has given a name. */
export const buyerName = ({ fullName, nickName, mobile }: Buyer) =>
  [fullName, nickName, mobile].map((text) => text?.trim()).find(Boolean) ?? ''

export const setBuyer = (form: SaleForm, buyer: Buyer) =>
  setFields(form, {
    memberId: buyer.id,
    memberName: buyerName(buyer),
    memberMobile: buyer.mobile || '',
    sex: buyer.sex,
    sexName: '',
  })

/** A record without fields is a choice too: nobody. */
export const pickSalesperson = () => pick('OpenOrderSelectSale', '/pages/openOrder/Select/selectSale')

/** With the name that the form shows: some have no full one, and an empty row would read as nobody. */
export async function pickApprover() {
  const approver = await pick('OpenOrderSelectApprovedBy', '/pages/openOrder/Select/selectApprovedBy')
  return approver && { ...approver, sysUserName: approver.sysUserName || approver.nickName || approver.mobile }
}

const orNothing = <Row>(rows: Row[] | null | undefined) => (rows?.length ? rows : undefined)

/** The ids of those who will teach, of the coaches that the course has. */
export function pickCoaches(coaches: Coach[] | null | undefined, chosen: readonly Id[] = []) {
  store('OpenOrder-CourseCoach', orNothing(coaches))
  return pick('OpenOrderSelectCoach', '/pages/openOrder/Select/selectCoach', { ids: chosen.join(',') })
}

export const pickFamilyMember = (memberId: Id) =>
  pick('OpenOrderSelectFamily', '/pages/openOrder/Select/selectFamily', { id: memberId })

/** `chosen` are the rules that the form holds; their order is kept. */
export function pickGiftRules(chosen: ChosenGiftRule[] = []) {
  const query = { selectedCount: chosen.length }
  const route = '/pages/openOrder/Select/selectGiftRule'
  if (!chosen.length) return pick('GET_OPEN_OERDER_GIFT_RULE', route, query)
  return pick('GET_OPEN_OERDER_GIFT_RULE', route, query, ['SET_OPEN_OERDER_GIFT_RULE', chosen])
}

/** A whole record, or of one that the form knows only by its id no more than that. */
export type ChosenReceived = Pick<CollectionRecord, 'id'> & Partial<CollectionRecord>

/** One payment that waits for its contract. */
export const pickReceived = () => pick('OpenOrder-SelectOrder', '/pages/openOrder/Select/selectOrder')

/** Several of them, in the order in which they were chosen: the first one is the main one. */
export function pickManyReceived(chosen?: ChosenReceived[] | null) {
  store('OpenOrderSelectedHistory', orNothing(chosen))
  return pick('OpenOrder-SelectOrders', '/pages/openOrder/Select/selectOrder', { multi: 1 })
}

/** `goodsType`: 1 a membership card, 2 a private course, 24 a small group. */
export const pickCoupon = (query: { goodsType: number; goodsId: Id; memberId: Id }) =>
  pick('SelectCoupon', '/pages/openOrder/couponList', query)

/** How a sale of this price is split; `saleId` is the form's salesperson. */
export function pickShares(shares: Share[] | null | undefined, order: { price: Figure | undefined; saleId: Id }) {
  store('SelectShareUserData', orNothing(shares))
  return pick('OpenOrderSelectShare', '/pages/openOrder/Select/selectShare', { ...order, price: order.price || 0 })
}
