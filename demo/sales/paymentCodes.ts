import type { Context } from 'hono'
import type { Club } from '../club'
import { memberAddress } from '../shared/memberPhone'
import { type Received, secondsLeft } from './received'

// the order and the payment of a received amount have ids made from its own
export const orderIdOf = ({ id }: Received) => id + 100_000
export const paymentIdOf = ({ id }: Received) => id + 200_000

export const payTextOf = (c: Context, club: Club, { id }: Received) =>
  memberAddress(c, club, { page: 'pages/global/quickPay', scene: String(id) })

/** The text of a payment code, and the ids by which the app asks whether it has been paid. */
export const paymentCodeOf = (c: Context, club: Club, record: Received, isXcxPay?: 1) => ({
  qRcode: isXcxPay ? String(record.id) : payTextOf(c, club, record),
  orderInfo: { id: orderIdOf(record) },
  orderPayDetail: { id: paymentIdOf(record) },
  difference: secondsLeft(record),
})
