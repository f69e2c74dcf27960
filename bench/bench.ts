import { setTimeout as pause } from 'node:timers/promises'
import { chromium, type Page } from 'playwright-core'
import { findChromium } from '../e2e/chromium'
import { firstScreenBytes } from '../tools/bytes.mjs'
import { folders, serve } from './programs'
import { openTab, type Tab, type Time } from './tab'

const ROUNDS = 9
const PAGES = 50
/** The app takes no tap for 350 ms after a page has come or gone, and a slowed processor is late to end that. */
const QUIET = 600

const goals = {
  login: { what: 'Ready at the login', most: 1.25 },
  home: { what: 'Ready at the home screen', most: 1.25 },
  first: { what: 'Opening a page', most: 1.5 },
  again: { what: 'Opening it again', most: 1.5 },
  visitors: { what: 'Opening a member list', most: 1.5 },
  profile: { what: "Opening a member's profile", most: 1.5 },
  contract: { what: 'Opening a contract to sign', most: 1.5 },
  sales: { what: 'Opening the sales report', most: 1.5 },
  stores: { what: 'Opening the store report', most: 1.5 },
  scores: { what: 'Opening a KPI form', most: 1.5 },
  offers: { what: 'Opening the catalogue', most: 1.5 },
  order: { what: 'Opening the card form', most: 1.5 },
  billing: { what: 'Opening quick billing', most: 1.5 },
  transfers: { what: 'Opening the transfers', most: 1.5 },
  payments: { what: 'Opening the payable orders', most: 1.5 },
  log: { what: 'Opening a training log', most: 1.5 },
  camera: { what: 'Opening a camera', most: 1.5 },
  dashboard: { what: 'Opening the business analysis', most: 1.5 },
  members: { what: 'Changing to its member tab', most: 1.5 },
  list: { what: 'Opening a list of 1,000 rows', most: 1.5 },
}
type Step = keyof typeof goals

/** The splash waits 1.5 s by design, so the login and the home screen are opened by their own addresses. */
const starts = {
  app: {
    login: '#/pages/login/login',
    home: '#/pages/index/index',
    profile: '#/pages/member/memberList/memberDetail?id=20001',
    contract: '#/pages/Contract/index',
    sales: '#/pages/home/saleDetail/saleDetail',
    stores: '#/pages/mine/storeReport/storeReport',
    scores: '#/pages/home/kpiManage/kpiDetail?id=7018&type=admin&status=1',
    offers: '#/pages/openOrder/index',
    order: '#/pages/openOrder/Membership/open?memberContractId=500018',
    billing: '#/pages/openOrder/quickBilling/quickBilling',
    transfers: '#/pages/memberTransfer/list',
    payments: '#/pages/home/payment/index',
    log: '#/pages/home/trainingPlan/logEdit?logId=1&num=1&mCourseId=1&countLog=12',
    camera: '#/pages/home/monitor/videoPlayback?cameraId=7001',
    dashboard: '#/pages/home/performanceAnalysis/index',
  },
  skeleton: {
    login: 'skeleton/index.html#login',
    home: 'skeleton/index.html#home',
    profile: '#profile',
    contract: '#contract',
    sales: '#sales',
    stores: '#stores',
    scores: '#scores',
    offers: '#offers',
    order: '#order',
    billing: '#billing',
    transfers: '#transfers',
    payments: '#payments',
    log: '#log',
    camera: '#camera',
    dashboard: '#dashboard',
  },
}

const POSTER =
  '#/pages/home/trainingPlan/physical/physicalSharePoster?memberId=20012&beforeId=20012002&afterId=20012000'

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
  return page.evaluate(() => localStorage.token as string)
}

type Places = typeof starts.app

