import type { PayableOrder } from '@/api/payments'
import { isSame } from '@/shared/lib/isSame'

// Amounts stay decimal text on their way from the service to the screen and back, and are added digit by digit: no
// number and no BigInt ever holds one. A number has no room for sixteen digits and two decimals.

const AMOUNT = /^\d{1,16}(\.\d{1,2})?$/

/** An amount as the service sends it. A missing one counts as 0. */
export type Money = string | number | null | undefined
const textOf = (amount: Money) => String(amount ?? '') || '0'

/** An amount in hundredths of a yuan, without leading zeros. */
export function cents(amount: Money) {
  const text = textOf(amount).trim()
  if (!AMOUNT.test(text)) throw new Error('金额最多16位整数、两位小数')
  const [yuan, decimals = ''] = text.split('.')
  return (yuan + decimals.padEnd(2, '0')).replace(/^0+(?=\d)/, '')
}

export function compareMoney(a: Money, b: Money) {
  const [one, other] = [cents(a), cents(b)]
  if (one === other) return 0
  const isLarger = one.length === other.length ? one > other : one.length > other.length
  return isLarger ? 1 : -1
}

function add(a: string, b: string) {
  let sum = ''
  for (let place = 1, carry = 0; place <= Math.max(a.length, b.length) || carry; place++) {
    const column = Number(a[a.length - place] ?? 0) + Number(b[b.length - place] ?? 0) + carry
    sum = `${column % 10}${sum}`
    carry = column > 9 ? 1 : 0
  }
  return sum
}

export function sumMoney(amounts: Money[]) {
  const sum = amounts.reduce<string>((total, amount) => add(total, cents(amount)), '0').padStart(3, '0')
  return `${sum.slice(0, -2)}.${sum.slice(-2)}`
}

/** "1,234,567.50", or "—" for a text that is no amount. */
export function money(amount: Money) {
  const text = textOf(amount)
  if (!/^\d+(\.\d{1,2})?$/.test(text)) return '—'
  const [yuan, decimals = ''] = text.split('.')
  return `${yuan.replace(/\B(?=(\d{3})+$)/g, ',')}.${decimals.padEnd(2, '0')}`
}

type Amounts = Partial<Pick<PayableOrder, 'orderStatus' | 'remainingAmount' | 'paidAmount'>>

/** Whether the order can take a payment. Throws when its amount cannot be read. */
export const payable = ({ orderStatus, remainingAmount }: Amounts) =>
  isSame(orderStatus, 1) && compareMoney(remainingAmount, 0) > 0

/** The status of an order in words. Throws when an amount that it depends on cannot be read. */
export function statusText({ orderStatus, remainingAmount, paidAmount }: Amounts) {
  if (isSame(orderStatus, 2)) return '已取消'
  if (isSame(orderStatus, 3)) return '无需支付'
  if (compareMoney(remainingAmount, 0) === 0) return '已结清'
  return compareMoney(paidAmount, 0) > 0 ? '部分支付' : '未支付'
}

/** An overpaid order has an amount below zero, which cannot be read: `unread` then stands in its place. */
function unlessUnread<T>(read: () => T, unread: T) {
  try {
    return read()
  } catch {
    return unread
  }
}
export const isAmount = (amount: Money) => unlessUnread(() => Boolean(cents(amount)), false)
export const canTakePayment = (order: Amounts) => unlessUnread(() => payable(order), false)
export const shownStatus = (order: Amounts) => unlessUnread(() => statusText(order), '—')
