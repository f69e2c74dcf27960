/*
 * Serves an agreement full of styles, scripts, handlers and a link, and compares the markup that
 * the page makes of it.
 */
import { expect, test } from 'vitest'
import { newPhone } from './browser'

test('an agreement is shown without what could run, lead away or restyle the app', async () => {
  const page = await newPhone({ at: '#/pages/setting/AboutUs' })
  await page.getByText('当前版本').waitFor()
  const content =
    '<style>* { display: none }</style><h2 style="text-align: center">第一条</h2><script>alert(1)</script>' +
    '<p onclick="alert(2)">见<a href="https://x.example">附件</a><img src="data:," onerror="alert(3)"></p>'
  // Set before the page opens, so that its request already meets this answer.
  await page.route('**/protocolInfo/3', (route) => route.fulfill({ json: { code: '0', info: { content } } }))
  await page.evaluate(() => (location.hash = '#/pages/setting/PrivacyPolicy'))
  await page.getByText('见附件').waitFor()
  // The link goes but its text stays, as does the harmless alignment.
  expect(await page.locator('.agreement').innerHTML()).toBe(
    '<h2 style="text-align: center">第一条</h2><p>见附件<img src="data:,"></p>',
  )
})