async function goThrough(
  tab: Tab,
  {
    login,
    home,
    profile,
    contract,
    sales,
    stores,
    scores,
    offers,
    order,
    billing,
    transfers,
    payments,
    log,
    camera,
    dashboard,
  }: Places,
  token: string,
): Promise<Record<Step, Time>> {
  const andRest = async (opening: Promise<Time>) => {
    const time = await opening
    await pause(QUIET)
    return time
  }
  const andBack = (opening: Promise<Time>) =>
    andRest(opening.then((time) => tab.run('history.back()').then(() => time)))
  const openPage = (text = '意见反馈') => andBack(tab.tap(text, '会员10'))
  await tab.run('localStorage.removeItem("token")')
  const atLogin = await tab.load(login, '欢迎您使用', '注册')
  await tab.run(`localStorage.setItem("token", ${JSON.stringify(token)})`)
  const atHome = await tab.load(home, '周敏', '绩效考核', '意见反馈')
  await tab.settled()
  return {
    login: atLogin,
    home: atHome,
    first: await openPage(),
    again: await openPage(),
    visitors: await openPage('在场会员'),
    profile: await andBack(tab.turnTo(profile, "O'Neil", '天前')),
    contract: await andBack(tab.turnTo(contract, '会员服务合同', "O'Neil", '人民法院管辖')),
    sales: await andBack(tab.turnTo(sales, '林可心', '合计汇总（')),
    stores: await andBack(tab.turnTo(stores, '当月净业绩', 'Tessaro 城西店', '完成率')),
    scores: await andBack(tab.turnTo(scores, '考评人评分', '器械归位')),
    offers: await andBack(tab.turnTo(offers, '年卡', '立即开单')),
    order: await andBack(tab.turnTo(order, '年卡', '合同审批人员', '生成签订码')),
    billing: await andBack(tab.turnTo(billing, '收款备注', '生成收款码')),
    transfers: await andBack(tab.turnTo(transfers, '签署中 1/3', '会员15')),
    payments: await andBack(tab.turnTo(payments, '80,000.00', '接待会员2')),
    log: await andBack(tab.turnTo(log, '杠铃深蹲1', '杠铃深蹲40', '编辑')),
    camera: await andBack(tab.turnTo(camera, '通道在线', '实时截图')),
    dashboard: await andRest(tab.turnTo(dashboard, '当月累计交易金额', '私教包月', '吴昊')),
    members: await andBack(tab.tap('会员分析', '累计人数', '26-35岁', '1001-5000元')),
    list: await tab.tap('素材库', '会员1000'),
  }
}

/** The processor time that each further page of a member list takes. */
async function scrollThrough(tab: Tab) {
  await tab.load(starts.app.home, '绩效考核', '在场会员')
  await tab.settled()
  await tab.tap('在场会员', '会员10')
  const times = []
  for (let page = 2; page <= 30; page++) {
    times.push((await tab.scroll(`会员${page}0`)).work)
    await pause(50)
  }
  return times
}

/** The processor time of a second in which the deadlines of 60 transfers run on. */
async function watchDeadlines(tab: Tab) {
  await tab.load(starts.app.transfers, '会员15')
  for (const last of [30, 45, 60]) await tab.scroll(`会员${last}`)
  await tab.settled()
  const times = []
  for (let second = 0; second < 11; second++) {
    const before = await tab.worked()
    await pause(1000)
    times.push((await tab.worked()) - before)
  }
  return median(times)
}

/** The processor time of a digit typed into one set of a long log. */
async function typeIntoLog(tab: Tab) {
  await tab.load(starts.app.log, '编辑')
  await tab.settled()
  await tab.tap('编辑', '+ 添加动作')
  const times = []
  for (let digit = 0; digit < 9; digit++) times.push(await tab.type('[aria-label="第1组 kg"]', String(digit)))
  return median(times)
}

/** The processor time of a tick at the top of a tree of 1,000 people. */
async function tickTree(tab: Tab) {
  await tab.load(starts.app.home, '绩效考核')
  await tab.settled()
  await tab.turnTo('#/pages/home/performanceAnalysis/staffMember', '旗舰店', '小组1')
  const times = []
  for (let tap = 0; tap < 9; tap++) {
    const before = await tab.worked()
    await tab.run(`document.querySelector('[type=checkbox]').click()`)
    await pause(200)
    times.push((await tab.worked()) - before)
  }
  return median(times)
}

