/*
 * Drives the power control pages as a manager would, by words on the screen, against a simulated
 * club that records each request and keeps the state of switches, scenes and log. Tests hold back,
 * fail or replace the club's answers by path, act while a command is under way, and then compare
 * the requests sent, the club's state and the words shown. Many of them guard one rule: commands
 * reach the club in the order in which they were confirmed, even across pages. Timers are advanced
 * by hand, so a held answer stays out until the test lets it go.
 */
import { expect, test, vi } from 'vitest'
import { choose, club, gone, openApp, place, pressBack, readOn, see, sees, tap, type, until } from '@tools/screen'

const ROOT = '/pages/home/powerControl'
const open = (page: string) => openApp({ as: 'manager', at: `${ROOT}/${page}` })
/**
 * Gives the bodies sent to a switch endpoint, oldest first. The two fields about the app are
 * checked and taken out, so that tests can compare the rest exactly.
 */
const sentTo = (name: string) =>
  club.sentTo(`/staff/switch/${name}`).map(({ body }) => {
    const { appVerNum, clientType, ...sent } = body as Record<string, unknown>
    expect(appVerNum && clientType).toBeTruthy()
    return sent
  })
/**
 * Reads the club's own state rather than the screen, which may lag behind while an answer is held
 * back.
 */
const isOn = (id: number) => club.power.switches.find((one) => one.id === id)!.isOn

/**
 * A long press on a scene's card, after which the cards can be removed by their corner button.
 */
async function press(words: string) {
  const card = await see(words)
  card.dispatchEvent(new MouseEvent('pointerdown', { bubbles: true }))
  await vi.advanceTimersByTimeAsync(600)
  card.dispatchEvent(new MouseEvent('pointerup', { bubbles: true }))
  // after a long press, lifting the finger still causes a click
  card.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }))
}

/** A button in the card of a switch or a scene. */
async function tapIn(name: string, button = '[role=switch]') {
  // The buttons carry no words of their own to tap by, so the one wanted is looked up in the card
  // around the name.
  const card = (await see(name)).closest('article')!
  // just after a question no tap counts
  await vi.advanceTimersByTimeAsync(400)
  card.querySelector<HTMLElement>(button)!.click()
}

/**
 * Like the two helpers below, this ends with the confirming tap and does not wait for the outcome.
 * Tests with a held answer rely on that to line up several commands.
 */
const runScene = async (name: string) => {
  await tap(name)
  await tap('立即执行')
}
/**
 * The switch must be off, since one that is on offers 立即关闭 instead. Tests therefore set the state
 * first.
 */
const turnOn = async (name: string) => {
  await tapIn(name)
  await tap('立即开启')
}
const switchAllOff = async () => {
  await tap('一键全关')
  await tap('确定')
}
/**
 * The order of commands in short: 1 switches on, 2 switches off. Two lights on and then everything
 * off reads [1, 1, 2].
 */
const typesSent = () => sentTo('operateSwitchs').map(({ type }) => type)

test('the last one out switches everything off in two taps', async () => {
  await open('index')
  await see('营业前开灯')
  await tap('一键全关')
  await tap('取消')
  // Gives a request that should not go out the time to show itself before its absence is checked.
  await vi.advanceTimersByTimeAsync(100)
  expect(sentTo('getOperateDevice')).toEqual([])

  // The devices to switch are asked for first. If that fails, no switching command may follow.
  const restore = club.fail('/getOperateDevice')
  await tap('一键全关')
  await tap('确定')
  await see('网络异常，请重试')
  expect(sentTo('operateSwitchs')).toEqual([])
  restore()

  await tap('一键全关')
  await see('确认关闭全部设备吗？')
  await tap('确定')
  await see('操作成功！')
  // The club also has switches of other stores, and these must not be among the ids sent.
  const own = club.power.switches.filter(({ storeId }) => storeId === 101)
  expect(sentTo('operateSwitchs')).toEqual([{ switchIds: own.map(({ id }) => id), type: 2 }])
  expect(own.some((one) => one.isOn)).toBe(false)
  await gone('操作成功！')
  expect((await see('开机')).closest('button')!.textContent).toBe('0开机')
})

