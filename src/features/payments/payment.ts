import dayjs from 'dayjs'
import { onScopeDispose } from 'vue'
import type { PayFields } from '@/api/payments'
import { isAskedQuietly, TOLD } from '@/api/request'
import { toast } from '@/platform/overlays'
import { stored } from '@/platform/storage'
import { dayOf } from '@/shared/lib/dates'
import { checkPermission } from '@/shared/session/rights'

export const canRead = () => checkPermission('staffApp:paymentRead')
export const canPay = () => canRead() && checkPermission('staffApp:paymentPay')

export const today = () => dayjs().format('YYYY-MM-DD')
export const dateOnly = dayOf

/** When, how and why something was paid, as it is typed. */
export interface PayForm {
  payDate: string
  payClock: string
  channel: string
  remark: string
}
export const newPayForm = (): PayForm => ({
  payDate: today(),
  payClock: dayjs().format('HH:mm'),
  channel: '',
  remark: '',
})

/** The form of something that was sent already. */
export const formOf = ({ payTime, channel, remark }: PayFields): PayForm => ({
  payDate: dayOf(payTime),
  payClock: payTime.slice(11, 16),
  channel,
  remark: remark ?? '',
})

export function payFields({ payDate, payClock, channel, remark }: PayForm): PayFields {
  if (!payDate || !payClock || !channel.trim()) throw new Error('请填写支付时间和支付渠道')
  if (channel.trim().length > 50 || remark.length > 1000) throw new Error('渠道最多50字，备注最多1000字')
  return { payTime: `${payDate} ${payClock}:00`, channel: channel.trim(), remark: remark.trim() }
}

/** For a button's checks: what `build` would be refused for. */
export function problemIn(build: () => unknown) {
  try {
    build()
    return ''
  } catch (error) {
    return (error as Error).message
  }
}

const randomPart = () => Math.random().toString(36).slice(2)
/** By which the service knows a repeated write. */
export const requestId = () => `staff-${Date.now().toString(36)}-${randomPart()}-${randomPart()}`

type Keys = {
  selection: `staffPayment:${string}:selection`
  batchPending: `staffPayment:${string}:batchPending`
  singlePending: `staffPayment:${string}:singlePending:${string}`
}
/** Where something is kept for this operator of this brand and for nobody else. */
export function storageKey<Kind extends keyof Keys>(kind: Kind, orderId = '') {
  const { brandId, operatorId } = stored('staffPaymentIdentity') ?? {}
  if (!brandId || !operatorId) throw new Error('请刷新付款单身份')
  return ['staffPayment', brandId, operatorId, kind, ...(orderId ? [orderId] : [])].join(':') as Keys[Kind]
}

/** Shows what went wrong. */
export const report = (error?: unknown) => toast((error as Error | undefined)?.message || '操作失败，请重试')

/**
 * For loaders: the person reads what went wrong, and there is nothing left to say. Nothing is said of what was asked
 * before the newest call, nor once the page has gone, nor where nobody has asked.
 */
export function useTold() {
  let newest = 0
  onScopeDispose(() => newest++)
  return <Answer>(call: Promise<Answer>, isQuiet = isAskedQuietly()): Promise<Answer> => {
    const mine = ++newest
    return call.catch((error) => {
      if (error !== TOLD && mine === newest && !isQuiet) report(error)
      throw TOLD
    })
  }
}
