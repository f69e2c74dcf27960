/*
 * Pastes numbers as people copy them, with blanks, prefixes, labels or names around them, into
 * fields of several pages and compares what the field then holds. The text takes the real way
 * through the clipboard and the paste keys, so the field's own handling of a paste is what gets
 * tested.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

/** In place of what stands in the field. */
async function paste(field: Locator, text: string) {
  const page = field.page()
  // Copying needs a selection in the document, so a textarea is lent for it and removed again at
  // once.
  await page.evaluate((text) => {
    const source = document.body.appendChild(document.createElement('textarea'))
    source.value = text
    source.select()
    document.execCommand('copy')
    source.remove()
  }, text)
  // With the old text selected, the paste replaces it instead of being added to it.
  await field.selectText()
  await page.keyboard.press('ControlOrMeta+V')
  return field.inputValue()
}

test('a copied number stands whole in its field, without the blanks, signs and words around it', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  const [member, search] = ['/pages/member/memberList/memberInfo?id=20001', '/pages/member/memberList/memberList']
  for (const [address, hint, copied, taken] of [
    [member, '紧急联系人方式', '\u202d+86 138 1234 5678\u202c', '13812345678'],
    [member, '身份证号', '330106 19900307 775X', '33010619900307775X'],
    [member, '紧急联系人方式', '紧急联系人1：138 1234 5678', '13812345678'],
    [member, '身份证号', '张雅宁 330106199003077751 13812345678', '330106199003077751'],
    ['/pages/openOrder/quickBilling/quickBilling', '0.00', 'RMB 12,980.00', '12980.00'],
    ['/pages/member/addMember/addMember', '手机号', '138-1234-5678', '13812345678'],
    ['/pages/setting/Account_2', '短信验证码', '246 810', '246810'],
    [search, '请输入会员姓名/手机号', '139 2000 0138', '13920000138'],
    [search, '请输入会员姓名/手机号', '张雅宁 ', '张雅宁'],
  ]) {
    await page.evaluate((address) => (location.hash = `#${address}`), address)
    // Some fields have a label and others just a placeholder; the last match is taken, as an
    // earlier page may still be in the document.
    const field = page.getByLabel(hint).or(page.getByPlaceholder(hint)).last()
    expect(await paste(field, copied)).toBe(taken)
  }
  await page.locator('.person').getByText('张雅宁').waitFor()

  // a keyboard offers what was copied as well
  const field = page.getByPlaceholder('请输入会员姓名/手机号')
  await field.selectText()
  await page.keyboard.insertText('139 2000 0138')
  expect(await field.inputValue()).toBe('13920000138')
  // Typing goes by other rules than pasting: the blank typed before the 1 has to stay.
  await field.pressSequentially(' 1')
  expect(await field.inputValue()).toBe('13920000138 1')
})
