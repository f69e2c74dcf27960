import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, ref, type Component } from 'vue'
import { emit, listen } from './events'
import OverlayHost from './OverlayHost.vue'
import { askAboutApp, isMasked, overlays } from './overlays'
import { back, open, openTarget, pageInFront, pressBack, relaunch, startPages, usePage, type PageRow } from './pages'
import PageStack from './PageStack.vue'
import { pick } from './pick'
import { isRefusingTaps, stack } from './stack'

declare module './events' {
  interface Events {
    testChoice: string
  }
}

const HOME = '/pages/index/index'
const FORM = '/pages/member/addMember/addMember'
const PICKER = '/pages/openOrder/Select/selectMember'
const DETAIL = '/pages/member/memberList/memberDetail'
const LOGIN = '/pages/login/login'

/** What pages were told, in order. */
let log: string[] = []
let isSignedIn = true
let person = '1001'
let detail: () => Promise<{ default: Component }>
const leaveApp = vi.fn()

const pageOf = (name: string, setup: (page: ReturnType<typeof usePage>) => string | (() => string) | void) =>
  defineComponent(() => {
    const page = usePage()
    for (const moment of ['show', 'hide', 'unload'] as const) page.on(moment, () => log.push(`${name} ${moment}`))
    const text = setup(page) ?? name
    return () => h('button', { onClick: () => void open(DETAIL, { id: 1 }) }, typeof text === 'string' ? text : text())
  })

const Form = pageOf('form', (page) => {
  const chosen = ref('nobody')
  listen('testChoice', (name) => log.push(`form hears ${name}`))
  page.on('bottom', () => void pick('testChoice', PICKER).then((name) => (chosen.value = name ?? 'left')))
  return () => `form: ${chosen.value}`
})
const row = (component: Component, more?: Partial<PageRow>): PageRow => ({
  title: '',
  load: () => Promise.resolve({ default: component }),
  ...more,
})

const routes = () => stack.value.map(({ route }) => route)
/** Drawing may take longer than any wait, and only after it the pages are told. */
async function settled() {
  for (let turn = 0; turn < 4; turn++) {
    await nextTick()
    await new Promise((resolve) => setTimeout(resolve, 5))
  }
}
const texts = () => [...document.querySelectorAll(':not([inert]) > .page')].map((page) => page.textContent)
/** A finger comes down on what lies on top, unless the pages take no taps. */
const tap = () => document.querySelector<HTMLElement>('.frame:not(.is-below, [inert]) button')!.click()

const asked = () => document.querySelector('.overlay-veil:not(.fade-leave-active) p')?.textContent ?? ''
const yes = () => document.querySelector<HTMLElement>('.dialog .yes')!.click()

beforeAll(async () => {
  const host = document.createElement('div')
  document.documentElement.append(host)
  createApp(() => [h(PageStack), h(OverlayHost)]).mount(host)
  // two entries of an earlier load, the upper one reloaded
  history.replaceState({ page: 1, at: 0, route: FORM, query: {} }, '', `#${FORM}`)
  history.pushState({ page: 2, at: 1, route: HOME, query: {} }, '', `#${HOME}`)
  await startPages({
    pages: {
      [HOME]: row(pageOf('home', () => {})),
      [FORM]: row(Form),
      [PICKER]: row(pageOf('picker', () => {})),
      [DETAIL]: { title: '会员详情', load: () => detail() },
      [LOGIN]: row(
        pageOf('login', () => {}),
        { needsNoLogin: true },
      ),
    },
    entry: LOGIN,
    home: HOME,
    isSignedIn: () => isSignedIn,
    person: () => person,
    leaveApp,
  })
})

beforeEach(async () => {
  isSignedIn = true
  person = '1001'
  detail = () =>
    Promise.resolve({ default: pageOf('detail', ({ query }) => `detail ${(query as { id?: string }).id}`) })
  await relaunch(HOME)
  await settled()
  isRefusingTaps.value = false
  log = []
})

it('keeps a covered page as it was and tells each page when it comes into sight', async () => {
  await open(FORM)
  await open(PICKER)
  emit('testChoice', '林可心')
  back()
  await settled()
  back()
  await settled()
  expect(log).toEqual([
    ...['home hide', 'form show', 'form hide', 'picker show', 'form hears 林可心'],
    ...['picker unload', 'form show', 'form unload', 'home show'],
  ])
})

