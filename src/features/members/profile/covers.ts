import { defaultCardCover } from '@/api/settings'
import { coverOf } from '@/shared/goods/covers'
import { CARD, COURSE } from '@/shared/goods/kinds'

// a club's own drawing comes before ours
export const coverOfCard = (cardType?: number) => defaultCardCover || coverOf(CARD, cardType)
export const courseCover = defaultCardCover || coverOf(COURSE)
