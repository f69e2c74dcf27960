import type { Club } from '../club'
import { refuse } from '../shared/answers'
import { now } from '../shared/days'
import { nextId } from '../shared/rows'
import type { Payment } from './orders'

/** A payment that is made before there is a contract. */
export interface Received {
  id: number
  storeId: number
  /** The staff member who has asked for it. */
  sysUserId: number
  /** Undefined if the payer is not known to the club. */
  memberId?: number
  goodsName: string
  /** In cents. */
  price: number
  /** 1 WeChat, 2 Alipay, 100 and 200 vouchers. */
  payWay: number
  payWayName: string
  /** When it was paid, or asked for if it has not been paid yet. */
  payTime: string
  remark: string
  /** Why there is no money: it has not been paid, was cancelled, or was refunded. */
  missing?: 'awaited' | 'cancelled' | 'refunded'
  /** Until when it can be paid, in milliseconds since 1970. */
  payableUntil?: number
  /** The price of the order, if only a part of it has been paid. */
  total?: number
  /** The contract that it pays for; undefined while it waits for one. */
  memberContractId?: number
}

type Taken = Omit<Received, 'id' | 'payTime'>

export function receive({ received }: Club, taken: Taken) {
  const record = { ...taken, id: nextId(received), payTime: now() }
  received.push(record)
  return record
}

const FIFTEEN_MINUTES = 900_000

/** Makes a payment code. The record exists at once, the money comes when somebody pays. */
export const askFor = (club: Club, wanted: Taken): Received =>
  receive(club, { ...wanted, missing: 'awaited', payableUntil: Date.now() + FIFTEEN_MINUTES })

export const secondsLeft = ({ missing, payableUntil = 0 }: Received) =>
  missing === 'awaited' ? Math.max(Math.round((payableUntil - Date.now()) / 1000), 0) : 0

export function pay(record: Received, memberId?: number) {
  if (!secondsLeft(record)) refuse('该订单已支付或已失效')
  record.memberId ??= memberId
  record.payTime = now()
  delete record.missing
}

export const isWaiting = ({ missing, total, memberContractId }: Received) => !missing && !total && !memberContractId

export const isVoucher = ({ payWay }: Received) => payWay === 100 || payWay === 200

/** Uses these records for a contract, in the order in which they were chosen. */
export const bind = ({ received }: Club, memberContractId: number, ids: number[]): Payment[] =>
  ids.map((id) => {
    const record = received.find((one) => one.id === id) ?? refuse('收款记录不存在')
    if (record.memberContractId !== memberContractId && !isWaiting(record)) refuse('该收款记录已绑定其他合同')
    record.memberContractId = memberContractId
    return { time: record.payTime, price: record.price, payWayName: record.payWayName }
  })

/** Frees the records of a contract, so that they can pay for another one. */
export function release({ received }: Club, memberContractId: number) {
  for (const record of received) if (record.memberContractId === memberContractId) delete record.memberContractId
}

/** Replaces a record by several smaller ones. */
export function split({ received }: Club, record: Received, prices: number[]) {
  if (!isWaiting(record) || isVoucher(record)) refuse('该收款记录不支持拆分')
  if (prices.some((price) => !(price > 0)) || prices.reduce((sum, price) => sum + price, 0) !== record.price)
    refuse('拆单金额需要等于订单金额')
  const first = nextId(received)
  received.splice(received.indexOf(record), 1, ...prices.map((price, n) => ({ ...record, id: first + n, price })))
}
