import type { ChosenGiftRule } from '@/api/applications'
import { availableGoods, detail, type TransferApplication, type TransferGiftRule } from '@/api/memberTransfer'
import { infoOf, isRefused } from '@/api/request'
import type { Id } from '@/api/types'
import { CARD } from '@/shared/goods/kinds'
import { getDate } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { readJson } from '@/shared/lib/readJson'
import { rowsOf } from '@/shared/lib/rowsOf'
import { setFields } from '@/shared/lib/setFields'
import { AT_ONCE, AT_THE_FIRST_VISIT } from '@/shared/sales/openWays'
import { FEE_SOURCE } from '@/shared/transfers/memberTransfer'
import { endDayOf, type TransferForm } from './transferApplication'
import { transferGiftRuleList } from './transferOptions'

export const readApplication = (text?: string | null) =>
  (readJson(text) as Partial<TransferApplication> | null | undefined) ?? {}

/** Adds the kind of each rule, which an application does not hold. The form and the rule picker need it. */
async function wholeRules(sent: TransferGiftRule[]) {
  const rules = await transferGiftRuleList().then(rowsOf, () => [])
  return sent.map((one) => {
    const rule = rules.find(({ id }) => isSame(id, one.giftDayRuleId))
    return { ...rule, ...(rule && { giftDayRuleType: rule.ruleType }), ...one } as ChosenGiftRule
  })
}

async function goodsOf(memberId: Id, goodsType: number, sourceGoodsId?: Id) {
  const answer = await availableGoods({ memberId: Number(memberId), goodsType })
  return isRefused(answer) ? undefined : rowsOf(answer).find((goods) => isSame(goods.sourceGoodsId, sourceGoodsId))
}

const partyOf = (id?: Id, fullName = '', mobile = '') => (id ? { id, fullName, mobile } : undefined)

/** Fills the form from an application that was rejected or ran out of time, except for money received before. */
export async function fillAgain(form: TransferForm, id: Id) {
  const info = await infoOf(detail(id))
  if (!info) return
  const sent = readApplication(info.submitPayloadJson)
  const { sourceMemberId, goodsType, targetTrumpetId } = info

  form.source = partyOf(sourceMemberId, info.sourceMemberName, info.sourceMobile) ?? form.source
  form.target = partyOf(info.targetMemberId, info.targetMemberName, info.targetMobile) ?? form.target
  if (targetTrumpetId) form.child = { id: targetTrumpetId, name: info.targetTrumpetName ?? '' }

  if (isSame(goodsType, CARD)) {
    const openType = Number(sent.openType ?? info.targetSnapshot?.openType)
    form.openType = openType === AT_THE_FIRST_VISIT ? AT_THE_FIRST_VISIT : AT_ONCE
    form.startDay = form.openType === AT_ONCE ? getDate() : ''
    const rules = sent.giftDayRuleList
    if (Array.isArray(rules) && rules.length) form.giftRules = await wholeRules(rules)
  }

  const feeSource = Number(info.feeSource ?? FEE_SOURCE.FREE)
  form.feeSource = Object.values<number>(FEE_SOURCE).includes(feeSource) ? feeSource : FEE_SOURCE.FREE
  if (feeSource === FEE_SOURCE.OFFLINE) {
    form.feeAmount = String(info.feeAmount ?? '')
    form.payWayId = info.payWayId || sent.payWayId || ''
    form.payWayName = info.payWayName ?? ''
    form.payVoucherUrl = info.payVoucherUrl || sent.payVoucherUrl || ''
  }
  form.templateId = info.templateId || sent.templateId || ''
  if (info.managerId) setFields(form, { managerId: info.managerId, managerName: info.managerName || '--' })
  form.remark = info.remark || sent.remark || ''

  if (!sourceMemberId || !goodsType) return
  form.goods = await goodsOf(sourceMemberId, Number(goodsType), info.sourceGoodsId)
  form.endDay = endDayOf(form)
}
