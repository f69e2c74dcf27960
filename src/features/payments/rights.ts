/*
 * Paying also needs the reading right, which is asked first.
 */
import { checkPermission } from '@/shared/session/rights'

export const canRead = () => checkPermission('staffApp:paymentRead')
export const canPay = () => canRead() && checkPermission('staffApp:paymentPay')
