import { computed, shallowRef } from 'vue'
import type { FiledSale, SaleForm } from '@/api/applications'
import type { Id } from '@/api/types'
import { usePage } from '@/platform/pages'
import { currentStoreId } from '@/shared/session/current'
import { sharesOf } from '../shares'

/** What is sold, as applications and coupons need it. */
export interface SoldGoods {
  goodsType: number
  id: Id
  name: string
}

interface Opened {
  /** The text of an application that is filed again, or whose rest is paid. */
  filed?: FiledSale
  /** The store that the contract belongs to. */
  storeId?: Id
}

/** The state of an order form: what its page's query says, and how the sale is divided among staff. */
export function useSale(form: SaleForm, { filed, storeId = currentStoreId() }: Opened) {
  const page = usePage<'/pages/openOrder/Membership/open'>()
  page.belongsTo(() => form.memberName)
  const split = shallowRef(filed?.shareList ?? [])
  /** The contract that has been made, for people who come back to the form. */
  const made = shallowRef<{ id: Id; memberName: string }>()
  return {
    page,
    form,
    filed,
    storeId,
    /** The application that is filed again, or whose rest is paid. */
    memberContractId: page.query.memberContractId,
    /** The rest of a part-paid contract is paid, so what was agreed cannot be changed. */
    isSupplement: page.query.isSupplement === 'true',
    isPreview: page.query.pageType === 'preview',
    made,
    split,
    shares: computed(() => sharesOf(form.payPrice, split.value)),
  }
}
export type Sale = ReturnType<typeof useSale>
