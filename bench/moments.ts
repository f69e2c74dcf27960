import { setTimeout as pause } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { CAMERA, HOME, LOG, PAYMENTS, QUIET, screens, TRANSFERS } from './screens'
import type { Tab } from './tab'

const PAGES = 50

const POSTER = '/pages/home/trainingPlan/physical/physicalSharePoster?memberId=20012&beforeId=20012002&afterId=20012000'

export const median = (numbers: number[]) => numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)]

async function openHome(tab: Tab) {
  await tab.load(`#${HOME}`, ...screens.home.words)
  await tab.settled()
}

/** The processor time of each of some moments. */
async function timesOf(tab: Tab, count: number, act: (n: number) => Promise<unknown>) {
  const times = []
  for (let n = 0; n < count; n++) {
    const before = await tab.worked()
    await act(n)
    times.push((await tab.worked()) - before)
  }
  return times
}

const tick = (tab: Tab, box: string) =>
  timesOf(tab, 9, async () => {
    await tab.run(`document.querySelector('${box}').click()`)
    await pause(200)
  }).then(median)

/** What the app still does in the ten seconds after the home screen stands. */
async function afterStart(tab: Tab) {
  await tab.slowDown(1)
  const times = []
  for (let round = 0; round < 3; round++) {
    await tab.load(`#${HOME}`, ...screens.home.words)
    times.push(...(await timesOf(tab, 1, () => pause(10_000))))
  }
  await tab.slowDown(4)
  return median(times)
}

/** The longest time in them for which no tap is answered. */
async function longestTask(tab: Tab) {
  await tab.load(`#${HOME}`, ...screens.home.words)
  await tab.run(`longest = 0; new PerformanceObserver((list) => {
    for (const { duration } of list.getEntries()) longest = Math.max(longest, duration)
  }).observe({ type: 'longtask' })`)
  await pause(10_000)
  return Number((await tab.run('longest')).result.value)
}

/** How much longer the last pages of a member list take than the first ones. */
async function scrollThrough(tab: Tab) {
  await openHome(tab)
  await tab.tap('在场会员', '会员10')
  const times = []
  for (let page = 2; page <= 30; page++) {
    times.push((await tab.scroll(`会员${page}0`)).work)
    await pause(50)
  }
  return median(times.slice(-9)) / median(times.slice(0, 9))
}

/** A second in which the deadlines of 60 transfers run on. */
async function watchDeadlines(tab: Tab) {
  await tab.load(`#${TRANSFERS}`, '会员15')
  for (const last of [30, 45, 60]) await tab.scroll(`会员${last}`)
  await tab.settled()
  return median(await timesOf(tab, 11, () => pause(1000)))
}

async function typeIntoLog(tab: Tab) {
  await tab.load(`#${LOG}`, '编辑')
  await tab.settled()
  await tab.tap('编辑', '+ 添加动作')
  await tab.run(`document.querySelector('[aria-label="第1组 kg"]').focus()`)
  await pause(QUIET)
  return median(await timesOf(tab, 9, (n) => tab.type(String(n))))
}

async function tickTree(tab: Tab) {
  await openHome(tab)
  await tab.turnTo('#/pages/home/performanceAnalysis/staffMember', '旗舰店', '小组1')
  return tick(tab, '[type=checkbox]')
}

async function tickOrders(tab: Tab) {
  await tab.load(`#${PAYMENTS}`, '批量付款', '接待会员2')
  await tab.settled()
  await tab.tap('批量付款', '全选已加载', '接待会员2')
  // the first one also wakes the button
  await tab.run(`document.querySelector('article [type=checkbox]').click()`)
  await pause(1000)
  return tick(tab, 'article:nth-of-type(2) [type=checkbox]')
}

/** With a poster that was never drawn before. */
async function drawPoster(tab: Tab) {
  const times = []
  for (let round = 0; round < 5; round++) {
    await openHome(tab)
    await tab.turnTo(`#${POSTER}`, '长按识别二维码下载')
    await pause(QUIET)
    times.push((await tab.tap('保存图片', '保存成功！')).clock)
  }
  return median(times)
}

/** The slowest step while a finger drags the time through a day of 300 recordings. */
async function dragThroughDay(tab: Tab, page: Page) {
  await openHome(tab)
  await tab.turnTo('#/pages/home/monitor/videoPlayback?cameraId=7015', '通道在线', '实时截图')
  await pause(QUIET)
  await tab.tap('录像回放', '已查询到')
  await tab.tap('前一天', '共 300 段')
  await tab.settled()
  const ruler = page.locator('.ruler')
  await ruler.scrollIntoViewIfNeeded()
  const { x, y, width } = (await ruler.boundingBox())!
  await page.mouse.move(x + 10, y + 20)
  await page.mouse.down()
  const times = await timesOf(tab, Math.floor(width / 10) - 3, async (n) => {
    await page.mouse.move(x + 20 + n * 10, y + 20)
    await pause(50)
  })
  await page.mouse.up()
  return Math.max(...times)
}

interface Moment {
  what: string
  most: number
  unit: string
  measure: (tab: Tab, page: Page) => Promise<number>
}

/** In milliseconds of processor time, where nothing else is said. */
export const moments = {
  start: { what: 'Ten seconds after the start', most: 250, unit: 'ms, not slowed down', measure: afterStart },
  task: { what: 'The longest task in them', most: 50, unit: 'ms by the clock', measure: longestTask },
  pages: { what: 'Pages 22 to 30 of a list', most: 1.2, unit: '× the first ones', measure: scrollThrough },
  deadlines: { what: 'A second of 60 deadlines', most: 16, unit: 'ms', measure: watchDeadlines },
  digit: { what: 'A digit typed into a log', most: 16, unit: 'ms', measure: typeIntoLog },
  tree: { what: 'Ticking 1,000 people at once', most: 100, unit: 'ms', measure: tickTree },
  tick: { what: 'Ticking one of 1,000 orders', most: 16, unit: 'ms', measure: tickOrders },
  poster: { what: 'From a tap to a poster', most: 2500, unit: 'ms by the clock', measure: drawPoster },
  drag: { what: 'Dragging through a day', most: 50, unit: 'ms at most', measure: dragThroughDay },
} satisfies Record<string, Moment>

/** Opens and closes what lies behind the home screen's tiles, one page after the other. */
export async function leafThrough(page: Page, tab: Tab) {
  // a tile whose right is not known yet has no name to be seen
  await page.locator('.tiles button:disabled').first().waitFor({ state: 'detached' })
  const tiles = await page.locator('.tiles button').allInnerTexts()
  // these two ask something first
  const pages = tiles.filter((tile) => !['课程预约', '录入人脸'].includes(tile))
  const until = (place: string) => page.waitForFunction((place) => document.querySelector(place) !== null, place)
  const home = 'main > :only-child:not(.is-refusing-taps)'
  await until(home)
  for (let opened = 0; opened < PAGES; opened++) {
    await tab.press(pages[opened % pages.length])
    await until('main > :nth-child(2)')
    await pause(100)
    await tab.run('history.back()')
    await until(home)
  }
  return tab.memory()
}

/** Watches a camera ten times, and leaves it while it plays. */
export async function watchCameras(page: Page, tab: Tab) {
  for (let watched = 0; watched < 10; watched++) {
    await tab.turnTo(`#${CAMERA}`, ...screens.camera.words)
    await pause(QUIET)
    await tab.press('开始实时观看')
    await page.waitForFunction(() => Number(document.querySelector('video')?.currentTime) > 0)
    await tab.run('history.back()')
    await pause(QUIET)
  }
  return tab.memory()
}
