/*
 * Supplies the voucher's side of filing a contract: its checks, its paper and the way it is sent.
 * The shared useFiling drives the steps and calls make, which asks whether the voucher was sold,
 * has the user confirm, sends the application and then ties the voucher to the buyer. A first
 * contract goes through the voucher sale, a changed one through fileOnce.
 */
import { isRefused } from '@/api/request'
import { NoAnswer } from '@/platform/http'
import { CARD, SMALL_GROUP } from '@/shared/goods/kinds'
import { getDateAll } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import { useVoucherSale } from '@/shared/vouchers/useVoucherSale'
import { useFileOnce } from '../fileOnce'
import { filledIn, send, settle } from '../form/application'
import { askWhetherSure, useFiling } from '../form/useFiling'
import type { SoldGoods } from '../form/useSale'
import type { VoucherOrder } from './useVoucherForm'
import { checksOf, checksToSign } from './voucher'
import { applicationOf, recordOf } from './voucherText'

/** The member's signing code waits for it no longer than this. */
const LONGEST_TIE = 15_000

/** The contract of a voucher, of which there is one only. */
export function useVoucherFiling(sale: VoucherOrder) {
  const { form, goods, platform, memberContractId } = sale
  const { wasSold, sell } = useVoucherSale()
  const fileOnce = useFileOnce()

  function sold(): SoldGoods {
    const { goodsType, goodsId: id, goodsName } = goods.value
    return { goodsType, id, name: goodsName ?? '' }
  }
  // Built anew at each call from the current form. fileOnce hands in its own time, while a first
  // filing takes the present one.
  const application = (filedAt = getDateAll(new Date())) =>
    applicationOf(form, goods.value, platform, settle(sale, sold(), filedAt))

  async function fileNew() {
    // Read before the waiting starts, so the name is the one the form had when it was sent.
    const { memberName } = form
    const fileVoucher = async () => {
      const answer = await send(application())
      // An answer without info that is no refusal counts as no answer.
      if (!isRefused(answer) && !answer.info) throw new NoAnswer()
      return answer
    }
    return { id: await sell(platform, goods.value, fileVoucher, ({ contract }) => contract?.id), memberName }
  }

  /** The voucher goes to the buyer, whoever it was tied to before. */
  async function tie() {
    const { id, goodsType, bindMemberId } = goods.value
    // Small groups are not tied here, and a voucher that already belongs to this buyer needs no
    // request.
    if (goodsType === SMALL_GROUP || isSame(form.memberId, bindMemberId)) return
    // The pause only ends the waiting. The request itself goes on.
    await Promise.race([platform.bindMember(id, form.memberId), pause(LONGEST_TIE)])
  }

  return useFiling(sale, {
    toSign: () => checksToSign(form, goods.value),
    toFile: () => checksOf(form, goods.value),
    paper: () => recordOf(form, goods.value),
    async make() {
      // Returning nothing, here or when the user declines, means that no contract was made.
      if (await wasSold(platform, goods.value, memberContractId)) return
      if (!(await askWhetherSure())) return
      const made = await (memberContractId
        ? fileOnce(filledIn(sale, sold()), (at) => send(application(at)))
        : fileNew())
      // the contract is there, whatever becomes of this
      await tie().catch(logMistake)
      return made
    },
    isOver: goods.value.goodsType !== CARD,
  })
}