it.each([
  ['tells its choice and goes back', () => (emit('testChoice', '周岚'), back())],
  ['goes back and tells its choice', () => (back(), emit('testChoice', '周岚'))],
])('a picker that %s reaches the form before the form is shown again', async (_, choose) => {
  await open(FORM)
  await open(PICKER)
  log = []
  choose()
  await settled()
  expect(log).toEqual(['form hears 周岚', 'picker unload', 'form show'])
})

it('one picker’s choice reaches the form that opened it and no other of its kind', async () => {
  const startPicking = (form: number) => [...stack.value[form].hooks.bottom].forEach((run) => run())
  await open(FORM)
  startPicking(1)
  await settled()
  await open(FORM)
  startPicking(3)
  await settled()
  emit('testChoice', '陈思远')
  back()
  await settled()
  expect(texts()).toEqual(['home', 'form: nobody', 'picker', 'form: 陈思远'])
  back(2)
  await settled()
  expect(texts()).toEqual(['home', 'form: left'])
})

it('opening ends when the late page listens', async () => {
  const heard: string[] = []
  const Late = defineComponent(() => {
    listen('testChoice', (name) => heard.push(name))
    return () => 'late'
  })
  detail = () => new Promise((resolve) => setTimeout(() => resolve({ default: Late }), 10))
  await open(DETAIL, { id: 1 })
  emit('testChoice', '已到')
  expect(heard).toEqual(['已到'])
})

it('whoever opens a page can tell it something; when it does not come, nobody hears it', async () => {
  let own!: ReturnType<typeof usePage>
  const heard: string[] = []
  const Listener = pageOf('detail', (page) => {
    own = page
    const stop = listen('testChoice', (name) => (stop(), heard.push(name)))
  })
  detail = () => Promise.resolve({ default: Listener })
  const ways = [
    () => open(DETAIL, { id: 1 }, ['testChoice', '林可心']),
    () => own.open(DETAIL, { id: 1 }, ['testChoice', '周岚']),
    () => own.openTarget(`${DETAIL}?id=1`, ['testChoice', '陈思远']),
  ]
  for (const way of ways) {
    await Promise.all([way(), open(DETAIL, { id: 1 }, ['testChoice', '吴昊'])])
    await settled()
  }
  expect(heard).toEqual(['林可心', '周岚', '陈思远'])
})

it('a double tap opens one page, and closes one', async () => {
  tap()
  tap()
  await settled()
  tap()
  expect(routes()).toEqual([HOME, DETAIL])
  await vi.waitFor(() => expect(isRefusingTaps.value).toBe(false))
  tap()
  await settled()
  expect(routes()).toEqual([HOME, DETAIL, DETAIL])
})

it('two taps open one page, however late that comes, and none after the return', async () => {
  let own!: ReturnType<typeof usePage>
  detail = () => Promise.resolve({ default: pageOf('detail', (page) => void (own = page)) })
  await open(DETAIL, { id: 1 })
  await settled()
  const first = own.open(PICKER)
  // the browser names what it is telling of
  vi.stubGlobal('event', new MouseEvent('click'))
  const second = own.open(FORM)
  vi.unstubAllGlobals()
  expect([(await first)?.route, await second]).toEqual([PICKER, undefined])
  back()
  await settled()
  expect(routes()).toEqual([HOME, DETAIL])

  vi.useFakeTimers()
  detail = () => new Promise(() => {})
  void own.open(DETAIL, { id: 2 })
  await vi.advanceTimersByTimeAsync(100)
  expect(isMasked(stack.value[1])).toBe(true)
  back()
  vi.useRealTimers()
})

it('a late move of a page takes out that page and no other', async () => {
  let own!: ReturnType<typeof usePage>
  detail = () => Promise.resolve({ default: pageOf('detail', (page) => void (own = page)) })
  await open(FORM)
  await open(DETAIL, { id: 1 })
  await open(PICKER)
  own.back(2)
  own.back()
  await own.replace(FORM)
  expect(routes()).toEqual([HOME, PICKER])
})

it('what follows an answer waits for its page to be in front, and does not follow once that has gone', async () => {
  let own!: ReturnType<typeof usePage>
  detail = () => Promise.resolve({ default: pageOf('detail', (page) => void (own = page)) })
  await open(DETAIL, { id: 1 })
  await open(FORM)
  const next = own.open(PICKER)
  await settled()
  expect(routes()).toEqual([HOME, DETAIL, FORM])
  back()
  await next
  expect(routes()).toEqual([HOME, DETAIL, PICKER])
  const tooLate = own.open(FORM)
  own.back()
  expect([await tooLate, routes()]).toEqual([undefined, [HOME, PICKER]])
})

