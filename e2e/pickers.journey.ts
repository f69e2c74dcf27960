import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

const person = (n: number) => ({
  id: n,
  fullName: `会员${n}`,
  nickName: '',
  mobile: `139${10_000_000 + n}`,
  headImage: '',
})
const everybody = Array.from({ length: 2000 }, (_, n) => person(n + 1))

/** The page in front, from its top to its end. */
const scrollToEnd = (page: Page) =>
  page.evaluate(async () => {
    const box = [...document.querySelectorAll('.page')].pop()!
    for (let still = 0, last = -1; still < 5; last = box.scrollTop) {
      box.scrollTop = box.scrollHeight
      await new Promise(requestAnimationFrame)
      still = box.scrollTop === last ? still + 1 : 0
    }
  })

test('among two thousand people one is found and chosen as among twenty', async () => {
  const page = await newPhone()
  await signIn(page, 'sales')
  await page.route('**/buyByMember*', (route) => route.fulfill({ json: { code: 0, info: everybody } }))
  await page.evaluate(() => (location.hash = '#/pages/openOrder/Select/selectMember'))
  await page.getByText('会员1', { exact: true }).waitFor()
  expect(await page.locator('article').count()).toBeLessThan(40)
  await scrollToEnd(page)
  await page.getByText('会员2000', { exact: true }).tap()
  await page.getByText('常用功能').waitFor()

  await page.route('**/pcApi/sysUserList', (route) => route.fulfill({ json: { code: 0, page: { list: everybody } } }))
  await page.evaluate(() => (location.hash = '#/pages/openOrder/Select/selectShare?price=100'))
  await page.getByText('会员1', { exact: true }).waitFor()
  await scrollToEnd(page)
  await page.getByText('会员1999', { exact: true }).tap()
  await page.getByRole('group', { name: '会员1999' }).getByRole('textbox').fill('100')
  await page.getByText('￥100', { exact: true }).waitFor()
  await page.getByRole('button', { name: '保存' }).tap()
  await page.getByText('常用功能').waitFor()
})
