import { expect, it } from 'vitest'
import type { CardGoods } from '@/api/goods'
import type { ChosenReceived } from '@/shared/sales/pickers'
import { type CardOrder, checksOf, contractRecord, emptyForm, goodsOf, orderData } from './cardOrder'
import { paymentsOf, payWaysOf } from './cardPayment'

const card = { goodsName: '年卡', goodsType: 1, goodsSubType: 1, unlimited: true, effectiveDays: 365 } as CardGoods
const visits = { ...card, goodsName: '十次卡', goodsSubType: 2, unlimited: false, numberSales: 10, quotaUnit: '次' }
const lessons = { ...visits, goodsName: '私教', goodsType: 2, goodsSubType: 1, quotaUnit: '节', effectiveDays: 60 }

const received = (id: number, historicalPaidAmount: unknown, payWayName = '微信二维码') =>
  ({ id, historicalPaidAmount, payWayName, orderInfo: { payTime: `2026-01-0${id} 10:00:00` } }) as ChosenReceived

const gift = (more: Partial<CardOrder> = {}, form: object = {}): CardOrder => ({
  category: 22,
  isGrant: false,
  goodsList: goodsOf([card, lessons], 22),
  startDate: '2026-01-01',
  endDate: '2026-06-30',
  isOnline: false,
  payments: [],
  form: {
    ...emptyForm('41'),
    memberId: 7,
    num: '2',
    templateId: 501,
    salesId: 1002,
    managerId: 1001,
    dealTypeId: 1,
    payWayId: 12,
    payPrice: '1398.5',
    ...form,
  },
  ...more,
})
const company = (goodsList: CardGoods[], form: object = {}) => gift({ category: 23, goodsList }, form)

it('a gift card names what its goods are good for; a company says for each order how many it wants', () => {
  const named = goodsOf([card, { ...visits, quotaUnit: '', effectiveDays: null }, lessons], 22).map(
    ({ goodsName }) => goodsName,
  )
  expect(named).toEqual(['年卡 · 不限次数 · 365天', '十次卡 · 10次', '私教 · 10节 · 60天'])
  expect(goodsOf([card, visits, lessons], 23)).toMatchObject([
    { goodsName: '年卡', effectiveDays: null },
    { numberSales: '', effectiveDays: null },
    { numberSales: '', effectiveDays: '' },
  ])
})

it('an order is filed with its whole price, paid offline or by what was received before', () => {
  const shareList = [{ sysUserId: 1002, proportion: 40, price: 0, check: true }]
  const offline = orderData(gift({}, { shareList }))
  expect(offline).toMatchObject({
    num: 2,
    dealPrice: '1398.5',
    payPrice: '1398.5',
    payWayId: 12,
    sysUserInvoicingLogId: null,
    startTime: '2026-01-01 00:00:00',
    endTime: '2026-06-30 23:59:59',
    couponMemberId: null,
    shareList: [{ proportion: 40, price: 559.4 }],
  })
  expect(JSON.stringify(offline)).not.toContain('sysUserInvoicingLogIds')

  const payments = paymentsOf([received(3, 33.333), received(2, '50'), received(3, 33.333)])!
  const online = gift({ isOnline: true, payments })
  expect(orderData(online)).toMatchObject({
    dealPrice: '83.33',
    payPrice: '83.33',
    payWayId: null,
    sysUserInvoicingLogId: 3,
    sysUserInvoicingLogIds: [3, 2],
  })
  const names = { goodsName: '双人同行', template: { id: 501 } as never, payWayName: '刷卡', dealWayName: '新购' }
  expect(contractRecord(online, names)).toMatchObject({
    contractSnapshotVersion: 1,
    orderScene: 'GIFT_SALE',
    enterpriseName: '',
    totalPrice: '83.33',
    buyDate: '2026-01-03 10:00:00',
    payWayName: '微信二维码（共2笔）',
    contractTemplateId: 501,
  })
  expect(contractRecord(gift(), names)).toMatchObject({ payWayName: '刷卡', contractPrice: '1398.5' })
  expect(payWaysOf(paymentsOf([received(1, 5, '')])!)).toBe('线上支付')
})

it.each([[received(1, 0)], [received(1, 'x')], [{ ...received(1, 5), id: 0 }], [{ id: 2 }]])(
  'one record without an amount refuses the whole choice',
  (record) => expect(paymentsOf([received(4, 5), record])).toBeUndefined(),
)

const missing = '请补全会员、数量、期限和合同'
const open = '请补全支付、销售与审批信息'
const amount = '请填写有效的支付金额，最多两位小数'
const counts = '请填写各商品的售卖次数或节数，须为正整数'
const days = '请填写私教课的有效天数，须为正整数'
it.each<[string | undefined, CardOrder]>([
  [undefined, gift()],
  [missing, gift({}, { memberId: null })],
  [missing, gift({}, { num: '0' })],
  [missing, gift({ endDate: '' })],
  [open, gift({}, { payWayId: null })],
  [open, gift({}, { managerId: null })],
  [amount, gift({}, { payPrice: '0' })],
  [amount, gift({}, { payPrice: '1.234' })],
  ['请选择线上历史订单', gift({ isOnline: true })],
  [
    undefined,
    gift({ isGrant: true }, { payWayId: null, payPrice: '', salesId: null, managerId: null, dealTypeId: null }),
  ],
  // the quantity of a company order is that of its first goods, or else the number of cards
  [missing, company([{ ...visits, numberSales: '0' }])],
  [undefined, company([{ ...visits, numberSales: '2147483647' }], { num: '' })],
  [counts, company([{ ...visits, numberSales: '2147483648' }])],
  [missing, company([card], { num: '' })],
  [counts, company([card, { ...visits, numberSales: '' }])],
  [days, company([card, { ...lessons, effectiveDays: '' }])],
])('says %s', (text, order) => {
  expect(checksOf(order).find(([isWrong]) => isWrong)?.[1]).toBe(text)
})
