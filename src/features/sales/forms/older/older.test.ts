import { beforeEach, expect, test, vi } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { club, gone, openApp, place, pressBack, see, tap, type, until } from '@tools/screen'

const rejected = () => club.contracts.find(({ approvalStatus, sale }) => !approvalStatus && sale.goodsName === '年卡')!
const openForm = () => openApp({ as: 'sales', at: `/pages/openOrder/GiftCard/open?memberContractId=${rejected().id}` })

beforeEach(() => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('')
})

test('the older card form files a contract with its payment code, and leads on once the member has paid', async () => {
  await openForm()
  await type('支付金额', '')
  await tap('生成收款码')
  await see('支付金额不能小于0元')
  await type('支付金额', '100')
  await type('购买张数', '1')

  await tap('支付类型')
  await tap('刷卡')
  await see('生成签订码')
  await tap('支付类型')
  await tap('支付宝')
  await gone('生成签订码')
  const filed = club.contracts.length
  const recover = club.fail('/getminiqrQr', 'after')
  await tap('生成收款码')
  await see('剩余时间：15:00')
  recover()
  await pressBack()
  await tap('生成收款码')
  await see('剩余时间：')
  expect(club.contracts).toHaveLength(filed + 1)
  await tap('刷新收款状态')
  await see('订单尚未支付，请扫码支付')
  actAsMember(club, '支付')
  await tap('刷新收款状态')
  await until(() => place().route === '/pages/openOrder/paySuccess')
  expect(club.sentTo('/getminiqrQr').map(({ body }) => body)).toMatchObject([
    { category: 1, payWay: 2, paySource: 1, payPrice: '100', saleId: 1002, goodsName: '年卡' },
  ])
  expect(club.contracts.at(-1)!.sale.payments).toMatchObject([{ price: 10_000, payWayName: '支付宝' }])
})

/** By 支付宝, in a form that has just been opened. */
async function askForCode() {
  await openForm()
  await type('支付金额', '100')
  await type('购买张数', '1')
  await tap('支付类型')
  await tap('支付宝')
  await tap('生成收款码')
}

test('a code whose answer names no end stays payable', async () => {
  const mapQr = { qRcode: 'pay', orderInfo: { id: 1 }, orderPayDetail: { id: 2 }, difference: null }
  club.answer('/getminiqrQr', { code: 0, mapQr })
  await askForCode()
  await see('刷新收款状态')
  await pressBack()
  await gone('刷新收款状态')
  await tap('生成收款码')
  await see('刷新收款状态')
  expect(club.sentTo('/getminiqrQr')).toHaveLength(1)
})

test('a code that was made without an answer is shown with the amount that it asks for', async () => {
  const filed = club.contracts.length
  const recover = club.lose('/getminiqrQr', '/staff/sysUserInvoicing/list')
  await askForCode()
  await see('网络异常，请重试')
  recover()
  await type('支付金额', '200')
  await tap('生成收款码')
  await see('上次的申请已提交成功，本次未再提交')
  await tap('知道了')
  await see('支付宝收款码')
  await see('¥100')
  expect(club.contracts).toHaveLength(filed + 1)
})

test('a second code for the same sale is made from the form that was filled in for it', async () => {
  const filed = club.contracts.length
  const recover = club.lose('/getminiqrQr', '/staff/sysUserInvoicing/list')
  await askForCode()
  await see('网络异常，请重试')
  recover()
  await askForCode()
  await see('的收款码已生成，可在开单历史中打开。本次未提交，现在再提交一份吗？')
  expect(club.contracts).toHaveLength(filed + 1)
  await tap('提交')
  await see('支付宝收款码')
  expect(club.contracts).toHaveLength(filed + 2)
})
