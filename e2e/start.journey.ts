import { expect, test } from 'vitest'
import { newPhone, shot } from './browser'

test('a new phone is welcomed', async () => {
  const page = await newPhone()
  await page.getByText('欢迎使用Tessaro管理端').waitFor()
  await shot(page, 'welcome')
  expect(await page.title()).toBe('Tessaro管理端')
})
