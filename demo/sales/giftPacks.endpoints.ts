/*
 * Activates gift packs for members, and remembers the used codes so that none works twice.
 */
import type * as api from '@/api/giftPacks'
import type { Endpoints } from '../club'
import { needs, ok, refuse } from '../shared/answers'
import { memberOf } from '../shared/people'

export const behindLogin: Endpoints = (side, club) => {
  // Kept per call of `behindLogin`. A code enters only after both refusals are passed.
  const packs = new Set<string>()

  side.post('/staff/order/scanGiftPackMember', async (c) => {
    const { code = '', memberId } = await needs<typeof api.scanGiftPackMember>(c, 'code', 'memberId', 'storeId')
    memberOf(club, memberId)
    if (!code.startsWith('gift-')) refuse('礼包码无效')
    if (packs.has(code)) refuse('该礼包已激活')
    packs.add(code)
    return ok()
  })
}
