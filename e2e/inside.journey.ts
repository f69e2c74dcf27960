/*
 * Drives the app through the browser's own means: back, forward, reload, typed addresses, swipes
 * and a failing network. Headings tell which page is in front, and 常用功能 stands for the home page.
 * Requests are held or aborted where a moment has to last long enough to be looked at, and an
 * animation is paused for the same reason.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, sendLogin, shot, signIn } from './browser'

/**
 * Exact names, since one label may be part of another; the first match serves where several fit.
 */
const tap = (page: Page, text: string) => page.getByRole('button', { name: text, exact: true }).first().tap()
const see = (page: Page, text: string) => page.getByText(text, { exact: true }).first().waitFor()
const title = (page: Page, text: string) => page.getByRole('heading', { name: text, exact: true }).waitFor()

test('pages open, close and come back as the browser is told', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await tap(page, '意见反馈')
  await title(page, '意见反馈')
  await tap(page, '返回')
  await see(page, '常用功能')

  await tap(page, '素材库')
  await title(page, '素材管理')
  await page.goBack()
  await see(page, '常用功能')
  await page.goForward()
  await title(page, '素材管理')
  // After a reload the page has to come back from its address and the history entry alone.
  await page.reload()
  await title(page, '素材管理')
  // entered once more, an address is no second page
  await page.evaluate(() => location.assign(location.href))
  await tap(page, '返回')
  await see(page, '常用功能')
  // One tap on 返回 was enough, so entering the same address again has added no page.
  expect(page.url()).toContain('#/pages/index/index')
})

test('a form of two pages closes as a whole after a reload too, and the forward button begins it anew', async () => {
  const page = await newPhone()
  await signIn(page, 'sales')
  await tap(page, '添加潜客')
  await page.getByPlaceholder('请输入手机号').fill('13912345677')
  await tap(page, '下一步')
  await title(page, '完善信息')
  await page.reload()
  await page.getByPlaceholder('请输入姓名').fill('赵一')
  await page.getByText('来源渠道').first().tap()
  await page.getByRole('option', { name: '朋友介绍' }).tap()
  await tap(page, '完成')
  await see(page, '常用功能')
  // Both pages of the form are still ahead in the history, so forward leads to the first one and
  // then to the second.
  await page.goForward()
  await title(page, '添加潜客')
  await page.goForward()
  await title(page, '完善信息')
  await page.goBack()
  await title(page, '添加潜客')
  await tap(page, '返回')
  await see(page, '常用功能')
})

test('a page comes in over the one below, and the keyboard hides no field behind its bar', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  // Not awaited yet: the watch has to run before the tap below starts the animation.
  const halfway = page.evaluate(async () => {
    // The slide is known by its duration of 240 ms; if that changes in the app, this loop finds
    // nothing and the test runs out of time.
    const find = () => document.getAnimations().find(({ effect }) => effect?.getTiming().duration === 240)
    while (!find()) await new Promise(requestAnimationFrame)
    find()!.pause()
    // Set to 60 of 240 ms, a quarter of the way, so the position does not depend on the machine's
    // speed.
    find()!.currentTime = 60
    const [home, next] = document.querySelectorAll('main > *')
    const { left } = next.getBoundingClientRect()
    // The last button of the incoming page is the one in its bar, which must stand at the bottom
    // while the page still moves sideways.
    const bar = [...next.querySelectorAll('button')].pop()!.getBoundingClientRect()
    const isHomeSeen = home.querySelector('nav')!.checkVisibility({ visibilityProperty: true })
    // Left paused, the slide would never end and the steps that follow would meet a page halfway
    // in.
    find()!.play()
    return { isOnItsWay: left > 0 && left < innerWidth, isBarInPlace: innerHeight - bar.bottom < 20, isHomeSeen }
  })
  await tap(page, '添加潜客')
  expect(await halfway).toEqual({ isOnItsWay: true, isBarInPlace: true, isHomeSeen: true })

  await page.getByPlaceholder('请输入手机号').fill('13912345678')
  await tap(page, '下一步')
  await title(page, '完善信息')
  // A lower window stands in for the space that an open keyboard takes.
  await page.setViewportSize({ width: 390, height: 500 })
  const remark = page.getByPlaceholder('请填写会员的备注信息')
  await remark.focus()
  const [field, bar] = await Promise.all([remark.boundingBox(), page.getByText('完成', { exact: true }).boundingBox()])
  expect(field!.y + field!.height).toBeLessThan(bar!.y)
})

