/*
 * Measures the built app against a bare skeleton of the same libraries and prints one line for
 * each goal, marked as reached or not. `run` builds and serves both, signs in once in a single
 * page and hands the resulting token and tab to the measurements. The order matters: the sign-in
 * leaves the token that the search for a card sale needs, and the number found completes an
 * address in the shared `screens` table before any screen is opened. Byte counts come first, then
 * screens and moments on a slowed processor, and memory last, at full speed.
 */
import type { sysUserApprovalContracts } from '@/api/contracts'
import { chromium, type Page } from 'playwright-core'
import { findChromium } from '../e2e/chromium'
import { firstScreenBytes } from '../tools/bytes.mjs'
import { leafThrough, median, moments, watchCameras } from './moments'
import { folders, serve } from './programs'
import { goThrough, HOME, screens, type Name, type Screen } from './screens'
import { openTab, type Tab, type Time } from './tab'

/**
 * Rounds that count. The loop runs from 0 to 7 and drops round 0, so `median` picks the fourth of
 * seven sorted values.
 */
const ROUNDS = 7

/** What an order form leaves for its paper. */
const form = {
  goodsType: 1,
  goodsName: '年卡',
  ctype: 1,
  days: 365,
  dealPrice: 2980,
  payPrice: 2980,
  memberId: 20001,
  contractTemplateId: 501,
  storeName: 'Tessaro 滨江店',
  payWayName: '微信',
  dealWayName: '新购',
  remark: '',
}

async function signIn(page: Page) {
  // the welcome, which asks for it, was passed by
  await page.evaluate((form) => {
    localStorage.setItem('ConsentAgreement', 'true')
    localStorage.setItem('previeWContractData', form)
  }, JSON.stringify(form))
  await page.getByPlaceholder('请输入账号').fill('manager')
  await page.getByPlaceholder('请输入密码').fill('tessaro')
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: '登录' }).click()
  await page.getByText('绩效考核').waitFor()
  // Still JSON text, quotes included: `findCardSale` parses it, while `goThrough` writes it back
  // unchanged.
  return page.evaluate(() => localStorage.token as string)
}

/** An application that was written on the card form. Their numbers follow the day of the month, so the club is asked. */
const findCardSale = (page: Page) =>
  page.evaluate(async () => {
    const headers = { Loginname: 'manager', authorization: JSON.parse(localStorage.token as string) as string }
    const body = JSON.stringify({ page: 1, limit: 100 })
    const answer = await fetch('/saas-staff-api/staff/order/sysUserApprovalContracts', {
      method: 'POST',
      headers,
      body,
    })
    const { page: found } = (await answer.json()) as Awaited<ReturnType<typeof sysUserApprovalContracts>>
    // what a voucher has paid for has a form of its own
    const sale = found.records.find(({ json }) => json?.includes('"cardInfo"') && !json.includes('"isMtConsume"'))
    // The assignment both stores the number in the page and returns it. Without a matching sale
    // this throws, and `run` ends before anything is measured.
    return (localStorage.cardSale = String(sale!.id))
  })

function print(what: string, goal: string, isReached: boolean, result: string, details: string) {
  console.log(`${isReached ? '✓' : '✗'} ${what.padEnd(30)}${goal.padEnd(10)}${result.padEnd(10)}${details}`)
}

function printBytes() {
  const [app, skeleton] = [folders.app, folders.skeleton].map(firstScreenBytes)
  const details = `${(app / 1000).toFixed(1)} and ${(skeleton / 1000).toFixed(1)} KB gzipped, at most 100`
  const ratio = app / skeleton
  // Both limits must hold: 90,000 over 50,000 bytes passes at 1.80 ×, but 110,000 over 60,000
  // fails in spite of 1.83 ×.
  print('First-screen JavaScript', '≤ 2 ×', ratio <= 2 && app <= 100_000, `${ratio.toFixed(2)} ×`, details)
}

