import type { Club } from '../club'
import type { Contract } from '../contracts/contracts'
import { take } from '../members/holdings'
import type { SoldLine } from '../sales/orders'
import { type Received, receive } from '../sales/received'
import { refuse } from '../shared/answers'
import { now } from '../shared/days'
import { nextId } from '../shared/rows'

/** 1 for 美团, 2 for 抖音. */
export type CheckType = 1 | 2

/** A product that a platform sells for the clubs. */
export interface VoucherDeal {
  goodsName: string
  /** The platform's own name for it, if it has one. */
  platformGoodsName?: string
  /** In cents. */
  price: number
  /** The kind of goods. Undefined for a cash voucher. */
  goodsType?: number
  goodsId?: number
  days?: number
  /** The number of visits or lessons. Undefined for what runs for a time. */
  time?: number
  isTrial?: boolean
}

/** A customer's code, which can stand for several vouchers. */
export interface VoucherCode {
  /** What this code is good for trying out. */
  what: string
  checkType: CheckType
  /** The text that a scanner reads. */
  scanned: string
  /** The digits below the square code. Some codes can only be scanned. */
  digits?: string
  deal: VoucherDeal
  left: number
  endDay: string
  /** The reason why the platform refuses it. */
  refusal?: string
}

export interface Redeemed {
  id: number
  checkType: CheckType
  storeId: number
  deal: VoucherDeal
  code: string
  isScanned?: boolean
  orderNumber: string
  consumeTime: string
  sysUserId: number
  isTakenBack?: boolean
  memberId?: number
  /** The record of the money that a cash voucher stands for. */
  receivedId?: number
  /** The contract that the voucher pays for. Its goods are sold once everybody has signed. */
  memberContractId?: number
  /** The sold line, if the order needed no contract. */
  orderDetailId?: number
  from?: VoucherCode
}

export interface Vouchers {
  codes: VoucherCode[]
  /** Redeemed vouchers, the oldest first. */
  redeemed: Redeemed[]
}

/** The numbers of a voucher. Each has its own, even if several were redeemed by the same code. */
export const numbersOf = (checkType: CheckType, id: number) => ({
  id,
  code: `0${checkType}${String(id * 7919).padStart(10, '0')}`,
  orderNumber: `4926${checkType}${String(id * 31).padStart(8, '0')}`,
})

/** Whether a voucher can be found by these words: by its own numbers, or by the code that was typed or scanned. */
export const isFoundBy = ({ code, orderNumber, from }: Redeemed, words: string) =>
  [code, orderNumber, from?.digits, from?.scanned].some((text) => text?.includes(words))

const payWays = { 1: '美团核销', 2: '抖音核销' }
const cancelMinutes = { 1: 10, 2: 60 }

/** The record of a cash voucher's money, which may already be used for a contract. */
const receivedOf = ({ received }: Club, { receivedId }: Redeemed): Received | undefined =>
  received.find(({ id }) => id === receivedId)
const contractOf = (club: Club, voucher: Redeemed) => {
  const id = voucher.memberContractId ?? receivedOf(club, voucher)?.memberContractId
  return club.contracts.find((contract) => contract.id === id)
}

export function linesFrom(club: Club, voucher: Redeemed): SoldLine[] {
  const contractId = contractOf(club, voucher)?.id
  return club.orders.filter(
    ({ id, memberContractId }) =>
      id === voucher.orderDetailId || (contractId !== undefined && memberContractId === contractId),
  )
}

/** 1 taken back, 2 redeemed, 4 completed by an order, 5 its contract waits for signatures, or to be filed again. */
export function voucherStatus(club: Club, voucher: Redeemed) {
  if (voucher.isTakenBack) return 1
  if (linesFrom(club, voucher).length) return 4
  return voucher.memberContractId ? 5 : 2
}

export const isBound = (club: Club, voucher: Redeemed) => Boolean(receivedOf(club, voucher)?.memberContractId)

export const boundMember = (club: Club, voucher: Redeemed) => {
  const id = voucher.memberId ?? receivedOf(club, voucher)?.memberId
  return club.members.find((member) => member.id === id)
}

