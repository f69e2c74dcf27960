import type { FiledCardOrder, Share } from '@/api/applications'
import type { ContractTemplate } from '@/api/contracts'
import type { CardGoods } from '@/api/goods'
import type { Figure, Id } from '@/api/types'
import { CARD, COMPANY_CARD, GIFT_CARD, isCourse } from '@/shared/goods/kinds'
import { endOfDay, getDateAll } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { sharesOf } from '@/shared/sales/shares'
import { currentStoreName } from '@/shared/session/current'
import { type HistoryPayment, sumOfPayments } from '../payment/useHistoryPayment'
import { payWaysOf } from './cardPayment'

/** What is filled in. The fields are sent in this order. */
export const emptyForm = (id: Id) => ({
  id,
  memberId: null as Id | null,
  memberName: '',
  memberMobile: '',
  enterpriseId: null as Id | null,
  num: 1 as Figure,
  templateId: null as Id | null,
  salesId: null as Id | null,
  salesName: '',
  managerId: null as Id | null,
  managerName: '',
  payWayId: null as Id | null,
  sysUserInvoicingLogId: null as Id | null,
  dealTypeId: null as Id | null,
  shareList: [] as Share[],
  payPrice: '' as Figure,
  remark: '',
})

export interface CardOrder {
  category: number
  /** A present: nobody pays for it, sells or approves it. */
  isGrant: boolean
  form: ReturnType<typeof emptyForm>
  goodsList: CardGoods[]
  startDate: string
  endDate: string
  /** Paid with money that was received before. */
  isOnline: boolean
  payments: HistoryPayment[]
}

/** Whether the goods run for a time, so that no visits or lessons are counted. */
export const isTimeGoods = (goods: CardGoods) =>
  (isSame(goods.goodsType, CARD) && isSame(goods.goodsSubType, 1)) || (isCourse(goods) && isSame(goods.goodsSubType, 2))

const isCompany = ({ category }: Pick<CardOrder, 'category'>) => category === COMPANY_CARD

/**
 * The goods as an order needs them: a gift card fixes their quotas, which become part of their names; for an
 * company card the quotas are typed in.
 */
export function goodsOf(goodsList: readonly CardGoods[], category: number): CardGoods[] {
  return goodsList.map((goods) => {
    const { goodsName, unlimited, numberSales, quotaUnit, effectiveDays } = goods
    if (category === GIFT_CARD) {
      const quota = unlimited ? '不限次数' : `${numberSales}${quotaUnit || '次'}`
      const days = isMissing(effectiveDays) ? [] : [`${effectiveDays}天`]
      return { ...goods, goodsName: [goodsName, quota, ...days].join(' · ') }
    }
    return {
      ...goods,
      numberSales: isTimeGoods(goods) ? numberSales : '',
      effectiveDays: isCourse(goods) ? '' : null,
    }
  })
}

export const isCountedByFirst = (order: Pick<CardOrder, 'category' | 'goodsList'>) =>
  isCompany(order) && order.goodsList.length > 0 && !isTimeGoods(order.goodsList[0])

const quantityOf = (order: CardOrder) =>
  Number(isCountedByFirst(order) ? order.goodsList[0].numberSales : order.form.num)

/** The price as text; empty while nothing has been typed. */
export function priceOf({ isGrant, isOnline, payments, form }: CardOrder) {
  if (isGrant) return '0.00'
  if (isOnline) return payments.length ? sumOfPayments(payments) : ''
  return form.payPrice
}

