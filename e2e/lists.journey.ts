/*
 * Gives the member list a thousand made-up rows and jumps about in it, checking that the rows in
 * sight lie where even spacing puts them. The first two rows set the measure for the others.
 */
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

test('a thousand rows lie and scroll as ten do', async () => {
  const page = await newPhone()
  await signIn(page, 'sales')
  const info = Array.from({ length: 1000 }, (_, place) => ({ id: place + 1, fullName: `第${place + 1}位`, mobile: '' }))
  await page.route('**/buyByMember*', (route) => route.fulfill({ json: { code: 0, info } }))
  await page.evaluate(() => location.assign('#/pages/openOrder/Select/selectMember'))
  await page.getByText('第10位').waitFor()

  /** Scrolls there and says which rows are in sight, and how far each lies from where the first two lead it to expect. */
  const look = (top: number) =>
    page.evaluate(async (top) => {
      const box = [...document.querySelectorAll('.page')].at(-1)!
      box.scrollTo(0, top)
      // Two frames let the list answer the scroll and lay out its rows before they are measured.
      for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
      // Adding scrollTop turns a place in the window into one in the list, so rows from different
      // jumps can be compared.
      const rows = [...box.querySelectorAll('.list .rows > :not(i)')].map((row) => ({
        number: Number(/第(\d+)位/.exec(row.textContent)![1]),
        place: row.getBoundingClientRect().top + box.scrollTop,
        isSeen: row.getBoundingClientRect().bottom > 150 && row.getBoundingClientRect().top < innerHeight,
      }))
      return rows.filter(({ isSeen }) => isSeen)
    }, top)
  const [first, second] = await look(0)
  const pitch = second.place - first.place
  for (const top of [300, 4000, 8000, 8300, 40_000, 8000, 0]) {
    const rows = await look(top)
    expect(rows.length).toBeGreaterThan(5)
    // With rows 80 apart, row 101 has to lie 8000 below the first; less than half a pixel may be
    // lost.
    for (const { number, place } of rows) expect(place).toBeCloseTo(first.place + (number - 1) * pitch, 0)
  }
})
