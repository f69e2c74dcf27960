import { defaultCardCover } from '@/api/settings'
import { isSame } from '@/shared/lib/isSame'
import timeCard from '@/shared/look/art/cover-card.svg?url'
import countCard from '@/shared/look/art/cover-count.svg?url'
import course from '@/shared/look/art/cover-course.svg?url'
import { TIME_CARD } from '@/shared/members/codes'

// for cards and courses without a picture of their own
export const coverOfCard = (cardType?: number) =>
  defaultCardCover || (isSame(cardType, TIME_CARD) ? timeCard : countCard)
export const courseCover = defaultCardCover || course
