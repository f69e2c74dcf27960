import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

/** As speaking does, and keyboards for Chinese: what stands in the field may change until its last words are taken. */
async function compose(field: Locator, ...words: string[]) {
  await field.fill('')
  const keyboard = await field.page().context().newCDPSession(field.page())
  for (const text of words)
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await keyboard.send('Input.insertText', { text: words.at(-1)! })
  return field.inputValue()
}

test('a number that is spoken, or typed with wide signs, stands in its field once', async () => {
  const page = await newPhone()
  await signIn(page, 'coach')
  const template = '/pages/home/trainingPlan/templateAdd?id=3001&fileId=301'
  for (const [address, field, ...numbers] of [
    ['/pages/openOrder/quickBilling/quickBilling', page.getByPlaceholder('0.00'), '2980', '12'],
    ['/pages/member/memberList/memberInfo?id=20001', page.getByLabel('紧急联系人方式'), '2980', '12'],
    [template, page.getByLabel('预计消耗'), '2980', '12'],
    // where a set's figures are taken as they are typed, but for the comma, which parts them
    [template, page.getByLabel('第1组').first(), '2，980', '１２元'],
  ] as const) {
    await page.evaluate((address) => (location.hash = `#${address}`), address)
    expect([await compose(field, '2', '2,9', '2,980'), await compose(field, '１２', '１２元')]).toEqual(numbers)
  }
})
