import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { newPhone, signIn } from './browser'

/** Taps one spot so many times, whatever comes there, and so far apart, in ms, however busy the machine is. */
async function tapSpot(page: Page, control: Locator, times: number, gap: number) {
  await control.tap({ trial: true })
  const { x, y, width, height } = (await control.boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const began = Date.now()
  for (let tap = 0; tap < times; tap++) {
    if (tap) await page.waitForTimeout(gap)
    const timestamp = (began + tap * gap) / 1000
    const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp })
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
  }
}

test('the second tap of a double tap does not pay the form below the popup', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/home/payment/index'))
  await page.getByText('查看详情').first().tap()
  await page.getByRole('button', { name: '登记付款' }).tap()
  await page.getByPlaceholder('如：银行转账、现金').fill('银行转账')
  const sent: string[] = []
  page.on('request', (request) => sent.push(request.url()))
  await page
    .getByText(/^\d{4}-\d\d-\d\d$/)
    .last()
    .tap()
  // below 确定 lies the button that pays
  await tapSpot(page, page.getByRole('button', { name: '确定' }), 2, 500)
  await page.waitForTimeout(300)
  expect(sent.filter((address) => address.endsWith('/payment/pay'))).toEqual([])
  // whoever goes on tapping there means it
  const paid = page.waitForRequest('**/payment/pay')
  await page.getByRole('button', { name: '确认登记付款' }).tap()
  await paid
})

test('the same button takes every tap, and the next row has another one', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/home/saleDetail/saleDetail'))
  await page.getByRole('button', { name: '~' }).tap()
  const month = page.getByText(/^\d{4}年\d\d月$/)
  const [year, before] = (await month.innerText()).match(/\d+/g)!.map(Number)
  await tapSpot(page, page.getByRole('button', { name: '上个月' }), 12, 80)
  await page.getByText(`${year - 1}年${`${before}`.padStart(2, '0')}月`).waitFor()

  await page.evaluate(() => (location.hash = '#/pages/mine/StaffScheduling/add'))
  for (const number of [2, 3]) {
    await page.getByText('+ 添加时段').tap()
    await page.getByText(`排班时段${number}`).waitFor()
  }
  // the next row's cross comes to the same spot, and is another one
  await tapSpot(page, page.getByRole('button', { name: '删除' }).first(), 2, 300)
  await page.getByText('排班时段3').waitFor({ state: 'detached' })
  expect(await page.getByText(/^排班时段\d$/).count()).toBe(2)
})

test('every tap on the arrow leads back a page, but a second one not out of a form or from what is ticked', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  const arrow = page.getByRole('button', { name: '返回' }).last()
  const title = (name: string) => page.getByRole('heading', { name }).waitFor({ timeout: 5000 })
  for (const [route, name] of [
    ['setting/AboutUs', '关于我们'],
    ['notice/system', '系统通知'],
    ['notice/course', '课程通知'],
  ]) {
    await page.evaluate((to) => (location.hash = `#/pages/${to}`), route)
    await title(name)
  }
  await arrow.tap({ trial: true })
  const { x, y } = (await arrow.boundingBox())!
  for (const name of ['系统通知', '关于我们', '常用功能']) {
    await page.touchscreen.tap(x + 20, y + 20)
    await title(name)
    // the next one comes as soon as the page takes it
    await page.waitForFunction(() => !document.querySelector('.is-refusing-taps'))
  }

  await page.evaluate(() => (location.hash = '#/pages/mine/StaffScheduling/add'))
  await page.getByRole('button', { name: '选择教练' }).tap()
  await page.getByRole('button', { name: '确定' }).waitFor()
  await tapSpot(page, arrow, 2, 400)
  await page.waitForTimeout(400)
  expect(await page.getByText('添加私教排班').isVisible()).toBe(true)

  // what is ticked would be lost as well, also where another list lies over it
  await page.evaluate(() => (location.hash = '#/pages/member/memberList/assignMember'))
  await page.getByRole('checkbox').first().check()
  await page.getByRole('button', { name: '分配教练' }).tap()
  await title('选择教练')
  await tapSpot(page, arrow, 2, 400)
  await title('分配会员')
  await page.evaluate(() => (location.hash = '#/pages/home/trainingPlan/logSelectAction'))
  await page.locator('.movements').getByRole('checkbox').first().check()
  await page.getByRole('button', { name: '背部' }).tap()
  await page.getByRole('button', { name: '新增动作' }).tap()
  await title('新增动作')
  await tapSpot(page, arrow, 2, 400)
  await page.waitForTimeout(400)
  expect(await page.getByText('完成（已选 1）').isVisible()).toBe(true)
})

test('a tap beside a button takes nothing from it, and one on a popup that goes sends nothing', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  await page.evaluate(() => (location.hash = '#/pages/member/memberList/memberDetail?id=20001'))
  await page.getByText('加标签').tap()
  const add = page.getByRole('button', { name: '添加' })
  await add.tap({ trial: true })
  const { x, y, height } = (await add.boundingBox())!
  await page.touchscreen.tap(x - 17, y + height / 2)
  await page.waitForTimeout(300)
  await page.touchscreen.tap(x + 1, y + height / 2)
  await page.getByPlaceholder('输入标签内容').fill('晨练', { timeout: 3000 })
  // the new tag comes to the list below later, and that moment takes no taps
  await page.route('**/1/999?*', (route) => setTimeout(() => void route.continue(), 500))
  let filed = 0
  page.on('request', (request) => void (filed += Number(request.url().endsWith('/addStoreTab'))))
  const finish = page.getByRole('button', { name: '完成' })
  const spot = (await finish.boundingBox())!
  const fades = page.waitForFunction(() => document.querySelector('.van-popup[class*=-leave-active]'))
  await finish.tap()
  await fades
  await page.touchscreen.tap(spot.x + 20, spot.y + 20)
  await page.waitForTimeout(600)
  expect(filed).toBe(1)
})
