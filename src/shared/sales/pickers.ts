import type { ChosenGiftRule, SaleForm, Share } from '@/api/applications'
import type { Buyer, FamilyMember } from '@/api/buyers'
import type { Coupon } from '@/api/orderOptions'
import type { CollectionRecord } from '@/api/received'
import type { Approver } from '@/api/staff'
import type { Figure, Id, SysUser } from '@/api/types'
import { pick } from '@/platform/pick'
import { store, stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'
import { setFields } from '@/shared/lib/setFields'
import { sexes } from '@/shared/members/codes'

// Each function opens a page that fills in one field of an order form. It returns the choice, or undefined when the
// page was left without one.

declare module '@/platform/events' {
  interface Events {
    /** The buyer for an order form. The member editor only sends these two fields. */
    OpenOrderSelectMember: Pick<Buyer, 'id' | 'fullName'> & Partial<Buyer>
    TransferSelectSourceMember: Buyer
    TransferSelectTargetMember: Buyer
    SELECT_GIFT_RULE_MEMBER: Buyer
    /** The mobile number of a member who was added or completed for an order. */
    OpenOrderSelectAddMember: string
    /** An empty record stands for nobody. */
    OpenOrderSelectSale: Partial<SysUser>
    OpenOrderSelectApprovedBy: Approver
    OpenOrderSelectCoach: Id[]
    OpenOrderSelectFamily: FamilyMember
    OpenOrderSelectShare: Share[]
    /** An empty record stands for none. */
    SelectCoupon: Coupon | { id?: undefined; name?: undefined }
    'OpenOrder-SelectOrder': CollectionRecord
    'OpenOrder-SelectOrders': ChosenReceived[]
    /** The first event brings the chosen rules to the picker, the second one brings the new choice back. */
    SET_OPEN_OERDER_GIFT_RULE: ChosenGiftRule[]
    GET_OPEN_OERDER_GIFT_RULE: ChosenGiftRule[]
  }
}
export type Coach = Omit<SysUser, 'nickName'> & Partial<SysUser>
/** What a picker reads from storage when it opens. The key is removed if there is nothing to hand over. */
interface HandedOver {
  'OpenOrder-CourseCoach': Coach[]
  SelectShareUserData: Share[]
  OpenOrderSelectedHistory: ChosenReceived[]
}
declare module '@/platform/storage' {
  interface HandedOn extends HandedOver {}
}

/** The rows that were handed to a picker; empty if something else is stored. */
export function handedOver<K extends keyof HandedOver>(key: K) {
  const rows: unknown = stored(key)
  return (Array.isArray(rows) ? rows.filter(Boolean) : []) as HandedOver[K]
}

export type MemberEvent =
  'OpenOrderSelectMember' | 'TransferSelectSourceMember' | 'TransferSelectTargetMember' | 'SELECT_GIFT_RULE_MEMBER'

/** `id` is the present member's, or empty. */
export const pickMember = (query: { emitName?: MemberEvent; id?: Id } = {}) =>
  pick(query.emitName ?? 'OpenOrderSelectMember', '/pages/openOrder/Select/selectMember', query) as Promise<
    Buyer | undefined
  >

/** The buyer's name for the form, or his number if he has none. */
export const buyerName = ({ fullName, nickName, mobile }: Buyer) =>
  [fullName, nickName, mobile].map((text) => text?.trim()).find(Boolean) ?? ''

/** The same buyer chosen again keeps the sex that the form has, which may have been corrected there. */
export function setBuyer(form: SaleForm, buyer: Buyer) {
  const hasSex = isSame(buyer.id, form.memberId) && sexes.some(({ value }) => value === form.sex)
  setFields(form, { memberId: buyer.id, memberName: buyerName(buyer), memberMobile: buyer.mobile || '' })
  if (!hasSex) setFields(form, { sex: sexes.find(({ value }) => isSame(value, buyer.sex))?.value, sexName: '' })
}

/** Answers an empty record if nobody is to be the salesperson. */
export const pickSalesperson = () => pick('OpenOrderSelectSale', '/pages/openOrder/Select/selectSale')

/** The approver has the name that the form shows: without one, its row would look empty. */
export async function pickApprover() {
  const approver = await pick('OpenOrderSelectApprovedBy', '/pages/openOrder/Select/selectApprovedBy')
  return approver && { ...approver, sysUserName: approver.sysUserName || approver.nickName || approver.mobile }
}

const orNothing = <Row>(rows: Row[] | null | undefined) => (rows?.length ? rows : undefined)

/** Lets some of the course's coaches be chosen, and returns their ids. */
export function pickCoaches(coaches: Coach[] | null | undefined, chosen: readonly Id[] = []) {
  store('OpenOrder-CourseCoach', orNothing(coaches))
  return pick('OpenOrderSelectCoach', '/pages/openOrder/Select/selectCoach', { ids: chosen.join(',') })
}

export const pickFamilyMember = (memberId: Id) =>
  pick('OpenOrderSelectFamily', '/pages/openOrder/Select/selectFamily', { id: memberId })

/** `chosen` are the rules of the form, in their order. */
export function pickGiftRules(chosen: ChosenGiftRule[] = []) {
  const query = { selectedCount: chosen.length }
  const route = '/pages/openOrder/Select/selectGiftRule'
  if (!chosen.length) return pick('GET_OPEN_OERDER_GIFT_RULE', route, query)
  return pick('GET_OPEN_OERDER_GIFT_RULE', route, query, ['SET_OPEN_OERDER_GIFT_RULE', chosen])
}

/** A payment that was received before. Of some, a form only knows the id. */
export type ChosenReceived = Pick<CollectionRecord, 'id'> & Partial<CollectionRecord>

/** Lets one payment be chosen that has not been used for a contract. */
export const pickReceived = () => pick('OpenOrder-SelectOrder', '/pages/openOrder/Select/selectOrder')

/** Lets several payments be chosen. They keep the order of choosing: the first one is the main one. */
export function pickManyReceived(chosen?: ChosenReceived[] | null) {
  store('OpenOrderSelectedHistory', orNothing(chosen))
  return pick('OpenOrder-SelectOrders', '/pages/openOrder/Select/selectOrder', { multi: 1 })
}

/** `goodsType` is 1 for membership cards, 2 for private courses, 24 for small groups. */
export const pickCoupon = (query: { goodsType: number; goodsId: Id; memberId: Id }) =>
  pick('SelectCoupon', '/pages/openOrder/couponList', query)

/** Lets a sale be divided among staff. `saleId` is the form's salesperson. */
export function pickShares(shares: Share[] | null | undefined, order: { price: Figure | undefined; saleId: Id }) {
  store('SelectShareUserData', orNothing(shares))
  return pick('OpenOrderSelectShare', '/pages/openOrder/Select/selectShare', { ...order, price: order.price || 0 })
}
