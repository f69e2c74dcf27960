import { stored } from '@/platform/storage'

type Keys = {
  selection: `staffPayment:${string}:selection`
  batchPending: `staffPayment:${string}:batchPending`
  singlePending: `staffPayment:${string}:singlePending:${string}`
}
/** The storage key for something that belongs to this operator of this brand alone. */
export function storageKey<Kind extends keyof Keys>(kind: Kind, orderId = '') {
  const { brandId, operatorId } = stored('staffPaymentIdentity') ?? {}
  if (!brandId || !operatorId) throw new Error('请刷新付款单身份')
  return ['staffPayment', brandId, operatorId, kind, ...(orderId ? [orderId] : [])].join(':') as Keys[Kind]
}
