/*
 * Presses the back key in a real browser history, first under a forced update, then over an open
 * store list and the scanner, and at last on a bare home page. The app keeps itself at place 1 of
 * its history, and each press has to wait until it is back there.
 */
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('on home the back key closes what lies open, never a forced update, and only then leaves the app', async () => {
  const page = await newPhone()
  const goBack = () =>
    page.evaluate(
      () =>
        new Promise<void>((resolve) => {
          // Listens before going back, because `popstate` arrives some time after the call.
          addEventListener('popstate', () => resolve(), { once: true })
          history.back()
        }),
    )
  /** The app puts the browser's history right after each press. */
  const isAt = (place: number) => page.waitForFunction((place) => history.state.at === place, place)
  const home = page.getByText('常用功能')
  const phone = await page.context().newCDPSession(page)
  const userAgent = await page.evaluate(() => navigator.userAgent)
  await phone.send('Emulation.setUserAgentOverride', { userAgent: `${userAgent} TessaroStaff/android` })
  // Keeps the real answer and changes only `updateMode`, which makes the update a forced one.
  await page.route('**/version/checkClient', async (route) => {
    const answer = await route.fetch()
    const { info, ...rest } = await answer.json()
    await route.fulfill({ response: answer, json: { ...rest, info: { ...info, updateMode: 1 } } })
  })
  await signIn(page, 'manager')
  const update = page.getByRole('button', { name: '立即升级' })
  await update.waitFor()
  for (let press = 0; press < 3; press++) {
    await isAt(1)
    await goBack()
  }
  await isAt(1)
  expect(await update.isVisible()).toBe(true)

  // Without the app's mark in the user agent, the reloaded page shows home with no update over it.
  await phone.send('Emulation.setUserAgentOverride', { userAgent })
  await page.reload()
  await home.waitFor()
  const store = page.getByRole('button', { name: 'Tessaro 滨江店' })
  const scanner = page.getByRole('dialog', { name: '扫一扫' })
  await store.tap()
  await page.getByText('Tessaro 城西店').waitFor()
  await isAt(1)
  await goBack()
  await page.getByText('Tessaro 城西店').waitFor({ state: 'hidden' })
  await page.getByRole('button', { name: '扫一扫' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await scanner.waitFor()
  await isAt(1)
  await goBack()
  await scanner.waitFor({ state: 'detached' })
  expect(await home.isVisible()).toBe(true)
  // The timer lets `evaluate` return before the page is left. `goBack` would not do here, since
  // its promise dies with the document.
  await page.evaluate(() => void setTimeout(() => history.back()))
  await page.waitForURL('about:blank')
})
