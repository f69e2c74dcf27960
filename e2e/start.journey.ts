import { expect, test } from 'vitest'
import { newPhone, shot } from './browser'

test('on a new phone a manager agrees, signs in and is still signed in after a reload', async () => {
  const page = await newPhone()
  await page.getByText('欢迎使用Tessaro管理端').waitFor()
  await shot(page, 'welcome')
  await page.getByRole('button', { name: '同意', exact: true }).tap()

  await page.getByPlaceholder('请输入账号').fill('manager')
  await page.getByPlaceholder('请输入密码').fill('tessaro')
  await page.getByRole('checkbox').check()
  await shot(page, 'login')
  await page.getByRole('button', { name: '登录' }).tap()

  await page.getByText('绩效考核').waitFor()
  await shot(page, 'home')
  await page.reload()
  await page.getByText('绩效考核').waitFor()
  expect(page.url()).toContain('#/pages/index/index')
})
