/*
 * Posts a gift pack scan; unlike its namesake in common.ts, it requires only `storeId`.
 */
import { at, post } from './request'
import type { Id } from './types'

export const scanGiftPackMember = (body: { storeId: Id; code?: string; memberId?: Id }) =>
  post(at`/staff/order/scanGiftPackMember`, body)