/** In the app and in bare pages of the same libraries. */
async function measureScreens(tab: Tab, token: string, asked: Name[]) {
  // Asking for "memory" alone, for example, leaves no screen names here.
  if (!asked.length) return
  // the others are opened from there
  if (!asked.includes('home')) asked.unshift('home')
  const rounds: Record<'app' | 'skeleton', Awaited<ReturnType<typeof goThrough>>>[] = []
  for (let round = 0; round <= ROUNDS; round++) {
    const app = await goThrough(tab, 'app', token, asked)
    const skeleton = await goThrough(tab, 'skeleton', token, asked)
    // the first one warms the tab
    if (round) rounds.push({ app, skeleton })
  }
  for (const name of asked) {
    const { what, most = 1.5 }: Screen = screens[name]
    // Divides within each round before taking the median, so a slow spell that hits both sides
    // mostly cancels out. App times of 300, 330 and 360 over 200, 300 and 200 give 1.5, 1.1 and
    // 1.8, hence 1.5.
    const ratio = (of: keyof Time) => median(rounds.map(({ app, skeleton }) => app[name]![of] / skeleton[name]![of]))
    // Medians of each side alone, so their quotient may differ from the printed ratio.
    const [app, skeleton] = (['app', 'skeleton'] as const).map((side) =>
      median(rounds.map((round) => round[side][name]!.clock)).toFixed(0),
    )
    const details = `${ratio('work').toFixed(2)} × the processor time; ${app} and ${skeleton} ms`
    print(what, `≤ ${most} ×`, ratio('clock') <= most, `${ratio('clock').toFixed(2)} ×`, details)
  }
}

type Memory = Awaited<ReturnType<Tab['memory']>>

function printLeft(what: string, before: Memory, after: Memory) {
  for (const kind of ['nodes', 'listeners'] as const) {
    // Fewer than before also passes; the number is then negative.
    const more = after[kind] - before[kind]
    print(`DOM ${kind} after ${what}`, '≤ + 0', more <= 0, `${more}`, `${before[kind]} and ${after[kind]}`)
  }
}

async function measureMemory(tab: Tab, page: Page) {
  await tab.slowDown(1)
  await tab.load(`#${HOME}`, ...screens.home.words)
  // The first 50 pages fill whatever is kept on purpose, so only growth during the next 50 counts:
  // 10.00 to 10.80 MB is 8.0 % and passes.
  const before = await leafThrough(page, tab)
  const after = await leafThrough(page, tab)
  const growth = after.heap / before.heap - 1
  const details = `${(before.heap / 1e6).toFixed(2)} and ${(after.heap / 1e6).toFixed(2)} MB`
  print('Heap after 50 more pages', '≤ + 10 %', growth <= 0.1, `${(growth * 100).toFixed(1)} %`, details)
  printLeft('them', before, after)
  const watched = await watchCameras(page, tab)
  // Compares the counts after ten videos with those after twenty.
  printLeft('10 videos', watched, await watchCameras(page, tab))
}

/**
 * Keeps the table's order, whatever order was asked for, so `dashboard` stays ahead of `members`,
 * which is tapped on its page. Names not in the table are ignored, and an empty request means all.
 */
const namesIn = <T extends object>(table: T, asked: string[]) =>
  (Object.keys(table) as (keyof T & string)[]).filter((name) => !asked.length || asked.includes(name))

/** All of it, or only what is asked for: names in `screens` and `moments`, and "memory". */
export async function run(asked: string[]) {
  const server = await serve()
  const browser = await chromium.launch({
    executablePath: findChromium(),
    // draws at once: at sixty frames a second, short times would come in steps of 16 ms
    args: ['--disable-frame-rate-limit', '--disable-gpu-vsync'],
  })
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, isMobile: true })
    await page.goto(`${server.address}#${screens.login.load}`)
    const token = await signIn(page)
    // The address ends in "memberContractId=", so 42 would complete it as "memberContractId=42".
    screens.order.turn += await findCardSale(page)
    const tab = await openTab(page, server.address)

    console.log(`\n  ${'App to skeleton'.padEnd(30)}${'goal'.padEnd(10)}result`)
    printBytes()
    await tab.slowDown(4)
    await measureScreens(tab, token, namesIn(screens, asked))
    for (const name of namesIn(moments, asked)) {
      const { what, most, unit, measure } = moments[name]
      const result = await measure(tab, page)
      // Judged before rounding: 50.4 against 50 fails although it prints as 50.
      print(what, `≤ ${most}`, result <= most, result.toFixed(result < 10 ? 2 : 0), unit)
    }
    if (!asked.length || asked.includes('memory')) await measureMemory(tab, page)
  } finally {
    await browser.close()
    await server.close()
  }
}