/** The processor time of the slowest step while a finger drags the time through a day of 300 recordings. */
async function dragThroughDay(page: Page, tab: Tab) {
  await tab.load(starts.app.home, '绩效考核')
  await tab.settled()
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
  const times = []
  for (let way = 20; way < width - 10; way += 10) {
    const before = await tab.worked()
    await page.mouse.move(x + way, y + 20)
    await pause(50)
    times.push((await tab.worked()) - before)
  }
  await page.mouse.up()
  return Math.max(...times)
}

/** Watches a camera ten times, and leaves it while it plays. */
async function watchCameras(page: Page, tab: Tab) {
  for (let watched = 0; watched < 10; watched++) {
    await tab.turnTo(starts.app.camera, '通道在线', '实时截图')
    await pause(QUIET)
    await tab.press('开始实时观看')
    await page.waitForFunction(() => Number(document.querySelector('video')?.currentTime) > 0)
    await tab.run('history.back()')
    await pause(QUIET)
  }
  return tab.memory()
}

/** The processor time of a tick among 1,000 payable orders. */
async function tickOrders(tab: Tab) {
  await tab.load(starts.app.payments, '批量付款', '接待会员2')
  await tab.settled()
  await tab.tap('批量付款', '全选已加载', '接待会员2')
  // the first one also wakes the button
  await tab.run(`document.querySelector('article [type=checkbox]').click()`)
  await pause(1000)
  const times = []
  for (let tap = 0; tap < 9; tap++) {
    const before = await tab.worked()
    await tab.run(`document.querySelectorAll('article [type=checkbox]')[1].click()`)
    await pause(200)
    times.push((await tab.worked()) - before)
  }
  return median(times)
}

/** From the tap to the saved picture, with a poster that was never drawn before. */
async function drawPosters(tab: Tab) {
  const times = []
  for (let round = 0; round < 5; round++) {
    await tab.load(starts.app.home, '绩效考核')
    await tab.settled()
    await tab.turnTo(POSTER, '长按识别二维码下载')
    await pause(QUIET)
    times.push((await tab.tap('保存图片', '保存成功！')).clock)
  }
  return median(times)
}

/** Opens and closes what lies behind the home screen's tiles, one page after the other. */
async function leafThrough(page: Page, tab: Tab) {
  const tiles = await page.locator('.tiles button').allInnerTexts()
  // these two ask something first
  const pages = tiles.filter((tile) => !['课程预约', '录入人脸'].includes(tile))
  const until = (place: string) => page.waitForFunction((place) => document.querySelector(place) !== null, place)
  const home = 'main:not(.is-quiet) > :only-child'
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

const median = (numbers: number[]) => numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)]

function print(what: string, goal: string, isReached: boolean, result: string, details: string) {
  console.log(`${isReached ? '✓' : '✗'} ${what.padEnd(30)}${goal.padEnd(10)}${result.padEnd(10)}${details}`)
}

function printBytes() {
  const [app, skeleton] = [folders.app, folders.skeleton].map(firstScreenBytes)
  const details = `${(app / 1000).toFixed(1)} and ${(skeleton / 1000).toFixed(1)} KB gzipped, at most 100`
  const ratio = app / skeleton
  print('First-screen JavaScript', '≤ 2 ×', ratio <= 2 && app <= 100_000, `${ratio.toFixed(2)} ×`, details)
}

function printTimes(rounds: Record<keyof typeof starts, Record<Step, Time>>[]) {
  for (const step of Object.keys(goals) as Step[]) {
    const { what, most } = goals[step]
    const ratio = (of: keyof Time) => median(rounds.map(({ app, skeleton }) => app[step][of] / skeleton[step][of]))
    const [app, skeleton] = (['app', 'skeleton'] as const).map((side) =>
      median(rounds.map((round) => round[side][step].clock)).toFixed(0),
    )
    const details = `${ratio('work').toFixed(2)} × the processor time; ${app} and ${skeleton} ms`
    print(what, `≤ ${most} ×`, ratio('clock') <= most, `${ratio('clock').toFixed(2)} ×`, details)
  }
}

