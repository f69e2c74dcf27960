import dayjs from 'dayjs'
import type { PayFields } from '@/api/payments'
import { dayOf, getDate } from '@/shared/lib/dates'

/** When, how and why something was paid, as typed into the form. */
export interface PayForm {
  payDate: string
  payClock: string
  channel: string
  remark: string
}
export const newPayForm = (): PayForm => ({
  payDate: getDate(),
  payClock: dayjs().format('HH:mm'),
  channel: '',
  remark: '',
})

/** The form as it was when these fields were sent. */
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

/** Runs `build` and returns the text of its error, for a button's checks. */
export function problemIn(build: () => unknown) {
  try {
    build()
    return ''
  } catch (error) {
    return (error as Error).message
  }
}

const randomPart = () => Math.random().toString(36).slice(2)
/** A new id for a write. The service recognises a repeated write by it. */
export const requestId = () => `staff-${Date.now().toString(36)}-${randomPart()}-${randomPart()}`
