/*
 * Turns the filled form of a trial voucher into an order and sends it at once through the
 * platform's own call for cards or courses. The fields that both share are put together first,
 * since they travel twice: as fields of the request and again, with the goods, as text in `json`.
 * The brand and the user's name come from storage, not from the form.
 */
import type { Share, VoucherForm } from '@/api/applications'
import type { TrialCardOrder, TrialCourseOrder, TrialOrder } from '@/api/vouchers'
import { stored } from '@/platform/storage'
import { CARD } from '@/shared/goods/kinds'
import { isCounted, type VoucherGoods } from '@/shared/sales/voucherForm/voucher'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'

/**
 * `goods.id` is the voucher's record, sent under the platform's own key, such as `dyRecordId`.
 * Without shares the list is left out and `isShareSalary` is 0.
 */
const orderOf = (form: VoucherForm, goods: VoucherGoods, shares: Share[], platform: VoucherPlatform) =>
  ({
    goodsType: goods.goodsType,
    brandId: stored('brandId'),
    storeId: form.storeId,
    ...platform.recordId(goods.id),
    memberId: form.memberId,
    sex: form.sex,
    payWayId: form.payWayId,
    payWayName: form.payWayName,
    dealWayId: form.dealWayId,
    dealWayName: form.dealWayName,
    payPrice: form.payPrice,
    dealPrice: form.dealPrice,
    openWay: form.openWay,
    giveNum: form.giveNum || 0,
    giveDay: form.giveDay || 0,
    isFollow: 1,
    isGive: 0,
    isRepair: 0,
    startTime: form.startTime,
    endTime: form.endTime,
    contractTemplateId: form.contractTemplateId,
    userName: stored('userName'),
    remark: form.remark,
    repairTime: form.repairTime,
    salesId: form.salesId,
    salesName: form.salesName,
    shareList: shares.length ? shares : undefined,
    isShareSalary: shares.length ? 1 : 0,
  }) satisfies TrialOrder

/** Makes the order of a trial, which needs no contract. */
export function sellTrial(form: VoucherForm, goods: VoucherGoods, shares: Share[], platform: VoucherPlatform) {
  const order = orderOf(form, goods, shares, platform)
  const [id, name] = [Number(goods.goodsId), goods.goodsName ?? '']
  if (goods.goodsType === CARD)
    return platform.buyCard({
      ...order,
      cardId: id,
      cardName: name,
      nums: Number(goods.time ?? 0),
      json: JSON.stringify({ ...order, cardInfo: goods }),
    } satisfies TrialCardOrder)
  // Whatever is not a card is ordered as a course. Goods that are not counted get no `buyNum`,
  // whereas a card without `time` gets 0.
  return platform.buyCourse({
    ...order,
    courseId: id,
    courseName: name,
    buyNum: isCounted(goods) ? goods.time : undefined,
    classCoachList: form.classCoachList ?? [],
    json: JSON.stringify({ ...order, courseInfo: goods }),
  } satisfies TrialCourseOrder)
}
