/*
 * Measures filter bars on a narrow phone, where choices run past the edge of their card, and
 * checks that the keyboard or an earlier choice brings them into sight. The second test holds back
 * the answer to a new choice, so that the rows of the older one can be tapped while they are
 * outdated.
 */
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('a filter has a line for each question, and whatever does not fit is cut at the edge and can be reached', async () => {
  const page = await newPhone()
  await page.setViewportSize({ width: 360, height: 740 })
  await signIn(page, 'manager')
  // The last match is the one on the page opened latest, should a page below have a button of the
  // same name.
  const choice = (name: string) => page.getByRole('button', { name, exact: true }).last()
  const sidesOf = async (name: string) => {
    const { x, width } = (await choice(name).boundingBox())!
    return { left: x, right: x + width }
  }
  const cardEnd = 348

  await page.evaluate(() => (location.hash = '#/pages/home/saleDetail/saleDetail'))
  const third = page.locator('.list-card').nth(2)
  await third.waitFor()
  const [filter, person, totals] = await Promise.all(
    [page.locator('.filters'), third, page.getByText(/^合计汇总/)].map((one) => one.boundingBox()),
  )
  expect(filter!.height).toBe(160)
  // The third row has to end above the line of totals, so three rows are readable without
  // scrolling.
  expect(person!.y + person!.height).toBeLessThan(totals!.y)
  const cut = await sidesOf('球场')
  // Cut visibly, not just touching the edge: the button begins left of 318 and ends right of 358.
  expect([cut.left < cardEnd - 30, cut.right > cardEnd + 10]).toEqual([true, true])

  await choice('水吧').focus()
  // Tab moves the focus on to the next choice, and the browser scrolls what gets the focus into
  // sight.
  await page.keyboard.press('Tab')
  expect((await sidesOf('其他')).right).toBeLessThanOrEqual(cardEnd)

  await page.evaluate(() => (location.hash = '#/pages/openOrder/ApprovalCenter/ApprovalCenter'))
  const contract = page.locator('.list-card', { hasText: '审批人' }).nth(2)
  await contract.waitFor()
  const { y, height } = (await contract.boundingBox())!
  expect(y + height).toBeLessThan(740)

  // what has been chosen already is in sight when the page opens
  const query = 'id=1006&goodType=24&startTime=2027-01-01&endTime=2027-01-31'
  await page.evaluate((query) => (location.hash = `#/pages/mine/classData/classSaleDetail?${query}`), query)
  await choice('私教小团体').waitFor()
  expect((await sidesOf('私教小团体')).right).toBeLessThanOrEqual(cardEnd)
})

test('the rows of an older choice stay until the new ones have come, and take no taps', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  // The route is read from the history entry, so a page opened by a stray tap would show up here.
  const route = () => page.evaluate(() => history.state.route)
  const shown = page.locator('.page').last()
  const choose = (name: string) => shown.locator('[aria-pressed], .states [role=tab]', { hasText: name }).first().tap()
  const row = shown.locator('.list-card:not(.shape), tbody .opens').first()
  const old = shown.locator('.outdated')
  for (const [at, first, second, path] of [
    ['/pages/openOrder/ApprovalCenter/ApprovalCenter', '本年', '本月', 'sysUserApprovalContracts'],
    ['/pages/openOrder/openOrderHistory', '本年', '本月', 'sysUserInvoicing/list'],
    ['/pages/home/TrainingData/list', '本年', '本月', 'trainActivityList'],
    ['/pages/home/meiTuan/list', '已完成', '全部', 'mtConsumeRecordPage'],
  ]) {
    await page.evaluate((at) => (location.hash = `#${at}`), at)
    await expect.poll(route).toBe(at)
    await choose(first)
    await row.waitFor()
    // The first choice must have settled, or its own outdated rows would pass for those of the
    // second.
    await old.waitFor({ state: 'detached' })

    let answer = () => {}
    await page.route(`**/${path}*`, async (request) => {
      // Holds the request until answer() is called, so the outdated state lasts as long as the
      // test needs it.
      await new Promise<void>((go) => (answer = go))
      await request.continue()
    })
    await choose(second)
    await old.waitFor()
    const { x, y } = (await row.boundingBox())!
    // A tap on a bare point, since a locator's tap would wait for a row that takes taps and never
    // get to the question.
    await page.touchscreen.tap(x + 40, y + 20)
    // Time for a wrongly opened page to show itself; without it the check below would pass too
    // early.
    await page.waitForTimeout(400)
    expect(await route()).toBe(at)
    answer()
    await old.waitFor({ state: 'detached' })
    await row.waitFor()
  }
})
