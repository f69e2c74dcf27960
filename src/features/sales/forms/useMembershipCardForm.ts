import { reactive } from 'vue'
import type { CardText } from '@/api/applications'
import { CARD } from '@/shared/goods/kinds'
import { refill } from '@/shared/sales/formParts/saleForm'
import type { CardInfo } from '../catalogue/goods'
import { formFor } from './membershipCard'
import { usePaidSale } from './usePaidSale'

/** What the forms for membership cards have in common. */
export function useMembershipCardForm(card: CardInfo, filed?: CardText) {
  const form = reactive(refill(formFor(card), filed))
  const goods = { goodsType: CARD, id: card.cardId, name: card.name }
  const sale = usePaidSale(form, goods, {
    filed,
    bindData: card.bindData,
    onBuyer: ({ idCard }) => (form.memberIdCard = idCard),
  })
  return { ...sale, form }
}
