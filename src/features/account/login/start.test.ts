import { expect, test, vi } from 'vitest'
import { stored } from '@/platform/storage'
import { club, gone, openApp, see, sees, tap, type, until } from '@tools/screen'

const goOn = (ms: number) => vi.advanceTimersByTimeAsync(ms)

test.each<[who: string, phone: { as?: string; token?: string; ConsentAgreement?: true }, text: string, route: string]>([
  ['a new phone', {}, '欢迎使用Tessaro管理端', '/pages/login/loginTip'],
  ['a phone without consent', { token: 'old' }, '欢迎使用Tessaro管理端', '/pages/login/loginTip'],
  ['somebody signed out', { ConsentAgreement: true }, '账号登录', '/pages/login/login'],
  ['somebody signed in', { as: 'sales' }, '常用功能', '/pages/index/index'],
])('after the splash: %s', async (_, { as, ...keys }, text, route) => {
  for (const [key, value] of Object.entries(keys)) localStorage.setItem(key, JSON.stringify(value))
  await openApp({ as })
  await goOn(1490)
  expect([sees('Tessaro'), sees(text)]).toEqual([true, false])
  await see(text)
  await gone('Tessaro健身')
  await until(() => location.hash === `#${route}`)
})

test('the splash gives way to the home screen also under another page', async () => {
  await openApp({ as: 'sales' })
  const { open } = await import('@/platform/pages')
  await open('/pages/setting/AboutUs')
  await goOn(2000)
  expect(sees('关于我们')).toBe(true)
  await tap('返回')
  await see('常用功能')
})

test('when the next page does not come, a tap on the splash tries again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await openApp({ as: 'sales' })
  const { pages } = await import('@/app/registry')
  vi.spyOn(pages['/pages/index/index'], 'load').mockRejectedValueOnce(new Error('no network'))
  await see('网络异常，请重试')
  await tap('Tessaro')
  await see('常用功能')
})

test('a splash left earlier opens nothing', async () => {
  await openApp({ as: 'sales' })
  await goOn(1000)
  const { relaunch } = await import('@/platform/pages')
  await relaunch('/pages/setting/AboutUs')
  await goOn(2000)
  expect([sees('关于我们'), location.hash]).toEqual([true, '#/pages/setting/AboutUs'])
})

test('a page that was opened by its address keeps what was opened from it, and home lies below', async () => {
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  await tap('关于我们')
  await see('当前版本')
  history.back()
  await see('退出登录')
  history.forward()
  await see('当前版本')
  history.go(-2)
  await see('常用功能')
})

test('nothing reads the device before the agreements are accepted', async () => {
  await openApp()
  await tap('不同意')
  await see('您需要同意相关协议方可使用本软件')
  await tap('不同意并退出')
  await gone('您需要同意相关协议方可使用本软件')
  expect([stored('ConsentAgreement'), stored('clientId'), stored('appVerNum')]).toEqual(Array(3))
  expect([stored('platform'), stored('clientType'), stored('statusBarHeight')]).toEqual(['web', 99, 0])

  await tap('《隐私政策》')
  await see('隐私协议')
  await tap('返回')
  await tap('不同意')
  await tap('同意并进入软件')
  await see('账号登录')
  await until(() => stored('clientId'))
  expect([stored('ConsentAgreement'), stored('appVerNum')]).toEqual([true, expect.any(Number)])
  expect(club.requests.map(({ path }) => path)).toEqual(['/saas-member-api/member/myinfo/protocolInfo/3'])
})

test('broken storage and a lost network: the app starts all the same', async () => {
  await openApp({ as: 'manager' })
  await see('常用功能')
  for (const key of ['permissions', 'job-1001', 'storeName', 'statusBarHeight', 'clientId', 'hasBottomLine'])
    localStorage.setItem(key, '{"broken')
  club.fail('/saas-staff-api')
  await openApp()
  await see('快速开单')
  expect(stored('token')).toBeTruthy()
})

const refuse = () => {
  throw new DOMException('refused')
}
test.each([
  ['keeps nothing new', () => vi.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)],
  ['is out of reach', () => vi.spyOn(globalThis, 'localStorage', 'get').mockImplementation(refuse)],
])('a phone whose storage %s does for one start, whoever signs in', async (_, lock) => {
  const storage = lock()
  async function signIn(account: string) {
    await type('请输入账号', account)
    await type('请输入密码', 'tessaro')
    await tap('我已阅读并同意')
    await tap('登录')
    await see('Tessaro 滨江店')
  }
  await openApp()
  await tap('同意')
  await signIn('manager')
  await see('付款单')
  // when somebody else signs in, the whole app is loaded anew
  const { open } = await import('@/platform/pages')
  await open('/pages/login/login')
  await signIn('staff')
  await see('王静')
  await tap('设置')
  await tap('退出登录')
  await tap('确定退出')
  await see('账号登录')
  await signIn('manager')
  storage.mockRestore()
})
