/*
 * Has the demo server carry out a request but drop its answer, then checks that the app admits it
 * does not know the outcome and finds it out without doing the thing twice. The trouble is ordered
 * just before the tap that should meet it, because it strikes the next request of its kind.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

// Only a real browser sends a request again by itself, and only then would the buttons of the demo club do nothing.
const bringAbout = (page: Page, service: string, trouble: string) =>
  page.request.post(new URL(`/demo/${service}`, page.url()).href, { form: { trouble } })

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).tap()
/**
 * The broken answer shows in the console as this error, which must not fail the test.
 */
const expected = /ERR_INCOMPLETE_CHUNKED_ENCODING/

test('a payment whose answer was lost is tried again and stands there once', async () => {
  const page = await newPhone({ expected })
  await signIn(page, 'manager')
  await tap(page, '付款单')
  await page.getByText('更衣室').first().tap()
  await tap(page, '登记付款')
  await page.getByLabel('本次付款金额').fill('12')
  await page.getByLabel('支付渠道').fill('现金')
  await bringAbout(page, 'payments', '下一笔付款已登记，但没有回音')
  await tap(page, '确认登记付款')
  await page.getByText('付款结果待确认，请查询或重试原登记').waitFor()
  await tap(page, '重试原登记')
  await page.getByText('¥ 12.00').waitFor()
  // The first try was already booked, so a retry sent as a new payment would show the sum twice.
  expect(await page.getByText('¥ 12.00').count()).toBe(1)
})

test('a camera whose start was never answered is looked up and plays', async () => {
  const page = await newPhone({ expected })
  await signIn(page, 'manager')
  await tap(page, '远端回放')
  await tap(page, /^前台与入口闸机/)
  await bringAbout(page, 'cameras', '下一次开始已受理，但没有回音')
  await tap(page, '开始实时观看')
  await page.getByText('状态待确认').waitFor()
  await tap(page, '查询状态')
  await page.getByText('播放中', { exact: true }).waitFor()
})
