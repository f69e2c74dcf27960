import type * as api from '@/api/promotions'
import type { Endpoints } from '../club'
import { ok } from '../shared/answers'
import { promoted } from './promotions'

/** What staff can hand out promotion codes for. */
export const behindLogin: Endpoints = (side) => {
  side.get('/staff/StaffController/selectPromotionCode', () => ok<typeof api.experienceCardList>(promoted))
}
