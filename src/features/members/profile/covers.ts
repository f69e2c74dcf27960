import { defaultCardCover } from '@/api/settings'
import { coverOf } from '@/shared/goods/covers'
import { CARD, COURSE } from '@/shared/goods/kinds'

// the club's own drawing, if it has set one, replaces the app's
export const coverOfCard = (cardType?: number) => defaultCardCover || coverOf(CARD, cardType)
export const courseCover = defaultCardCover || coverOf(COURSE)