test('a scene with two devices is made, run, found in the log and removed', async () => {
  vi.setSystemTime('2027-03-10T12:00:00')
  await open('index')
  await tap('添加场景')
  await tap('一键执行')
  await tap('创建场景')
  await see('请输入名称！')
  // The signs % and & have a meaning in addresses, so a name passed on without escaping would
  // arrive changed.
  await type('请输入名称', '夜间巡查50%&灯')
  await tap('创建场景')
  await see('请先选择设备！')
  await tap('选择设备')
  await tap('停车场灯')
  // The search hides the lamp ticked just before, and its tick has to outlast that.
  await type('输入设备名称搜索', '泳池区')
  await gone('停车场灯')
  await tap('泳池区灯光')
  await tap('确定选择')
  await see('停车场灯')
  await tap('创建场景')
  await see('操作成功！')
  // 停车场灯 was ticked first, yet the ids go out as 1, 22, in the order of the list. Unticking it for
  // the run below leaves only 1.
  expect(sentTo('addScene')).toEqual([
    { id: null, storeId: 101, name: '夜间巡查50%&灯', executeType: 1, deviceType: 1, deviceIds: [1, 22], type: 1 },
  ])

  await tap('夜间巡查50%&灯')
  await tap('停车场灯')
  await tap('立即执行')
  await see('操作成功！')
  expect(sentTo('operateSwitchs')).toEqual([{ switchIds: [1], type: 1 }])
  await gone('立即执行')

  await tap('执行日志')
  await see('周敏开启【泳池区灯光】')
  await pressBack()

  await press('夜间巡查50%&灯')
  // The word 编辑 is missing while scenes can be removed. That state outlasts a removal, and ends
  // when the person comes back from the log.
  expect(sees('编辑')).toBe(false)
  const corner = (await see('夜间巡查50%&灯')).closest('article')!.querySelector<HTMLElement>('.corner')!
  corner.click()
  await see('确定删除当前场景-夜间巡查50%&灯？')
  await tap('确定')
  await see('删除成功！')
  await gone('夜间巡查50%&灯')
  expect(sees('编辑')).toBe(false)
  await tap('执行日志')
  await pressBack()
  await see('编辑')
  expect(place().route).toBe(`${ROOT}/index`)
})

test('only the scene tapped last opens, and runs for none of its devices if the person says so', async () => {
  await open('index')
  // Both scenes are tapped before any answer is in, so the answer for the first one comes when it
  // is no longer wanted.
  const release = club.delay('/getOperateDevice')
  await tap('营业前开灯')
  await tap('团课教室开场')
  const devices = ['二楼团课教室灯光', '二楼团课教室与走廊通往更衣室灯光', '团课音响', '瑜伽教室地暖', '二楼新风']
  await see(devices[0])
  release()
  await vi.advanceTimersByTimeAsync(100)
  expect(sees('前台灯带与形象墙')).toBe(false)
  // All five are ticked at first, so each tap takes one away. The command still goes out, with an
  // empty list, and must not fall back to the whole scene.
  for (const device of devices) await tap(device)
  await tap('立即执行')
  await see('操作成功！')
  expect(sentTo('operateSwitchs')).toEqual([{ switchIds: [], type: 1 }])
  await gone('立即执行')

  // This time the later tap leads to a timer on a page of its own. The late answer for the first
  // scene must not have opened its devices on the page behind.
  const releaseLast = club.delay('/getOperateDevice')
  await tap('营业前开灯')
  await tap('闭馆关灯')
  releaseLast()
  await see('22:45')
  await pressBack()
  await see('营业前开灯')
  expect(sees('立即执行')).toBe(false)
})

test('a scene that switches off does so also where its codes come as texts', async () => {
  // A type of 1 is run by a tap and an executeType of 2 switches off. Compared strictly with
  // numbers, these texts would match neither.
  const scene = { id: 15, name: '闭店', type: '1', executeType: '2', deviceNum: '4' }
  club.answer('/getStoreSwitchScene', { code: 0, info: [scene] })
  await open('index')
  await tap('闭店')
  await tap('立即执行')
  await see('操作成功！')
  expect(sentTo('operateSwitchs')).toMatchObject([{ type: 2 }])
})

