/*
 * Builds the order for a trial voucher and sends it to the voucher's platform. The returned
 * handler stops at the first problem in the form, or when the voucher proves to be sold already.
 * Otherwise it lets `voucherSale.sell` do the sending and then replaces the page with the success
 * page. All of it happens inside `run`, which is given the waiting text.
 */
import { usePage } from '@/platform/pages'
import { stored } from '@/platform/storage'
import { CARD } from '@/shared/goods/kinds'
import type { OrderForm } from '@/shared/sales/orderForm'
import type { Share } from '@/shared/sales/pickers'
import type { ContractFiling } from '@/shared/sales/useContractFiling'
import type { ContractOrder } from '@/shared/sales/useContractForm'
import type { VoucherGoods } from '@/shared/sales/voucherContract'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { useVoucherSale } from '@/shared/vouchers/useVoucherSale'

/**
 * The common fields go out twice: at the top level and again inside `json`, there together with
 * the whole voucher. An empty share list leaves the key `shareList` out, since spreading 0 adds
 * nothing, and sets `isShareSalary` to 0; with two shares the key is present and the flag is 1.
 */
function orderOf(form: OrderForm, goods: VoucherGoods, shareList: Share[], { recordKey }: VoucherPlatform) {
  const { goodsType, goodsId, goodsName, time } = goods
  const { storeId, memberId, sex, payWayId, payWayName, dealWayId, dealWayName, payPrice, dealPrice } = form
  const { openWay, startTime, endTime, contractTemplateId, remark, repairTime, salesId, salesName } = form
  const fields = {
    goodsType,
    brandId: stored('brandId'),
    storeId,
    [recordKey]: goods.id,
    memberId,
    sex,
    payWayId,
    payWayName,
    dealWayId,
    dealWayName,
    payPrice,
    dealPrice,
    openWay,
    giveNum: form.giveNum || 0,
    giveDay: form.giveDay || 0,
    isFollow: 1,
    isGive: 0,
    isRepair: 0,
    startTime,
    endTime,
    contractTemplateId,
    userName: stored('userName'),
    remark,
    repairTime,
    salesId,
    salesName,
    ...(shareList.length && { shareList }),
    isShareSalary: shareList.length ? 1 : 0,
  }
  if (goodsType === CARD) {
    const json = JSON.stringify({ ...fields, cardInfo: goods })
    return { ...fields, cardId: Number(goodsId), cardName: goodsName, nums: Number(time ?? 0), json }
  }
  const { buyNum, classCoachList = [] } = form
  const json = JSON.stringify({ ...fields, courseInfo: goods })
  return { ...fields, courseId: Number(goodsId), courseName: goodsName, buyNum, classCoachList, json }
}

/** A trial needs no contract: its order is made at once. */
export function useTrialOrder(platform: VoucherPlatform) {
  const page = usePage()
  const voucherSale = useVoucherSale()

  return (
    { form, goods, shares }: ContractOrder<VoucherGoods>,
    { run, problem, refuse }: ContractFiling<VoucherGoods>,
  ) =>
    run(
      async () => {
        const text = problem()
        if (text) return refuse(text)
        const sold = goods.value!
        if (await voucherSale.wasSold(platform, sold)) return
        const order = orderOf(form, sold, shares.value, platform)
        // A function, so that no request starts before `sell` calls it.
        const send = () => (sold.goodsType === CARD ? platform.buyCard(order) : platform.buyCourse(order))
        await voucherSale.sell(platform, sold, send, ({ orderId }) => orderId)
        const { checkType } = platform
        // Platform 1 goes without a query; platform 2 gives `{ checkType: 2 }`.
        await page.replace('/pages/home/meiTuan/openOrder/bindSuccess', checkType === 1 ? {} : { checkType })
      },
      { waiting: '请稍等...' },
    )
}
