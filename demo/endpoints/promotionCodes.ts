import { ok } from '../answers'
import type { Endpoints } from '../club'
import { promoted } from '../promoted'

/** What staff can hand out codes for. */
export const behindLogin: Endpoints = (side) => {
  side.get('/staff/StaffController/selectPromotionCode', () => ok(promoted))
}