test('a timer keeps its days in order, and a stored one goes back as it came', async () => {
  await open('addScene?pageType=add')
  await tap('定时执行')
  await tap('下一步')
  await see('请选择重复日期')
  // Friday is picked before Monday, but both the words and the `weekStr` of "1,5" follow the week.
  // Hour 7 and minute 5 are padded to 07:05.
  for (const choice of ['周五', '周一', '7时', '5分', '下一步']) await tap(choice)
  await see('07:05')
  await see('周一、周五')
  await type('请输入名称', '早班')
  await tap('选择设备')
  await tap('饮水机')
  await tap('确定选择')
  await tap('执行动作')
  await tap('关闭OFF')
  await see('关闭 OFF')
  await tap('创建场景')
  await until(() => sentTo('addScene').length)
  expect(sentTo('addScene')[0]).toMatchObject({ type: 2, executeType: 2, weekStr: '1,5', timeStr: '07:05' })

  await open('addScene?pageType=updata&id=19&type=2')
  await see('22:30')
  await see('周一、周二、周三、周四、周五')
  await tap('保存')
  await until(() => sentTo('updateScene').length)
  // Nothing was changed, so the ids go back as the texts they came as, in the stored order.
  expect(sentTo('updateScene')[0]).toMatchObject({
    id: '19',
    executeType: 2,
    deviceIds: ['1', '2', '4', '6', '7', '8', '9'],
    weekStr: '1,2,3,4,5',
    timeStr: '22:30',
  })
})

test('a scene that did not come can be neither saved nor removed', async () => {
  const restore = club.fail('/sceneDetail/15')
  await open('addScene?pageType=updata&id=15&type=1')
  await see('加载失败，点击重试')
  expect([sees('保存'), sees('删除条件')]).toEqual([false, false])
  restore()
  await tap('加载失败，点击重试')
  const row = (await see('门头招牌')).closest('.device')!
  // Drags the row 80 pixels to the left, which moves it aside and gives access to its remove
  // button.
  const move = (event: string, clientX: number) =>
    row.dispatchEvent(new MouseEvent(event, { bubbles: true, clientX, buttons: 1 }))
  move('pointerdown', 200)
  move('pointermove', 120)
  await until(() => row.matches('.aside'))
  row.querySelector('button')!.click()
  await gone('门头招牌')
  await tap('保存')
  await see('操作成功！')
  // Only the removed device is missing. The others keep the scene's own order, 10 first and 16
  // last, and are not sorted.
  expect(sentTo('updateScene')[0].deviceIds).toEqual(['10', '11', '12', '13', '7', '1', '16'])
})

test('a scene that stands in no list was not removed by whoever got no answer', async () => {
  await open('addScene?pageType=updata&id=15&type=1')
  await see('保存')
  club.fail('/deleteScene')
  // The page was opened directly by its address, so a list without the scene does not show that
  // this request removed it. The failure has to be told.
  club.answer('/getStoreSwitchScene', { code: 0, info: [] })
  await tap('删除条件')
  await tap('确定')
  await see('网络异常，请重试')
})

test('ticks survive every search, and come back in the order of the whole list', async () => {
  // The ids stand in the address in the wrong order on purpose: 21 before 3.
  await open('selectEquipment?ids=21,3')
  const { listen } = await import('@/platform/events')
  const heard = vi.fn()
  listen('select-equipment', heard)
  await see('门头招牌')
  await type('输入设备名称搜索', '更衣室')
  await gone('门头招牌')
  // Ticks just what the search shows. The label then turns to 取消全选 although hidden devices are
  // unticked, and the next tap takes one device out again.
  await tap('全选')
  await see('取消全选')
  await tap('更衣室新风')
  await tap('确定选择')
  await until(() => heard.mock.calls.length)
  const [devices] = heard.mock.lastCall as [{ id: number; selected: boolean }[]]
  expect(devices.map(({ id }) => id)).toEqual([3, 7, 17, 21])
  expect(devices.every(({ selected }) => selected)).toBe(true)
})

test.each([
  ['1', '开机设备', 1, '运行'],
  ['0', '关机设备', 0, '关闭'],
  ['', '设备列表', undefined, undefined],
])('switches of the kind "%s" are called %s', async (kind, title, status, state) => {
  await open(`equipmentList?type=${kind}`)
  await see(title)
  await until(() => sentTo('getSwitchlist').length)
  // Kind "0" has to send status 0; a check for truthiness would leave it out, as is right only for
  // the whole list.
  expect(sentTo('getSwitchlist')).toEqual([{ keyWord: '', ...(status !== undefined && { status }) }])
  if (state) {
    const count = club.power.switches.filter((one) => one.storeId === 101 && one.isOn === (status === 1)).length
    await see(`${count}台设备正在${state}中`)
  }
  // Only the whole list, which has no state of its own, offers the search.
  expect(sees('输入设备名称搜索')).toBe(!state)
})

