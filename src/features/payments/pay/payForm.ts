import dayjs from 'dayjs'
import type { PayFields } from '@/api/payments'
import { dayOf } from '@/shared/lib/dates'

/** When, how and why something was paid, as it is typed. */
export interface PayForm {
  payDate: string
  payClock: string
  channel: string
  remark: string
}
export const newPayForm = (): PayForm => ({
  payDate: dayjs().format('YYYY-MM-DD'),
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
