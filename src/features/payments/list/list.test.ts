/*
 * Opens the payment list in the app and checks which words its requests carry when the page is
 * shown again.
 */
import { expect, test, vi } from 'vitest'
import type { OrdersQuestion } from '@/api/payments'
import { club, gone, openApp, pressBack, readOn, see, tap, type } from '@tools/screen'

/** The words that each request for a page of the list has held. */
const words = () =>
  club.sentTo('/staff/payment/orders').flatMap(({ body }) => (body as OrdersQuestion | undefined)?.keyword ?? [])

test('back from an order, all pages ask for the words in the field, and only once it is known who pays', async () => {
  readOn()
  await openApp({ as: 'manager', at: '/pages/home/payment/index' })
  await tap('批量付款')
  await type('搜索单号、摘要', '月）')
  await tap('搜索')
  await see('已全部加载')
  await type('搜索单号、摘要', '毛巾清洗')
  await tap('查看详情')
  await see('单据信息')
  const before = words().length
  // While this answer is held back, no request for orders may go out, even after a second.
  const answer = club.delay('/staff/payment/overview')
  await pressBack()
  await see('付款单汇总')
  await vi.advanceTimersByTimeAsync(1000)
  expect(words()).toHaveLength(before)
  answer()
  await gone('灯具更换')
  // One entry for each of two pages. These words were typed but never searched for.
  expect(words().slice(before)).toEqual(['毛巾清洗', '毛巾清洗'])
  await tap('全选已加载')
  await see('已选 6 单')
})
