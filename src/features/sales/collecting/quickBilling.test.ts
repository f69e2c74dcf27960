import { expect, test, vi } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { club, gone, openApp, place, see, sees, tap, type } from '@tools/screen'

const CREATE = '/common/getQuickPayQr'
const CHECK = '/common/checkOrder'
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

const openForm = () => openApp({ as: 'sales', at: '/pages/openOrder/quickBilling/quickBilling' })

async function fill(price: string, remark = '李思远 年卡定金') {
  await type('0.00', price)
  await type('填写会员名称，方便开单时认领', remark)
  await tap('生成收款码')
}

test('a customer at the desk pays in the mini program, and the sale can begin', async () => {
  await openForm()
  await see('Tessaro 滨江店')
  expect(document.activeElement).toBe(await see('0.00'))
  await fill(' 01.5 ')
  await see('1.50')
  await see('微信小程序 · 李思远 年卡定金')
  expect(club.sentTo(CREATE)[0].body).toMatchObject({
    storeId: 101,
    payWay: 1,
    isXcxPay: 1,
    paySource: 1,
    payPrice: '01.5',
    remark: '李思远 年卡定金',
  })
  await see('收款码')
  await tap('已付款，刷新')
  await see('会员还未付款')
  actAsMember(club, '支付')
  await see('立即开单')
  expect(place().route).toBe('/pages/openOrder/quickBilling/paySuccess')
  const checks = club.sentTo(CHECK).length
  await seconds(10)
  expect(club.sentTo(CHECK)).toHaveLength(checks)
})

test('a second tap meant for the code does not ask whether it is paid', async () => {
  await openForm()
  await fill('200')
  await see('已付款，刷新')
  await gone('生成中...')
  ;(await see('已付款，刷新')).click()
  await seconds(1)
  expect(sees('会员还未付款')).toBe(false)
})

test.each([
  ['0', '李思远', '请输入正确的收款金额'],
  ['.5', '李思远', '请输入正确的收款金额'],
  ['1234.567', '李思远', '请输入正确的收款金额'],
  ['12.', '李思远', '请输入正确的收款金额'],
  ['12', '  ', '请填写收款备注（会员名称）'],
])('%s for “%s” makes no code: %s', async (price, remark, words) => {
  await openForm()
  await fill(price, remark)
  await see(words)
  expect(club.sentTo(CREATE)).toHaveLength(0)
})

test('money for a code that has left the screen moves nothing; only the new order is asked for', async () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  await openForm()
  await tap('支付宝扫码')
  await fill('200')
  await see('二维码')
  expect(club.sentTo(CREATE)[0].body).not.toHaveProperty('isXcxPay')
  const release = club.delay(CHECK)
  await seconds(3)
  actAsMember(club, '支付')
  await tap('修改收款信息')
  release()
  await tap('生成收款码')
  await see('二维码')
  await seconds(6)
  expect(sees('立即开单')).toBe(false)
  const [first, ...later] = club.sentTo(CHECK).map(({ body }) => (body as { orderId: number }).orderId)
  expect(new Set(later)).toEqual(new Set([first + 1]))
})

test.each(['修改收款信息', '返回'])('after “%s” a late answer still tells who has paid how much', async (way) => {
  await openForm()
  await fill('31', '萧然')
  await gone('生成中...')
  actAsMember(club, '支付')
  const release = club.delay(CHECK)
  await tap('已付款，刷新')
  await tap(way)
  await gone('已付款，刷新')
  release()
  await see('萧然：¥31.00收款成功')
})

test('a mini program code that got no answer is asked for again, a refused one says why and is not', async () => {
  const recover = club.fail('/common/generateQr')
  await openForm()
  await fill('200')
  await see('收款码生成中...')
  recover()
  const forgive = club.answer('/common/generateQr', { code: 500, msg: '小程序未发布' })
  await seconds(3)
  await see('小程序未发布')
  forgive()
  await seconds(9)
  expect(club.sentTo('/common/generateQr')).toHaveLength(2)
  await gone('收款码生成中...')
})

test('a code that comes after its page has gone is not asked about', async () => {
  await openForm()
  const release = club.delay(CREATE)
  await fill('200')
  await see('生成中...')
  await tap('返回')
  await gone('收款备注')
  release()
  await seconds(10)
  expect(club.sentTo(CREATE)).toHaveLength(1)
  expect(club.sentTo(CHECK)).toHaveLength(0)
})