function printScrolling(times: number[]) {
  const [first, last] = [times.slice(0, 9), times.slice(-9)].map(median)
  const details = `${last.toFixed(0)} ms of processor time, the first ones ${first.toFixed(0)}`
  print('Pages 22 to 30 of a list', '≤ 1.5 ×', last / first <= 1.5, `${(last / first).toFixed(2)} ×`, details)
}

const printTick = (time: number) =>
  print('A tick of 60 deadlines', '≤ 16 ms', time <= 16, `${time.toFixed(1)} ms`, 'of processor time')

const printDigit = (time: number) =>
  print('A digit typed into a log', '≤ 16 ms', time <= 16, `${time.toFixed(1)} ms`, 'of processor time')
const printTree = (time: number) =>
  print('Ticking 1,000 people at once', '≤ 100 ms', time <= 100, `${time.toFixed(0)} ms`, 'of processor time')
const printOrders = (time: number) =>
  print('Ticking one of 1,000 orders', '≤ 16 ms', time <= 16, `${time.toFixed(1)} ms`, 'of processor time')
const printPoster = (time: number) =>
  print('From a tap to a poster', '≤ 2500 ms', time <= 2500, `${time.toFixed(0)} ms`, 'by the clock')

const printDrag = (time: number) =>
  print('Dragging through a day', '≤ 50 ms', time <= 50, `${time.toFixed(1)} ms`, 'of processor time at most')

type Memory = Awaited<ReturnType<Tab['memory']>>

function printLeft(what: string, before: Memory, after: Memory) {
  for (const kind of ['nodes', 'listeners'] as const) {
    const more = after[kind] - before[kind]
    print(`DOM ${kind} after ${what}`, '≤ + 0', more <= 0, `${more}`, `${before[kind]} and ${after[kind]}`)
  }
}

function printMemory(before: Memory, after: Memory) {
  const growth = after.heap / before.heap - 1
  const mb = ({ heap }: Memory) => (heap / 1e6).toFixed(2)
  print(
    'Heap after 50 more pages',
    '≤ + 10 %',
    growth <= 0.1,
    `${(growth * 100).toFixed(1)} %`,
    `${mb(before)} and ${mb(after)} MB`,
  )
  printLeft('them', before, after)
}

export async function run() {
  const server = await serve()
  const browser = await chromium.launch({
    executablePath: findChromium(),
    // draws at once: at sixty frames a second, short times would come in steps of 16 ms
    args: ['--disable-frame-rate-limit', '--disable-gpu-vsync'],
  })
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, isMobile: true })
    await page.goto(server.address + starts.app.login)
    const token = await signIn(page)
    const tab = await openTab(page, server.address)

    await tab.slowDown(4)
    const rounds = []
    for (let round = 0; round <= ROUNDS; round++) {
      const app = await goThrough(tab, starts.app, token)
      const skeleton = await goThrough(tab, starts.skeleton, token)
      // the first one warms the tab
      if (round) rounds.push({ app, skeleton })
    }

    const scrolling = await scrollThrough(tab)
    const tick = await watchDeadlines(tab)
    const digit = await typeIntoLog(tab)
    const tree = await tickTree(tab)
    const orders = await tickOrders(tab)
    const poster = await drawPosters(tab)
    const drag = await dragThroughDay(page, tab)

    await tab.slowDown(1)
    // the last tile to come
    await tab.load(starts.app.home, '交易开单')
    const before = await leafThrough(page, tab)
    const after = await leafThrough(page, tab)
    const watched = await watchCameras(page, tab)
    const watchedAgain = await watchCameras(page, tab)

    console.log(`\n  ${'App to skeleton'.padEnd(30)}${'goal'.padEnd(10)}result`)
    printBytes()
    printTimes(rounds)
    printScrolling(scrolling)
    printTick(tick)
    printDigit(digit)
    printTree(tree)
    printOrders(orders)
    printPoster(poster)
    printDrag(drag)
    printMemory(before, after)
    printLeft('10 videos', watched, watchedAgain)
  } finally {
    await browser.close()
    await server.close()
  }
}
