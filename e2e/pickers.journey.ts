/*
 * Fills the pickers with two thousand made-up people and finds, ticks and measures rows among
 * them. Answers of the server are replaced by route handlers, which have to be in place before the
 * page that asks is opened. The last test also takes over the clock, since there the time between
 * a row's move and a tap decides what the tap means.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

/**
 * The number makes id, name and phone unique: 7 gives 会员7 and 13910000007.
 */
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
    // Pages below stay in the document, so the last one is the one in front.
    const box = [...document.querySelectorAll('.page')].pop()!
    // One jump may not be enough, as the height can change while rows are drawn. The end counts as
    // reached when the position has stayed the same for five frames running; a move sets the count
    // back to 0.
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
  // Far fewer than two thousand, so the list keeps just a part of its rows in the document.
  expect(await page.locator('article').count()).toBeLessThan(40)
  await scrollToEnd(page)
  await page.getByText('会员2000', { exact: true }).tap()
  await page.getByText('常用功能').waitFor()
  // the list has slid away
  await page.getByText('会员2000', { exact: true }).waitFor({ state: 'detached' })

  // The staff list comes wrapped in page.list, not in info like the members.
  await page.route('**/pcApi/sysUserList', (route) => route.fulfill({ json: { code: 0, page: { list: everybody } } }))
  await page.evaluate(() => (location.hash = '#/pages/openOrder/Select/selectShare?price=100'))
  await page.getByText('会员1', { exact: true }).waitFor()
  await scrollToEnd(page)
  await page.getByText('会员1999', { exact: true }).tap()
  // The whole price of 100 goes to one person, so that the shares add up before saving.
  await page.getByRole('group', { name: '会员1999' }).getByRole('textbox').fill('100')
  await page.getByText('￥100', { exact: true }).waitFor()
  await page.getByRole('button', { name: '保存' }).tap()
  await page.getByText('常用功能').waitFor()
})

test('two thousand rows lie and scroll as ten do', async () => {
  const page = await newPhone()
  await signIn(page, 'sales')
  await page.route('**/buyByMember*', (route) => route.fulfill({ json: { code: 0, info: everybody } }))
  await page.evaluate(() => location.assign('#/pages/openOrder/Select/selectMember'))
  await page.getByText('会员10', { exact: true }).waitFor()

  /** Scrolls there and says which rows are in sight, and how far each lies from where the first two lead it to expect. */
  const look = (top: number) =>
    page.evaluate(async (top) => {
      const box = [...document.querySelectorAll('.page')].at(-1)!
      box.scrollTo(0, top)
      // The rows drawn depend on the scroll position, so the list gets two frames to exchange
      // them.
      for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
      const rows = [...box.querySelectorAll('.list .rows > :not(i)')].map((row) => ({
        number: Number(/会员(\d+)/.exec(row.textContent)![1]),
        place: row.getBoundingClientRect().top + box.scrollTop,
        isSeen: row.getBoundingClientRect().bottom > 150 && row.getBoundingClientRect().top < innerHeight,
      }))
      // Rows kept ready outside the window are left out; what counts is what a person would see.
      return rows.filter(({ isSeen }) => isSeen)
    }, top)
  const [first, second] = await look(0)
  const pitch = second.place - first.place
  // Short and long jumps, down and up again: 8000 comes twice, to show that the way there does not
  // matter.
  for (const top of [300, 4000, 8000, 8300, 40_000, 8000, 0]) {
    const rows = await look(top)
    expect(rows.length).toBeGreaterThan(5)
    for (const { number, place } of rows) expect(place).toBeCloseTo(first.place + (number - 1) * pitch, 0)
  }
})

test('whoever ticks calmly gets the rows that he saw, though they have just moved to their section', async () => {
  const page = await newPhone()
  await signIn(page, 'sales')
  await page.route('**/pcApi/sysUserList', (route) =>
    route.fulfill({ json: { code: 0, page: { list: everybody.slice(0, 6) } } }),
  )
  await page.evaluate(() => (location.hash = '#/pages/openOrder/Select/selectShare?price=100'))
  const tickOf = (n: number) => page.getByRole('checkbox', { name: `会员${n}` })
  // A trial tap taps nothing; it waits until the last row is there and could be tapped.
  await tickOf(6).tap({ trial: true })
  // the time stands still but for what the person waits, so that a busy machine does not come too late
  await page.clock.install()
  // From here on timers run just as far as runFor lets them.
  await page.clock.pauseAt(Date.now() + 60_000)

  let spot = { x: 0, y: 0 }
  // A ticked row moves to another section and shifts the others. 会员6 is ticked and unticked again,
  // so it ends without a tick.
  for (const n of [2, 3, 4, 1, 6, 6, 5]) {
    // The place is taken before the wait and tapped after it, as a person aims at what he saw.
    spot = (await tickOf(n).boundingBox())!
    await page.clock.runFor(1100)
    await page.touchscreen.tap(spot.x + 4, spot.y + 4)
  }
  // the second tap of a double tap comes when 会员6 has stood there for a while
  await page.clock.runFor(350)
  await page.touchscreen.tap(spot.x + 4, spot.y + 4)
  // The late tap hit the spot where 会员6 now stands and must change nothing: 1 to 5 stay ticked, 6
  // does not become so.
  for (const n of [1, 2, 3, 4, 5, 6]) expect(await tickOf(n).isChecked()).toBe(n < 6)
})
