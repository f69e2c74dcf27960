import dayjs from 'dayjs'
import type { ChosenGiftRule } from '@/api/applications'
import type { TransferableGoods, TransferApplication } from '@/api/memberTransfer'
import type { Id, Named } from '@/api/types'
import type { Check } from '@/shared/composables/firstProblem'
import { CARD, SMALL_GROUP } from '@/shared/goods/kinds'
import { getDate } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { AT_ONCE } from '@/shared/sales/openWays'
import { FEE_SOURCE, TRANSFER_MODE } from '@/shared/transfers/memberTransfer'

export interface Party {
  id: Id
  fullName: string
  mobile: string
}

/** The received payment that pays the transfer's fee. */
export interface FeeRecord {
  id: Id
  goodsName: string
  memberName: string
  payWayText: string
  payTime: string
}

export const emptyForm = () => ({
  source: undefined as Party | undefined,
  target: undefined as Party | undefined,
  goods: undefined as TransferableGoods | undefined,
  /** The new member's child, if the goods are for one. */
  child: undefined as Named | undefined,
  openType: AT_ONCE,
  startDay: getDate(),
  endDay: '',
  giftRules: [] as ChosenGiftRule[],
  feeSource: FEE_SOURCE.FREE as number,
  /** The fee as it was typed. */
  feeAmount: '0',
  feeRecord: undefined as FeeRecord | undefined,
  payWayId: '' as Id,
  payWayName: '',
  payVoucherUrl: '',
  templateId: '' as Id,
  managerId: '' as Id,
  managerName: '',
  remark: '',
})
export type TransferForm = ReturnType<typeof emptyForm>

export const isCard = ({ goods }: TransferForm) => isSame(goods?.goodsType, CARD)
export const countsDays = (form: TransferForm) => isCard(form) && isSame(form.goods?.ctype, 1)
export const needsChild = ({ goods }: TransferForm) => isSame(goods?.goodsType, SMALL_GROUP) && !!goods?.needTrumpet
export const startsAtOnce = (form: TransferForm) => isCard(form) && form.openType === AT_ONCE

/** The extra days of all rules that apply once. Rules of type 1 repeat, and are left out. */
export const giftDays = ({ giftRules }: TransferForm) =>
  giftRules
    .filter(({ giftDayRuleType, ruleType }) => !isSame(giftDayRuleType ?? ruleType, 1))
    .reduce((sum, { giftDayRuleDays }) => sum + Number(giftDayRuleDays || 0), 0)

/** The last day of a card that starts at once. The back end sends the exact one later. */
export function endDayOf(form: TransferForm) {
  if (!startsAtOnce(form) || !countsDays(form) || !form.startDay) return ''
  const days = Number(form.goods?.remainQuota ?? 0) + giftDays(form)
  const start = dayjs(form.startDay)
  return start.isValid() && days > 0 ? start.add(days, 'day').format('YYYY-MM-DD') : form.endDay
}

const orNone = <Value>(value: Value) => value || undefined

/** The application as the back end expects it; undefined while a member or the goods are missing. */
export function applicationOf(form: TransferForm): Omit<TransferApplication, 'requestNo'> | undefined {
  const { source, target, goods, feeSource, giftRules } = form
  if (!source || !target || !goods) return undefined
  const isOffline = feeSource === FEE_SOURCE.OFFLINE
  return {
    transferMode: TRANSFER_MODE.CONTRACT,
    goodsType: Number(goods.goodsType),
    sourceGoodsId: goods.sourceGoodsId,
    sourceMemberId: source.id,
    targetMemberId: target.id,
    targetMobile: orNone(target.mobile),
    targetTrumpetId: needsChild(form) ? form.child?.id : undefined,
    openType: isCard(form) ? form.openType : undefined,
    startDay: startsAtOnce(form) ? orNone(form.startDay) : undefined,
    endDay: startsAtOnce(form) ? orNone(form.endDay) : undefined,
    giftDayRuleList:
      isCard(form) && giftRules.length
        ? giftRules.map(({ giftDayRuleId, id, giftDayRuleDays: days, ruleName, referralMemberInfo }) => ({
            giftDayRuleId: giftDayRuleId ?? id,
            giftDayRuleDays: isMissing(days) ? undefined : Number(days),
            ruleName: ruleName ?? undefined,
            referralMemberInfo: referralMemberInfo ?? undefined,
          }))
        : undefined,
    feeSource,
    feeAmount: feeSource === FEE_SOURCE.FREE ? 0 : Number(form.feeAmount) || 0,
    payWayId: isOffline ? orNone(form.payWayId) : undefined,
    payVoucherUrl: isOffline ? orNone(form.payVoucherUrl) : undefined,
    sysUserInvoicingLogId: feeSource === FEE_SOURCE.ONLINE_HISTORY ? form.feeRecord?.id : undefined,
    templateId: orNone(form.templateId),
    managerId: orNone(form.managerId),
    remark: orNone(form.remark.trim()),
  }
}

/** What is wrong with the form, in the order in which it is told, with the row of each. */
export function checksOf(form: TransferForm): Check[] {
  const { source, target, goods, feeSource } = form
  const isOffline = feeSource === FEE_SOURCE.OFFLINE
  return [
    [!source, '请选择原会员', '原会员'],
    [!goods, '请选择要转让的卡/课', '转出卡/课'],
    [goods?.canTransfer === false, goods?.blockReason || '所选原权益当前不可转让，请重新选择', '转出卡/课'],
    [!target, '请选择受让新会员', '新会员'],
    [isSame(source?.id, target?.id), '转入新会员不能与原会员为同一人', '新会员'],
    [needsChild(form) && !form.child, '该私教小团体要求绑定亲子账号，请选择新会员名下亲子小号', '受让亲子小号'],
    [startsAtOnce(form) && !form.startDay, '请选择预计开始日期', '预计开始日期'],
    [feeSource === FEE_SOURCE.ONLINE_HISTORY && !form.feeRecord, '请选择要关联的快速开单历史收款单', '关联收款单'],
    [isOffline && !form.payWayId, '请选择线下支付方式', '线下支付方式'],
    [isOffline && !(Number(form.feeAmount) > 0), '线下支付请输入大于0的手续费金额', '手续费金额'],
    [!form.templateId, '请选择转让合同模板', '选择合同'],
    [!form.managerId, '请选择合同审批人', '合同审批人'],
  ]
}