/** The order as it is filed. A signature holds for exactly this data. */
export function orderData(order: CardOrder) {
  const { category, isGrant, isOnline, form, goodsList, startDate, endDate } = order
  const price = priceOf(order)
  const ids = isOnline && !isGrant ? order.payments.map(({ id }) => id) : []
  return {
    ...form,
    shareList: sharesOf(price, form.shareList),
    couponMemberId: null,
    dealPrice: price,
    payPrice: price,
    payWayId: isGrant || isOnline ? null : form.payWayId,
    sysUserInvoicingLogId: ids[0] ?? null,
    sysUserInvoicingLogIds: ids.length ? ids : undefined,
    category,
    num: quantityOf(order),
    startTime: `${startDate} 00:00:00`,
    endTime: endOfDay(endDate),
    goodsList: goodsList.map((goods) => {
      const hasDays = !isMissing(goods.effectiveDays) && !(isCompany(order) && !isCourse(goods))
      return {
        ...goods,
        numberSales: Number(goods.numberSales),
        effectiveDays: hasDays ? Number(goods.effectiveDays) : null,
      }
    }),
  } satisfies Omit<FiledCardOrder, 'signUrl'>
}

const isCount = (value: unknown, most = 2_147_483_647) => {
  const count = Number(value)
  return Number.isInteger(count) && count >= 1 && count <= most
}

const AMOUNT = /^\d+(\.\d{1,2})?$/

/** What keeps the order from being signed, filed or given, and the row that shows it. */
export function checksOf(order: CardOrder): [isWrong: unknown, text: string, row?: string][] {
  const { category, isGrant, isOnline, form, goodsList, payments, endDate } = order
  const missing = '请补全会员、数量、期限和合同'
  const quantity = isCountedByFirst(order) ? goodsList[0].goodsName : isGrant ? '赠送张数' : '购买张数'
  const rows = isCompany({ category }) ? goodsList : []
  const uncounted = rows.find((goods) => !isTimeGoods(goods) && !isCount(goods.numberSales))
  const endless = rows.find((goods) => isCourse(goods) && !isCount(goods.effectiveDays))
  const checks: ReturnType<typeof checksOf> = [
    [!form.memberId, missing, category === GIFT_CARD ? (isGrant ? '赠送会员' : '购买会员') : '购买企业'],
    [!isCount(quantityOf(order), Infinity), missing, quantity],
    [!endDate, missing, category === GIFT_CARD ? '领取/自用截止日期' : '结束日期'],
    [!form.templateId, missing, '选择合同'],
    [uncounted, '请填写各商品的售卖次数或节数，须为正整数', uncounted?.goodsName],
    [endless, '请填写私教课的有效天数，须为正整数', endless?.goodsName],
  ]
  if (isGrant) return checks
  const open = '请补全支付、销售与审批信息'
  const amount = String(priceOf(order))
  return [
    ...checks,
    [isOnline && !payments.length, '请选择线上历史订单', '支付方式'],
    [!isOnline && !form.payWayId, open, '线下支付类型'],
    [!form.dealTypeId, open, '成交方式'],
    [!form.salesId, open, '销售人员'],
    [!form.managerId, open, '合同审批人'],
    [
      !AMOUNT.test(amount) || Number(amount) <= 0,
      isOnline ? '历史实收金额无效，请重新选择订单' : '请填写有效的支付金额，最多两位小数',
      isOnline ? '支付方式' : '支付金额',
    ],
  ]
}

interface Chosen {
  goodsName: string
  template: ContractTemplate
  enterpriseName?: string
  payWayName: string
  dealWayName: string
}
/** The whole contract, so that its paper can be drawn without another request. */
export function contractRecord(order: CardOrder, { template, enterpriseName = '', ...names }: Chosen) {
  const data = orderData(order)
  const { category, dealPrice, payPrice, templateId } = data
  const paidAt = (order.isOnline && order.payments[0]?.payTime) || getDateAll(new Date())
  return {
    ...data,
    contractSnapshotVersion: 1,
    goodsType: category,
    goodsName: names.goodsName,
    orderScene: category === GIFT_CARD ? 'GIFT_SALE' : 'ENTERPRISE_SALE',
    contractTemplateId: templateId,
    contractTemplate: template,
    totalPrice: dealPrice,
    contractPrice: payPrice,
    buyDate: paidAt,
    repairTime: paidAt,
    enterpriseName,
    storeName: currentStoreName(),
    payWayName: order.isOnline ? payWaysOf(order.payments) : names.payWayName,
    dealWayName: names.dealWayName,
  }
}
