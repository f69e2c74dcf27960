import { computed } from 'vue'
import type { FiledSale, VoucherText } from '@/api/applications'
import { staffSelectContract } from '@/api/contracts'
import { infoOf, NothingCame } from '@/api/request'
import type { Events } from '@/platform/events'
import { usePage } from '@/platform/pages'
import { useAnswer } from '@/shared/composables/useAnswer'
import { readJson } from '@/shared/lib/readJson'
import { useHandedGoods } from '@/shared/sales/formParts/useHandedGoods'
import { filedVoucher, isOfVoucher } from '@/shared/sales/voucherForm/voucherText'

type GoodsEvent = 'OpenCardInfo' | 'OpenCourseInfo' | 'OpenTeamInfo'

/** Member and manager have not signed what is corrected in a rejected application. The salesperson signs in the form. */
const unsigned = {
  memberSignUrl: undefined,
  memberSignDate: undefined,
  managerSignUrl: undefined,
  managerSignDate: undefined,
}

/**
 * The goods of an order form. For a new sale they are handed over by an event; for an application that is filed
 * again they are in its text, which also says whether a voucher has paid for them.
 */
export function useOpenedForm<Name extends GoodsEvent, Text extends FiledSale>(
  event: Name,
  goodsIn: (text: Text) => Events[Name] | undefined,
) {
  const { memberContractId, isSupplement } = usePage<'/pages/openOrder/Membership/open'>().query
  const handed = memberContractId ? undefined : useHandedGoods(event)
  const filed = memberContractId
    ? useAnswer(async () => {
        const info = await infoOf(staffSelectContract({ memberContractId }))
        const text = (typeof info === 'string' ? readJson(info) : info) as Text | VoucherText | undefined
        if (text && isSupplement !== 'true') Object.assign(text, unsigned)
        if (text && isOfVoucher(text)) return { voucher: filedVoucher(text) }
        const goods = text && goodsIn(text)
        if (!goods) throw new NothingCame()
        return { sold: { goods, filed: text } }
      })
    : undefined

  return {
    filed,
    isForgotten: computed(() => handed?.isForgotten.value),
    voucher: computed(() => filed?.info?.voucher),
    sold: computed((): { goods: Events[Name]; filed?: Text } | undefined =>
      handed?.goods.value ? { goods: handed.goods.value } : filed?.info?.sold,
    ),
  }
}