export const redemptionOf = ({ vouchers }: Club, checkType: unknown, id: unknown) =>
  vouchers.redeemed.find((one) => one.id === Number(id) && one.checkType === Number(checkType)) ??
  refuse('核销记录不存在')

/** Finds a code by what was scanned or typed. */
export function codeOf({ vouchers }: Club, checkType: CheckType, text: string, isScanned?: boolean) {
  const code = vouchers.codes.find(
    (one) =>
      one.checkType === checkType &&
      ((isScanned !== false && one.scanned === text) || (isScanned !== true && one.digits === text)),
  )
  if (!code) refuse('未查询到该券码，请核对后重试')
  if (code.refusal) refuse(code.refusal)
  if (!code.left) refuse('该券码已核销')
  return code
}

/** Redeems a code. The money of cash vouchers then waits for a contract. */
export function redeem(
  club: Club,
  code: VoucherCode,
  count: number,
  by: Pick<Redeemed, 'storeId' | 'sysUserId' | 'isScanned'>,
) {
  if (count > code.left) refuse(`该券码仅剩${code.left}张可用`)
  return Array.from({ length: count }, () => {
    const { checkType, deal } = code
    code.left--
    const money = deal.goodsType
      ? undefined
      : receive(club, {
          storeId: by.storeId,
          sysUserId: by.sysUserId,
          goodsName: deal.goodsName,
          price: deal.price,
          remark: '',
          payWay: checkType * 100,
          payWayName: payWays[checkType],
        })
    const voucher: Redeemed = {
      ...by,
      checkType,
      deal,
      from: code,
      receivedId: money?.id,
      consumeTime: now(),
      ...numbersOf(checkType, nextId(club.vouchers.redeemed)),
    }
    club.vouchers.redeemed.push(voucher)
    return voucher
  })
}

export function takeBack(club: Club, voucher: Redeemed) {
  const minutes = (Date.parse(now().replace(' ', 'T')) - Date.parse(voucher.consumeTime.replace(' ', 'T'))) / 60_000
  if (voucherStatus(club, voucher) !== 2 || isBound(club, voucher)) refuse('该核销记录已开单或已撤销，不能撤销核销')
  if (minutes >= cancelMinutes[voucher.checkType]) refuse('已超过可撤销时间，不能撤销核销')
  voucher.isTakenBack = true
  delete voucher.memberId
  if (voucher.from) voucher.from.left++
  club.received = club.received.filter(({ id }) => id !== voucher.receivedId)
}

export function bindVoucher(voucher: Redeemed, memberId: number) {
  if (!voucher.deal.goodsType) refuse('代金券请在开单历史中绑定')
  if (voucher.isTakenBack) refuse('该核销记录已撤销')
  voucher.memberId = memberId
}

export function unbindVoucher(club: Club, voucher: Redeemed) {
  if (voucherStatus(club, voucher) !== 2) refuse('该核销记录已开单，不能解绑会员')
  delete voucher.memberId
}

/** Refuses if the voucher has already been used for something. */
export function checkOpen(club: Club, voucher: Redeemed) {
  if (voucherStatus(club, voucher) !== 2) refuse('该核销记录已开单或已撤销')
}

/** Completes a voucher with an order that needs no contract. */
export function complete(club: Club, voucher: Redeemed, line: SoldLine) {
  checkOpen(club, voucher)
  voucher.orderDetailId = line.id
  voucher.memberId = line.memberId
}

/** Ties a voucher to its contract. The last signature completes it; after a rejection it waits for it to be filed again. */
export function awaitContract(club: Club, voucher: Redeemed, contract: Contract) {
  if (voucher.memberContractId !== contract.id) checkOpen(club, voucher)
  voucher.memberContractId = contract.id
}

/** Removes the order of a voucher, and takes back what it gave. */
export function undoOrder(club: Club, voucher: Redeemed) {
  if (voucher.receivedId) refuse('代金券订单不能取消关联')
  const lines = linesFrom(club, voucher)
  if (!lines.length) refuse('该核销记录没有关联订单')
  for (const held of club.holdings) if (lines.some(({ id }) => id === held.orderDetailId)) take(club, held, 4)
  club.orders = club.orders.filter((line) => !lines.includes(line))
  for (const key of ['memberId', 'memberContractId', 'orderDetailId'] as const) delete voucher[key]
}
