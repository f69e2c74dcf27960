import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('below a store’s tab stand its own figures, also after another period has come', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/home/profitReport/profitReport'))
  const tabs = page.getByRole('tab')
  await tabs.first().waitFor()
  /**
   * Once the page stands still: the lit tab, and the store whose figures begin below it. A tap on what still moves would be
   * tried again, each time after scrolling the page to another place.
   */
  const shown = () =>
    page.evaluate(async () => {
      const box = document.querySelector('[role=tab]')!.closest('.page')!
      for (let still = 0, last = -1; still < 10; last = box.scrollTop) {
        await new Promise(requestAnimationFrame)
        still = box.scrollTop === last ? still + 1 : 0
      }
      const tab = document.querySelector('[role=tab][aria-selected=true]')!
      const top = tab.closest('.sticky')!
      const { bottom } = top.getBoundingClientRect()
      const names = [...top.parentElement!.querySelectorAll('h2')]
      return [tab, names.find((name) => name.getBoundingClientRect().top > bottom)].map((one) => one!.textContent)
    })

  for (const place of [0, 3]) {
    if (place) await tabs.nth(place).tap()
    const name = (await tabs.nth(place).textContent())!
    await expect.poll(shown).toEqual([name, name])
  }
  await page.getByText('营业收入').last().tap()
  await page.getByText('水吧').waitFor()
  await page.getByText('本年').tap()
  await page.getByText('上年').first().waitFor()
  await page.getByText('水吧').waitFor({ state: 'detached' })
  const last = await tabs.last().textContent()
  await expect.poll(shown).toEqual([last, last])

  await page.getByRole('heading', { name: '全部门店' }).scrollIntoViewIfNeeded()
  await expect.poll(shown).toEqual(['全部门店', '全部门店'])
})

test('a tap beside the list of stores only closes it', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  const list = page.getByRole('listbox')
  const now = () => page.evaluate(() => [history.state.route, document.querySelector('[aria-current]')?.textContent])
  const before = await now()
  for (const name of ['训练模板', '设置', '会员']) {
    const { x, y, width, height } = (await page.getByRole('button', { name, exact: true }).boundingBox())!
    await page.getByRole('button', { name: 'Tessaro 滨江店' }).tap()
    await list.waitFor()
    // until then the page takes no taps
    await page.waitForTimeout(400)
    await page.touchscreen.tap(x + width / 2, y + height / 2)
    await list.waitFor({ state: 'detached' })
    await page.waitForTimeout(400)
    expect(await now()).toEqual(before)
  }
})