it('follows the browser back and forward, and opens a gone page afresh', async () => {
  await open(DETAIL, { id: '减脂50%&塑形+#=🙂' })
  await open(FORM)
  await settled()
  expect(location.hash).toBe(`#${FORM}`)
  history.back()
  await settled()
  expect(routes()).toEqual([HOME, DETAIL])
  history.back()
  await settled()
  expect([routes(), location.hash]).toEqual([[HOME], `#${HOME}`])
  history.forward()
  await settled()
  expect(texts()).toEqual(['home', 'detail 减脂50%&塑形+#=🙂'])
})

it('a page of whoever was signed in before is not opened again: home stands in its place', async () => {
  await open(DETAIL, { id: 1 })
  await settled()
  history.back()
  await settled()
  person = '1002'
  history.forward()
  await settled()
  expect([texts(), location.hash]).toEqual([['home'], `#${HOME}`])
})

it('asks the top page before a system back, and an open question before that', async () => {
  let isKept = true
  detail = () => Promise.resolve({ default: pageOf('detail', (page) => void page.onSystemBack(() => isKept)) })
  await open(DETAIL, { id: 1 })
  await settled()
  history.back()
  await settled()
  expect([routes(), location.hash]).toEqual([[HOME, DETAIL], `#${DETAIL}?id=1`])
  isKept = false
  const answer = pageInFront().ask({ text: '删除？' })
  pressBack()
  expect([await answer, routes().length]).toEqual([undefined, 2])
  await relaunch(HOME)
  pressBack()
  expect(leaveApp).toHaveBeenCalledOnce()
})

it('Esc closes what lies uppermost, and never a page', async () => {
  const pressEsc = () => document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }))
  detail = () =>
    Promise.resolve({
      default: pageOf('detail', (page) => {
        page.onSystemBack(() => void log.push('asked before leaving'))
        const stop = page.onPopupBack(() => (log.push('popup closed'), stop(), true))
      }),
    })
  await open(DETAIL, { id: 1 })
  await settled()
  log = []
  const answer = pageInFront().ask({ text: '删除？' })
  pressEsc()
  expect([await answer, log]).toEqual([undefined, []])
  pressEsc()
  pressEsc()
  await settled()
  expect([log, routes()]).toEqual([['popup closed'], [HOME, DETAIL]])
})

it('a second tap answers no question that has just come under the finger', async () => {
  const answers: unknown[] = []
  for (const text of ['删除？', '真的删除？'])
    void pageInFront()
      .ask({ text })
      .then((answer) => answers.push(answer))
  await settled()
  yes()
  await vi.waitFor(() => expect(isRefusingTaps.value).toBe(false))
  yes()
  await settled()
  yes()
  await settled()
  expect(answers).toEqual([true])
  pressBack()
})

it('a page’s question waits while another page lies over it, and takes nothing from that', async () => {
  await open(DETAIL, { id: 1 })
  const detailPage = pageInFront()
  const early = detailPage.ask({ text: '取消预约？' })
  await open(FORM)
  await settled()
  isRefusingTaps.value = false
  const late = detailPage.ask({ text: '也取消下一节？' })
  await settled()
  expect([asked(), isRefusingTaps.value, document.querySelector('.pages')!.hasAttribute('inert')]).toEqual([
    '',
    false,
    false,
  ])
  pressBack()
  await settled()
  expect([asked(), routes()]).toEqual(['取消预约？', [HOME, DETAIL]])
  yes()
  await vi.waitFor(() => expect(isRefusingTaps.value).toBe(false))
  yes()
  detailPage.back()
  expect([await early, await late, await detailPage.ask({ text: '太晚？' })]).toEqual([true, undefined, undefined])
})

it('over another page a page’s words say whose they are, and lock or end nothing there', async () => {
  const said = () => overlays.toast.value?.text
  await open(DETAIL, { id: 1 })
  const [detailPage, detailFrame] = [pageInFront(), stack.value[1]]
  await open(FORM)
  await settled()
  vi.useFakeTimers()
  pageInFront().loading('提交中...')
  void detailPage.toastAndWait('审批成功！')
  expect([said(), isMasked(stack.value[2]), overlays.waitings.length]).toEqual(['会员详情：审批成功！', true, 1])
  detailFrame.owner = () => '郭静雯的合同'
  void detailPage.toastAndWait('已拒绝')
  pageInFront().toast('请先签名')
  expect([said(), isMasked(stack.value[2]), overlays.waitings.length]).toEqual(['请先签名', false, 0])
  for (const next of ['会员详情：审批成功！', '郭静雯的合同：已拒绝', undefined]) {
    await vi.advanceTimersByTimeAsync(2000)
    expect(said()).toBe(next)
  }
  const read = detailPage.ask({ title: '提示', text: '补款成功！', yes: '知道了', no: null })
  await vi.advanceTimersByTimeAsync(400)
  expect(document.querySelector('.dialog')!.textContent).toBe('郭静雯的合同补款成功！知道了')
  yes()
  expect(await read).toBe(true)
  vi.useRealTimers()
})