test('a switch shows what it says itself, and turns when the answer has come', async () => {
  const device = club.power.switches.find(({ id }) => id === 5)!
  Object.assign(device, { isOn: false, operatedAt: '2027-03-08 09:05:11' })
  await open('equipmentList')
  await see('恒温水箱')
  // Looked up anew on each call, since the list may draw its cards again after the answer.
  const card = () => [...document.querySelectorAll('article')].find((one) => one.textContent.includes('恒温水箱'))!
  expect(card().textContent).toContain('通电状态：断电工作状态：已关闭关闭时间：03-08 09:05')
  await tapIn('恒温水箱')
  await see('确定要开启当前恒温水箱设备?')
  await tap('立即开启')
  await see('操作成功')
  expect(sentTo('operateSwitchs')).toEqual([{ switchIds: [5], type: 1 }])
  expect(isOn(5)).toBe(true)
  await until(() => card().textContent.includes('已开启'))
})

test('the log stands by days that go on over its pages, and other days leave the lit name', async () => {
  vi.setSystemTime('2027-03-20T12:00:00')
  readOn()
  await open('operationLog')
  await see('2027-03-20')
  expect(sentTo('getSwitchLoglist')).toEqual([{ page: 1, limit: 20, startTime: '2027-03-20', endTime: '2027-03-20' }])

  await tap('本月')
  // Works as a comparison of texts: any time on 1 March begins with that date and is longer, so it
  // sorts after it.
  const all = club.power.log.filter(({ operateTime }) => operateTime >= '2027-03-01')
  await until(() => document.querySelectorAll('li').length === all.length)
  expect(sentTo('getSwitchLoglist')[1]).toMatchObject({ page: 1, startTime: '2027-03-01', endTime: '2027-03-31' })
  // Proves that the entries came over at least three pages; otherwise the check of the headings
  // below would show little.
  expect(sentTo('getSwitchLoglist').at(-1)!.page).toBeGreaterThan(2)
  const days = [...document.querySelectorAll('h2')].map((head) => head.textContent.trim())
  // A day whose entries run over the end of a page must go on under its heading and not get a
  // second one.
  expect(days).toEqual([...new Set(days)])

  // the later day is picked first, then one of the month before
  await choose('2027-03-01 ~', '5', '上个月', '20', '确定')
  await gone('2027-03-20')
  // The end was picked before the start, so the two have to be put in order: 20 February to 5
  // March.
  await until(() => sentTo('getSwitchLoglist').at(-1)!.endTime === '2027-03-05')
  expect(sentTo('getSwitchLoglist').at(-1)).toMatchObject({ startTime: '2027-02-20' })
  expect((await see('本月')).getAttribute('aria-pressed')).toBe('true')
})

test('a scene that was made without an answer is made once, with what was changed since', async () => {
  await open('addScene?pageType=add')
  await tap('一键执行')
  await type('请输入名称', '夜间巡查')
  await tap('选择设备')
  await tap('停车场灯')
  await tap('确定选择')
  await see('停车场灯')
  // The club makes the scene, but the app is told of a failure. The held answer leaves time to
  // make the list fail too, once the request has arrived.
  const lose = club.fail('/addScene', 'after')
  const answer = club.delay('/addScene')
  await tap('创建场景')
  await until(() => sentTo('addScene').length)
  // looking for the new scene fails as well
  const hide = club.fail('/getStoreSwitchScene')
  answer()
  await see('网络异常，请重试')
  lose()
  hide()
  await type('请输入名称', '夜间巡查二')
  await tap('创建场景')
  await see('操作成功！')
  // The second try has to find the scene from the first and rename it. Sending `addScene` again
  // would leave two scenes.
  expect(sentTo('addScene')).toHaveLength(1)
  expect(club.power.scenes.filter(({ name }) => name.startsWith('夜间巡查')).map(({ name }) => name)).toEqual([
    '夜间巡查二',
  ])
})

