/*
 * Keeps the state of one voucher order: a reactive form, the goods and the status of the coach
 * list. The form starts from the goods and the platform, and `refill` then brings in an
 * application that was filed before. For a course, loading the coaches starts right away, and
 * choosing coaches waits for it. `useSale` shares the same form object, so what the pickers write
 * reaches it too.
 */
import { reactive, ref, shallowRef } from 'vue'
import type { VoucherText } from '@/api/applications'
import { done } from '@/api/request'
import type { AnswerStatus } from '@/shared/composables/useAnswer'
import { COURSE } from '@/shared/goods/kinds'
import { logMistake } from '@/shared/lib/logMistake'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { refill } from '../formParts/saleForm'
import { useSale } from '../formParts/useSale'
import { pickCoaches, pickMember, setBuyer } from '../pickers'
import { formFor, type VoucherGoods } from './voucher'

export interface OpenedVoucher {
  platform: VoucherPlatform
  goods: VoucherGoods
  filed?: VoucherText
}

/** The state of the order form for a redeemed voucher. */
export function useVoucherForm({ platform, goods: redeemed, filed }: OpenedVoucher) {
  const form = reactive(refill(formFor(redeemed, platform), filed))
  const goods = shallowRef(redeemed)
  const sale = useSale(form, { filed, storeId: form.storeId })

  /** The coaches of a voucher's course have to be loaded separately. */
  const coachStatus = ref<AnswerStatus>('there')
  // A failure is caught and kept in `coachStatus`, so the returned promise does not reject when
  // the request fails.
  async function askCoaches() {
    coachStatus.value = 'loading'
    const { goodsId, goodsType, courseInfo } = redeemed
    try {
      const { info } = await done(platform.goodsDetail({ goodsId, goodsType }))
      const coachList = (info?.courseCoachList ?? []).map(({ fullName, headImage, id, mobile }) => ({
        fullName,
        headImage,
        id,
        mobile,
      }))
      // `goods` is a shallow ref: only a new object makes the page redraw, while setting
      // `coachList` inside the old one would go unnoticed.
      goods.value = { ...redeemed, courseInfo: { ...courseInfo, coachList } }
      coachStatus.value = 'there'
    } catch (error) {
      coachStatus.value = 'failed'
      logMistake(error)
    }
  }
  let coachesComing = redeemed.goodsType === COURSE ? askCoaches() : Promise.resolve()

  async function chooseCoaches() {
    // After a failure this call only loads again, and the picker opens with the next one.
    if (coachStatus.value === 'failed') return (coachesComing = askCoaches())
    await coachesComing
    // A picker that gives back null or undefined leaves the earlier choice as it was.
    form.classCoachList =
      (await pickCoaches(goods.value.courseInfo?.coachList, form.classCoachList)) ?? form.classCoachList
  }

  async function chooseMember() {
    const buyer = await pickMember({ id: form.memberId })
    if (!buyer) return
    setBuyer(form, buyer)
    form.memberIdCard = buyer.idCard
  }

  return { ...sale, form, platform, goods, coachStatus, chooseCoaches, chooseMember }
}
export type VoucherOrder = ReturnType<typeof useVoucherForm>
