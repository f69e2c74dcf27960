import { reactive } from 'vue'
import type { CardText } from '@/api/applications'
import { CARD } from '@/shared/goods/kinds'
import { refill } from '@/shared/sales/form/saleForm'
import { usePaidSale } from '@/shared/sales/form/usePaidSale'
import { formFor } from './card'
import type { CardInfo } from './goods'

/** What the forms for membership cards have in common. */
export function useCardForm(card: CardInfo, filed?: CardText) {
  const form = reactive(refill(formFor(card), filed))
  const goods = { goodsType: CARD, id: card.cardId, name: card.name }
  const sale = usePaidSale(form, goods, {
    filed,
    bindData: card.bindData,
    onBuyer: ({ idCard }) => (form.memberIdCard = idCard),
  })
  return { ...sale, form }
}
