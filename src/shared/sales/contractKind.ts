import type { CardApplication, CourseApplication, GroupingApplication } from '@/api/applications'
import type { ApiResponse } from '@/api/request'
import type { Id } from '@/api/session'
import type { Row, SysUser } from '@/api/types'
import type { EventName } from '@/platform/events'
import type { CARD, COURSE, SMALL_GROUP } from '@/shared/goods/kinds'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import type { HandedVoucher } from '@/shared/vouchers/redemptions'
import type { OrderForm } from './orderForm'
import type { Sold } from './sold'

/** What is wrong, its words, and the row where it is. */
export type Check = [isWrong: unknown, text: string, row?: string]

interface CountRow {
  field: 'nums' | 'buyNum' | 'totalNumber'
  label: string
  unit?: string
  isRequired?: boolean
  /** Also while the rest is paid. */
  canChange?: boolean
}

interface Days {
  fields: ['startTime', 'endTime'] | ['startDay', 'endDay']
  /** Whether each of them stands for itself. */
  areLocked: [start: boolean, end: boolean]
  min?: string
  max?: string
  /** Where the second one begins, if not where the first does. */
  endMin?: string
}

export interface Mode {
  /** The rest of a part-paid contract is paid: what was agreed stays. */
  isSupplement: boolean
  isPreview: boolean
}

/** Goods that a redeemed voucher has paid for: counts, amounts and way of payment stand. */
export interface VoucherSale<Goods extends object> {
  platform: VoucherPlatform
  /** Only the goods tell what kind they are. */
  read: (handed: HandedVoucher) => { kind: ContractKind<Goods>; goods: Goods }
  /** A trial is sold at once: no paper, no signature, nobody to approve it. */
  isTrial: (goods?: Goods) => boolean
  /** What the salesperson's signature waits for. */
  toSign: (form: OrderForm, goods: Goods) => Check[]
  /** What else is sent with the form. */
  application: (form: OrderForm) => Partial<GroupingApplication>
  /** The goods with those who can teach them. */
  withCoaches: (goods: Goods) => Promise<Goods>
  /** The voucher goes to the buyer, whoever it was tied to before. */
  tie: (form: OrderForm, goods: Goods) => Promise<unknown>
}

/** All that tells the order form of one kind of goods from the others. */
export interface ContractKind<Goods extends object> {
  title: string
  goodsType: typeof CARD | typeof COURSE | typeof SMALL_GROUP
  /** The event by which the goods come. */
  event: EventName
  /** Where a stored form keeps them. */
  goodsField: 'cardInfo' | 'courseInfo'
  /** The form's text in the application. */
  formField: 'memberBuyCardQo' | 'memberBuyCourseQo' | 'memberBuyGroupingQo'
  cover: string
  shown: (goods: Goods) => Sold
  nameOf: (goods: Goods) => string
  idOf: (goods: Goods) => Id

  /** Fields that only this kind has. */
  fields: () => Partial<OrderForm>
  /** The goods have come: what they say of the form. */
  begin: (form: OrderForm, goods: Goods) => void

  /** Rows that others do without. */
  rows: (goods: Goods | undefined) => {
    counts: CountRow[]
    openWay?: boolean
    /** Of whom some will teach. */
    coaches?: SysUser[] | null
    family?: boolean
    gifts?: boolean
  }
  days: (form: OrderForm, goods: Goods | undefined, mode: Mode) => Days
  /** The days that follow from when it begins. */
  openWayChosen?: (form: OrderForm, goods: Goods, way: number) => void
  /** Both answer what speaks against the day, which then stays as it was. */
  startChosen: (form: OrderForm, goods: Goods, day: string) => string | void
  endChosen: (form: OrderForm, goods: Goods, day: string) => string | void
  /** How many lessons are paid for so far. */
  lessonsPaid?: (form: OrderForm, goods: Goods, couponCents: number) => number | undefined

  /** Before those of money and people, which are the same for all sales; a voucher has no others. */
  checks: (form: OrderForm, goods: Goods) => Check[]
  /** The record that the paper is drawn from. */
  paper: (form: OrderForm, goods: Goods) => Row
  /** What the form's text has besides the form. */
  snapshot: (form: OrderForm, goods: Goods) => Row
  /** What its contract has besides. */
  contract: (form: OrderForm, goods: Goods) => Row
  voucher?: VoucherSale<Goods>
  /** Of money received before. */
  takesOnePayment?: boolean
  /** Words over the page while it is filed. */
  waiting?: string
  file: (body: CardApplication & CourseApplication & GroupingApplication) => Promise<ApiResponse<Id>>
}
