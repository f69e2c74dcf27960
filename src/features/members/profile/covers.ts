import timeCard from '@/shared/look/art/cover-card.svg?url'
import countCard from '@/shared/look/art/cover-count.svg?url'
import { TIME_CARD } from '@/shared/members/codes'

export { default as courseCover } from '@/shared/look/art/cover-course.svg?url'

/** For a card without a picture of its own. */
export const coverOfCard = (cardType?: number) => (cardType == TIME_CARD ? timeCard : countCard)
