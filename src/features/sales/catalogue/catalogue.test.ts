import { expect, test } from 'vitest'
import { club, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'

const received = JSON.stringify({ id: 9, historicalPaidAmount: 500, orderInfo: { goodsName: '减脂50%&塑形+ 定金' } })
const kept = () => JSON.parse(localStorage.getItem('CardOpenBindData') ?? 'null') as unknown

test('a late answer does not fill the tab that is shown by now, and the words searched for stay', async () => {
  await openApp({ as: 'sales', at: '/pages/openOrder/index' })
  await type('请输入会籍卡名称', '体验')
  await gone('两年卡')
  await see('新客体验周卡')
  const release = club.delay('/openOrderCardList')
  await tap('私教课')
  await see('私教体验课')
  await tap('会籍卡')
  await tap('私教小团体')
  await tap('私教小团体')
  await see('暂无内容')
  release()
  await tap('取消')
  await see('产后恢复小班')
  expect(sees('三日体验卡')).toBe(false)
  expect(club.sentTo('/groupingInfo/list').map(({ body }) => (body as { keyword: string }).keyword)).toEqual([
    '体验',
    '',
  ])
})

test('money received before pays for what is sold, never for what is given, and no link can invent it', async () => {
  const at = '/pages/openOrder/index'
  async function openWithMoney(as: string) {
    await openApp({ as, at: '/pages/setting/setting' })
    const { open } = await import('@/platform/pages')
    await open(at, { bindData: received })
  }
  await openApp({ as: 'coach', at: `${at}?bindData=${encodeURIComponent(received)}` })
  await openApp()
  await tap('礼品卡')
  await tap('立即开单')
  await see('双人同行礼品卡')
  expect(sees('减脂50%&塑形+ 定金')).toBe(false)

  await openWithMoney('coach')
  await openApp()
  await tap('礼品卡')
  await tap('立即开单')
  await until(() => place().route === '/pages/openOrder/Card/open')
  expect(place().query).toMatchObject({ category: '22', grant: '0' })
  await see('减脂50%&塑形+ 定金')

  await openWithMoney('sales')
  await tap('礼品卡')
  await tap('立即开单')
  await tap('赠送单')
  await see('填写赠送信息')
  expect(kept()).toBeNull()
})

test('a figure that the club does not send is a dash', async () => {
  club.answer('/openOrderCardList', { code: 0, info: { list: [{ cardId: 1, name: '空卡' }] } })
  club.answer('/groupingInfo/list', { code: 0, page: { list: [{ id: 2, title: '空班' }] } })
  await openApp({ as: 'sales', at: '/pages/openOrder/index' })
  await see('--天 · --次')
  await see('¥--')
  await tap('私教小团体')
  await see('¥--(会员价¥--)/--节')
})
