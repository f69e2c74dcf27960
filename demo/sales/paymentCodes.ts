import type { Context } from 'hono'
import type { Club } from '../club'
import { memberAddress } from '../shared/memberPhone'
import { type Received, secondsLeft } from './received'

// an order of collected money has one payment
export const orderIdOf = ({ id }: Received) => id + 100_000
export const paymentIdOf = ({ id }: Received) => id + 200_000

export const payTextOf = (c: Context, club: Club, { id }: Received) =>
  memberAddress(c, club, { page: 'pages/global/quickPay', scene: String(id) })

/** What the app draws for the payer, and how it asks whether the money has come. */
export const paymentCodeOf = (c: Context, club: Club, record: Received, isXcxPay?: 1) => ({
  qRcode: isXcxPay ? String(record.id) : payTextOf(c, club, record),
  orderInfo: { id: orderIdOf(record) },
  orderPayDetail: { id: paymentIdOf(record) },
  difference: secondsLeft(record),
})