test('a swipe from the edge closes one page, and none that forbids it', async () => {
  const page = await newPhone()
  const finger = await page.context().newCDPSession(page)
  // Touches go through the browser's protocol, since a swipe needs moves between start and end;
  // touchEnd carries no points.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...xs: number[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: xs.map((x) => ({ x, y: 500 })) })
  async function swipe() {
    await touch('touchStart', 5)
    // From 5 the finger goes over 30, 55 and so on to 280, in small steps as a real one does.
    for (let x = 30; x <= 280; x += 25) await touch('touchMove', x)
    await touch('touchEnd')
  }
  await signIn(page, 'manager')
  await tap(page, '素材库')
  await title(page, '素材管理')
  await page.evaluate(() => (location.hash = '#/pages/home/Feedback/Feedback'))
  await title(page, '意见反馈')
  await page.evaluate(() => (location.hash = '#/pages/setting/setting'))
  // The settings have to cover the page below before the swipe, or it could still hit the old one.
  await page.getByRole('heading', { name: '意见反馈' }).waitFor({ state: 'hidden' })
  await swipe()
  // Shows that the swipe did nothing: had it closed the settings, going back from 意见反馈 would lead
  // to 素材管理.
  await page.goBack()
  await title(page, '意见反馈')
  await swipe()
  await title(page, '素材管理')
  // One step back reaches the home page, so the swipe before has closed a single page and left the
  // history in order.
  await page.goBack()
  await see(page, '常用功能')
})

test('a lost network is told and a slow one waited for; a second tap helps', async () => {
  // Aborted requests leave errors in the console, which are expected here.
  const page = await newPhone({ expected: /net::ERR_/ })
  await page.route('**/saas-staff-api/**', (route) => route.abort())
  await sendLogin(page, 'manager')
  await see(page, '登录失败，请检查网络后重试')
  // The old message has to be gone before the second try.
  await page.getByText('登录失败').waitFor({ state: 'hidden' })

  await page.unroute('**/saas-staff-api/**')
  let answerLogin = () => {}
  await page.route('**/auth/login', (route) => {
    // The request waits until answerLogin is called, which gives the waiting message time to be
    // seen.
    answerLogin = () => void route.continue()
  })
  await tap(page, '登录')
  await see(page, '请稍等...')
  answerLogin()
  await see(page, '绩效考核')

  await page.route('**/saas-staff-api/**', (route) => route.abort())
  await page.reload()
  // Tapped while the network is still away, the retry has to fail and offer itself again.
  await tap(page, '加载失败，点击重试')
  await see(page, '加载失败，点击重试')
  await shot(page, 'home without a network')
  await page.unroute('**/saas-staff-api/**')
  await tap(page, '加载失败，点击重试')
  await see(page, '绩效考核')
})

test('a list that scrolls inside its page asks for the next rows only near its end', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await see(page, '常用功能')
  const asked: string[] = []
  page.on('request', (request) => {
    // Picks the page number out of the address; other requests give no match, hence the empty list
    // to take apart.
    const [, number] = /queryMembershipCardAdmission\/(\d+)/.exec(request.url()) ?? []
    if (number) asked.push(number)
  })
  await page.evaluate(() => (location.hash = '#/pages/member/memberList/memberDetail?id=20012'))
  await page.getByRole('tab', { name: '资产信息' }).tap()
  await page.getByRole('button', { name: '查看记录' }).first().tap()
  const rows = page.getByText('上课门店：')
  await rows.nth(9).waitFor()
  // long enough for a second page to come by itself
  await page.waitForTimeout(500)
  // The tenth row has come, yet nobody has scrolled, so a second request would be one too early.
  expect(asked).toEqual(['1'])
  // Bringing the tenth row into sight comes near the end of the list and must fetch page 2, once.
  await rows.nth(9).scrollIntoViewIfNeeded()
  await rows.nth(10).waitFor()
  expect(asked).toEqual(['1', '2'])
})