test('what everything was switched to stands in the counts, also without an answer', async () => {
  await open('index')
  await see('营业前开灯')
  // The switches do turn, only the answer is lost. Success can be told because the app looks at
  // how they stand afterwards.
  club.fail('/operateSwitchs', 'after')
  await tap('一键全关')
  await tap('确定')
  await see('操作成功！')
  await until(() => sees('0开机'))
})

test('what was confirmed last counts, also when it was the first choice too', async () => {
  await open('index')
  await see('营业前开灯')
  const answer = club.delay('/operateSwitchs')
  // Two rounds of everything off and a scene on, then everything on and off: six commands while
  // the first is unanswered. Dropping one because an equal one came earlier would lose the final
  // switching off.
  for (let n = 0; n < 2; n++) {
    await switchAllOff()
    await runScene('营业前开灯')
    await tap('关闭')
  }
  await tap('一键全开')
  await tap('确定')
  await switchAllOff()
  answer()
  await until(() => typesSent().length === 6)
  expect(typesSent()).toEqual([2, 1, 2, 1, 1, 2])
})

// The command for everything is held at either of its two steps, the question for the devices or
// the switching itself. In both cases the single light has to wait its turn.
test.each(['/getOperateDevice', '/operateSwitchs'])(
  'a light that is turned on while everything is still being switched off stays on (%s)',
  async (path) => {
    Object.assign(
      club.power.switches.find(({ id }) => id === 5)!,
      { isOn: false },
    )
    await open('index')
    await see('营业前开灯')
    const answer = club.delay(path)
    await tap('一键全关')
    await tap('确定')
    await until(() => club.sentTo(path).length)
    await tap('全部')
    await tapIn('恒温水箱')
    await tap('立即开启')
    // A command that overtakes would show within this second; then the light would be turned off
    // again by the one sent before it.
    await vi.advanceTimersByTimeAsync(1000)
    expect(sentTo('operateSwitchs').filter(({ type }) => type === 1)).toEqual([])
    answer()
    await until(() => sentTo('operateSwitchs').length === 2)
    expect(sentTo('operateSwitchs')[1]).toEqual({ switchIds: [5], type: 1 })
  },
)

test('a second switch that is confirmed while the first one turns is turned too, and each is named', async () => {
  // Both switches have to be off for the cards to offer 立即开启.
  for (const one of club.power.switches) one.isOn = false
  await open('equipmentList')
  const answer = club.delay('/operateSwitchs')
  for (const name of ['恒温水箱', '桑拿房']) {
    await tapIn(name)
    await tap('立即开启')
  }
  answer()
  // A lone switch is answered by 操作成功 only; with two under way, each message needs the name to
  // tell them apart.
  for (const name of ['恒温水箱', '桑拿房']) await see(`${name}：操作成功`)
  expect(sentTo('operateSwitchs')).toMatchObject([{ switchIds: [5] }, { switchIds: [8] }])
})

test('a switch that has turned before its answer came can be turned back meanwhile', async () => {
  Object.assign(
    club.power.switches.find(({ id }) => id === 5)!,
    { isOn: false },
  )
  await open('equipmentList')
  const answer = club.delay('/operateSwitchs')
  await turnOn('恒温水箱')
  // Only the answer is held back; the switch itself turns at once in the club.
  await until(() => isOn(5))
  // Searching loads the list anew, so the card shows the switch as on and offers to turn it off
  // before the first answer is in.
  await type('输入设备名称搜索', '恒温')
  await gone('桑拿房')
  await tapIn('恒温水箱')
  await tap('立即关闭')
  answer()
  await until(() => !isOn(5))
})

test('two scenes are run and removed one after the other, whatever is still under way', async () => {
  await open('index')
  const answer = club.delay('/operateSwitchs')
  for (const scene of ['营业前开灯', '团课教室开场']) {
    await tap(scene)
    await tap('立即执行')
    await vi.advanceTimersByTimeAsync(100)
    // Only the first sheet is closed by hand. The second stays open while its command waits, and
    // has to close by itself on success.
    if (scene === '营业前开灯') await tap('关闭')
  }
  expect(sees('立即执行')).toBe(true)
  answer()
  await see('团课教室开场：操作成功！')
  // The commands keep their order: eight devices of the first scene, then five of the second.
  expect(sentTo('operateSwitchs').map(({ switchIds }) => (switchIds as number[]).length)).toEqual([8, 5])
  await gone('立即执行')

  await press('营业前开灯')
  const removed = club.delay('/deleteScene')
  for (const scene of ['营业前开灯', '团课教室开场']) {
    await tapIn(scene, '.corner')
    await tap('确定')
  }
  removed()
  await see('团课教室开场：删除成功！')
  expect(sentTo('deleteScene')).toHaveLength(2)
})

