import type { Club } from './club'
import { now } from './days'
import type { Payment } from './orders'
import { nextId } from './rows'

/** Money that somebody paid before there was a contract. */
export interface Received {
  id: number
  storeId: number
  /** Who took it. */
  sysUserId: number
  /** Nobody whom the club knows, sometimes. */
  memberId?: number
  goodsName: string
  /** In cents. */
  price: number
  /** 1 WeChat, 2 Alipay, 100 and 200 vouchers. */
  payWay: number
  payWayName: string
  payTime: string
  remark: string
  /** The contract that it pays; none while it waits for one. */
  memberContractId?: number
}

export function receive({ received }: Club, taken: Omit<Received, 'id' | 'payTime'>) {
  const record = { ...taken, id: nextId(received), payTime: now() }
  received.push(record)
  return record
}

/** The payments of these records belong to the contract from now on. */
export const bind = ({ received }: Club, memberContractId: number, ids: number[]): Payment[] =>
  received
    .filter(({ id }) => ids.includes(id))
    .map((record) => {
      record.memberContractId = memberContractId
      return { time: record.payTime, price: record.price, payWayName: record.payWayName }
    })

/** They wait for another contract. */
export function release({ received }: Club, memberContractId: number) {
  for (const record of received) if (record.memberContractId === memberContractId) delete record.memberContractId
}