it('what the app asks lies over every page, and so does what a page that has gone still had to say', async () => {
  await open(DETAIL, { id: 1 })
  const told = pageInFront().ask({ text: '上次提交已成功', no: null })
  const forced = askAboutApp({ text: '账号已在其它设备登录', no: null })
  await relaunch(FORM)
  for (const [text, answer] of [
    ['上次提交已成功', told],
    ['账号已在其它设备登录', forced],
  ] as const) {
    await vi.waitFor(() => expect([asked(), isRefusingTaps.value]).toEqual([text, false]))
    pressBack()
    yes()
    expect(await answer).toBe(true)
  }
  expect(routes()).toEqual([FORM])
})

it.each([
  ['key', pressBack],
  ['arrow', () => back()],
])('whoever gives up a slow page by the back %s can tap again at once', async (_, giveUp) => {
  detail = () => new Promise(() => {})
  const opening = open(DETAIL, { id: 1 })
  await vi.waitFor(() => expect(overlays.waitings.length).toBe(1))
  giveUp()
  expect([await opening, routes(), overlays.waitings.length]).toEqual([undefined, [HOME], 0])
})

it('says when a page’s chunk does not come, and the next tap tries again', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const good = detail
  detail = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module'))
  expect(await open(DETAIL, { id: 1 })).toBeUndefined()
  expect([routes(), overlays.toast.value?.text, log.mock.calls.length]).toEqual([[HOME], '网络异常，请重试', 1])
  detail = good
  await open(DETAIL, { id: 1 })
  expect(routes()).toEqual([HOME, DETAIL])
})

it('what was said before ends when the person opens a page or goes back, and stays when the app moves on by itself', async () => {
  const said = () => overlays.toast.value?.text
  pageInFront().toast('该券已使用')
  await settled()
  tap()
  expect(said()).toBeUndefined()
  await settled()
  expect(routes()).toEqual([HOME, DETAIL])

  pageInFront().toast('系统繁忙')
  pressBack()
  expect(said()).toBeUndefined()
  await settled()

  await open(DETAIL, { id: 1 })
  pageInFront().toast('保存成功！')
  back()
  await settled()
  expect([said(), routes()]).toEqual(['保存成功！', [HOME]])
})

it('a relaunch wins over a page on its way', async () => {
  const opening = open(DETAIL, { id: 1 })
  const relaunched = relaunch(FORM)
  expect([await opening, (await relaunched)?.route, routes()]).toEqual([undefined, FORM, [FORM]])
})

it('tells the top page of the background and the return', () => {
  const leaveAndReturn = () => {
    for (const state of ['hidden', 'visible']) {
      vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state as DocumentVisibilityState)
      document.dispatchEvent(new Event('visibilitychange'))
    }
  }
  leaveAndReturn()
  expect(log).toEqual(['home hide', 'home show'])
})

it('opens what a notice or a code names, its values as they stand', async () => {
  await openTarget(`${DETAIL}?id=a+b%20=c&flag`)
  expect(stack.value.at(-1)!.query).toEqual({ id: 'a+b%20=c', flag: '' })
  await expect(openTarget('/pages/member/memberList/newMemberList')).rejects.toThrow()
  await expect(openTarget(`${DETAIL}.vue`)).rejects.toThrow()
  expect(routes()).toEqual([HOME, DETAIL])
})

it('leads to the entry page where a login is missing', async () => {
  isSignedIn = false
  await open(FORM)
  expect(routes()).toEqual([LOGIN])
})

it('the browser asks the only page too, and then leads home', async () => {
  let isKept = true
  detail = () => Promise.resolve({ default: pageOf('detail', (page) => void page.onSystemBack(() => isKept)) })
  await relaunch(DETAIL, { id: 1 })
  await settled()
  history.back()
  await settled()
  expect([routes(), location.hash]).toEqual([[DETAIL], `#${DETAIL}?id=1`])
  isKept = false
  history.back()
  await settled()
  expect([routes(), location.hash]).toEqual([[HOME], `#${HOME}`])
})
