/*
 * Changes accounts and ends logins, and checks what is left in the tab, in a second tab and in the
 * history. The second tab shares its storage with the first, as both belong to one context, so
 * signing out and in has to reach it without a touch.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, sendLogin, signIn } from './browser'

const tap = (page: Page, text: string) => page.getByRole('button', { name: text, exact: true }).first().tap()

async function signOut(page: Page) {
  await tap(page, '设置')
  await tap(page, '退出登录')
  await tap(page, '确定退出')
  await page.getByPlaceholder('请输入账号').waitFor()
}
async function signInAgain(page: Page, account: string) {
  await page.getByPlaceholder('请输入账号').fill(account)
  await page.getByPlaceholder('请输入密码').fill('tessaro')
  await page.getByRole('checkbox').check()
  await tap(page, '登录')
  await page.getByText('常用功能').waitFor()
}

test('who signs in next finds nothing of the last one, neither in this tab nor in another one', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  const other = await page.context().newPage()
  await other.goto(`${page.url().split('#')[0]}#/pages/mine/userInfo`)
  await other.getByText('个人信息').waitFor()

  await page.bringToFront()
  await page.evaluate(() => (location.hash = '#/pages/member/memberList/memberDetail?id=20012'))
  await page.getByRole('tab', { name: '资产信息' }).waitFor()
  // Leaves the member's page ahead in the history, where the forward button will look for it after
  // the change of accounts.
  await page.goBack()
  await signOut(page)
  expect(page.url()).toContain('#/pages/login/login')
  await other.getByPlaceholder('请输入账号').waitFor()

  await signInAgain(page, 'sales')
  await other.getByText('常用功能').waitFor()
  // The next person must land on the home page, not on what the last one had open.
  await page.goForward()
  await page.waitForURL(/#\/pages\/index\/index/)
  await page.getByText('常用功能').waitFor()
  expect(await page.getByRole('tab', { name: '资产信息' }).count()).toBe(0)
})

test('a login that has ended is told on the login page', async () => {
  const page = await newPhone({ expected: /401/ })
  await sendLogin(page, 'manager')
  await page.getByText('常用功能').waitFor()
  // The HTTP status stays 200; the end of the login is told by the code in the body, here as a
  // string.
  await page.route('**/auth/info*', (route) => route.fulfill({ json: { code: '401' } }))
  await page.reload()
  await page.getByText('登录状态已过期，请重新登录！').waitFor()
  await page.getByPlaceholder('请输入账号').waitFor()
  // Several requests may learn of it at the same time, yet the message may stand there once.
  expect(await page.getByText('登录状态已过期，请重新登录！').count()).toBe(1)
})

test('whoever has opened more pages than a browser remembers can sign out as well', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  // Chromium keeps about 50 entries for a tab, so after 55 pages the first ones have dropped out
  // and cannot be gone back to.
  for (let i = 0; i < 55; i++) {
    await page.evaluate((at) => (location.hash = `#/pages/setting/AboutUs?${at}`), i)
    // Waits until the app has numbered the new entry; faster changes of the address could run into
    // each other.
    await page.waitForFunction((at) => history.state?.at > at, i)
  }
  await page.evaluate(() => (location.hash = '#/pages/setting/setting'))
  await tap(page, '退出登录')
  await tap(page, '确定退出')
  await page.getByPlaceholder('请输入账号').waitFor()
  await signInAgain(page, 'sales')
  // Going back after the new login must not uncover a page of the one before.
  await page.goBack()
  await page.waitForURL(/#\/pages\/index\/index/)
})
