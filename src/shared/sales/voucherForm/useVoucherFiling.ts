import type { VoucherForm } from '@/api/applications'
import type { Id } from '@/api/types'
import { CARD, SMALL_GROUP } from '@/shared/goods/kinds'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import { wasSold } from '@/shared/vouchers/voucherSale'
import { useFileOnce } from '../fileOnce'
import { filledIn, send, settle } from '../formParts/application'
import { useFiling } from '../formParts/useFiling'
import type { SoldGoods } from '../formParts/useSale'
import type { VoucherOrder } from './useVoucherForm'
import { checksOf, checksToSign } from './voucher'
import { applicationOf, recordOf } from './voucherText'

/** How long the member's signing code waits for the voucher to be tied to him, in ms. */
const LONGEST_TIE = 15_000

/** Files the contract of a voucher. A voucher can only have one. */
export function useVoucherFiling(sale: VoucherOrder) {
  const { page, form, goods, platform, memberContractId } = sale
  const fileOnce = useFileOnce<Pick<VoucherForm, 'memberId'>>()
  let hasTried = false

  function sold(): SoldGoods {
    const { goodsType, goodsId: id, goodsName } = goods.value
    return { goodsType, id, name: goodsName ?? '' }
  }
  const file = (sentAt: string) => send(applicationOf(form, goods.value, platform, settle(sale, sold(), sentAt)))

  /** Ties the voucher to its buyer, whoever had it before. */
  async function tie(memberId: Id) {
    const { id, goodsType, bindMemberId } = goods.value
    if (goodsType === SMALL_GROUP || isSame(memberId, bindMemberId)) return
    await Promise.race([platform.bindMember(id, memberId), pause(LONGEST_TIE)])
  }

  return useFiling(sale, {
    toSign: () => checksToSign(form, goods.value),
    toFile: () => checksOf(form, goods.value),
    paper: () => recordOf(form, goods.value),
    async make() {
      // if somebody else has sold the voucher, that is shown; a try of one's own is found by `fileOnce` below
      if (!hasTried && (await wasSold(page, platform, goods.value, memberContractId))) return
      hasTried = true
      const voucher = { ...filledIn(sale, sold()), apart: [platform.checkType, goods.value.id], isSingle: true }
      const made = await fileOnce(voucher, file)
      // the contract has been filed, even if tying the voucher fails
      await tie((made.form ?? form).memberId).catch(logMistake)
      return made
    },
    isOver: goods.value.goodsType !== CARD,
  })
}
