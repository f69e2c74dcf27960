import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

/** Taps one spot so many times, whatever comes there. */
async function tapSpot(page: Page, control: Locator, times: number, gap: number) {
  await control.tap({ trial: true })
  const { x, y, width, height } = (await control.boundingBox())!
  for (let tap = 0; tap < times; tap++) {
    if (tap) await page.waitForTimeout(gap)
    await page.touchscreen.tap(x + width / 2, y + height / 2)
  }
}

test('the second tap of a double tap does not pay the form below the popup', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/home/payment/index'))
  await page.getByText('查看详情').first().tap()
  await page.getByRole('button', { name: '登记付款' }).tap()
  await page.getByPlaceholder('如：银行转账、现金').fill('银行转账')
  const sent: string[] = []
  page.on('request', (request) => sent.push(request.url()))
  await page
    .getByText(/^\d{4}-\d\d-\d\d$/)
    .last()
    .tap()
  // below 确定 lies the button that pays
  await tapSpot(page, page.getByRole('button', { name: '确定' }), 2, 500)
  await page.waitForTimeout(300)
  expect(sent.filter((address) => address.endsWith('/payment/pay'))).toEqual([])
  // whoever goes on tapping there means it
  const paid = page.waitForRequest('**/payment/pay')
  await page.getByRole('button', { name: '确认登记付款' }).tap()
  await paid
})

test('the same button takes every tap, and the next row has another one', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/home/saleDetail/saleDetail'))
  await page.getByRole('button', { name: '~' }).tap()
  const month = page.getByText(/^\d{4}年\d\d月$/)
  const [year, before] = (await month.innerText()).match(/\d+/g)!.map(Number)
  await tapSpot(page, page.getByRole('button', { name: '上个月' }), 12, 80)
  await page.getByText(`${year - 1}年${`${before}`.padStart(2, '0')}月`).waitFor()

  await page.evaluate(() => (location.hash = '#/pages/mine/StaffScheduling/add'))
  for (const number of [2, 3]) {
    await page.getByText('+ 添加时段').tap()
    await page.getByText(`排班时段${number}`).waitFor()
  }
  // the next row's cross comes to the same spot, and is another one
  await tapSpot(page, page.getByRole('button', { name: '删除' }).first(), 2, 300)
  await page.getByText('排班时段3').waitFor({ state: 'detached' })
  expect(await page.getByText(/^排班时段\d$/).count()).toBe(2)
})