test.each([
  [
    'scenes',
    async () => {
      await runScene('营业前开灯')
      await tap('关闭')
      await runScene('团课教室开场')
      await tap('关闭')
    },
  ],
  [
    'switches',
    async () => {
      await tap('全部')
      await turnOn('恒温水箱')
      await turnOn('桑拿房')
      await pressBack()
    },
  ],
])('everything is switched off after the %s that were confirmed before, wherever that was', async (_, turnTwo) => {
  for (const one of club.power.switches) one.isOn = false
  // Starts a page earlier than the other tests, so that going back really leaves the power control
  // and the waiting commands have to outlive its pages.
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('电源控制')
  const answer = club.delay('/operateSwitchs')
  await turnTwo()
  await see('智能场景')
  await pressBack()
  await tap('电源控制')
  await switchAllOff()
  // Time in which the switching off could wrongly overtake the two commands before it.
  await vi.advanceTimersByTimeAsync(1000)
  answer()
  await see('操作成功！')
  await until(() => typesSent().length === 3)
  expect(typesSent()).toEqual([1, 1, 2])
})

test('a scene that hangs holds up what comes after it for a minute, though its lights were on before', async () => {
  // With every light on already, the club looks as the scene would leave it. That must not be
  // taken as proof that the hanging command is done.
  for (const one of club.power.switches) one.isOn = true
  await open('index')
  club.delay('/operateSwitchs')
  await runScene('营业前开灯')
  await tap('关闭')
  await switchAllOff()
  await vi.advanceTimersByTimeAsync(50_000)
  // After 50 seconds the scene still blocks; at 60 the wait is given up and the switching off goes
  // out.
  expect(typesSent()).toEqual([1])
  await vi.advanceTimersByTimeAsync(10_000)
  await see('操作成功！')
  expect(typesSent()).toEqual([1, 2])
})

// After a failed command the app looks at the switches to see what became of it. A look that fails
// or never ends must not hold up the next try.
test.each([
  ['fails', () => club.fail('/getSwitchlist')],
  ['hangs', () => club.delay('/getSwitchlist')],
])('everything is switched off again at once though the look at the first try %s', async (_, hide) => {
  await open('index')
  const mend = club.fail('/operateSwitchs')
  hide()
  await switchAllOff()
  await see('网络异常，请重试')
  mend()
  hide()
  await switchAllOff()
  await see('操作成功！')
  expect(typesSent()).toEqual([2, 2])
})

// The two delays let the success arrive shortly after the refusal, or somewhat later. Either way
// the refusal has to stay long enough to be read.
test.each([0.1, 0.7])(
  'a heater that stayed on is told in full, %d s before a lamp has turned elsewhere',
  async (after) => {
    await open('index')
    await tap('全部')
    const refuse = club.answer('/operateSwitchs', { code: 500, msg: '设备离线，操作失败' })
    const refusal = club.delay('/operateSwitchs')
    await tapIn('恒温水箱')
    await tap('立即关闭')
    await until(() => typesSent().length === 1)
    // Ends the refusals for later commands; the heater's own one is already on its way and still
    // held.
    refuse()
    await pressBack()
    await runScene('营业前开灯')
    // Set up before the refusal is let go, because the scene's command goes out only after that
    // and has to be held in its turn.
    const success = club.delay('/operateSwitchs')
    refusal()
    await see('恒温水箱：设备离线，操作失败')
    await vi.advanceTimersByTimeAsync(after * 1000)
    success()
    await see('操作成功！')
    await see('恒温水箱：设备离线，操作失败')
    // The refusal must still stand here, so the message of success has not cut its time short.
    await vi.advanceTimersByTimeAsync(1800)
    expect(sees('恒温水箱：设备离线，操作失败')).toBe(true)
  },
)
