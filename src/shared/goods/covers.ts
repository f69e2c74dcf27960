import { isSame } from '@/shared/lib/isSame'
import card from '@/shared/look/art/cover-card.svg?url'
import visits from '@/shared/look/art/cover-count.svg?url'
import course from '@/shared/look/art/cover-course.svg?url'
import company from '@/shared/look/art/cover-firm.svg?url'
import gift from '@/shared/look/art/cover-gift.svg?url'
import group from '@/shared/look/art/cover-group.svg?url'
import { CARD, COMPANY_CARD, COURSE, GIFT_CARD, SMALL_GROUP } from './kinds'

const covers: Record<number, string | undefined> = {
  [CARD]: card,
  [COURSE]: course,
  [SMALL_GROUP]: group,
  [GIFT_CARD]: gift,
  [COMPANY_CARD]: company,
}

/** The drawing for goods without a picture. Cards for a number of visits have one of their own. */
export const coverOf = (goodsType: number, cardType?: number) =>
  goodsType === CARD && isSame(cardType, 2) ? visits : (covers[goodsType] ?? card)
