import { expect, test, vi } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'
import type { useHistoryPayment } from '../payment/useHistoryPayment'

type Payment = ReturnType<typeof useHistoryPayment>
interface Form {
  payWayId?: unknown
  payWayName?: string
  payPrice?: string
  dealPrice?: string
  memberId?: number
}
let form: Form
let payment: Payment

/** Opens a stand-in for an order form, which only has the section for the payment. */
async function openForm(fields: Form = {}) {
  vi.doMock('./ContractPaidPage.vue', async () => {
    const { h, reactive } = await import('vue')
    const { default: PaymentSection } = await import('../payment/PaymentSection.vue')
    const bind = await import('../payment/useHistoryPayment')
    return {
      default: {
        setup() {
          form = reactive({ memberId: 20002, memberName: '李思远', memberMobile: '13920000138', ...fields })
          payment = bind.useHistoryPayment(form as never)
          return () =>
            h(PaymentSection, {
              form: form as never,
              payment,
              payTypes: [{ value: 11, text: '现金' }],
              goodsName: '年卡',
              onUpdatePrice: (price: string) => (form.payPrice = price),
            })
        },
      },
    }
  })
  await openApp({ as: 'sales', at: '/pages/openOrder/paySuccess' })
  await see('支付方式')
}

test('money taken inside a form pays for that form', async () => {
  await openForm({ dealPrice: '100' })
  await tap('线上支付')
  await see('选择会员已付的款，或现在发起收款')
  await tap('发起收款')
  await see('会员：李思远 13920000138')
  await type('0.00', '30.5')
  await tap('生成收款码')
  await see('年卡 · 微信小程序')
  expect(club.sentTo('/common/getQuickPayQr')[0].body).toMatchObject({
    payPrice: '30.5',
    goodsName: '年卡',
    remark: '李思远 13920000138',
    payWay: 1,
    isXcxPay: 1,
  })
  await pressBack()
  await see('关闭收款码')
  await tap('取消')
  actAsMember(club, '支付')
  await see('已自动选入本次开单')
  await see('还差 ¥69.50')
  expect(form).toMatchObject({ payWayId: -1, payWayName: '微信支付', payPrice: '30.50' })
  await gone('已自动选入本次开单')
  await tap('发起收款')
  await see('69.50')
})

const record = (id: number | undefined, historicalPaidAmount?: number, payWayName = '') => ({
  id,
  historicalPaidAmount,
  payWayName,
  payWay: 2,
  orderInfo: { payPrice: 50, goodsName: '快速开单收款' },
})

async function choose(...records: object[]) {
  const [{ emit }, { back }] = await Promise.all([import('@/platform/events'), import('@/platform/pages')])
  await tap('选择已收款订单')
  await until(() => place().route === '/pages/openOrder/Select/selectOrder')
  emit('OpenOrder-SelectOrders', records as never)
  back()
  await see('支付方式')
}

test('records that were chosen pay the form in whole cents, in their order, each once', async () => {
  await openForm({ dealPrice: '50.3' })
  await tap('线上支付')
  await choose(record(7, 0.1), record(undefined, 9), record(8, 0.2, '支付宝'), record(7, 0.1))
  await see('已收 2 笔 · ¥0.30')
  expect(form).toMatchObject({ payWayId: -1, payWayName: '线上支付2笔', payPrice: '0.30' })
  expect(payment.historySubmitFields()).toEqual({ sysUserInvoicingLogId: 7, sysUserInvoicingLogIds: [7, 8] })
  expect(payment.bindData).toMatchObject({ id: 7, payWay: 2, name: '快速开单收款' })

  // an amount that is missing in a record is taken from its order, but a 0 stays 0
  await choose(record(9), record(7, 0), record(8, 0.3))
  await see('已收齐')
  expect(payment.checkHistoryPayment()).toBe('')
  await tap('发起收款')
  await see('已收齐成交金额，无需再收款')
  await choose(record(9), record(8, 0.31))
  await see('历史订单合计已超过成交金额，请核对')
  await see('超出 ¥0.01')
  expect(payment.checkHistoryPayment()).toBe('历史订单合计不能大于成交金额')

  await tap('移除')
  expect(form.payWayName).toBe('快速开单收款')
  await tap('移除')
  await see('选择会员已付的款，或现在发起收款')
  expect(form).toMatchObject({ payWayId: '', payWayName: '', payPrice: '' })
  expect(payment.checkHistoryPayment()).toBe('请选择历史订单')
})

test('another way of paying begins with nothing, and an offline one keeps the typed amount', async () => {
  await openForm({ memberId: undefined })
  await type('请输入', '12.345')
  await tap('线下支付类型')
  await tap('现金')
  expect(form).toMatchObject({ payWayId: 11, payWayName: '现金', payPrice: '12.34' })
  await tap('线下支付')
  expect(form.payPrice).toBe('12.34')
  await tap('线上支付')
  expect(form).toMatchObject({ payWayId: '', payWayName: '', payPrice: '' })
  await tap('发起收款')
  await see('请先选择购买会员')
  payment.initHistoryFromBindData(record(7, 5) as never)
  await tap('线下支付')
  expect(form).toMatchObject({ payWayId: '', payWayName: '', payPrice: '' })
  expect(payment.historySubmitFields()).toEqual({ sysUserInvoicingLogId: null })
})

test('money that one customer has paid never pays for the next one in the same form', async () => {
  await openForm({ dealPrice: '100' })
  await tap('线上支付')
  await tap('发起收款')
  await tap('生成收款码')
  await see('等待会员付款，付款后自动选入本次开单')
  const release = club.delay('/staff/sysUserInvoicing/list')
  actAsMember(club, '支付')
  await see('收款成功')
  await gone('收款成功')
  Object.assign(form, { memberId: 20003, memberName: '萧然' })
  release()
  await see('李思远：收款成功，请在历史订单中手动选择这笔')
  expect(payment.historyPayments).toEqual([])
})

test('money that is not found among the records is chosen by hand', async () => {
  club.fail('/staff/sysUserInvoicing/list')
  await openForm()
  await tap('线上支付')
  await tap('发起收款')
  await type('0.00', '5')
  await tap('生成收款码')
  await see('等待会员付款，付款后自动选入本次开单')
  actAsMember(club, '支付')
  await see('收款成功，请在历史订单中手动选择这笔')
  expect(sees('已自动选入本次开单')).toBe(false)
  expect(payment.historyPayments).toEqual([])
})
