import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { createServer, preview } from 'vite'
import { expect, onTestFinished } from 'vitest'
import { findChromium } from './chromium'

interface RunningApp {
  address: string
  browser: Browser
}

let app: Promise<RunningApp> | undefined

/** The app with a demo club of its own, and a browser: one of each for all journeys of a worker. */
export const startApp = (): Promise<RunningApp> => (app ??= start())

// a moving test picture stands for the phone's camera
const args = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream']
// on a machine that names no language, a file with a Chinese name would be saved as "download"
const env = { ...process.env, LC_ALL: 'C.UTF-8' }

async function start(): Promise<RunningApp> {
  const [address, browser] = await Promise.all([
    serve(),
    chromium.launch({ executablePath: findChromium(), args, env }),
  ])
  // the first request opens the club, and on a busy machine a phone would not wait for that
  await fetch(`${address}demo/push`)
  return { address, browser }
}

async function serve(): Promise<string> {
  if (process.env.JOURNEYS_ON === 'dist') {
    const server = await preview({ logLevel: 'error', preview: { port: 0, host: '127.0.0.1' } })
    return server.resolvedUrls!.local[0]
  }
  const server = await createServer({
    logLevel: 'error',
    cacheDir: `.cache/journeys-${process.env.VITEST_POOL_ID ?? 0}`,
    server: { port: 0, host: '127.0.0.1', watch: null },
  })
  await server.listen()
  return server.resolvedUrls!.local[0]
}

interface PhoneOptions {
  /** What stands behind the app's address, such as `#/pages/setting/setting`. */
  at?: string
  /** Errors in the console that belong to the journey: a lost network, a refused request. */
  expected?: RegExp
  /** In what it is no phone. */
  but?: BrowserContextOptions
}

/** A phone that has never seen the app, for the running test; an error in its console fails the test. */
export async function newPhone({ at = '', expected, but }: PhoneOptions = {}): Promise<Page> {
  const { address, browser } = await startApp()
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    ...but,
  })
  // Before the runner's own limit, whose message would not say what was missing.
  context.setDefaultTimeout(40_000)
  const errors: string[] = []
  const note = (text: string) => {
    if (!expected?.test(text)) errors.push(text)
  }
  context.on('console', (message) => {
    if (message.type() === 'error') note(`${message.text()} (${message.location().url})`)
  })
  context.on('weberror', (error) => note(String(error.error().stack)))

  const page = await context.newPage()
  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') await shot(page, `failed ${task.name}`)
    await context.close()
    expect(errors).toEqual([])
  })
  await page.goto(address + at)
  return page
}

/** A picture for people to look at, in .cache/shots/. */
export const shot = (page: Page, name: string) => page.screenshot({ path: `.cache/shots/${name}.png` })

/** Whatever comes of it. */
export async function sendLogin(page: Page, account: string) {
  await page.getByRole('button', { name: '同意', exact: true }).tap()
  await page.getByPlaceholder('请输入账号').fill(account)
  await page.getByPlaceholder('请输入密码').fill('tessaro')
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: '登录', exact: true }).tap()
}

export async function signIn(page: Page, account: string) {
  await sendLogin(page, account)
  await page.getByText('常用功能').waitFor()
}

/** A computer with a mouse, in a window higher than wide, where somebody is signed in; `but` makes another device of it. */
export async function newComputer(account: string, at: string, but?: BrowserContextOptions) {
  const phone = await newPhone()
  await signIn(phone, account)
  const storageState = await phone.context().storageState()
  const viewport = { width: 900, height: 1200 }
  return newPhone({ at, but: { storageState, viewport, isMobile: false, hasTouch: false, ...but } })
}
